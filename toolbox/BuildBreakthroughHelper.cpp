#include "toolbox/BuildBreakthroughHelper.h"

#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/Triangulation.h"

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Translation;
using BASE::Vector3;

namespace {

constexpr float OVERHANG = 0.06f; ///< by which an object may reach beyond its wall's faces

struct Bounds {
    Vector3 min, max;
};

/// Of the node's own geometry, which may have nothing to bound.
Bounds boundsOf(const BASE::Node& node, const BASE::Matrix4x4& matrix) {
    Bounds bounds;
    if (const SmartPtr<BASE::Geometry> geometry = node.getGeometry())
        geometry->getTransformedMinMax(matrix, bounds.min, bounds.max);
    return bounds;
}

Bounds boundsIn(const BASE::Matrix4x4& frame, BASE::Node& node) {
    return boundsOf(node, frame * node.getWorldMatrix());
}

bool liesWithin(const Bounds& object, const Bounds& face, double tolerance) {
    for (const unsigned int axis : {0, 2}) {
        const float low = face.min[axis] - OVERHANG, high = face.max[axis] + OVERHANG;
        if (!(object.min[axis] > low - tolerance && object.max[axis] < high + tolerance)) return false;
    }
    return true;
}

QString refusalForSize() {
    return QObject::tr("Objekt konnte nicht platziert werden.::Das ausgewählte Objekt ist zu groß "
                       "für diese Wand.");
}

QString refusalForOverlap() {
    return QObject::tr("Objekt konnte nicht platziert werden.::Fenster und Türen dürfen andere Objekte "
                       "nicht überlagern oder berühren.");
}

bool refuse(const QString& reason) {
    StateHandler::getInstance()->newStatusMessage(reason, E_ST_ERROR, 5000);
    return false;
}

SmartPtr<BASE::Geometry> makeOutline(const std::vector<Vector3>& corners) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    BASE::VertexDataRef vertices = geometry->getVertexDataRef();
    for (const Vector3& corner : corners)
        vertices << BASE::Vertex(corner);
    vertices << BASE::DataArrayRef::end;
    return geometry;
}

} // namespace

BuildBreakthroughHelper::BuildBreakthroughHelper(SmartPtr<MODEL::Object> object)
    : BreakthroughHelper(object) {
    m_valid = m_valid && m_breakthroughObject;
    if (m_valid) m_breakthrough = new MODEL::Breakthrough(object.get(), m_parentPlane, m_oppositePlane);
}

BuildBreakthroughHelper::BuildBreakthroughHelper(std::string objectId)
    : BuildBreakthroughHelper(findObject(objectId)) {}

std::optional<Vector3> BuildBreakthroughHelper::findWayIntoWall(MODEL::Object& object, const BASE::Pose& pose,
                                                                const SmartPtr<MODEL::Plane>& face) {
    const SmartPtr<MODEL::Plane> oppositeFace =
        Toolboxhelpers::getOppositePlaneOfWall(face, dynamic_cast<MODEL::Wall*>(face->getParent()));
    if (!oppositeFace) return Vector3();
    const BASE::Matrix4x4 toFace = face->getWorldMatrix().inverted();
    const Bounds own = boundsOf(object, toFace * object.getWorldMatrix(pose)),
                 inner = boundsIn(toFace, *face), outer = boundsIn(toFace, *oppositeFace);
    Vector3 way;
    for (const unsigned int axis : {0, 2}) {
        const float least = std::max(inner.min[axis], outer.min[axis]) - own.min[axis];
        const float most = std::min(inner.max[axis], outer.max[axis]) - own.max[axis];
        if (least > most + 2 * OVERHANG) return {};
        way[axis] = std::min(std::max(0.0f, least), most);
    }
    return way;
}

QString BuildBreakthroughHelper::slideToFreePlace(MODEL::Object& object, BASE::Pose& pose) {
    const SmartPtr<MODEL::Plane> face = dynamic_cast<MODEL::Plane*>(pose.parent);
    if (!face || face->getPlaneType() != MODEL::E_PLANE_INNERWALL) return {};
    const std::optional<Vector3> way = findWayIntoWall(object, pose, face);
    if (!way) return refusalForSize();
    pose.translation = pose.translation + *way;
    return BreakthroughCollisionHandler::getInstance()->isTaken(object, pose, *face) ? refusalForOverlap()
                                                                                     : QString();
}

bool BuildBreakthroughHelper::validate(SmartPtr<MODEL::Ground> ground) {
    const SmartPtr<BASE::Geometry> geometry = m_breakthrough ? m_object->getGeometry() : nullptr;
    if (!geometry || geometry->getVertexDataRef().getNumVertices() == 0) {
        logWarning("Only a door or window with a geometry can get an opening");
        return false;
    }

    if (!findWayIntoWall(*m_object, m_object->getPose(), m_parentPlane)) return refuse(refusalForSize());
    const BASE::Matrix4x4 toFace = m_parentPlane->getWorldMatrix().inverted();
    const Bounds object = boundsIn(toFace, *m_object);
    if (!liesWithin(object, boundsIn(toFace, *m_oppositePlane), 0.0))
        return refuse(QObject::tr("Objekt konnte nicht platziert werden.::Das ausgewählte Objekt befindet "
                                  "sich zu dicht am Rand der Wand."));
    if (!liesWithin(object, boundsIn(toFace, *m_parentPlane), 0.01)) return refuse(refusalForSize());

    const SmartPtr<BASE::Geometry> frontHole = m_breakthrough->getFrontHoleGeometry();
    const SmartPtr<BASE::Geometry> backHole = m_breakthrough->getBackHoleGeometry();
    placeBreakthrough();
    m_ground = ground;
    m_valid = !BreakthroughCollisionHandler::getInstance()->addBreakthrough(m_breakthrough, ground);
    if (m_valid) return true;
    m_breakthrough->setFrontHoleGeometry(frontHole ? frontHole : new BASE::Geometry);
    m_breakthrough->setBackHoleGeometry(backHole ? backHole : new BASE::Geometry);
    return refuse(refusalForOverlap());
}

void BuildBreakthroughHelper::placeBreakthrough() {
    const Vector3 min = m_object->getGeometry()->getMin(), max = m_object->getGeometry()->getMax();
    m_breakthrough->setFrontHoleGeometry(makeOutline({{min.x(), min.y(), min.z()},
                                                      {min.x(), max.y(), min.z()},
                                                      {max.x(), max.y(), min.z()},
                                                      {max.x(), min.y(), min.z()}}));
    m_breakthrough->setBackHoleGeometry(makeOutline({{min.x(), min.y(), max.z()},
                                                     {max.x(), min.y(), max.z()},
                                                     {max.x(), max.y(), max.z()},
                                                     {min.x(), max.y(), max.z()}}));

    // The lower left corner on the outer face. The opening keeps its own size below a scaled object, but its
    // place is scaled.
    const double depth = m_object->getScaling().zScale();
    m_breakthrough->setTranslation({(min.x() - max.x()) / 2, (min.y() - max.y()) / 2,
                                    -wallThickness() / 2 / (std::abs(depth) < 1e-10 ? 1.0 : depth)});
}

double BuildBreakthroughHelper::wallThickness() const {
    return m_parentWall->getLeftThickness() + m_parentWall->getRightThickness();
}

bool BuildBreakthroughHelper::calculate() {
    if (!m_valid) return false;
    Breakthroughs openings = openingsOfWall();
    if (!MODEL::isListed(openings, m_breakthrough)) openings.push_back(m_breakthrough);
    m_valid =
        createNewGeoms(openings) &&
        Toolboxhelpers::getInstance()->resetObjectTranslation(m_breakthroughObject, false, m_translation) &&
        createExtensionPlanes();
    if (m_valid)
        m_breakthrough->setGeometry(new BASE::Geometry);
    else
        BreakthroughCollisionHandler::getInstance()->removeBreakthrough(m_breakthrough, m_ground);
    return m_valid;
}

bool BuildBreakthroughHelper::createExtensionPlanes() {
    if (m_parentWall->getPlanesByType(MODEL::E_PLANE_INNERWALL).size() != 1) {
        logWarning("There is more or less than one wall inner plane!");
        return false;
    }

    const Vector3 size = m_object->getGeometry()->getMax() - m_object->getGeometry()->getMin();
    const double width = size.x() * m_object->getScaling().xScale();
    const double height = size.y() * m_object->getScaling().yScale();
    const Rotation upright(E_AO_XYZ, 0, 0, 90);
    const struct {
        MODEL::E_PlaneType type;
        double length;
        float facing; ///< along y, before it is turned
        Translation translation;
        Rotation rotation;
    } reveals[] = {
        {MODEL::E_PLANE_INNERSIDEEXT, height, -1, {0, 0, 0}, upright},
        {MODEL::E_PLANE_INNERSIDEEXT, height, 1, {width, 0, 0}, upright},
        {MODEL::E_PLANE_INNERBOTTOMEXT, width, 1, {0, 0, 0}, Rotation()},
        {MODEL::E_PLANE_INNERTOPEXT, width, -1, {0, height, 0}, Rotation(E_AO_XYZ, 0, 0, 0)},
    };

    std::vector<SmartPtr<MODEL::Plane>> planes;
    for (auto [type, length, facing, translation, rotation] : reveals) {
        const float x = static_cast<float>(length), z = static_cast<float>(wallThickness());
        std::vector<Vector3> corners = {{0, 0, 0}, {x, 0, 0}, {x, 0, z}, {0, 0, z}};
        if (facing > 0) std::swap(corners[1], corners[3]);
        const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
        if (!Triangulation::triangulateWithFourPoints(geometry, corners, Vector3(0, facing, 0), &translation,
                                                      &rotation, true))
            return false;

        planes.push_back(new MODEL::Plane(m_breakthrough, type));
        planes.back()->setGeometry(geometry);
        planes.back()->setRotation(rotation);
        planes.back()->setTranslation(translation);
        planes.back()->setArea(MeasurementHandler::getInstance()->getPlaneArea(planes.back()));
    }
    m_breakthrough->setFillPlanes(planes);
    return true;
}

bool BuildBreakthroughHelper::processMaterials() {
    copyFaceMaterials();
    if (!m_breakthrough) return true;
    for (const SmartPtr<MODEL::Plane>& reveal : m_breakthrough->getFillPlanes())
        copyMaterials(m_originalParentGeom, reveal->getGeometry(), true);
    return true;
}

} // namespace Brenlix::TOOLBOX

#include "toolbox/BreakthroughHelper.h"

#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/Triangulation.h"

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

using Polygon = std::vector<Vector3>;

bool makeFace(const SmartPtr<BASE::Geometry>& geometry, float length, float height,
              const std::vector<Polygon>& holes) {
    const float x = length / 2, z = height / 2;
    BASE::Translation translation; // stays zero: the outline is centred
    BASE::Rotation rotation;
    return Triangulation::getInstance()->triangulateWithHoles(
        geometry, {Vector3(-x, 0, -z), Vector3(-x, 0, z), Vector3(x, 0, z), Vector3(x, 0, -z)}, holes,
        Vector3(0, 1, 0), &translation, &rotation, true);
}

} // namespace

BreakthroughHelper::BreakthroughHelper(SmartPtr<MODEL::Object> object)
    : m_object(object), m_breakthroughObject(dynamic_cast<MODEL::BreakthroughObject*>(object.get())),
      m_parentWall(object ? dynamic_cast<MODEL::Wall*>(object->getParent()) : nullptr) {
    if (!m_parentWall) return;
    const auto innerFaces = m_parentWall->getPlanesByType(MODEL::E_PLANE_INNERWALL);
    if (innerFaces.size() != 1) return;
    m_parentPlane = innerFaces.front();
    m_oppositePlane = Toolboxhelpers::getOppositePlaneOfWall(m_parentPlane, m_parentWall);
    if (!m_oppositePlane) return;
    m_originalParentGeom = m_parentPlane->getGeometry();
    m_originalOppositeGeom = m_oppositePlane->getGeometry();
    m_valid = true;
}

BreakthroughHelper::BreakthroughHelper(std::string objectId) : BreakthroughHelper(findObject(objectId)) {}

SmartPtr<MODEL::Object> BreakthroughHelper::findObject(const std::string& id) {
    return dynamic_cast<MODEL::Object*>(BASE::BaseRegistry::getInstance()->getObject(id).get());
}

bool BreakthroughHelper::createNewGeoms(Breakthroughs breakthroughs) {
    const std::optional<BASE::Vector2> size = Toolboxhelpers::getWallFaceSize(m_parentWall.get());
    if (!m_valid || !size) return false;
    const SmartPtr<BASE::BoundingBox3> box = m_parentWall->getBoundingBox();
    const Vector3 start = box->getVertex(BASE::E_BB3_BOTTOM_LOWER_LEFT);
    const Vector3 oppositeStart = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_LEFT);
    const float length = size->x(), height = size->y();
    const float oppositeLength = oppositeStart.distance(box->getVertex(BASE::E_BB3_BOTTOM_UPPER_RIGHT));

    const BASE::Matrix4x4 toParent = m_parentPlane->getWorldMatrix().inverted();
    const BASE::Matrix4x4 toOpposite = m_oppositePlane->getWorldMatrix().inverted();
    // By how much the two planes' origins differ in their distance from the middles of their faces. Walls as
    // they are built now have both in the middle.
    const double shift =
        0.5 * (oppositeLength - length) - ((toParent * start).x() - (toOpposite * oppositeStart).x());

    std::vector<Polygon> holes, oppositeHoles;
    for (const SmartPtr<MODEL::Breakthrough>& breakthrough : breakthroughs) {
        auto* const object = dynamic_cast<MODEL::Object*>(breakthrough->getParent());
        if (!object) {
            logWarning("Parent of breakthrough isn't an object");
            return false;
        }
        const SmartPtr<BASE::Geometry> outline = breakthrough->getFrontHoleGeometry();
        if (!outline || !breakthrough->getBackHoleGeometry()) return false;

        const BASE::Matrix4x4 toWorld = object->getWorldMatrix();
        Polygon hole, oppositeHole;
        for (const BASE::Vertex& vertex : outline->getVertexDataRef().getVertices()) {
            const Vector3 corner = toWorld * vertex.getPoint();
            const Vector3 inner = toParent * corner, outer = toOpposite * corner;
            hole.emplace_back(inner.x(), 0.0f, inner.z());
            oppositeHole.emplace_back(static_cast<float>(outer.x() + shift), 0.0f, outer.z());
        }
        holes.push_back(hole);
        oppositeHoles.push_back(oppositeHole);
    }

    m_newParentGeom = new BASE::Geometry;
    m_newOppositeGeom = new BASE::Geometry;
    return makeFace(m_newParentGeom, length, height, holes) &&
           makeFace(m_newOppositeGeom, oppositeLength, height, oppositeHoles);
}

BreakthroughHelper::Breakthroughs BreakthroughHelper::openingsOfWall() const {
    Breakthroughs openings = m_parentWall->getBreakthroughs();
    for (const SmartPtr<MODEL::BreakthroughObject>& object : m_parentWall->getBreakthroughObjects())
        for (const SmartPtr<MODEL::Breakthrough>& opening : object->getBreakthroughs())
            if (!MODEL::isListed(openings, opening)) openings.push_back(opening);
    return openings;
}

void BreakthroughHelper::copyFaceMaterials() {
    copyMaterials(m_originalParentGeom, m_newParentGeom);
    copyMaterials(m_originalOppositeGeom, m_newOppositeGeom);
}

void BreakthroughHelper::copyMaterials(const SmartPtr<BASE::Geometry>& source,
                                       const SmartPtr<BASE::Geometry>& target, bool sharesCoordinates) {
    if (!source || !target) return;
    std::vector<SmartPtr<BASE::MaterialLayer>> layers;
    for (unsigned int i = 0; i < source->getNumMaterialLayer(); ++i) {
        // Stored walls may have layers that are numbered otherwise.
        const SmartPtr<BASE::MaterialLayer> layer = source->getMaterialLayer(i);
        if (!layer || !layer->getMaterial()) continue;
        layers.push_back(layer->createCopy());
        if (sharesCoordinates) layers.back()->setTextureCoordinateIndex(0);
    }
    target->setMaterialLayers(layers);
    GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(target, target->getMaterial(0));
}

} // namespace Brenlix::TOOLBOX

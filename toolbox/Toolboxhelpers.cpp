#include "toolbox/Toolboxhelpers.h"

#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/openMesher.h"

#include <Precision.hxx>
#include <algorithm>
#include <gp.hxx>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

gp_Vec makeVector(const Vector3& vector) {
    return gp_Vec(vector.x(), vector.y(), vector.z());
}

bool hasDirection(const gp_Vec& vector) {
    return vector.Magnitude() > gp::Resolution();
}

gp_Vec unitNormal(const gp_Vec& u, const gp_Vec& v) {
    const gp_Vec normal = u ^ v;
    return hasDirection(normal) ? normal.Normalized() : gp_Vec();
}

/// Twice the area between the origin and an edge of a polygon; negative when the edge runs clockwise.
double edgeArea(const Vector2& from, const Vector2& to) {
    return double(from.x()) * to.y() - double(to.x()) * from.y();
}

/// The corners of the side of the wall's box where the plane lies; none for other planes.
std::vector<gp_Pnt> cornersOf(const SmartPtr<MODEL::Plane>& plane) {
    struct Face {
        MODEL::E_PlaneType type;
        int corners[4];
    };
    static constexpr Face FACES[] = {
        {MODEL::E_PLANE_INNERWALL, {1, 2, 3, 4}},  {MODEL::E_PLANE_OUTERWALL, {5, 8, 7, 6}},
        {MODEL::E_PLANE_CAPFRONT, {1, 4, 8, 5}},   {MODEL::E_PLANE_CAPBACK, {2, 6, 7, 3}},
        {MODEL::E_PLANE_BOTTOMWALL, {1, 5, 6, 2}}, {MODEL::E_PLANE_TOPWALL, {4, 3, 7, 8}},
    };

    const auto* const wall = plane ? dynamic_cast<MODEL::Wall*>(plane->getParent()) : nullptr;
    const SmartPtr<BASE::BoundingBox3> box = wall ? wall->getBoundingBox() : nullptr;
    const auto* const face = std::find_if(std::begin(FACES), std::end(FACES), [&](const Face& candidate) {
        return plane && candidate.type == plane->getPlaneType();
    });
    if (!box || face == std::end(FACES)) return {};

    std::vector<gp_Pnt> corners;
    for (const int corner : face->corners)
        corners.push_back(makeOccPointFromVector3(box->getVertex(BASE::E_BoundingBox3VertexType(corner))));
    return corners;
}

/// In which the side of the wall's box lies; nothing for other planes.
std::optional<gp_Pln> endlessPlane(const SmartPtr<MODEL::Plane>& plane) {
    const std::vector<gp_Pnt> corners = cornersOf(plane);
    if (corners.empty()) return {};
    const gp_Vec normal = unitNormal(gp_Vec(corners[0], corners[1]), gp_Vec(corners[0], corners[2]));
    if (!hasDirection(normal)) return {};
    return gp_Pln(corners[0], normal);
}

} // namespace

Toolboxhelpers::Toolboxhelpers() : m_measurementHandler(MeasurementHandler::getInstance()) {}

Toolboxhelpers* Toolboxhelpers::getInstance() {
    static auto* const instance = new Toolboxhelpers;
    return instance;
}

double Toolboxhelpers::angleWithRef(Vector3 a, Vector3 b, Vector3 reference) {
    const gp_Vec from = makeVector(a), to = makeVector(b), axis = makeVector(reference);
    if (!hasDirection(from) || !hasDirection(to) || !hasDirection(axis)) return 0.0;
    return gp_Dir(from).AngleWithRef(gp_Dir(to), gp_Dir(axis));
}

Vector3 Toolboxhelpers::createNormal(const Vector3& a, const Vector3& b, const Vector3& c) {
    const gp_Vec normal = unitNormal(makeVector(b - a), makeVector(c - a));
    return makeVector3FromOccPoint(normal.XYZ());
}

gp_Pnt Toolboxhelpers::createNormal(const gp_Pnt& a, const gp_Pnt& b, const gp_Pnt& c) {
    return unitNormal(gp_Vec(a, b), gp_Vec(a, c)).XYZ();
}

double Toolboxhelpers::getPolygonArea(const std::vector<Vector2>& points) {
    if (points.size() < 3) return 0.0;
    double area = 0.0;
    for (size_t i = 0; i < points.size(); ++i)
        area += edgeArea(points[i], points[(i + 1) % points.size()]);
    return 0.5 * area;
}

Vector2 Toolboxhelpers::getPolygonCentroid(const std::vector<Vector2>& points) {
    if (points.size() < 3) return Vector2();
    const double area = getPolygonArea(points);
    double x = 0.0, y = 0.0;
    for (size_t i = 0; i < points.size(); ++i) {
        const Vector2& from = points[i];
        const Vector2& to = points[(i + 1) % points.size()];
        const double weight = area == 0.0 ? 0.5 / points.size() : edgeArea(from, to) / (6.0 * area);
        x += (double(from.x()) + to.x()) * weight;
        y += (double(from.y()) + to.y()) * weight;
    }
    return Vector2(static_cast<float>(x), static_cast<float>(y));
}

SmartPtr<BASE::BoundingBox3> Toolboxhelpers::getDerivedBoundingBox(SmartPtr<MODEL::Object> object) {
    const SmartPtr<BASE::Geometry> geometry = object ? object->getGeometry() : nullptr;
    if (!geometry) return nullptr;

    geometry->getMin(); // has the corners computed
    const std::vector<BASE::Vertex>& corners = geometry->getBBVertices();
    const BASE::Matrix4x4 matrix = object->getWorldMatrix();
    const auto corner = [&](unsigned int i) { return matrix * corners[i].getPoint(); };
    return new BASE::BoundingBox3(corner(0), corner(1), corner(3), corner(2), corner(4), corner(5), corner(7),
                                  corner(6));
}

SmartPtr<MODEL::Plane> Toolboxhelpers::getOppositePlaneOfWall(SmartPtr<MODEL::Plane> plane,
                                                              SmartPtr<MODEL::Wall> wall) {
    if (!plane || !wall) return nullptr;
    const MODEL::E_PlaneType type = plane->getPlaneType();
    if (type != MODEL::E_PLANE_INNERWALL && type != MODEL::E_PLANE_OUTERWALL) return nullptr;
    const auto opposite = wall->getPlanesByType(type == MODEL::E_PLANE_INNERWALL ? MODEL::E_PLANE_OUTERWALL
                                                                                 : MODEL::E_PLANE_INNERWALL);
    return opposite.empty() ? nullptr : opposite.front();
}

std::optional<Vector2> Toolboxhelpers::getWallFaceSize(const MODEL::Wall* wall) {
    if (!wall || !wall->getBoundingBox() || !wall->getTopLevel() || !wall->getBottomLevel()) return {};
    const SmartPtr<BASE::BoundingBox3> box = wall->getBoundingBox();
    const double height = wall->getTopLevel()->getHeight() - wall->getBottomLevel()->getHeight();
    return Vector2(box->getVertex(BASE::E_BB3_BOTTOM_LOWER_LEFT)
                       .distance(box->getVertex(BASE::E_BB3_BOTTOM_LOWER_RIGHT)),
                   static_cast<float>(height));
}

bool Toolboxhelpers::getWorldMatrixOfBaseObject(SmartPtr<BASE::BaseObject> object, BASE::Matrix4x4& matrix) {
    BASE::Node* node = dynamic_cast<MODEL::Object*>(object.get());
    if (!node) node = dynamic_cast<MODEL::Plane*>(object.get());
    if (!node) node = dynamic_cast<MODEL::Wall*>(object.get());
    if (!node) {
        logWarning("Could not get world matrix because the object is neither plane nor object");
        return false;
    }
    matrix = node->getWorldMatrix();
    return true;
}

gp_Pln Toolboxhelpers::makeOccPlaneFromModelPlane(std::string id) {
    const SmartPtr<BASE::BaseObject> object = BASE::BaseRegistry::getInstance()->getObject(id);
    auto* const plane = dynamic_cast<MODEL::Plane*>(object.get());
    const SmartPtr<BASE::Geometry> geometry = plane ? plane->getGeometry() : nullptr;
    if (!geometry || geometry->getVertexDataRef().getNumVertices() == 0) return gp_Pln();

    const BASE::VertexRef vertex = geometry->getVertexDataRef().getVertexRef(0);
    const BASE::Matrix4x4 matrix = plane->getWorldMatrix();
    const gp_Vec normal = makeVector(matrix * vertex.getNormal() - matrix * Vector3());
    if (!hasDirection(normal)) return gp_Pln();
    return gp_Pln(makeOccPointFromVector3(matrix * vertex.getPoint()), gp_Dir(normal));
}

TopoDS_Face Toolboxhelpers::makePlaneFaceFromPlane(SmartPtr<MODEL::Plane> plane) {
    const std::vector<gp_Pnt> corners = cornersOf(plane);
    return corners.empty() ? TopoDS_Face() : openMesher().makeFace(corners);
}

bool Toolboxhelpers::projectPointOnPlane(const Vector3& point, const gp_Pln& plane, Vector3& result) {
    const gp_Pnt start = makeOccPointFromVector3(point);
    const gp_Vec normal = plane.Axis().Direction();
    result = makeVector3FromOccPoint(start.Translated(normal * gp_Vec(start, plane.Location()).Dot(normal)));
    return result != point;
}

bool Toolboxhelpers::projectPointOnPlane(const Vector3& point, SmartPtr<MODEL::Plane> plane,
                                         Vector3& result) {
    const std::optional<gp_Pln> target = endlessPlane(plane);
    return target && getInstance()->projectPointOnPlane(point, *target, result);
}

bool Toolboxhelpers::projectPointOnPlane(const Vector3& point, SmartPtr<MODEL::Plane> plane,
                                         const Vector3& direction, Vector3& result) {
    const std::optional<gp_Pln> target = endlessPlane(plane);
    if (!target || !hasDirection(makeVector(direction))) return false;

    const gp_Pnt start = makeOccPointFromVector3(point);
    const gp_Vec along = makeVector(direction).Normalized(), normal = target->Axis().Direction();
    const double slope = along.Dot(normal);
    if (std::abs(slope) < Precision::Angular()) return false;
    const double distance = gp_Vec(start, target->Location()).Dot(normal) / slope;
    result = makeVector3FromOccPoint(start.Translated(along * distance));
    return true;
}

bool Toolboxhelpers::areShapesEqual(const TopoDS_Shape& a, const TopoDS_Shape& b) {
    return openMesher().areShapesEqual(a, b);
}

bool Toolboxhelpers::resetObjectTranslation(SmartPtr<MODEL::BreakthroughObject> object, bool inFront,
                                            BASE::Translation& translation) {
    const auto* const wall = object ? dynamic_cast<MODEL::Wall*>(object->getParent()) : nullptr;
    if (!wall) return false;

    double width, depth, height;
    m_measurementHandler->calculateObjectDimension(object, width, depth, height);
    translation = object->getTranslation();
    translation.setZ(inFront ? (wall->getRightThickness() + wall->getLeftThickness() + depth) / 2 : 0.0);
    return true;
}

} // namespace Brenlix::TOOLBOX

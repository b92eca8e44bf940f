#include "toolbox/Triangulation.h"

#include "base/math/Quaternion.h"
#include "base/scene/Geometry.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/openMesher.h"

#include <algorithm>
#include <string>
#include <unordered_map>

namespace Brenlix::TOOLBOX {

using BASE::Vector3;
using MESHER::SurfaceMesh;

namespace {

const BASE::Color GREY(0.4f, 0.4f, 0.4f, 1.0f);

using Polygon = std::vector<Vector3>;

std::vector<gp_Pnt> makeOccPoints(const Polygon& polygon) {
    std::vector<gp_Pnt> points;
    std::transform(polygon.begin(), polygon.end(), std::back_inserter(points), makeOccPointFromVector3);
    return points;
}

/// Moves the polygon's mean to the origin and the translation to where it was; gives the mean.
Vector3 centrePolygon(Polygon& polygon, BASE::Translation& translation, const BASE::Rotation& rotation) {
    Vector3 mean;
    for (const Vector3& point : polygon)
        mean += point;
    mean /= static_cast<float>(polygon.size());
    for (Vector3& point : polygon)
        point -= mean;
    translation += BASE::Translation(BASE::Quaternion(rotation).toMatrix4x4() * mean);
    return mean;
}

Vector3 normalOfPlane(MODEL::E_PlaneType type, const Polygon& points) {
    switch (type) {
    case MODEL::E_PLANE_GROUND:
    case MODEL::E_PLANE_CAPFRONT:
        return Vector3(0, 1, 0);
    case MODEL::E_PLANE_BOTTOMCEILING:
    case MODEL::E_PLANE_CAPBACK:
        return Vector3(0, -1, 0);
    case MODEL::E_PLANE_INNERWALL:
    case MODEL::E_PLANE_OUTERWALL:
    case MODEL::E_PLANE_TOPWALL:
    case MODEL::E_PLANE_BOTTOMWALL:
    case MODEL::E_PLANE_CAPFRONTENDSTRIP:
    case MODEL::E_PLANE_CAPBACKENDSTRIP:
    case MODEL::E_PLANE_TOPENDSTRIP:
    case MODEL::E_PLANE_INNERENDSTRIP:
        return Toolboxhelpers::createNormal(points[0], points[1], points.back());
    default:
        return Toolboxhelpers::createNormal(points[0], points[1], points[2]);
    }
}

/// Brings the vertices at the corners to the front, in their order. Where the outline comes back to a corner,
/// the mesher has one vertex for both; the second one is added, so that the numbers stay right.
void sortCorners(SurfaceMesh& mesh, const Polygon& corners) {
    std::vector<Vector3>& points = mesh.points;
    for (unsigned int i = 0; i < corners.size(); ++i) {
        auto found = std::find(points.begin() + i, points.end(), corners[i]);
        if (found == points.end()) found = points.insert(found, corners[i]);
        const auto other = static_cast<unsigned int>(found - points.begin());
        if (other == i) continue;
        std::swap(points[i], *found);
        for (BASE::Triangle& triangle : mesh.triangles)
            for (unsigned int k = 0; k < 3; ++k)
                if (triangle[k] == i || triangle[k] == other)
                    triangle.setIndex(k, triangle[k] == i ? other : i);
    }
}

/// The meshes of the last outlines. Rebuilding a wall asks for the same faces again and again, and a mesh
/// costs a thousand times what a look-up does.
class MeshMemory {
public:
    static MeshMemory& instance();

    /// Null when the outline can't be meshed. The mesh is good until the next call.
    const SurfaceMesh* meshOf(const Polygon& outline);

private:
    using Meshes = std::unordered_map<std::string, SurfaceMesh>;
    static constexpr size_t MOST_POINTS = 200000; ///< in each of the two: some 10 MB

    Meshes m_newer;
    Meshes m_older; ///< goes once there are enough newer ones
    size_t m_points = 0;
};

MeshMemory& MeshMemory::instance() {
    static MeshMemory memory;
    return memory;
}

const SurfaceMesh* MeshMemory::meshOf(const Polygon& outline) {
    const std::string key(reinterpret_cast<const char*>(outline.data()), outline.size() * sizeof(Vector3));
    if (const auto known = m_newer.find(key); known != m_newer.end()) return &known->second;

    std::optional<SurfaceMesh> mesh;
    if (const auto known = m_older.find(key); known != m_older.end()) {
        mesh = std::move(known->second);
    } else {
        const PECScopedPusher step(E_PEC_TRIANGULATE_WITHOUT_HOLES);
        const MESHER::Mesher& mesher = openMesher();
        mesh = mesher.meshFace(mesher.makeFace(makeOccPoints(outline)));
        if (!mesh) return nullptr;
        sortCorners(*mesh, outline);
    }

    if (m_points > MOST_POINTS) {
        m_older = std::exchange(m_newer, {});
        m_points = 0;
    }
    m_points += mesh->points.size();
    return &m_newer.emplace(key, std::move(*mesh)).first->second;
}

/// Appends the mesh, its front on the side to which the normal points.
void addMesh(BASE::Geometry& geometry, const SurfaceMesh& mesh, const Vector3& normal) {
    BASE::VertexDataRef vertices = geometry.getVertexDataRef();
    BASE::TriangleDataRef triangles = geometry.getTriangleDataRef();
    const unsigned int base = vertices.getNumVertices();
    for (const Vector3& point : mesh.points)
        vertices << BASE::Vertex(point, normal, GREY);
    vertices << BASE::DataArrayRef::end;

    Vector3 front;
    for (const BASE::Triangle& triangle : mesh.triangles) {
        const Vector3& corner = mesh.points[triangle[0]];
        front += (mesh.points[triangle[1]] - corner).cross(mesh.points[triangle[2]] - corner);
    }
    const unsigned int first = front * normal < 0 ? 2 : 0;
    for (const BASE::Triangle& triangle : mesh.triangles)
        triangles << BASE::Triangle(base + triangle[first], base + triangle[1], base + triangle[2 - first]);
    triangles << BASE::DataArrayRef::end;
}

bool warn(const char* message) {
    logWarning(message);
    return false;
}

bool fail(const char* message) {
    logError(message);
    return false;
}

} // namespace

Triangulation::Triangulation() {
    prepareMesher();
}

Triangulation* Triangulation::getInstance() {
    static auto* const instance = new Triangulation;
    return instance;
}

bool Triangulation::triangulateWithoutHoles(SmartPtr<BASE::Geometry> geometry, Polygon points,
                                            MODEL::E_PlaneType type, BASE::Translation* translation,
                                            BASE::Rotation* rotation, bool centre) {
    if (centre && !points.empty()) centrePolygon(points, *translation, *rotation);
    const SurfaceMesh* const mesh = MeshMemory::instance().meshOf(points);
    if (!mesh) return warn("Netgen Triangulation wasn't successful");
    addMesh(*geometry, *mesh, normalOfPlane(type, points));
    return true;
}

bool Triangulation::triangulateWithHoles(SmartPtr<BASE::Geometry> geometry, Polygon boundary,
                                         std::vector<Polygon> holes, Vector3 normal,
                                         BASE::Translation* translation, BASE::Rotation* rotation,
                                         bool centre) {
    const PECScopedPusher step(E_PEC_TRIANGULATE_WITH_HOLES);
    if (boundary.size() != 4) return fail("Error in Triangulation");
    if (centre) {
        const Vector3 mean = centrePolygon(boundary, *translation, *rotation);
        for (Polygon& hole : holes)
            for (Vector3& point : hole)
                point -= mean;
    }
    const MESHER::Mesher& mesher = openMesher();
    const std::vector<gp_Pnt> corners = makeOccPoints(boundary);
    const TopoDS_Face face = mesher.makeFace(corners);
    if (face.IsNull()) return fail("Error in Triangulation");

    std::vector<TopoDS_Face> faces;
    if (holes.empty()) {
        faces.push_back(face);
    } else {
        std::vector<std::vector<gp_Pnt>> outlines;
        std::transform(holes.begin(), holes.end(), std::back_inserter(outlines), makeOccPoints);
        if (!mesher.cutHoles(face, corners, outlines, faces)) return false;
    }
    return triangulateWithNetgen(geometry, faces, normal) || warn("Netgen Triangulation wasn't successful");
}

bool Triangulation::triangulateWithNetgen(SmartPtr<BASE::Geometry> geometry,
                                          const std::vector<TopoDS_Face>& faces, const Vector3& normal) {
    for (const TopoDS_Face& face : faces) {
        const std::optional<SurfaceMesh> mesh = openMesher().meshFace(face);
        if (!mesh) return false;
        addMesh(*geometry, *mesh, normal);
    }
    return true;
}

bool Triangulation::triangulateWithFourPoints(SmartPtr<BASE::Geometry> geometry, Polygon points,
                                              Vector3 normal, BASE::Translation* translation,
                                              BASE::Rotation* rotation, bool centre) {
    const PECScopedPusher step(E_PEC_TRIANGULATE_FOUR_POINTS);
    if (points.size() != 4) return warn("Less ore more thant 4 vertices to triangulate");
    if (centre) centrePolygon(points, *translation, *rotation);

    const Vector3 unitNormal = normal.normalized();
    BASE::VertexDataRef vertices = geometry->getVertexDataRef();
    for (const Vector3& point : points)
        vertices << BASE::Vertex(point, unitNormal, GREY);
    vertices << BASE::DataArrayRef::end;
    geometry->getTriangleDataRef() << BASE::Triangle(0, 1, 2) << BASE::Triangle(0, 2, 3)
                                   << BASE::DataArrayRef::end;
    return true;
}

} // namespace Brenlix::TOOLBOX

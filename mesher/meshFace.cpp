#include "mesher/meshFace.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "mesher/faces.h"
#include "mesher/meshFile.h"

#include <BRepCheck_Analyzer.hxx>
#include <BRepCheck_Face.hxx>
#include <BRepGProp.hxx>
#include <BRepMesh_IncrementalMesh.hxx>
#include <BRep_Tool.hxx>
#include <GProp_GProps.hxx>
#include <Poly_Triangulation.hxx>
#include <QFile>
#include <algorithm>

namespace Brenlix::MESHER {

using BASE::Vector3;

namespace {

// In centimetres. A whole country would take all memory, and a road through it for ever.
constexpr double LARGEST_AREA = 2.5e8; ///< of a face: 158 m by 158 m
constexpr float LARGEST_EXTENT = 1e5f; ///< a kilometre

void logFaults(const TopoDS_Face& face) {
    if (face.Orientation() == TopAbs_REVERSED) logWarning("Face is reversed");
    if (BRepCheck_Analyzer(face).IsValid()) return;

    BRepCheck_Face check(face);
    if (check.IntersectWires() != BRepCheck_NoError) logError("face isn't valid -> intersect wires");
    if (check.ClassifyWires() != BRepCheck_NoError) logError("face isn't valid -> classify wires");
    if (check.OrientationOfWires() != BRepCheck_NoError) logError("face isn't valid -> orientation of wires");
    logError("face isn't valid -> brep check analyzer");
}

/// As few triangles as possible, made by the solid modeller. They stay in the face.
std::optional<SurfaceMesh> meshCoarsely(const TopoDS_Face& face) {
    const BRepMesh_IncrementalMesh triangulate(face, 0.01, true);
    TopLoc_Location location;
    const Handle(Poly_Triangulation) triangulation = BRep_Tool::Triangulation(face, location);
    if (triangulation.IsNull()) return {};

    SurfaceMesh result;
    for (int i = 1; i <= triangulation->NbNodes(); ++i) {
        const gp_Pnt point = triangulation->Node(i).Transformed(location);
        result.points.emplace_back(float(point.X()), float(point.Y()), float(point.Z()));
    }
    for (int i = 1; i <= triangulation->NbTriangles(); ++i) {
        const Poly_Triangle& corners = triangulation->Triangle(i);
        result.triangles.emplace_back(corners(1) - 1, corners(2) - 1, corners(3) - 1);
    }
    return result;
}

double areaOf(const SurfaceMesh& mesh) {
    double area = 0;
    for (const BASE::Triangle& triangle : mesh.triangles) {
        const Vector3& corner = mesh.points[triangle[0]];
        area += (mesh.points[triangle[1]] - corner).cross(mesh.points[triangle[2]] - corner).length() / 2;
    }
    return area;
}

bool isTooLargeForMesher(const SurfaceMesh& mesh) {
    return areaOf(mesh) >= LARGEST_AREA ||
           std::any_of(mesh.points.begin(), mesh.points.end(), [&mesh](const Vector3& point) {
               return point.distance(mesh.points.front()) > LARGEST_EXTENT;
           });
}

/// Whether the triangles make up the whole face: where an outline touches itself, the modeller loses some.
bool covers(const SurfaceMesh& mesh, const TopoDS_Face& face) {
    GProp_GProps properties;
    BRepGProp::SurfaceProperties(face, properties);
    const double area = std::abs(properties.Mass());
    return std::abs(areaOf(mesh) - area) <= 0.001 * area;
}

/// With triangles of the wanted size. Throws when the mesher gives up.
std::optional<SurfaceMesh> meshFinely(const TopoDS_Face& face, double area) {
    const QString fileName = ConfigManager::getInstance()->getPath(E_PT_TMP) + "triangulation.brep";
    if (!writeShape(face, fileName)) {
        logError("Could not write brep file to triangulate:");
        logError(fileName);
        return {};
    }

    SurfaceMesh result;
    if (!meshFile(QFile::encodeName(fileName), area, result)) {
        logError("Could not load brep file via nglib");
        return {};
    }
    return result;
}

} // namespace

std::optional<SurfaceMesh> meshFace(const TopoDS_Face& face) {
    const PECScopedPusher step(E_PEC_TRIANGULATE_BY_MESHER);
    if (face.IsNull()) return {};
    std::optional<SurfaceMesh> coarseMesh;
    try {
        logFaults(face);
        // The mesher starts from these triangles as well, and crashes when there are none.
        coarseMesh = meshCoarsely(face);
        if (!coarseMesh)
            logError("Error while trying to triangulate with Netgen");
        else if (!isTooLargeForMesher(*coarseMesh))
            return meshFinely(face, areaOf(*coarseMesh));
    } catch (const std::exception& exception) {
        logError(QString("Error while trying to triangulate with Netgen: %1").arg(exception.what()));
    } catch (...) { // the solid modeller's have no common base with these
        logError("Error while trying to triangulate with Netgen");
    }
    // Long narrow gaps, between a window and the ceiling for example, are too much for the mesher.
    if (coarseMesh && !covers(*coarseMesh, face)) return {};
    return coarseMesh;
}

} // namespace Brenlix::MESHER

#include "toolbox/SurfaceMesh.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

#include <BRepCheck_Analyzer.hxx>
#include <BRepCheck_Face.hxx>
#include <BRepGProp.hxx>
#include <BRepMesh_IncrementalMesh.hxx>
#include <BRepTools.hxx>
#include <BRep_Tool.hxx>
#include <GProp_GProps.hxx>
#include <Poly_Triangulation.hxx>
#include <QFile>
#include <algorithm>
#include <ctime>
#include <future>
#include <iostream>
#include <memory>
#include <meshing.hpp>
#include <pthread.h>
#include <thread>

namespace nglib {
#include <nglib.h>
}

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

// In centimetres. A whole country would take all memory, and a road through it for ever.
constexpr double LONGEST_EDGE = 50.0;  ///< of a triangle
constexpr double LARGEST_AREA = 2.5e8; ///< of a face: 158 m by 158 m
constexpr float LARGEST_EXTENT = 1e5f; ///< a kilometre

/// The mesher's handles are plain pointers, all of one type.
template<auto release>
struct Releaser {
    void operator()(void** handle) const { release(handle); }
};
template<auto release>
using NetgenHandle = std::unique_ptr<void*, Releaser<release>>;

/// The mesher tells its story on the console, whatever one asks of it.
class Silence {
public:
    explicit Silence(std::ostream& stream) : m_stream(stream), m_buffer(stream.rdbuf(nullptr)) {}
    ~Silence() { m_stream.rdbuf(m_buffer); }
    Silence(const Silence&) = delete;
    Silence& operator=(const Silence&) = delete;

private:
    std::ostream& m_stream;
    std::streambuf* m_buffer;
};

/// Stops the mesher when it has worked far longer than it should. Slivers keep it busy for minutes, and a few
/// of the outlines that touch themselves for ever.
class Watchdog {
public:
    explicit Watchdog(double area) {
        const std::chrono::seconds patience(2 +
                                            static_cast<long>(area / (LONGEST_EDGE * LONGEST_EDGE) / 1000));
        clockid_t mesher{};
        pthread_getcpuclockid(pthread_self(), &mesher);
        m_thread = std::thread([mesher, end = timeOf(mesher) + patience, done = m_done.get_future()] {
            while (timeOf(mesher) < end)
                if (done.wait_for(end - timeOf(mesher)) == std::future_status::ready) return;
            netgen::multithread.terminate = 1;
        });
    }
    ~Watchdog() {
        m_done.set_value();
        m_thread.join(); // or a late bite would stop the next face
        netgen::multithread.terminate = 0;
    }
    Watchdog(const Watchdog&) = delete;
    Watchdog& operator=(const Watchdog&) = delete;

private:
    static std::chrono::nanoseconds timeOf(clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
    }

    std::promise<void> m_done;
    std::thread m_thread;
};

void logFaults(const TopoDS_Face& face) {
    if (face.Orientation() == TopAbs_REVERSED) logWarning("Face is reversed");
    if (BRepCheck_Analyzer(face).IsValid()) return;

    BRepCheck_Face check(face);
    if (check.IntersectWires() != BRepCheck_NoError) logError("face isn't valid -> intersect wires");
    if (check.ClassifyWires() != BRepCheck_NoError) logError("face isn't valid -> classify wires");
    if (check.OrientationOfWires() != BRepCheck_NoError) logError("face isn't valid -> orientation of wires");
    logError("face isn't valid -> brep check analyzer");
}

Vector3 makeVector(double x, double y, double z) {
    return Vector3(static_cast<float>(x), static_cast<float>(y), static_cast<float>(z));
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
        result.points.push_back(makeVector(point.X(), point.Y(), point.Z()));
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

SurfaceMesh copyMesh(nglib::Ng_Mesh* mesh) {
    SurfaceMesh result;
    for (int i = 1; i <= nglib::Ng_GetNP(mesh); ++i) {
        double point[3];
        nglib::Ng_GetPoint(mesh, i, point);
        result.points.push_back(makeVector(point[0], point[1], point[2]));
    }
    for (int i = 1; i <= nglib::Ng_GetNSE(mesh); ++i) {
        int corners[8]; // room for the largest element
        if (nglib::Ng_GetSurfaceElement(mesh, i, corners) != nglib::NG_TRIG) continue;
        result.triangles.emplace_back(corners[0] - 1, corners[1] - 1, corners[2] - 1);
    }
    return result;
}

/// With triangles of the wanted size. Throws when the mesher gives up.
std::optional<SurfaceMesh> meshFinely(const TopoDS_Face& face, double area) {
    static const QString fileName = ConfigManager::getInstance()->getPath(E_PT_TMP) + "triangulation.brep";
    if (!writeShape(face, fileName)) {
        logError("Could not write brep file to triangulate:");
        logError(fileName);
        return {};
    }

    const Silence output(std::cout), errors(std::cerr);
    const Watchdog watchdog(area);
    const NetgenHandle<nglib::Ng_OCC_DeleteGeometry> geometry(
        nglib::Ng_OCC_Load_BREP(QFile::encodeName(fileName)));
    if (!geometry) {
        logError("Could not load brep file via nglib");
        return {};
    }
    const NetgenHandle<nglib::Ng_DeleteMesh> mesh(nglib::Ng_NewMesh());
    nglib::Ng_Meshing_Parameters parameters;
    parameters.maxh = LONGEST_EDGE;
    // Their results don't count: small faces give an error although they are meshed completely.
    nglib::Ng_OCC_SetLocalMeshSize(geometry.get(), mesh.get(), &parameters);
    nglib::Ng_OCC_GenerateEdgeMesh(geometry.get(), mesh.get(), &parameters);
    nglib::Ng_OCC_GenerateSurfaceMesh(geometry.get(), mesh.get(), &parameters);
    return copyMesh(mesh.get());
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

bool writeShape(const TopoDS_Shape& shape, const QString& fileName) {
    // File systems that guard against power failures wait for the disk when an old file is written over.
    QFile::remove(fileName);
    return BRepTools::Write(shape, QFile::encodeName(fileName));
}

} // namespace Brenlix::TOOLBOX

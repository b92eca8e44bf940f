#include "mesher/meshFile.h"

#include <chrono>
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

namespace Brenlix::MESHER {

namespace {

constexpr double LONGEST_EDGE = 50.0; ///< of a triangle, in centimetres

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

SurfaceMesh copyMesh(nglib::Ng_Mesh* mesh) {
    SurfaceMesh result;
    for (int i = 1; i <= nglib::Ng_GetNP(mesh); ++i) {
        double point[3];
        nglib::Ng_GetPoint(mesh, i, point);
        result.points.emplace_back(float(point[0]), float(point[1]), float(point[2]));
    }
    for (int i = 1; i <= nglib::Ng_GetNSE(mesh); ++i) {
        int corners[8]; // room for the largest element
        if (nglib::Ng_GetSurfaceElement(mesh, i, corners) != nglib::NG_TRIG) continue;
        result.triangles.emplace_back(corners[0] - 1, corners[1] - 1, corners[2] - 1);
    }
    return result;
}

} // namespace

bool meshFile(const char* fileName, double area, SurfaceMesh& result) {
    [[maybe_unused]] static const bool isStarted = (nglib::Ng_Init(), true);
    const Silence output(std::cout), errors(std::cerr);
    const Watchdog watchdog(area);
    const NetgenHandle<nglib::Ng_OCC_DeleteGeometry> geometry(nglib::Ng_OCC_Load_BREP(fileName));
    if (!geometry) return false;
    const NetgenHandle<nglib::Ng_DeleteMesh> mesh(nglib::Ng_NewMesh());
    nglib::Ng_Meshing_Parameters parameters;
    parameters.maxh = LONGEST_EDGE;
    // Their results don't count: small faces give an error although they are meshed completely.
    nglib::Ng_OCC_SetLocalMeshSize(geometry.get(), mesh.get(), &parameters);
    nglib::Ng_OCC_GenerateEdgeMesh(geometry.get(), mesh.get(), &parameters);
    nglib::Ng_OCC_GenerateSurfaceMesh(geometry.get(), mesh.get(), &parameters);
    result = copyMesh(mesh.get());
    return true;
}

} // namespace Brenlix::MESHER

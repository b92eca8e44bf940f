// Meshing the faces of a building, beside the bare mesher: faces that are new, faces that have been there
// before, and walls with more and more windows.

#include "toolbox/Triangulation.h"
#include "base/scene/Geometry.h"
#include "bench/BareMesher.h"

#include <QTemporaryDir>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using BASE::Vector3;
using TOOLBOX::Triangulation;

namespace {

using Polygon = std::vector<Vector3>;

Polygon rectangle(float x, float z, float width, float height) {
    return {{x, 0, z}, {x + width, 0, z}, {x + width, 0, z + height}, {x, 0, z + height}};
}

/// A little wider each time.
Polygon newFace(benchmark::State& state) {
    static int number = 0;
    return rectangle(0, 0, state.range(0) + 0.01f * ++number, state.range(1));
}

void mesh(const Polygon& face) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    Triangulation::triangulateWithoutHoles(geometry, face, MODEL::E_PLANE_GROUND, nullptr, nullptr, false);
}

void bareMesher(benchmark::State& state) {
    const QTemporaryDir folder;
    const std::string file = folder.filePath("face").toStdString();
    std::vector<gp_Pnt> corners;
    for (const Vector3& corner : rectangle(0, 0, state.range(0), state.range(1)))
        corners.emplace_back(corner.x(), corner.y(), corner.z());
    BareMesher::writeFace(corners, file);
    for (auto _ : state)
        BareMesher::meshFace(file);
}

void newFaces(benchmark::State& state) {
    for (auto _ : state)
        mesh(newFace(state));
}

void knownFaces(benchmark::State& state) {
    for (auto _ : state)
        mesh(rectangle(0, 0, state.range(0), state.range(1)));
}

/// All windows of a wall of 40 m, as it is cut anew for each one that is added.
void windows(benchmark::State& state) {
    std::vector<Polygon> holes;
    for (int i = 0; i < state.range(0); ++i)
        holes.push_back(rectangle(10 + i * 100, 90, 80, 120));
    for (auto _ : state)
        Triangulation::triangulateWithHoles(new BASE::Geometry, rectangle(0, 0, 4000, 250), holes,
                                            Vector3(0, 1, 0), nullptr, nullptr, false);
}

} // namespace

// A wall, the top of a strip, the floors of a room and of a hall.
#define FACES                                                                                                \
    Args({400, 250})->Args({400, 1})->Args({1000, 800})->Args({2000, 1600})->Unit(benchmark::kMillisecond)
BENCHMARK(bareMesher)->FACES;
BENCHMARK(newFaces)->FACES;
BENCHMARK(knownFaces)->FACES;
BENCHMARK(windows)->RangeMultiplier(2)->Range(5, 40)->Unit(benchmark::kMillisecond);

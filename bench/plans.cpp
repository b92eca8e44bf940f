// Building whole floor plans, beside the bare mesher that gets each of their different faces once.

#include "bench/BareMesher.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "tests/support/ReferenceRoom.h"

#include <QTemporaryDir>
#include <benchmark/benchmark.h>
#include <set>

using namespace Brenlix;
using namespace Brenlix::BASE;
using TESTS::ReferenceRoom;

namespace {

using Outline = std::vector<Vector2>;

/// A winding corridor with a number of walls, which meet at right angles and have different lengths.
/// `stretch` makes every one of them longer.
Outline meander(int numWalls, float stretch) {
    Outline corners;
    float x = 0;
    for (int i = 0; i < numWalls / 2; ++i) {
        if (i % 2 == 1) x += static_cast<float>(300 + i * 37 % 101) + stretch;
        corners.emplace_back(x, i / 2 % 2 * (300 + stretch));
    }
    for (int i = numWalls / 2; i-- > 0;)
        corners.push_back(corners[i] + Vector2(0, 700 + stretch));
    return corners;
}

/// A corridor that turns back sharply, and lies so that the boxes of many walls overlap.
Outline zigzag(int numWalls, float stretch) {
    Outline corners;
    const Vector2 along(212 + stretch, 212 + stretch), across(-424 - stretch, 424 + stretch);
    for (int i = 0; i < numWalls / 2; ++i)
        corners.push_back(along * static_cast<float>(i) + across * static_cast<float>(i % 2));
    for (int i = numWalls / 2; i-- > 0;)
        corners.push_back(corners[i] + across);
    return corners;
}

void buildPlan(benchmark::State& state, Outline (*draw)(int, float)) {
    static float stretch = 0;
    for (auto _ : state) {
        stretch += 0.125f; // so that no face has been seen before
        if (!ReferenceRoom(draw(static_cast<int>(state.range(0)), stretch)).room)
            state.SkipWithError("no room");
    }
}

/// The outlines of all planes of one structure, to a hundredth of a millimetre. Undersides over walls are
/// left out: they are copies.
void collectFaces(const MODEL::RoomStructure& structure, size_t numWalls,
                  std::set<std::vector<long>>& faces) {
    for (const SmartPtr<MODEL::Plane>& plane : structure.getPlanes()) {
        const MODEL::E_PlaneType type = plane->getPlaneType();
        if (type == MODEL::E_PLANE_BOTTOMEXTCEILING) continue;
        const bool spansRoom = type == MODEL::E_PLANE_GROUND || type == MODEL::E_PLANE_BOTTOMCEILING ||
                               type == MODEL::E_PLANE_TOPCEILING;
        std::vector<long> face;
        for (unsigned int i = 0; i < (spansRoom ? numWalls : 4); ++i) {
            const Vector3 corner = plane->getGeometry()->getVertexDataRef().getVertexRef(i).getPoint();
            face.push_back(std::lround(corner.x() * 1000));
            face.push_back(std::lround(corner.z() * 1000));
        }
        faces.insert(face);
    }
}

/// Writes one file for each different face of the plan.
std::vector<std::string> writeFaces(const Outline& corners, const QTemporaryDir& folder) {
    const ReferenceRoom plan(corners);
    std::set<std::vector<long>> faces;
    for (const SmartPtr<MODEL::Wall>& wall : plan.floorplan->getWalls())
        collectFaces(*wall, corners.size(), faces);
    collectFaces(*plan.room->getGround(), corners.size(), faces);
    collectFaces(*plan.room->getCeiling(), corners.size(), faces);

    std::vector<std::string> files;
    for (const std::vector<long>& face : faces) {
        std::vector<gp_Pnt> outline;
        for (size_t i = 0; i < face.size(); i += 2)
            outline.emplace_back(face[i] / 1000.0, 0, face[i + 1] / 1000.0);
        files.push_back(folder.filePath(QString::number(files.size())).toStdString());
        BareMesher::writeFace(outline, files.back());
    }
    return files;
}

void bareMesher(benchmark::State& state, Outline (*draw)(int, float)) {
    const QTemporaryDir folder;
    const std::vector<std::string> files = writeFaces(draw(static_cast<int>(state.range(0)), 0), folder);
    for (auto _ : state)
        for (const std::string& file : files)
            BareMesher::meshFace(file);
    state.counters["faces"] = static_cast<double>(files.size());
}

} // namespace

#define SIZES Arg(20)->Arg(80)->Arg(320)->Unit(benchmark::kMillisecond)->Iterations(1)
BENCHMARK_CAPTURE(buildPlan, meander, meander)->SIZES;
BENCHMARK_CAPTURE(bareMesher, meander, meander)->SIZES;
BENCHMARK_CAPTURE(buildPlan, zigzag, zigzag)->SIZES;
BENCHMARK_CAPTURE(bareMesher, zigzag, zigzag)->SIZES;

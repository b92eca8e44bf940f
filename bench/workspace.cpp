// What the workspace adds to the work of its parts: turning one object in a full room, and building a room.

#include "model/Level.h"
#include "model/WallPoint.h"
#include "tests/support/Workbench.h"
#include "workbench/RoomBuilder.h"
#include "workbench/floorconstruct/ConstructionSpace.h"

#include <QElapsedTimer>
#include <QtMath>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using TESTS::Workbench;

namespace {

/// One step of the panel's dial, for an object that is selected.
void turnAmong(benchmark::State& state) {
    Workbench bench;
    bench.buildRoom({{-600, -600}, {600, -600}, {600, 600}, {-600, 600}});
    for (int i = 1; i < state.range(0); ++i)
        bench.putOnFloor(Workbench::box({10, 10, 10}), {float(i % 50) * 20 - 500, float(i / 50) * 20 - 500});
    const std::string id = bench.putOnFloor(Workbench::box({50, 90, 50}), {0, 500})->getObjectId();
    bench.workSpace.select(id);
    int step = 0;
    for (auto _ : state)
        bench.workSpace.rotateObject(id, ++step % 360, 0, 0, true, false);
}
BENCHMARK(turnAmong)->Arg(100)->Arg(2000)->Iterations(2000)->Unit(benchmark::kMicrosecond);

Workbench::Corners roundRoom(int numCorners) {
    Workbench::Corners corners;
    for (int i = 0; i < numCorners; ++i) {
        const float angle = qDegreesToRadians(360.0f * float(i) / float(numCorners));
        corners.push_back(BASE::Vector2(std::cos(angle), std::sin(angle)) * 1000);
    }
    return corners;
}

/// The walls of the room that stands there now, in an empty floor plan. In milliseconds.
double timeOfBuilderAlone(Workbench& bench) {
    Workbench::Corners corners;
    for (const SmartPtr<MODEL::WallPoint>& point : bench.floorplan()->getWallPoints())
        corners.push_back(point->getPos());
    bench.workSpace.clear(false, 0);

    WORKBENCH::ConstructionSpace& space = *WORKBENCH::ConstructionSpace::getInstance();
    const FLOORCONSTRUCT::FloorConstruct& construct = bench.construct();
    const double half = construct.getWallThickness() / 2;
    const auto points = construct.getWallPoints();
    for (size_t i = 0; i < points.size(); ++i) {
        points[i]->setPos(corners[i]);
        bench.floorplan()->addWallPoint(points[i]);
        bench.floorplan()->addWall(new MODEL::Wall(points[i], points[(i + 1) % points.size()],
                                                   space.getBottomLevel(), space.getTopLevel(), half, half, 0,
                                                   0));
    }
    QElapsedTimer time;
    time.start();
    WORKBENCH::RoomBuilder(half, half, construct.getBaseBoardHeight(), construct.getBaseBoardThickness())
        .buildRoom(bench.floorplan());
    return double(time.nsecsElapsed()) / 1e6;
}

void buildRoom(benchmark::State& state) {
    Workbench bench;
    bench.buildRoom(roundRoom(int(state.range(0))));
    double alone = 0;
    for (auto _ : state) {
        state.PauseTiming();
        alone += timeOfBuilderAlone(bench);
        if (bench.project().getNumRooms() != 1) state.SkipWithError("the builder has failed");
        bench.workSpace.clear(false, 0);
        bench.construct().setDirty(true);
        state.ResumeTiming();
        if (!bench.workSpace.buildRoom()) state.SkipWithError("the workspace has failed");
    }
    state.counters["beside"] = {alone, benchmark::Counter::kAvgIterations};
}
BENCHMARK(buildRoom)->Arg(80)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace

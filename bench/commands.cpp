// What a step of undo costs, beside the furniture that it doesn't concern and beside the step itself.

#include "tests/support/Workbench.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/MoveObjectCmd.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;
using TESTS::Workbench;
using WORKBENCH::ManipulationHelper;

namespace {

/// A box with its triangles many times over.
Workbench::ObjectPtr detailedBox() {
    constexpr size_t NUM_TRIANGLES = 7000;
    const Workbench::ObjectPtr object = Workbench::box({15, 40, 15});
    BASE::TriangleDataRef mesh = object->getGeometry()->getTriangleDataRef();
    std::vector<BASE::Triangle> triangles = mesh.getTriangles();
    for (size_t i = 0; triangles.size() < NUM_TRIANGLES; ++i)
        triangles.push_back(triangles[i]);
    mesh.setTriangles(triangles);
    return object;
}

void changeFloorMaterial(benchmark::State& state) {
    Workbench home;
    home.buildRoom();
    for (int i = 0; i < state.range(0); ++i)
        home.putOnFloor(detailedBox(), {-180.0f + 18 * (i % 20), -120.0f + 24 * (i / 20)});

    COMMANDS::ChangePlaneMaterialCmd command(home.floor()->getObjectId(), new BASE::Material);
    for (auto _ : state) {
        command.redo();
        command.undo();
    }
}
BENCHMARK(changeFloorMaterial)->Arg(10)->Arg(200)->Unit(benchmark::kMillisecond);

/// Measures either the cut, with its meshing, or its undo.
void windowOpening(benchmark::State& state, bool measuresUndo) {
    Workbench home;
    home.buildRoom();
    const Workbench::ObjectPtr window = home.putAtWall(Workbench::window(), {0, -150}, 90);
    COMMANDS::DeleteObjectBreakthroughCmd close(window);
    ManipulationHelper::deleteObjectBreakthrough(window, &close, 0, true);

    for (auto _ : state) {
        COMMANDS::BuildObjectBreakthroughCmd cut(window);
        if (measuresUndo) state.PauseTiming();
        if (!ManipulationHelper::buildObjectBreakthrough(window, &cut, nullptr, 0, true))
            state.SkipWithError("no opening");
        measuresUndo ? state.ResumeTiming() : state.PauseTiming();
        cut.undo();
        if (!measuresUndo) state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(windowOpening, cut, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(windowOpening, undo, true)->Unit(benchmark::kMillisecond);

/// Of one object among so many.
void undoAndRedoMove(benchmark::State& state) {
    Workbench home;
    home.buildRoom();
    for (int i = 1; i < state.range(0); ++i)
        home.putOnFloor(Workbench::box({6, 6, 6}), {float(i % 40) * 9 - 180, float(i / 40) * 9 - 130});
    const Workbench::ObjectPtr chair = home.putOnFloor(Workbench::box({50, 90, 50}), {0, 0});

    auto move = std::make_unique<COMMANDS::MoveObjectCmd>(chair);
    move->setPreTranslation(chair->getTranslation());
    chair->setTranslation(chair->getTranslation() + BASE::Translation(20, 0, 0));
    move->setPostTranslation(chair->getTranslation());
    home.undoManager.pushUndoCommand(std::move(move), 0);
    for (auto _ : state)
        if (!home.undoManager.undo(0) || !home.undoManager.redo(0)) state.SkipWithError("refused");
}
BENCHMARK(undoAndRedoMove)->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);

} // namespace

// What the drawing costs as it grows: a step of the zoom, closing the chain beside the mesh of its floor
// alone, and an undo step that names many guides.

#include "tests/support/Workbench.h"
#include "toolbox/Triangulation.h"
#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/undo/UpdateCmd.h"

#include <benchmark/benchmark.h>
#include <cmath>

using namespace Brenlix;
using namespace Brenlix::FLOORCONSTRUCT;
using TESTS::Workbench;

namespace {

/// About 10 m wide. No two are alike, for the mesher remembers outlines.
Workbench::Corners newRing(int64_t numCorners) {
    static double radius = 500;
    radius += 0.05;
    Workbench::Corners corners;
    for (int64_t i = 0; i < numCorners; ++i) {
        const double angle = 2 * M_PI * double(i) / double(numCorners);
        corners.emplace_back(float(radius * std::cos(angle)), float(radius * std::sin(angle)));
    }
    return corners;
}

void close(Workbench& workbench) {
    Validator validator(&workbench.construct());
    CloseEditor editor(&workbench.construct(), &validator);
    editor.closeFloorConstruct();
    CmdPusher pusher(&workbench.workSpace);
    pusher.beginEditing("close", 0);
    pusher.pushEditorCommands(&editor);
    pusher.endEditing();
}

void zoomStep(benchmark::State& state) {
    Workbench workbench;
    workbench.draw(newRing(state.range(0)));
    close(workbench);
    float width = 1500;
    for (auto _ : state) {
        width = 3200 - width;
        WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->handleOrthographicSizeChanged(
            {width, width});
    }
}
BENCHMARK(zoomStep)->Arg(50)->Arg(200)->Unit(benchmark::kMillisecond);

void closeChain(benchmark::State& state) {
    Workbench workbench;
    for (auto _ : state) {
        state.PauseTiming();
        workbench.workSpace.clear(true, 0);
        workbench.draw(newRing(state.range(0)));
        state.ResumeTiming();
        close(workbench);
    }
}
BENCHMARK(closeChain)->Arg(80)->Iterations(20)->Unit(benchmark::kMillisecond);

void meshFloor(benchmark::State& state) {
    for (auto _ : state) {
        std::vector<BASE::Vector3> outline;
        for (const BASE::Vector2& corner : newRing(state.range(0)))
            outline.push_back(toScene(corner));
        TOOLBOX::Triangulation::getInstance()->triangulateWithoutHoles(
            new BASE::Geometry, outline, MODEL::E_PLANE_GROUND, nullptr, nullptr, false);
    }
}
BENCHMARK(meshFloor)->Arg(80)->Iterations(20)->Unit(benchmark::kMillisecond);

void recordUndoAndRedo(benchmark::State& state) {
    Workbench workbench;
    std::vector<SmartPtr<WIDGETS::Widget>> guides;
    for (int64_t i = 0; i < state.range(0); ++i) {
        guides.push_back(WIDGETS::createGuide<WIDGETS::Widget>(WIDGETS::E_WT_WALL));
        WORKBENCH::WidgetManager::getInstance()->addWidget(guides.back(), false);
    }
    for (auto _ : state) {
        STATECOMMANDS::UpdateCmd cmd("", STATECOMMANDS::UpdateCmd::ON_BOTH);
        for (const SmartPtr<WIDGETS::Widget>& guide : guides)
            cmd.addAffectedObject(guide, E_UOT_UPDATE);
        cmd.undo();
        cmd.redo();
    }
}
BENCHMARK(recordUndoAndRedo)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);

} // namespace

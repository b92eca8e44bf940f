// What it costs to drag a corner of a closed room: one step, which must not depend on how many corners there
// are, and the end of the move beside the mesh of the floor that it has to make.

#include "tests/support/Workbench.h"
#include "toolbox/Triangulation.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "workbench/floorconstruct/editors/MoveCompositionEditor.h"
#include "workbench/floorconstruct/placement.h"

#include <benchmark/benchmark.h>
#include <cmath>

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using BASE::Vector2;
using Corners = TESTS::Workbench::Corners;

namespace {

const Corners SQUARE = {{0, 0}, {1000, 0}, {1000, 1000}, {0, 1000}};

/// Never the same twice: the toolbox remembers the meshes of outlines that it has seen.
Vector2 freshCorner() {
    static int count = 0;
    ++count;
    return {-0.25f * float(count % 40), -0.25f * float(count / 40)};
}

struct ClosedRoom : TESTS::Workbench {
    explicit ClosedRoom(const Corners& corners) {
        draw(corners);
        CloseEditor(&construct(), &validator).closeFloorConstruct();
    }

    Validator validator{&construct()};
};

void dragStep(benchmark::State& state) {
    Corners circle;
    for (int64_t i = 0; i < state.range(0); ++i) {
        const double angle = 2 * M_PI * double(i) / double(state.range(0));
        circle.emplace_back(float(800 * std::cos(angle)), float(800 * std::sin(angle)));
    }
    ClosedRoom room(circle);
    MoveCompositionEditor editor(&room.construct(), &room.validator);
    editor.beginMoveConstructPoint(0);
    int step = 0;
    for (auto _ : state)
        editor.moveConstructPoint({800.0f + float(++step % 50), 0});
    editor.cancel();
}

void endOfMove(benchmark::State& state) {
    ClosedRoom room(SQUARE);
    for (auto _ : state) {
        state.PauseTiming();
        MoveCompositionEditor editor(&room.construct(), &room.validator);
        editor.beginMoveConstructPoint(0);
        editor.moveConstructPoint(freshCorner());
        state.ResumeTiming();
        editor.endMovingPoint();
    }
}

void bareFloor(benchmark::State& state) {
    for (auto _ : state) {
        const std::vector<BASE::Vector3> outline = {toScene(freshCorner()), toScene(SQUARE[1]),
                                                    toScene(SQUARE[2]), toScene(SQUARE[3])};
        BASE::Translation translation;
        BASE::Rotation rotation;
        TOOLBOX::Triangulation::getInstance()->triangulateWithoutHoles(
            new BASE::Geometry, outline, MODEL::E_PLANE_GROUND, &translation, &rotation, false);
    }
}

} // namespace

BENCHMARK(dragStep)->Arg(8)->Arg(200)->Unit(benchmark::kMicrosecond);
BENCHMARK(endOfMove)->Unit(benchmark::kMillisecond);
BENCHMARK(bareFloor)->Unit(benchmark::kMillisecond);

// What one move of the pointer costs while walls are drawn, in a short chain and in a long one.

#include "tests/manipulation/Gestures.h"

#include <benchmark/benchmark.h>
#include <cmath>

using namespace Brenlix;

namespace {

void previewMove(benchmark::State& state) {
    TESTS::Gestures::Corners arc;
    for (int64_t i = 0; i < state.range(0); ++i) {
        const double angle = 1.9 * M_PI * double(i) / double(state.range(0));
        arc.emplace_back(float(800 * std::cos(angle)), float(800 * std::sin(angle)));
    }
    TESTS::Gestures hands;
    hands.draw(arc);
    hands.useTool(WORKBENCH::WorkSpace::E_IU_CREATE_WALL_POINT);

    // Away from the walls, where the whole preview shows.
    const QPoint centre = hands.pixelOfPlan({0, 0});
    int step = 0;
    for (auto _ : state)
        hands.moveTo(centre + QPoint(++step % 50, 20));
}

} // namespace

BENCHMARK(previewMove)->Arg(20)->Arg(200)->Unit(benchmark::kMicrosecond);

// What the drop of a model costs that has been marked in several places: it must grow with their number.

#include "tests/manipulation/Drags.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;

namespace {

void dropPlacements(benchmark::State& state) {
    constexpr int CHAIR = 1019, COLUMNS = 5;
    const auto placeOf = [](int number) {
        return BASE::Vector3(float(number % COLUMNS * 70 - 140), 0, float(number / COLUMNS * 65 - 100));
    };
    const int last = int(state.range(0)) - 1;
    TESTS::Drags room;
    room.lookFromAbove();
    for (auto _ : state) {
        state.PauseTiming();
        room.hover(room.modelUrl(CHAIR), placeOf(0));
        for (int number = 0; number < last; ++number)
            room.markPlace(placeOf(number));
        room.dragTo(room.pixelOf(placeOf(last)));
        state.ResumeTiming();

        room.dropAt(room.pixelOf(placeOf(last)));

        state.PauseTiming();
        if (room.floor()->getObjects().size() != size_t(state.range(0))) {
            state.SkipWithError("Not all the chairs have arrived.");
            break;
        }
        while (room.undoManager.canUndo())
            room.undo();
        state.ResumeTiming();
    }
}

} // namespace

BENCHMARK(dropPlacements)->Arg(10)->Arg(20)->Unit(benchmark::kMillisecond);

// What one tick of a furniture drag costs, which must not depend on how much else stands in the room.

#include "manipulation/objects/MoveObjectManipulator.h"
#include "tests/manipulation/Gestures.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;
using MANIPULATION::MoveObjectManipulator;

namespace {

void dragTick(benchmark::State& state) {
    TESTS::Gestures room;
    room.buildRoom();
    for (int i = 1; i < state.range(0); ++i)
        room.putOnFloor(room.box({6, 6, 6}), {float(i % 40) * 9 - 180, float(i / 40) * 9 - 130});
    const auto chair = room.putOnFloor(room.box({50, 90, 50}), {0, 0});
    room.lookFromAbove();
    room.useTool(WORKBENCH::WorkSpace::E_IU_MOVE_OBJECT);

    const QPoint start = room.pixelOfPlan({0, 0});
    const SmartPtr<MoveObjectManipulator> drag = new MoveObjectManipulator(chair->getObjectId());
    QMouseEvent press(QEvent::MouseButtonPress, start, Qt::LeftButton, Qt::LeftButton, {});
    if (!drag->init(&press)) return state.SkipWithError("The chair can't be grabbed.");
    int tick = 0;
    for (auto _ : state) {
        QMouseEvent move(QEvent::MouseMove, start + QPoint(++tick % 50, 0), Qt::NoButton, Qt::LeftButton, {});
        drag->handle(&move);
        drag->handleMoveTimeup();
    }
    drag->cancel();
}

} // namespace

BENCHMARK(dragTick)->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);

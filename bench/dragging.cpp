// What one tick of a furniture drag costs, which must not depend on how much else stands in the room.

#include "manipulation/objects/MoveObjectManipulator.h"
#include "tests/manipulation/Gestures.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QElapsedTimer>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using MANIPULATION::MoveObjectManipulator;

namespace {

/// A chair in the user's hand, among so many objects.
class Drag : public TESTS::Gestures {
public:
    explicit Drag(int numObjects) {
        buildRoom();
        for (int i = 1; i < numObjects; ++i)
            putOnFloor(box({6, 6, 6}), {float(i % 40) * 9 - 180, float(i / 40) * 9 - 130});
        const auto chair = putOnFloor(box({50, 90, 50}), {0, 0});
        lookFromAbove();
        useTool(WORKBENCH::WorkSpace::E_IU_MOVE_OBJECT);

        m_start = pixelOfPlan({0, 0});
        m_drag = new MoveObjectManipulator(chair->getObjectId());
        QMouseEvent press(QEvent::MouseButtonPress, m_start, Qt::LeftButton, Qt::LeftButton, {});
        if (!m_drag->init(&press)) throw std::runtime_error("The chair can't be grabbed.");
    }
    ~Drag() { m_drag->cancel(); }

    void tick() {
        const QPoint position = m_start + QPoint(++m_numTicks % 50, 0);
        QMouseEvent move(QEvent::MouseMove, position, Qt::NoButton, Qt::LeftButton, {});
        m_drag->handle(&move);
        m_drag->handleMoveTimeup();
    }

private:
    QPoint m_start;
    SmartPtr<MoveObjectManipulator> m_drag;
    int m_numTicks = 0;
};

void dragTick(benchmark::State& state) {
    Drag drag(int(state.range(0)));
    for (auto _ : state)
        drag.tick();
}
BENCHMARK(dragTick)->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Until the frame that shows the step is drawn, beside a frame alone. Both take turns, for the speed of a
/// machine drifts by more than they differ.
void dragTickAndFrame(benchmark::State& state) {
    Drag drag(int(state.range(0)));
    const auto drawFrame = [] { WRAPPER::SceneRenderingManager::getInstance()->renderFrame(true); };
    const auto timeOf = [](auto action) {
        QElapsedTimer time;
        time.start();
        action();
        return double(time.nsecsElapsed()) / 1e9;
    };
    double frames = 0;
    drawFrame(); // compiles the programs
    for (auto _ : state) {
        state.SetIterationTime(timeOf([&] {
            drag.tick();
            drawFrame();
        }));
        frames += timeOf(drawFrame);
    }
    state.counters["beside"] = {frames * 1000, benchmark::Counter::kAvgIterations};
}
BENCHMARK(dragTickAndFrame)->Arg(200)->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace

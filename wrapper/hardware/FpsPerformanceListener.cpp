#include "wrapper/hardware/FpsPerformanceListener.h"

#include <numeric>

namespace Brenlix::WRAPPER {

namespace {

constexpr unsigned int WINDOW = 2000; ///< milliseconds
constexpr size_t FEWEST_SAMPLES = 6;

} // namespace

FpsPerformanceListener::FpsPerformanceListener() {
    m_clock.start();
}

void FpsPerformanceListener::handleRenderingStarted(E_SceneState scene_state) {
    if (scene_state == MOVE_STATE) frameStartTime = now();
}

void FpsPerformanceListener::handleRenderingFinished(E_SceneState scene_state) {
    if (scene_state != MOVE_STATE) return;
    const int end = now();
    addFrameRateSample(end, 1000.0 / std::max(end - frameStartTime, 1));
}

void FpsPerformanceListener::addFrameRateSample(int time, double fps) {
    fpsSamples.push_back({time, fps});
    const auto age = [time](const FpsSample& sample) { return unsigned(time) - unsigned(sample.time); };
    while (age(fpsSamples.front()) > WINDOW)
        fpsSamples.pop_front();
    if (fpsSamples.size() < FEWEST_SAMPLES) return;

    const auto add = [](double sum, const FpsSample& sample) { return sum + sample.fps; };
    const double average =
        std::accumulate(fpsSamples.begin(), fpsSamples.end(), 0.0, add) / double(fpsSamples.size());
    if (decreasePending) {
        decreasePending = false;
        decreaseGains.push_back(average - decreaseAverages.back());
    }
    if (average < minimumFps) {
        decreasePending = true;
        decreaseAverages.push_back(average);
        fpsSamples.clear();
        Q_EMIT performanceDecrease();
        return;
    }

    const double enough = increaseFactor * minimumFps;
    if (decreaseGains.size() == 1 && average > enough) Q_EMIT performanceIncrease();
    if (decreaseAverages.size() > 1 && average - decreaseGains.back() > enough) {
        decreaseAverages.pop_back();
        decreaseGains.pop_back();
        fpsSamples.clear();
        Q_EMIT performanceIncrease();
    }
}

} // namespace Brenlix::WRAPPER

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
    if (scene_state == MOVE_STATE) m_frameStartTime = now();
}

void FpsPerformanceListener::handleRenderingFinished(E_SceneState scene_state) {
    if (scene_state != MOVE_STATE) return;
    const int end = now();
    addFrameRateSample(end, 1000.0 / std::max(end - m_frameStartTime, 1));
}

void FpsPerformanceListener::addFrameRateSample(int time, double fps) {
    m_fpsSamples.push_back({time, fps});
    const auto age = [time](const FpsSample& sample) { return unsigned(time) - unsigned(sample.time); };
    while (age(m_fpsSamples.front()) > WINDOW)
        m_fpsSamples.pop_front();
    if (m_fpsSamples.size() < FEWEST_SAMPLES) return;

    const auto add = [](double sum, const FpsSample& sample) { return sum + sample.fps; };
    const double average =
        std::accumulate(m_fpsSamples.begin(), m_fpsSamples.end(), 0.0, add) / double(m_fpsSamples.size());
    if (m_decreasePending) {
        m_decreasePending = false;
        m_decreaseGains.push_back(average - m_decreaseAverages.back());
    }
    if (average < m_minimumFps) {
        m_decreasePending = true;
        m_decreaseAverages.push_back(average);
        m_fpsSamples.clear();
        Q_EMIT performanceDecrease();
        return;
    }

    const double enough = m_increaseFactor * m_minimumFps;
    if (m_decreaseGains.size() == 1 && average > enough) Q_EMIT performanceIncrease();
    if (m_decreaseAverages.size() > 1 && average - m_decreaseGains.back() > enough) {
        m_decreaseAverages.pop_back();
        m_decreaseGains.pop_back();
        m_fpsSamples.clear();
        Q_EMIT performanceIncrease();
    }
}

} // namespace Brenlix::WRAPPER

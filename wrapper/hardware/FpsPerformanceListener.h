#pragma once

#include "globals/Constants.h"

#include <QElapsedTimer>
#include <QObject>
#include <deque>

namespace Brenlix::WRAPPER {

/// Watches how fast the moving scene is drawn, and asks for less detail when it stutters or for more when
/// there is room for it.
class FpsPerformanceListener : public QObject {
    Q_OBJECT

public:
    struct FpsSample {
        int time; ///< when the frame was done, in milliseconds
        double fps;
    };

    FpsPerformanceListener();

    void addFrameRateSample(int time, double fps);

Q_SIGNALS:
    void performanceDecrease();
    void performanceIncrease();

public Q_SLOTS:
    void handleRenderingStarted(E_SceneState scene_state);
    void handleRenderingFinished(E_SceneState scene_state);

protected:
    double m_minimumFps = 25.0;
    double m_increaseFactor = 1.5; ///< detail comes back only above so many times the minimum
    int m_frameStartTime = 0;
    std::deque<FpsSample> m_fpsSamples; ///< of the last two seconds, oldest first

    // What each decrease that is still in force started from and what it brought, above a bottom entry.
    std::deque<double> m_decreaseAverages{DOUBLE_INF};
    std::deque<double> m_decreaseGains{0.0};
    bool m_decreasePending = false; ///< the next average tells what the last decrease brought

private:
    int now() const { return static_cast<int>(m_clock.elapsed()); }

    QElapsedTimer m_clock;
};

} // namespace Brenlix::WRAPPER

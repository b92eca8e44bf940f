#include "wrapper/hardware/FpsPerformanceListener.h"

#include <gtest/gtest.h>

using Brenlix::WRAPPER::FpsPerformanceListener;

namespace {

struct FrameRate : testing::Test {
    /// What is asked for after that many frames at this rate: "-" for less detail, "+" for more.
    QString draw(int frames, int fps) {
        asked.clear();
        for (int i = 0; i < frames; ++i)
            listener.addFrameRateSample(time += 1000 / fps, fps);
        return asked;
    }

    FrameRate() {
        QObject::connect(&listener, &FpsPerformanceListener::performanceDecrease, [this] { asked += '-'; });
        QObject::connect(&listener, &FpsPerformanceListener::performanceIncrease, [this] { asked += '+'; });
    }

    FpsPerformanceListener listener;
    QString asked;
    int time = 0;
};

} // namespace

TEST_F(FrameRate, AsksForLessDetailWhenTheSceneStutters) {
    EXPECT_EQ(draw(5, 20), "");
    EXPECT_EQ(draw(1, 20), "-");
    EXPECT_EQ(draw(6, 20), "-") << "a new count begins";
}

TEST_F(FrameRate, GivesDetailBackOnlyWhenThereIsRoomForIt) {
    EXPECT_EQ(draw(6, 50), "+");
    time += 3000;
    EXPECT_EQ(draw(6, 20), "-");
    EXPECT_EQ(draw(200, 30), "") << "the decrease brought 10 frames a second";
    time += 3000;
    EXPECT_EQ(draw(6, 47), "") << "37 without them";
    time += 3000;
    EXPECT_EQ(draw(6, 50), "+");
}

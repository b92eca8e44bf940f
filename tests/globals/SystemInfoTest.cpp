#include "globals/settings/SystemInfo.h"
#include "globals/settings/platform.h"

#include <QEventLoop>
#include <gtest/gtest.h>

using namespace Brenlix;

TEST(SystemInfo, TellsWhenMemoryRunsShort) {
    EXPECT_GT(SystemInfo().getMaximumRam(), 0);
    const struct {
        qint64 free;
        qint64 used;
        bool isShort;
    } cases[] = {
        {251, 1280, false},
        {250, 10, true},
        {0, 10, true},
        {5000, 1281, true},
    };
    SystemInfo info;
    int warnings = 0;
    QObject::connect(&info, &SystemInfo::memoryLimitReached, [&] { ++warnings; });
    for (const auto& test : cases) {
        platform().availableMemory = [&] { return test.free << 20; };
        platform().workingSet = [&] { return test.used << 20; };
        warnings = 0;
        QMetaObject::invokeMethod(&info, "timerShot");
        EXPECT_EQ(warnings, test.isShort) << test.free << " MiB free, " << test.used << " used";
        EXPECT_EQ(info.getFreeRam(), test.free << 20);
        EXPECT_EQ(info.getUsedRam(), test.used << 20);
    }

    QEventLoop untilNextLook;
    QObject::connect(&info, &SystemInfo::memoryLimitReached, &untilNextLook, &QEventLoop::quit);
    untilNextLook.exec();
}

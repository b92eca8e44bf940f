#pragma once

#include "tests/support/files.h"

#include <QRegularExpression>
#include <functional>

namespace Brenlix::TESTS {

/// The most that the process has asked for so far, whether it was used or not.
inline qint64 peakMegabytes() {
    return QRegularExpression("VmPeak:\\s*(\\d+)")
               .match(readFile("/proc/self/status"))
               .captured(1)
               .toLongLong() /
           1024;
}

/// Damages the file in many ways, the same ones in every run, and has each checked.
inline void forEachDamage(const QString& file, int count, const std::function<void()>& check,
                          qint64 mostMegabytes = 100) {
    const QByteArray good = readFile(file);
    ASSERT_FALSE(good.isEmpty());
    const qint64 peak = peakMegabytes();
    std::mt19937 random(1);
    const auto below = [&random](int limit) { return int(random() % unsigned(limit)); };
    for (int round = 0; round < count && !testing::Test::HasFailure(); ++round) {
        SCOPED_TRACE(round);
        QByteArray bad = good;
        if (round % 5 == 0)
            bad.truncate(below(good.size()));
        else if (round % 5 == 1)
            bad = noise(round % 2 ? good.size() : below(2 * good.size()), unsigned(round));
        else
            bad.data()[below(good.size())] ^= char(1 << below(8));
        QFile::remove(file); // truncating it instead waits for the disk
        writeFile(file, bad);
        check();
    }
    EXPECT_LT(peakMegabytes() - peak, mostMegabytes);
}

} // namespace Brenlix::TESTS

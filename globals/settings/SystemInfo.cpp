#include "globals/settings/SystemInfo.h"

#include "globals/settings/platform.h"

namespace Brenlix {

namespace {

constexpr qint64 MEBIBYTE = 1 << 20;
constexpr qint64 LEAST_FREE = 251 * MEBIBYTE;
constexpr qint64 MOST_USED = 1281 * MEBIBYTE - 1;

} // namespace

SystemInfo::SystemInfo() : m_maximumRam(platform().totalMemory()) {
    connect(&m_timer, &QTimer::timeout, this, &SystemInfo::timerShot);
    m_timer.start(1000);
}

void SystemInfo::timerShot() {
    m_freeRam = platform().availableMemory();
    m_usedRam = platform().workingSet();
    if (m_freeRam < LEAST_FREE || m_usedRam > MOST_USED) Q_EMIT memoryLimitReached();
}

} // namespace Brenlix

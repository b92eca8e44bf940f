#pragma once

#include <QObject>
#include <QTimer>

namespace Brenlix {

/// Watches the memory, once a second. All values are in bytes, 0 when the system doesn't tell.
class SystemInfo : public QObject {
    Q_OBJECT

public:
    SystemInfo();

    qint64 getMaximumRam() const { return m_maximumRam; }
    qint64 getFreeRam() const { return m_freeRam; } ///< what programs can still get, as last measured
    qint64 getUsedRam() const { return m_usedRam; } ///< by this process, as last measured

Q_SIGNALS:
    /// Every second while little memory is left or this process uses much of it.
    void memoryLimitReached();

protected Q_SLOTS:
    void timerShot();

private:
    QTimer m_timer;
    const qint64 m_maximumRam;
    qint64 m_freeRam = 0;
    qint64 m_usedRam = 0;
};

} // namespace Brenlix

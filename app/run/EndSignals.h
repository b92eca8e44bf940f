#pragma once

#include <QSocketNotifier>

namespace Brenlix {

/// Tells when the session, a terminal or the system wants the program to end: SIGTERM, SIGHUP and SIGINT, or
/// a session manager that has gone.
///
/// There is one in the life of a process.
class EndSignals : public QObject {
    Q_OBJECT

public:
    EndSignals();
    ~EndSignals() override; ///< from then on, such a signal ends the process at once

Q_SIGNALS:
    void received(); ///< from the event loop, also from that of a dialog

private:
    QSocketNotifier m_notifier;
};

} // namespace Brenlix

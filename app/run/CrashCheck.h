#pragma once

#include "globals/errorcodes/RuntimeStateManager.h"

#include <QCoreApplication>
#include <QDateTime>

namespace Brenlix {

/// What the settings tell of the run before this one. Make it before this run leaves its own traces there.
class CrashCheck {
    Q_DECLARE_TR_FUNCTIONS(CrashCheck)

public:
    /// First drops what another version of the program or of Qt has stored in its own way. A run that lives
    /// on, as on another computer with the same home, has had no end yet.
    explicit CrashCheck(bool livesOn = false);

    bool endedBadly() const;

    // Both do nothing after a good end.
    void logPreviousRun() const;
    void offerReport() const; ///< after the handshake

    static void storeVersions(); ///< once the start has succeeded

private:
    const bool m_livesOn;
    E_RuntimeState m_state;
    E_PotentialErrorCode m_outermostStep;
    QString m_errorCodes;
    QDateTime m_lastSignOfLife;
};

} // namespace Brenlix

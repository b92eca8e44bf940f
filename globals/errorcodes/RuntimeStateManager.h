#pragma once

#include "globals/errorcodes/PotentialErrorCode.h"

#include <QElapsedTimer>
#include <QString>
#include <vector>

namespace Brenlix {

class ConfigManager;

/// The coarse phase that the program is in, or ended in.
enum E_RuntimeState : int {
    E_RS_INITIALIZING = 1,
    E_RS_STARTED = 2,
    E_RS_CLOSING = 3,
    E_RS_CRASHING = 4,
    E_RS_SHUTDOWN = 5,
    E_RS_CRASHED = 6,
    E_RS_UPDATING = 7,
    E_RS_FIRSTSTART = 8,
    E_RS_RESTART = 9
};

/// Leaves a trail in the settings: the state of the program and the risky steps (PEC) that it is in. After a
/// bad end the next start reads there what was going on.
///
/// Belongs to one thread at a time. The classes named `PEC...` bracket a step.
class RuntimeStateManager {
public:
    // The steps under way, the innermost last. Until the first `setRuntimeState` they are the previous run's.

    void addPEC(E_PotentialErrorCode code);
    void setCurrentPEC(E_PotentialErrorCode code); ///< in place of the innermost one
    bool restoreLastPEC();                         ///< false when only the outermost one is left
    E_PotentialErrorCode getCurrentPEC() const { return m_stack.back(); }
    std::vector<E_PotentialErrorCode> getPECStack() const { return m_stack; }
    QString getPECStackString() const; ///< joined by ";"

    /// Ends all steps: the state's own code is the only one from here on.
    void setRuntimeState(E_RuntimeState state);
    E_RuntimeState getLastRuntimeState() const;

    void writeToLog() const;

protected:
    friend class ConfigManager;

    explicit RuntimeStateManager(ConfigManager* config) : m_config(config) {}
    void initPECStack(); ///< takes over what the previous run left
    void clearPECStack();
    void writePECStack() const;

private:
    std::vector<E_PotentialErrorCode> m_stack; ///< never empty once the settings are open
    mutable QElapsedTimer m_lastSignOfLife;    ///< in the settings, with the stack
    ConfigManager* m_config;
};

} // namespace Brenlix

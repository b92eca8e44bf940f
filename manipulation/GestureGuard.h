#pragma once

#include "globals/SmartPtr.h"
#include "globals/errorcodes/PotentialErrorCode.h"
#include "workbench/ProgressProcess.h"
#include "workbench/WorkSpaceLock.h"

#include <QString>
#include <memory>
#include <optional>

class QUndoCommand;

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix::MANIPULATION {

/// All that a gesture borrows from the program: the lock of the active workspace, an error code, the cursor,
/// the moving picture and a progress process. Each is taken at most once and given back at most once, by
/// `release` at the latest, after which the guard can serve the next gesture.
class GestureGuard {
public:
    GestureGuard();
    ~GestureGuard();
    GestureGuard(const GestureGuard&) = delete;
    GestureGuard& operator=(const GestureGuard&) = delete;

    /// False when somebody else has the lock: the gesture must not start. `wait` shows the program as busy.
    [[nodiscard]] bool lock(bool wait = false);
    unsigned int token() const { return m_lock.token(); } ///< 0 without the lock
    void unlock() { m_lock.release(); }

    /// Puts the command on the undo stack, which runs it. Needs the lock.
    void push(std::unique_ptr<QUndoCommand> command);

    /// The same for several commands that are one step.
    template<typename... Commands>
    void pushMacro(const QString& text, std::unique_ptr<Commands>... commands) {
        beginMacro(text);
        (push(std::move(commands)), ...);
        endMacro();
    }

    void setCode(E_PotentialErrorCode code); ///< in place of the one that this guard has set before
    void clearCode();

    void setCursor(Qt::CursorShape shape); ///< for the whole program; likewise in place of its own
    void restoreCursor();

    void keepSceneMoving(); ///< no still picture is begun, however long the pointer rests

    WORKBENCH::ProgressProcess& beginProcess(const QString& title, bool showTotalProgress,
                                             bool showAbortButton);
    void endProcess() { m_process.reset(); }

    void release();

private:
    void beginMacro(const QString& text);
    void endMacro();

    const SmartPtr<WORKBENCH::WorkSpace> m_workSpace; ///< null before there is one
    WORKBENCH::WorkSpaceLock m_lock;
    std::optional<E_PotentialErrorCode> m_code;
    std::optional<Qt::CursorShape> m_cursor;
    bool m_keepsSceneMoving = false;
    std::optional<WORKBENCH::ProgressProcess> m_process;
};

} // namespace Brenlix::MANIPULATION

#include "manipulation/GestureGuard.h"

#include "globals/errorcodes/PECPusher.h"
#include "globals/errorcodes/PECSavePoper.h"
#include "globals/errorcodes/PECSetter.h"
#include "workbench/WorkSpace.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QCursor>
#include <QGuiApplication>
#include <utility>

namespace Brenlix::MANIPULATION {

using namespace WORKBENCH;

GestureGuard::GestureGuard() : m_workSpace(WorkSpace::getActiveWorkspace()) {}

GestureGuard::~GestureGuard() {
    release();
}

bool GestureGuard::lock(bool wait) {
    if (!m_lock && m_workSpace) m_lock = WorkSpaceLock::take(*m_workSpace, wait);
    return bool(m_lock);
}

void GestureGuard::push(std::unique_ptr<QUndoCommand> command) {
    m_workSpace->getRedoUndoManager()->pushUndoCommand(std::move(command), token());
}

void GestureGuard::beginMacro(const QString& text) {
    m_workSpace->getRedoUndoManager()->beginMacro(text, token());
}

void GestureGuard::endMacro() {
    m_workSpace->getRedoUndoManager()->endMacro(token());
}

void GestureGuard::setCode(E_PotentialErrorCode code) {
    if (std::exchange(m_code, code))
        PECSetter{code};
    else
        PECPusher{code};
}

void GestureGuard::clearCode() {
    if (const auto code = std::exchange(m_code, std::nullopt)) PECSavePoper{*code};
}

void GestureGuard::setCursor(Qt::CursorShape shape) {
    const std::optional<Qt::CursorShape> before = std::exchange(m_cursor, shape);
    if (!before)
        QGuiApplication::setOverrideCursor(shape);
    else if (before != shape)
        QGuiApplication::changeOverrideCursor(shape);
}

void GestureGuard::restoreCursor() {
    if (std::exchange(m_cursor, std::nullopt)) QGuiApplication::restoreOverrideCursor();
}

void GestureGuard::keepSceneMoving() {
    m_keepsSceneMoving = true;
    m_workSpace->enableAutomaticSceneStateSwitch(false);
}

ProgressProcess& GestureGuard::beginProcess(const QString& title, bool showTotalProgress,
                                            bool showAbortButton) {
    return m_process.emplace(title, showTotalProgress, showAbortButton);
}

void GestureGuard::release() {
    unlock();
    endProcess();
    if (std::exchange(m_keepsSceneMoving, false)) m_workSpace->enableAutomaticSceneStateSwitch(true);
    restoreCursor();
    clearCode();
}

} // namespace Brenlix::MANIPULATION

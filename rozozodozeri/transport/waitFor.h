#pragma once

#include "globals/progress/StateHandler.h"

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QEventLoop>
#include <QPointer>

namespace Brenlix::ROZOZODOZERI {

enum class UserInput {
    PASSES,   ///< and the user can abort the wait, unless the process under way forbids it
    HELD_BACK ///< until after the wait: a released button would tear apart the drag around it
};

/// The one way to wait for the server: runs the event loop until `work`, a transfer or a download, has
/// finished. That ends by itself in time; when the user or the program's end cut the wait short, it is
/// aborted.
template<typename Work>
void waitFor(Work* work, UserInput input) {
    if (!work->isRunning()) return;
    const QPointer<Work> alive(work);
    // An unstoppable process disables the window, which would swallow clicks and keys.
    if (StateHandler::getInstance()->isUnstoppable()) input = UserInput::HELD_BACK;
    QEventLoop loop;
    QObject::connect(work, &Work::finished, &loop, &QEventLoop::quit);
    if (input == UserInput::PASSES)
        QObject::connect(StateHandler::getInstance(), &StateHandler::abortProcess, &loop, &QEventLoop::quit);
    loop.exec(input == UserInput::PASSES ? QEventLoop::AllEvents : QEventLoop::ExcludeUserInputEvents);
    QCoreApplication::eventDispatcher()->wakeUp(); // or what was held back waits for the next input
    if (alive && alive->isRunning()) alive->abort();
}

} // namespace Brenlix::ROZOZODOZERI

#pragma once

#include "globals/progress/StateHandler.h"

#include <QEventLoop>
#include <QPointer>

namespace Brenlix::ROZOZODOZERI {

/// The one way to wait for the server: runs the event loop until `work`, a transfer or a download, has
/// finished. That ends by itself in time; when the user or the program's end cut the wait short, it is
/// aborted. One that keeps the user's input for afterwards doesn't tear apart the drag around it.
template<typename Work>
void waitFor(Work* work, bool keepsInput = false) {
    if (!work->isRunning()) return;
    const QPointer<Work> alive(work);
    QEventLoop loop;
    QObject::connect(work, &Work::finished, &loop, &QEventLoop::quit);
    QObject::connect(StateHandler::getInstance(), &StateHandler::abortProcess, &loop, &QEventLoop::quit);
    StateHandler::getInstance()->run(loop, keepsInput);
    if (alive && alive->isRunning()) alive->abort();
}

} // namespace Brenlix::ROZOZODOZERI

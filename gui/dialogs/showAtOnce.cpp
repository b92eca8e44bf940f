#include "gui/dialogs/showAtOnce.h"

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <QWidget>
#include <QWindow>

namespace Brenlix::GUI {

namespace {

void waitForWindowSystem(const QWidget& window, bool isExposed) {
    constexpr int PATIENCE = 500; // milliseconds
    const QWindow* const handle = window.windowHandle();
    const bool isVisible = window.isVisible();
    for (const QDeadlineTimer deadline(PATIENCE); handle && handle->isExposed() != isExposed &&
                                                  window.isVisible() == isVisible &&
                                                  !deadline.hasExpired();) {
        QThread::msleep(1);
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents |
                                        QEventLoop::ExcludeSocketNotifiers);
    }
    QCoreApplication::eventDispatcher()->wakeUp(); // or what was left out waits for the next input
}

} // namespace

void showAtOnce(QWidget* window) {
    // Until the end of its last appearance is reported, it would seem to be on the screen already.
    if (!window->isVisible()) waitForWindowSystem(*window, false);
    window->show();
    waitForWindowSystem(*window, true);
    window->repaint();
}

} // namespace Brenlix::GUI

#include "gui/dialogs/showAtOnce.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <QWidget>
#include <QWindow>

namespace Brenlix::GUI {

void showAtOnce(QWidget* window) {
    constexpr int PATIENCE = 500; // milliseconds
    window->show();
    for (const QDeadlineTimer deadline(PATIENCE);
         window->isVisible() && !window->windowHandle()->isExposed() && !deadline.hasExpired();) {
        QThread::msleep(1);
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents |
                                        QEventLoop::ExcludeSocketNotifiers);
    }
    window->repaint();
}

} // namespace Brenlix::GUI

#include "gui/controls/PushButton.h"

#include <QCoreApplication>
#include <QEvent>

namespace Brenlix::GUI {

bool PushButton::eventFilter(QObject*, QEvent* event) {
    switch (event->type()) {
    case QEvent::Enter:
    case QEvent::Leave:
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
        QCoreApplication::sendEvent(this, event);
        update(); // it lights up under the mouse
        return true;
    default:
        return false;
    }
}

} // namespace Brenlix::GUI

#include "gui/frame/StrayInput.h"

#include "gui/frame/desktop.h"
#include "rozozodozeri/WebWidget.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QMessageBox>

namespace Brenlix::GUI {

StrayInput::StrayInput(QObject* parent) : QObject(parent) {
    qApp->installEventFilter(this);
}

bool StrayInput::eventFilter(QObject* watched, QEvent* event) {
    const auto* const widget = qobject_cast<const QWidget*>(watched);
    if (!widget) return false;
    switch (event->type()) {
    case QEvent::MouseButtonPress:
        m_pressedWindow = widget->window();
        return false;
    case QEvent::MouseButtonDblClick: // a dialog has gone at the first click, or come
        return widget->window() != m_pressedWindow;
    case QEvent::KeyPress: { // may belong to a name; with Alt, it answers as a shortcut
        const QString text = static_cast<const QKeyEvent*>(event)->text();
        return qobject_cast<const QMessageBox*>(widget) && !text.isEmpty() && text.at(0).isPrint();
    }
    case QEvent::MouseMove: // may begin a drag whose release Qt has told before, and which would never end
        return qobject_cast<const ROZOZODOZERI::WebWidget*>(widget) &&
               static_cast<const QMouseEvent*>(event)->buttons() == Qt::LeftButton &&
               !DESKTOP::isButtonHeld();
    default:
        return false;
    }
}

} // namespace Brenlix::GUI

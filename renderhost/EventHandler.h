#pragma once

#include <QObject>

class QDragEnterEvent;
class QDragLeaveEvent;
class QDragMoveEvent;
class QDropEvent;
class QFocusEvent;
class QKeyEvent;
class QMouseEvent;
class QWheelEvent;

namespace Brenlix::RENDERHOST {

/// Takes the input of a render view. Each hook answers whether it used the event; what it leaves goes on to
/// the widgets around the view.
class EventHandler : public QObject {
    Q_OBJECT

public:
    ~EventHandler() override;

    virtual bool onKeyPress(QKeyEvent*) { return false; }
    virtual bool onKeyRelease(QKeyEvent*) { return false; }
    virtual bool onMousePress(QMouseEvent*) { return false; }
    virtual bool onMouseRelease(QMouseEvent*) { return false; }
    virtual bool onMouseDoubleClick(QMouseEvent*) { return false; }
    virtual bool onMouseMove(QMouseEvent*) { return false; }
    virtual bool onWheel(QWheelEvent*) { return false; }
    virtual bool onEnterLeaveEvent(QEvent*) { return false; }
    virtual bool onFocusEvent(QFocusEvent*) { return false; }

    // Whether a drag is taken is what the handler says to the event itself, by accepting or ignoring it.

    virtual bool onDragEnter(QDragEnterEvent*) { return false; }
    virtual bool onDragMove(QDragMoveEvent*) { return false; }
    virtual bool onDragLeave(QDragLeaveEvent*) { return false; }
    virtual bool onDrop(QDropEvent*) { return false; }

    /// Cancel what is going on: no further input will come that could end it.
    virtual void abort(QEvent*) {}
};

} // namespace Brenlix::RENDERHOST

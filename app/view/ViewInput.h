#pragma once

#include "manipulation/ManipulatorDriver.h"
#include "renderhost/EventHandler.h"

namespace Brenlix {

/// Hands the input of the 3D view to the manipulators, and what they leave to the current navigation.
/// While the space bar is held, the camera follows the mouse without a button.
class ViewInput : public RENDERHOST::EventHandler {
    Q_OBJECT

public:
    MANIPULATION::ManipulatorDriver& getDriver() { return m_driver; }

    bool onKeyPress(QKeyEvent* event) override;
    bool onKeyRelease(QKeyEvent* event) override;
    bool onMousePress(QMouseEvent* event) override;
    bool onMouseRelease(QMouseEvent* event) override;
    bool onMouseDoubleClick(QMouseEvent* event) override;
    bool onMouseMove(QMouseEvent* event) override;
    bool onWheel(QWheelEvent* event) override;
    bool onEnterLeaveEvent(QEvent* event) override;
    bool onFocusEvent(QFocusEvent* event) override;
    bool onDragEnter(QDragEnterEvent* event) override;
    bool onDragMove(QDragMoveEvent* event) override;
    bool onDragLeave(QDragLeaveEvent* event) override;
    bool onDrop(QDropEvent* event) override;
    void abort(QEvent* event) override;

private:
    template<typename Event>
    bool pass(Event* event, bool (EventHandler::*hook)(Event*));
    static void setFreeLook(bool on);

    MANIPULATION::ManipulatorDriver m_driver;
};

} // namespace Brenlix

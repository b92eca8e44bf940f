#include "app/view/ViewInput.h"

#include "globals/settings/ConfigManager.h"
#include "gui/controls/Gesture.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "workbench/WorkSpace.h"

#include <QKeyEvent>

namespace Brenlix {

using NAVIGATION::NavigationHandler;
using RENDERHOST::EventHandler;
using WORKBENCH::WorkSpace;

namespace {

constexpr int FREE_LOOK_KEY = Qt::Key_Space;

EventHandler& navigation() {
    return *NavigationHandler::getInstance()->getCurrentNavigation();
}

bool isSwitching() {
    return WorkSpace::getActiveWorkspace()->isSwitching();
}

} // namespace

template<typename Event>
bool ViewInput::pass(Event* event, bool (EventHandler::*hook)(Event*)) {
    return !isSwitching() && (m_driver.handleEvent(event) || (navigation().*hook)(event));
}

void ViewInput::setFreeLook(bool on) {
    if (on == ConfigManager::getInstance()->forceNavigation()) return;
    ConfigManager::getInstance()->setForceNavigation(on);
    if (on)
        NavigationHandler::getInstance()->initNavigation();
    else
        NavigationHandler::getInstance()->releaseNavigation();
}

// An edit in a panel ends first. It holds the lock until a pause, which can last a second, and a press would
// be refused meanwhile.

bool ViewInput::onKeyPress(QKeyEvent* event) {
    if (event->key() == FREE_LOOK_KEY) {
        setFreeLook(true);
        return true;
    }
    GUI::Gesture::finishOpen();
    return pass(event, &EventHandler::onKeyPress);
}

bool ViewInput::onKeyRelease(QKeyEvent* event) {
    if (event->key() != FREE_LOOK_KEY) return pass(event, &EventHandler::onKeyRelease);
    if (!event->isAutoRepeat()) setFreeLook(false);
    return true;
}

bool ViewInput::onMousePress(QMouseEvent* event) {
    GUI::Gesture::finishOpen();
    return pass(event, &EventHandler::onMousePress);
}

bool ViewInput::onMouseRelease(QMouseEvent* event) {
    return pass(event, &EventHandler::onMouseRelease);
}

bool ViewInput::onMouseDoubleClick(QMouseEvent* event) {
    return pass(event, &EventHandler::onMousePress); // to a navigation it is another press
}

bool ViewInput::onMouseMove(QMouseEvent* event) {
    if (ConfigManager::getInstance()->forceNavigation()) return navigation().onMouseMove(event);
    return pass(event, &EventHandler::onMouseMove);
}

bool ViewInput::onWheel(QWheelEvent* event) {
    return pass(event, &EventHandler::onWheel);
}

bool ViewInput::onEnterLeaveEvent(QEvent* event) {
    // Both have to know where the mouse is.
    if (!isSwitching() && m_driver.isRunning()) m_driver.handleEvent(event);
    return navigation().onEnterLeaveEvent(event);
}

bool ViewInput::onFocusEvent(QFocusEvent* event) {
    if (!isSwitching() && (event->lostFocus() || m_driver.isRunning())) m_driver.handleEvent(event);
    if (event->lostFocus()) { // keys that are held will be released elsewhere
        setFreeLook(false);
        WorkSpace::getActiveWorkspace()->handleInteraction(event);
    }
    return navigation().onFocusEvent(event);
}

bool ViewInput::onDragEnter(QDragEnterEvent* event) {
    GUI::Gesture::finishOpen();
    return pass(event, &EventHandler::onDragEnter);
}

bool ViewInput::onDragMove(QDragMoveEvent* event) {
    return pass(event, &EventHandler::onDragMove);
}

bool ViewInput::onDragLeave(QDragLeaveEvent* event) {
    return pass(event, &EventHandler::onDragLeave);
}

bool ViewInput::onDrop(QDropEvent* event) {
    return pass(event, &EventHandler::onDrop);
}

void ViewInput::abort(QEvent* event) {
    m_driver.dropManipulator();
    setFreeLook(false);
    navigation().abort(event);
}

} // namespace Brenlix

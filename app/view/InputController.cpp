#include "app/view/InputController.h"

#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"

#include <QApplication>
#include <QKeyEvent>

namespace Brenlix {

using MANIPULATION::ManipulatorDriver;
using NAVIGATION::NavigationHandler;
using RENDERHOST::OgreWidget;
using WORKBENCH::WorkSpace;

namespace {

// Of the render loop, in milliseconds.
constexpr int BUSY_INTERVAL = 10;
constexpr int RESTING_INTERVAL = 100;

} // namespace

void InputController::initScene() {
    const WorkSpace* const space = &workSpace();
    const OgreWidget* const view = windowManager().getRenderWidget();
    connect(view, &OgreWidget::renderFrame, this, &InputController::renderFrame);
    connect(view, &OgreWidget::focusEvent, space, &WorkSpace::focusEvent);
    connect(view, &OgreWidget::resizing, space, &WorkSpace::handleResize);
    connect(view, &OgreWidget::resized, this, &InputController::handleResized);
    connect(&windowManager(), &GUI::WindowManager::renderFrameRequest, space,
            &WorkSpace::forceViewportUpdate);
    connect(windowManager().getMainWidget(), &GUI::MainFrame::showRequest, space,
            &WorkSpace::handleShowRequest);

    const ManipulatorDriver* const driver = &m_input.getDriver();
    const NavigationHandler* const cameras = NavigationHandler::getInstance();
    connect(driver, &ManipulatorDriver::manipulationEvent, space, &WorkSpace::handleManipulation);
    connect(cameras, &NavigationHandler::cameraPositionChanged, driver, &ManipulatorDriver::update);
    connect(cameras, &NavigationHandler::cameraOrthographicSizeChanged, driver, &ManipulatorDriver::update);

    qApp->installEventFilter(this);
    connect(space, &WorkSpace::lockReleased, this, &InputController::wake);
    connect(space, &WorkSpace::workingModeChanged, this, &InputController::wake);
    connect(driver, &ManipulatorDriver::manipulationEvent, this, &InputController::wake);
    connect(cameras, &NavigationHandler::cameraPositionChanged, this, &InputController::wake);
    connect(cameras, &NavigationHandler::cameraOrthographicSizeChanged, this, &InputController::wake);

    handleResized(view->size());
}

void InputController::setLoopInterval(int interval) {
    if (!m_hasStopped && windowManager().getMainWidget()->isVisible())
        windowManager().setAutoUpdate(true, interval);
}

void InputController::wake() {
    constexpr int TURNS = 30; // not a time, which could pass while the program is busy
    if (m_turnsUntilRest == 0) setLoopInterval(BUSY_INTERVAL);
    m_turnsUntilRest = TURNS;
}

void InputController::renderFrame() {
    if (m_turnsUntilRest == 0 && workSpace().isInWallConstructionMode()) return;
    if (m_turnsUntilRest > 0 && --m_turnsUntilRest == 0) setLoopInterval(RESTING_INTERVAL);
    workSpace().renderFrame();
}

bool InputController::eventFilter(QObject* watched, QEvent* event) {
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
    case QEvent::Wheel:
    case QEvent::DragMove:
    case QEvent::Leave:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::Shortcut:
    case QEvent::FocusOut:
    case QEvent::Expose:
    case QEvent::Resize:
    case QEvent::LanguageChange:
        wake();
        break;
    default:
        break;
    }
    if (event->type() == QEvent::KeyRelease)
        m_lastKeyRelease = static_cast<const QKeyEvent*>(event)->timestamp();
    return event->type() == QEvent::KeyPress && watched == QApplication::focusWidget() &&
           isLeftOver(static_cast<const QKeyEvent&>(*event));
}

bool InputController::isLeftOver(const QKeyEvent& press) {
    // X11 repeats a key by a release and a press at one time. Qt sees that only if it has both already. What
    // the program sends itself has no time.
    const bool isRepeated =
        press.isAutoRepeat() || (press.timestamp() != 0 && press.timestamp() == m_lastKeyRelease);
    const bool isInView = windowManager().getRenderWidget()->hasFocus();
    if (!isRepeated) m_isKeyOfView = isInView;
    return isRepeated && m_isKeyOfView && !isInView;
}

void InputController::handleResized(QSize size) {
    workSpace().handleResized(size);
    NavigationHandler::getInstance()->handleResized(size);
    WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->handleResized(size);
}

} // namespace Brenlix

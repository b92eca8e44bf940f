#include "app/view/InputController.h"

#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"

#include <QFocusEvent>

namespace Brenlix {

using MANIPULATION::ManipulatorDriver;
using NAVIGATION::NavigationHandler;
using RENDERHOST::OgreWidget;
using WORKBENCH::WorkSpace;

void InputController::initScene() {
    const WorkSpace* const space = &workSpace();
    const OgreWidget* const view = windowManager().getRenderWidget();
    connect(view, &OgreWidget::renderFrame, space, &WorkSpace::renderFrame);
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

    handleResized(view->size());
}

void InputController::handleResized(QSize size) {
    workSpace().handleResized(size);
    NavigationHandler::getInstance()->handleResized(size);
    WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->handleResized(size);
}

} // namespace Brenlix

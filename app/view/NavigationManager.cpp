#include "app/view/NavigationManager.h"

#include "globals/PresetManager.h"
#include "gui/WindowManager.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"

#include <QEvent>

#include <cmath>
#include <map>

namespace Brenlix {

using namespace NAVIGATION;
using namespace WORKBENCH;

namespace {

const std::map<E_NavigationMetapher, Actions::Id> BUTTONS = {
    {E_NM_FLIGHT, Actions::FLY}, {E_NM_WALK, Actions::WALK}, {E_NM_SATELLITE, Actions::FROM_ABOVE}};

/// The preset flight camera looks at the horizon, over the room. Until the user has moved it, it is turned
/// towards the room, wherever that was drawn.
void aimUntouchedCamera() {
    NavigationHandler& cameras = *NavigationHandler::getInstance();
    if (cameras.getCurrentNavigationMetapher() != E_NM_FLIGHT) return;
    const AdjustmentSettings camera = cameras.getAdjustment(E_NM_FLIGHT);
    const auto isPreset = [](double value, E_PresetValue preset) {
        constexpr double ROUNDING = 0.01;
        return std::abs(value - PresetManager::getPreset(preset).toDouble()) < ROUNDING;
    };
    if (!isPreset(camera.x, E_PV_FLIGHT_NAV_X) || !isPreset(camera.y, E_PV_FLIGHT_NAV_Y) ||
        !isPreset(camera.z, E_PV_FLIGHT_NAV_Z) || !isPreset(camera.pitch, E_PV_FLIGHT_NAV_PITCH))
        return;
    const BASE::Vector3 centre = ConstructionSpace::getInstance()->getRoomCenter();
    cameras.centerCameraToPoint(centre.x(), centre.y() / 2, centre.z());
}

} // namespace

void NavigationManager::initGui() {
    for (const Actions::Id id : {Actions::FLY, Actions::WALK, Actions::FROM_ABOVE, Actions::RESET_CAMERA,
                                 Actions::WIREFRAME, Actions::RENDER_NOW})
        windowManager().addModeAction(action(id), GUI::WindowManager::E_DS_RENDERVIEW);

    for (const auto& [metapher, id] : BUTTONS)
        connectJob(id, [metapher = metapher] {
            workSpace().setLastActiveNavigation(metapher);
            activate(metapher);
        });
    connect(action(Actions::RESET_CAMERA), &QAction::triggered, this, [] {
        NavigationHandler::getInstance()->resetCamera();
        aimUntouchedCamera();
        showChange();
    });
    connect(action(Actions::WIREFRAME), &QAction::triggered, this, [](bool on) {
        workSpace().enablePolygonMode(on);
        workSpace().forceViewportUpdate();
    });
    connect(action(Actions::RENDER_NOW), &QAction::triggered, &workSpace(), &WorkSpace::quitMoveState);
}

void NavigationManager::initScene() {
    const NavigationHandler* const handler = NavigationHandler::getInstance();
    for (const auto& [metapher, id] : BUTTONS)
        connect(handler->getNavigation(metapher), &Navigation::interactionEvent, &workSpace(),
                &WorkSpace::handleInteraction);
    connect(handler, &NavigationHandler::cameraPositionChanged, &workSpace(),
            &WorkSpace::handleCameraPositionChanged);
    connect(handler, &NavigationHandler::cameraOrthographicSizeChanged,
            ConstructionSpace::getInstance()->getUpdateEventHandler(),
            &ConstructionSpaceUpdateEventHandler::handleOrthographicSizeChanged);
    connect(&workSpace(), &WorkSpace::workingModeChanged, this, &NavigationManager::followMode);
    activate(E_NM_SATELLITE);
}

void NavigationManager::followMode() {
    const bool isFree = workSpace().getWorkingMode() != WorkSpace::E_WM_FLOORPLAN;
    for (const Actions::Id id :
         {Actions::FLY, Actions::WALK, Actions::FROM_ABOVE, Actions::WIREFRAME, Actions::RENDER_NOW})
        action(id)->setEnabled(isFree);
    action(Actions::WIREFRAME)->setChecked(false); // a mode sets its own state of the scene

    const E_NavigationMetapher chosen = workSpace().getLastActiveNavigation();
    activate(!isFree ? E_NM_SATELLITE : BUTTONS.count(chosen) ? chosen : E_NM_FLIGHT);
}

void NavigationManager::activate(E_NavigationMetapher metapher) {
    NavigationHandler::getInstance()->setMetapherActive(metapher);
    NavigationHandler::getInstance()->handleResized(windowManager().getRenderWidget()->size());
    aimUntouchedCamera();
    action(BUTTONS.at(metapher))->setChecked(true);
    showChange();
}

} // namespace Brenlix

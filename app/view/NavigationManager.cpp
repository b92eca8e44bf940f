#include "app/view/NavigationManager.h"

#include "globals/PresetManager.h"
#include "gui/WindowManager.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/FloorConstruct.h"

#include <QEvent>
#include <QtMath>

#include <cmath>
#include <map>

namespace Brenlix {

using namespace NAVIGATION;
using namespace WORKBENCH;

namespace {

const std::map<E_NavigationMetapher, Actions::Id> BUTTONS = {
    {E_NM_FLIGHT, Actions::FLY}, {E_NM_WALK, Actions::WALK}, {E_NM_SATELLITE, Actions::FROM_ABOVE}};

double preset(E_PresetValue value) {
    return PresetManager::getPreset(value).toDouble();
}

bool isAsPreset(const AdjustmentSettings& flight) {
    const auto equals = [](double value, E_PresetValue key) { return std::abs(value - preset(key)) < 0.01; };
    return equals(flight.x, E_PV_FLIGHT_NAV_X) && equals(flight.y, E_PV_FLIGHT_NAV_Y) &&
           equals(flight.z, E_PV_FLIGHT_NAV_Z) && equals(flight.pitch, E_PV_FLIGHT_NAV_PITCH);
}

/// The preset flight camera knows nothing of the room, and looks over it. Unless the user has moved it, it is
/// put where it shows the whole room, steeply enough to see the floor.
void frameRoom() {
    constexpr double PITCH_DEGREES = 50;
    NavigationHandler& cameras = *NavigationHandler::getInstance();
    AdjustmentSettings camera = cameras.getAdjustment(E_NM_FLIGHT);
    if (cameras.getCurrentNavigationMetapher() != E_NM_FLIGHT || !isAsPreset(camera)) return;

    const ConstructionSpace& plan = *ConstructionSpace::getInstance();
    const BASE::Vector3 centre = plan.getRoomCenter();
    const double halfHeight = plan.getFloorConstruct()->getRoomHeight() / 2.0;
    double radius = 0;
    for (const BASE::Vector2& corner : plan.getFloorConstruct()->getPositions())
        radius = std::max<double>(radius, std::hypot(corner.x() - centre.x(), corner.y() - centre.z()));

    const double distance =
        std::hypot(radius, halfHeight) / std::sin(qDegreesToRadians(camera.fieldOfView / 2));
    const double pitch = qDegreesToRadians(PITCH_DEGREES), yaw = qDegreesToRadians(camera.yaw);
    const double back = distance * std::cos(pitch);
    camera.x = qBound(preset(E_PV_MIN_CUBE_X), centre.x() - back * std::sin(yaw), preset(E_PV_MAX_CUBE_X));
    camera.y = std::min(halfHeight + distance * std::sin(pitch), preset(E_PV_MAX_CUBE_Y));
    camera.z = qBound(preset(E_PV_MIN_CUBE_Z), centre.z() + back * std::cos(yaw), preset(E_PV_MAX_CUBE_Z));
    cameras.getCurrentNavigation()->resetCamera(camera);
    cameras.centerCameraToPoint(centre.x(), halfHeight, centre.z());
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
        frameRoom();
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
    frameRoom();
    action(BUTTONS.at(metapher))->setChecked(true);
    showChange();
}

} // namespace Brenlix

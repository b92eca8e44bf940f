#include "app/view/NavigationManager.h"

#include "app/view/firstViews.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "gui/WindowManager.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/showroom/cubeCameras.h"

#include <QEvent>

#include <cmath>
#include <map>

namespace Brenlix {

using namespace NAVIGATION;
using namespace WORKBENCH;

namespace {

const std::map<E_NavigationMetapher, Actions::Id> BUTTONS = {
    {E_NM_FLIGHT, Actions::FLY}, {E_NM_WALK, Actions::WALK}, {E_NM_SATELLITE, Actions::FROM_ABOVE}};

bool isSameView(const AdjustmentSettings& a, const AdjustmentSettings& b) {
    constexpr double ROUNDING = 0.1;
    return std::hypot(a.x - b.x, a.y - b.y, a.z - b.z) < ROUNDING && std::abs(a.pitch - b.pitch) < ROUNDING &&
           std::abs(std::remainder(a.yaw - b.yaw, 360)) < ROUNDING &&
           std::abs(a.orthographicHeight - b.orthographicHeight) < ROUNDING &&
           (a.orthographicHeight > 0 || std::abs(a.fieldOfView - b.fieldOfView) < ROUNDING);
}

/// At once, if that camera is in use.
void aim(E_NavigationMetapher metapher, const AdjustmentSettings& view) {
    NavigationHandler& cameras = *NavigationHandler::getInstance();
    cameras.setAdjustment(view, metapher);
    if (cameras.getCurrentNavigationMetapher() == metapher) cameras.getCurrentNavigation()->resetCamera(view);
}

QPolygonF outlineOf(FLOORCONSTRUCT::FloorConstruct& plan) {
    QPolygonF outline;
    for (const BASE::Vector2& corner : plan.getPositions())
        outline.append({corner.x(), corner.y()});
    return outline;
}

/// Of the 3D view: width by height.
double getAspectRatio() {
    const QSizeF view = GUI::WindowManager::getInstance()->getRenderWidget()->size().expandedTo({1, 1});
    return view.width() / view.height();
}

/// The view from above, at all of what is drawn and at the image below it, and no nearer than at an empty
/// sheet.
void aimAtDrawing() {
    const QPolygonF drawing = outlineOf(*ConstructionSpace::getInstance()->getFloorConstruct()) +
                              COMMANDS::GroundPlot().getOutline();
    if (drawing.isEmpty()) return;
    const AdjustmentSettings sheet = NavigationHandler::getInstance()->getPreset(E_NM_SATELLITE);
    const double aspectRatio = getAspectRatio();
    AdjustmentSettings view = planOf(drawing, aspectRatio, sheet);
    view.orthographicHeight =
        std::max(view.orthographicHeight, sheet.orthographicHeight / std::min(aspectRatio, 1.0));
    aim(E_NM_SATELLITE, view);
}

} // namespace

void NavigationManager::initGui() {
    for (const Actions::Id id : {Actions::FLY, Actions::WALK, Actions::FROM_ABOVE, Actions::RESET_CAMERA,
                                 Actions::WIREFRAME, Actions::CLOSED_ROOM, Actions::RENDER_NOW})
        windowManager().addModeAction(action(id), GUI::WindowManager::E_DS_RENDERVIEW);

    for (const auto& [metapher, id] : BUTTONS)
        connectJob(id, [this, metapher = metapher] {
            workSpace().setLastActiveNavigation(metapher);
            activate(metapher);
        });
    connect(action(Actions::RESET_CAMERA), &QAction::triggered, this, [this] {
        NavigationHandler& cameras = *NavigationHandler::getInstance();
        cameras.resetCamera();
        if (cameras.getCurrentNavigationMetapher() == E_NM_WALK) m_walkedRoom.clear();
        if (workSpace().getWorkingMode() == WorkSpace::E_WM_FLOORPLAN) aimAtDrawing();
        aimUntouchedCameras();
        showChange();
    });
    connect(action(Actions::WIREFRAME), &QAction::triggered, this, [](bool on) {
        workSpace().enablePolygonMode(on);
        workSpace().forceViewportUpdate();
    });
    connect(action(Actions::CLOSED_ROOM), &QAction::triggered, this, [](bool on) {
        const PECScopedPusher code(E_PEC_SHOW_CLOSED_ROOM);
        workSpace().getProject()->setOverrideOuterWallsVisible(on);
        showChange();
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

void NavigationManager::projectReplaced() {
    m_aimedViews.clear(); // a view that was saved stays as it is
    m_walkedRoom.clear();
    std::optional<AdjustmentSettings>& viewOfRoom = workSpace().getScene().viewFromAbove;
    viewOfRoom.reset();
    if (workSpace().getProject()->getNumRooms() > 0) {
        viewOfRoom = NavigationHandler::getInstance()->getAdjustment(E_NM_SATELLITE);
        aimAtDrawing(); // what was saved may have been seen in a wider view than the plan has, and turned
    }
    followMode();
}

/// The presets know nothing of the room. Until the user has moved a camera, it follows what was drawn. Once
/// he has seen the room as a walker, he keeps his place in it unless furniture comes there or before him.
void NavigationManager::aimUntouchedCameras() {
    NavigationHandler& cameras = *NavigationHandler::getInstance();
    const SmartPtr<FLOORCONSTRUCT::FloorConstruct> plan =
        ConstructionSpace::getInstance()->getFloorConstruct();
    // Who draws has the paper where he wants it.
    if (workSpace().getWorkingMode() == WorkSpace::E_WM_FLOORPLAN ||
        plan->getNumConstructPoints() < plan->FEWEST_CORNERS)
        return;

    const QPolygonF room = outlineOf(*plan);
    const double aspectRatio = getAspectRatio();
    const std::vector<QRectF> obstacles = obstaclesAt(float(cameras.getPreset(E_NM_WALK).y));
    for (const auto& [metapher, id] : BUTTONS) {
        const AdjustmentSettings preset = cameras.getPreset(metapher);
        const AdjustmentSettings now = cameras.getAdjustment(metapher);
        if (metapher == E_NM_WALK && room == m_walkedRoom && !isBlocked(now, obstacles)) continue;
        AdjustmentSettings best = metapher == E_NM_FLIGHT
                                      ? overviewOf(room, plan->getRoomHeight(), aspectRatio, preset)
                                  : metapher == E_NM_WALK ? viewInto(room, obstacles, preset)
                                                          : planOf(room, aspectRatio, preset);
        best.locked = now.locked;
        AdjustmentSettings& aimed = m_aimedViews[metapher];
        const bool isUntouched = isSameView(now, preset) || isSameView(now, aimed);
        if (isUntouched || isSameView(now, best)) aimed = best; // or it had been aimed before it was saved
        if (isUntouched) aim(metapher, best);
    }
    if (cameras.getCurrentNavigationMetapher() == E_NM_WALK) m_walkedRoom = room;
}

void NavigationManager::followMode() {
    const bool isFree = workSpace().getWorkingMode() != WorkSpace::E_WM_FLOORPLAN;
    for (const Actions::Id id : {Actions::FLY, Actions::WALK, Actions::FROM_ABOVE, Actions::WIREFRAME,
                                 Actions::CLOSED_ROOM, Actions::RENDER_NOW})
        action(id)->setEnabled(isFree);
    action(Actions::WIREFRAME)->setChecked(false); // a mode sets its own state of the scene

    NavigationHandler& cameras = *NavigationHandler::getInstance();
    std::optional<AdjustmentSettings>& viewOfRoom = workSpace().getScene().viewFromAbove;
    if (isFree && !m_viewOfPlan) {
        m_viewOfPlan = cameras.getAdjustment(E_NM_SATELLITE);
        aim(E_NM_SATELLITE, std::exchange(viewOfRoom, {}).value_or(cameras.getPreset(E_NM_SATELLITE)));
    } else if (!isFree && m_viewOfPlan) {
        viewOfRoom = cameras.getAdjustment(E_NM_SATELLITE);
        aim(E_NM_SATELLITE, *std::exchange(m_viewOfPlan, {}));
    }
    const E_NavigationMetapher chosen = workSpace().getLastActiveNavigation();
    activate(!isFree ? E_NM_SATELLITE : BUTTONS.count(chosen) ? chosen : E_NM_FLIGHT);
}

void NavigationManager::activate(E_NavigationMetapher metapher) {
    NavigationHandler::getInstance()->setMetapherActive(metapher);
    NavigationHandler::getInstance()->handleResized(windowManager().getRenderWidget()->size());
    aimUntouchedCameras();
    action(BUTTONS.at(metapher))->setChecked(true);
    showChange();
}

} // namespace Brenlix

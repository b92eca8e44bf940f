#include "manipulation/objects/MoveLightManipulator.h"

#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "manipulation/lookup.h"
#include "manipulation/refusals.h"
#include "model/Floorplan.h"
#include "toolbox/ModelHelper.h"
#include "widgets/LightWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/MoveLightCmd.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <algorithm>
#include <cmath>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;
using WORKBENCH::WorkSpace;
using WRAPPER::BackwardMapping;

namespace {

const Vector3 UP(0, 1, 0);

constexpr double LEVEL_TILT = 0.01;    ///< below it, a level plane is seen edge-on
constexpr double TOP_VIEW_TILT = 0.99; ///< above it, an upright one is
constexpr double SHORTEST_MOVE = 0.01; ///< centimetres
constexpr float CLEARANCE = 5;         ///< centimetres, to floor and ceiling: a light in them shows nothing
constexpr float LONGEST_MOVE = 3000;   ///< centimetres; near the horizon, a pixel is worth kilometres
constexpr float FLAT_SIGHT = 0.17f;    ///< below this sine, a few pixels of a level plane reach the horizon
constexpr float SLOPE = 0.5f;          ///< of the plane that is used instead
constexpr int MOVE_INTERVAL_MS = 10;

} // namespace

MoveLightManipulator::MoveLightManipulator(const std::string& widgetId) {
    if (const QString error = findLight(widgetId); !error.isEmpty()) {
        fail(error);
        return;
    }
    m_startPosition = m_planePoint = m_light->getPosition();
    m_floorplan = WorkSpace::getActiveWorkspace()->getProject()->getFloorplan(0);
    m_roomHeight = float(WORKBENCH::ManipulationHelper::getRoomHeight(m_floorplan));
    BackwardMapping& view = *BackwardMapping::getInstance();
    m_cameraDirection = view.getCameraDirection().normalized();
    m_staysInside = !isTopView() && isInside(view.getCameraPosition()) && isInside(m_startPosition);
    m_moveTimer.start();
}

MoveLightManipulator::~MoveLightManipulator() = default;

QString MoveLightManipulator::findLight(const std::string& widgetId) {
    const WORKBENCH::WidgetManager& widgets = *WORKBENCH::WidgetManager::getInstance();
    const SmartPtr<WIDGETS::Widget> widget = widgets.getWidgetById(widgetId);
    if (!widget) return QString("Widget with ID: %1 doesn not exist").arg(widgetId.c_str());
    m_widget = dynamic_cast<WIDGETS::LightWidget*>(widget.get());
    if (!m_widget) return QString("Widget with ID: %1 is no Light Widget").arg(widgetId.c_str());

    const std::string lightId = widgets.getLightIdFromLightWidget(m_widget);
    if (lightId.empty())
        return QString("Cant find connected Light To Light Widget: %1").arg(widgetId.c_str());
    if (!lookUp<BASE::BaseObject>(lightId)) return QString("Cant find Light Id : %1").arg(lightId.c_str());
    if (!WorkSpace::getActiveWorkspace()) return "No Active Workspace exists";
    m_light = lookUp<BASE::Light>(lightId);
    return m_light ? QString() : QString("Object with id: %1 is no Light").arg(lightId.c_str());
}

bool MoveLightManipulator::fail(const QString& reason) {
    logError(reason);
    setManipulationState(E_MS_FAILED);
    return false;
}

QString MoveLightManipulator::getManipulationName() const {
    return QObject::tr("Licht bewegen.");
}

bool MoveLightManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(E_PEC_MOVE_LIGHT);
    const auto* const press = dynamic_cast<QMouseEvent*>(event);
    if (!press) return fail("Can not handle non mouse input to initialize MoveLightManipulator.");
    if (cameraTilt() < LEVEL_TILT) {
        showRefusal(QObject::tr("Fehler.::Das Licht kann aus dieser Kameraposition nicht bewegt werden."));
        logError("Can not move in the xz plane.");
        setManipulationState(E_MS_READY);
        return false;
    }
    if (press->type() != QEvent::MouseButtonPress || press->button() != Qt::LeftButton)
        return fail("Can not handle input to initialize MoveLightManipulator, only left mouse down input can "
                    "initialize the MoveLightManipulator.");
    return leftMouseDown(*press) || fail("Can not handle input to initialize MoveLightManipulator.");
}

bool MoveLightManipulator::manipulate(QEvent* event) {
    if (const auto* const key = dynamic_cast<QKeyEvent*>(event)) {
        if (key->key() == Qt::Key_Control) changePlane(event->type() == QEvent::KeyPress);
        return true;
    }
    const auto* const mouse = dynamic_cast<QMouseEvent*>(event);
    if (!mouse) return false;
    if (mouse->type() == QEvent::MouseMove) return mouseMove(*mouse);
    if (mouse->type() != QEvent::MouseButtonRelease || mouse->button() != Qt::LeftButton) return true;
    leftMouseUp(*mouse);
    return false;
}

/// The other plane takes over where the light is, and the pointer, which may be elsewhere.
void MoveLightManipulator::changePlane(bool upright) {
    m_planePoint = m_light->getPosition();
    const QMouseEvent here(QEvent::MouseMove, m_pointer, Qt::NoButton, Qt::LeftButton,
                           upright ? Qt::ControlModifier : Qt::NoModifier);
    if (const std::optional<Vector3> point = getIntersectionFromScreen(here))
        m_dragStart = *point - (m_planePoint - m_startPosition);
}

bool MoveLightManipulator::leftMouseDown(const QMouseEvent& event) {
    const std::optional<Vector3> point = getIntersectionFromScreen(event);
    if (!point || !m_guard.lock()) return false;
    m_dragStart = *point;
    m_pointer = event.pos();
    m_guard.keepSceneMoving();
    m_guard.setCursor(Qt::ClosedHandCursor);
    const SmartPtr<WorkSpace> workSpace = WorkSpace::getActiveWorkspace();
    workSpace->deselectAll(); // furniture that was dropped since the tool was chosen
    workSpace->selectLight(m_light);
    return true;
}

bool MoveLightManipulator::mouseMove(const QMouseEvent& event) {
    if (m_moveTimer.elapsed() < MOVE_INTERVAL_MS) return true;
    m_moveTimer.restart();
    m_pointer = event.pos();
    const std::optional<Vector3> point = getIntersectionFromScreen(event);
    if (point)
        dragBy(*point - m_dragStart);
    else if (isTopView())
        setManipulationState(E_MS_READY); // the pointer has left the scene
    return point.has_value();
}

void MoveLightManipulator::leftMouseUp(const QMouseEvent& event) {
    if (const std::optional<Vector3> point = getIntersectionFromScreen(event)) dragBy(*point - m_dragStart);
    setManipulationState(E_MS_READY);
}

std::optional<Vector3> MoveLightManipulator::getIntersectionFromScreen(const QMouseEvent& event) const {
    BackwardMapping& view = *BackwardMapping::getInstance();
    if (isTopView()) {
        const WRAPPER::S_RayCastResult hit =
            view.performRayCastFromScreen(event.x(), event.y(), {m_widget}, false, nullptr);
        if (!hit.hit) return std::nullopt;
        return Vector3(hit.point.x(), 0, hit.point.z());
    }

    const bool upright = event.modifiers().testFlag(Qt::ControlModifier);
    const Vector3 eye = view.getCameraPosition(), ray = view.getCameraToViewportRay(event.x(), event.y());
    const Vector3 sight = (m_planePoint - eye).normalized();
    Vector3 normal = UP;
    if (upright)
        normal = {m_cameraDirection.x(), 0, m_cameraDirection.z()};
    else if (std::abs(sight.y()) < FLAT_SIGHT)
        normal += Vector3(sight.x(), 0, sight.z()) * std::copysign(SLOPE, sight.y());
    const float distance = ((m_planePoint - eye) * normal) / (ray * normal);
    if (!std::isfinite(distance) || distance <= 0) return std::nullopt; // beyond the horizon, or the view
    const Vector3 point = eye + ray * distance;
    return upright ? point : Vector3(point.x(), m_planePoint.y(), point.z());
}

double MoveLightManipulator::cameraTilt() const {
    return std::abs(m_cameraDirection.y());
}

bool MoveLightManipulator::isTopView() const {
    return cameraTilt() > TOP_VIEW_TILT;
}

void MoveLightManipulator::dragBy(const Vector3& way) {
    if (way.length() < SHORTEST_MOVE) return setLightPosition(m_startPosition);
    Vector3 place = m_startPosition + way;
    // A light that already hangs closer to one of them, or beyond it, keeps its height on a level way.
    const float lowest = std::min(CLEARANCE, m_startPosition.y());
    const float highest = std::max({m_roomHeight - CLEARANCE, CLEARANCE, m_startPosition.y()});
    place.setY(std::clamp(place.y(), lowest, highest));
    if (canHangAt(place)) setLightPosition(place);
}

bool MoveLightManipulator::canHangAt(const Vector3& place) const {
    return place.distance(m_startPosition) <= LONGEST_MOVE && (!m_staysInside || isInside(place));
}

bool MoveLightManipulator::isInside(const Vector3& place) const {
    return TOOLBOX::ModelHelper::isCameraInsideFloorplan(m_floorplan, place);
}

void MoveLightManipulator::setLightPosition(const Vector3& position) {
    m_light->setPosition(position);
    m_widget->setTranslation(position);
    WRAPPER::UpdateMapping::getInstance()->updateLight(m_light);
    WRAPPER::UpdateMapping::getInstance()->updateWidget(m_widget, false);
}

bool MoveLightManipulator::finishManipulation() {
    if (m_light->getPosition() != m_startPosition)
        m_guard.push(
            std::make_unique<COMMANDS::MoveLightCmd>(m_light, m_startPosition, m_light->getPosition()));
    return true;
}

bool MoveLightManipulator::abort() {
    if (m_light) setLightPosition(m_startPosition);
    return true;
}

} // namespace Brenlix::MANIPULATION

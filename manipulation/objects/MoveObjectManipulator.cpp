#include "manipulation/objects/MoveObjectManipulator.h"

#include "manipulation/lookup.h"
#include "model/ModelParser.h"
#include "model/Plane.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QtMath>
#include <utility>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;
using WORKBENCH::ManipulationHelper;
using WRAPPER::BackwardMapping;

namespace {

constexpr int TICK_MS = 20;
constexpr double FLATTEST_VIEW_DEGREES = 2;   // along a surface, a pixel would be metres
constexpr double STEERABLE_VIEW_DEGREES = 15; // flatter, a small drag would go far

Vector3 rayThrough(const QPoint& pixel) {
    return BackwardMapping::getInstance()->getCameraToViewportRay(pixel.x(), pixel.y()).normalized();
}

bool runsAlong(const Vector3& ray, const Vector3& normal) {
    return std::abs(ray * normal) < std::sin(qDegreesToRadians(FLATTEST_VIEW_DEGREES));
}

Vector3 eyeFor(const QPoint& pixel) {
    return BackwardMapping::getInstance()->getCameraToViewportRayOrgin(pixel.x(), pixel.y());
}

bool isInView(const QPoint& pixel) {
    BackwardMapping& view = *BackwardMapping::getInstance();
    return QRect(0, 0, view.getScreenWidth(), view.getScreenHeight()).contains(pixel);
}

QString refusalOfView() {
    return QObject::tr(
        "Dieses Objekt kann aus der gewählten Kameraperspektive nicht mit der Maus bewegt werden.");
}

} // namespace

MoveObjectManipulator::MoveObjectManipulator(const std::string& objectId, std::optional<QPoint> startPosition)
    : PlacedObjectManipulator(objectId), m_startPosition(startPosition) {
    connectTick(m_moveTimer, [this] { handleMoveTimeup(); });
}

MoveObjectManipulator::~MoveObjectManipulator() = default;

bool MoveObjectManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(m_isBreakthrough ? E_PEC_MOVE_OPENING_MOUSE : E_PEC_MOVE_OBJECT_MOUSE);
    const auto* const mouse = dynamic_cast<QMouseEvent*>(event);
    if (!mouse || !m_valid || !grab(m_startPosition.value_or(mouse->pos()))) {
        cancel();
        return false;
    }
    m_guard.setCursor(Qt::ClosedHandCursor);
    copyIfAsked(mouse->modifiers());
    if (!m_startPosition) m_press.emplace(*mouse);
    handleMouseEvent(*mouse);
    m_moveTimer.start(TICK_MS);
    return true;
}

bool MoveObjectManipulator::grab(const QPoint& position) {
    const WRAPPER::S_RayCastResult grabbed = BackwardMapping::getInstance()->performRayCastFromScreen(
        position.x(), position.y(), {}, true, nullptr);
    if (!grabbed.hit) return false;
    if (!pickUp()) return false;
    selectAlone();
    if (m_parentPlane && runsAlong(rayThrough(position), parentNormal())) {
        refuse(refusalOfView());
        return false;
    }

    setDragPlane(position, grabbed.point);
    MODEL::ModelParser parser(m_object);
    for (const ObjectPtr& part : parser.parse().getFoundObjects())
        m_rayExclusions.push_back(part);
    return true;
}

void MoveObjectManipulator::setDragPlane(const QPoint& position, const Vector3& point) {
    const auto clearance = static_cast<float>(WORKBENCH::getClearance(m_object));
    m_grabPoint = point;
    m_grabOffset = calculateObjectCenterOnParent() + parentNormal() * clearance - point;

    // What stands on something goes away as the pointer goes up, also when it was grabbed above the eye.
    const Vector3 ray = rayThrough(position), surface = parentNormal();
    const Vector3 normal = ray * surface < 0 || surface.y() > 0.5f ? surface : surface.negated();
    const Vector3 view = BackwardMapping::getInstance()->getCameraDirection();
    const Vector3 away = (view - normal * (view * normal)).normalized();
    const double rise = qDegreesToRadians(STEERABLE_VIEW_DEGREES) + std::atan2(ray * normal, ray * away);
    m_dragNormal = rise > 0 ? normal * float(std::cos(rise)) - away * float(std::sin(rise)) : normal;
}

bool MoveObjectManipulator::manipulate(QEvent* event) {
    if (const auto* const key = dynamic_cast<QKeyEvent*>(event))
        copyIfAsked(key->modifiers());
    else if (const auto* const mouse = dynamic_cast<QMouseEvent*>(event))
        handleMouseEvent(*mouse);
    else
        setManipulationState(E_MS_READY);
    return true;
}

void MoveObjectManipulator::handleMouseEvent(const QMouseEvent& event) {
    const bool isRight = event.button() == Qt::RightButton;
    if (event.type() == QEvent::MouseButtonPress && isRight) {
        m_rightButtonDown = true;
    } else if (event.type() == QEvent::MouseButtonRelease) {
        if (isRight) m_rightButtonDown = false;
        if (event.button() != Qt::LeftButton) return;
        m_wasClick = m_press && m_press->isShort(event);
        setManipulationState(E_MS_READY);
    } else if (event.type() == QEvent::MouseMove && isInView(event.pos())) {
        m_request = {event.pos(), m_workSpace->getObjectRelocation() || m_rightButtonDown ||
                                      event.modifiers() == Qt::ControlModifier};
    }
}

// Following the pointer

void MoveObjectManipulator::handleMoveTimeup() {
    const std::optional<MoveRequest> request = std::exchange(m_request, std::nullopt);
    if (!request) return;

    if (request->reparent || !m_parentValid) {
        const std::optional<Stand> place = m_places->placeAt(request->position, m_rayExclusions);
        m_parentValid = !place || place->pose.parent;
        if (!place) return; // over the open sky it stays at its last good place
        if (!m_parentValid) return refuse(place->refusal);
        if (request->reparent || place->pose.parent != m_object->getParentNode())
            return carryTo(*place, request->position);
    }
    if (std::exchange(m_isCarried, false)) m_places->pickUpAgain();
    if (const auto place = placeInSight(request->position, calculateMovePosition(request->position)))
        slideTo(*place);
}

void MoveObjectManipulator::carryTo(const Stand& place, const QPoint& position) {
    const bool isOther = place.pose.parent != m_object->getParentNode();
    m_isCarried = true;
    moveTo(place);
    // It may stand beside what the pointer is at, such as an upright face.
    const Vector3 eye = eyeFor(position), ray = rayThrough(position);
    setDragPlane(position, eye + ray * ((calculateObjectCenterOnParent() - eye) * ray));
    if (isOther) selectAlone();
}

Vector3 MoveObjectManipulator::calculateMovePosition(const QPoint& position) const {
    const Vector3 eye = eyeFor(position), normal = parentNormal();
    Vector3 ray = rayThrough(position);
    if (runsAlong(ray, m_dragNormal) || ray * m_dragNormal > 0) { // beyond the horizon it goes on sideways
        const double flattest = qDegreesToRadians(FLATTEST_VIEW_DEGREES);
        const Vector3 level = (ray - m_dragNormal * (ray * m_dragNormal)).normalized();
        ray = level * float(std::cos(flattest)) - m_dragNormal * float(std::sin(flattest));
    }
    const Vector3 way = eye + ray * ((m_grabPoint - eye) * m_dragNormal / (ray * m_dragNormal)) - m_grabPoint;
    return m_grabPoint + way - normal * (way * normal) + m_grabOffset;
}

auto MoveObjectManipulator::placeInSight(const QPoint& position, const Vector3& point) const
    -> std::optional<Stand> {
    BASE::Node& parent = *m_object->getParentNode();
    if (m_isBreakthrough || !m_workSpace->getCheckCollisionsState()) return m_places->placeOn(parent, point);
    const Vector3 normal = parentNormal();
    const auto levelWith = [&normal](const Vector3& place, const Vector3& level) {
        return place + normal * ((level - place) * normal);
    };
    const auto wallBefore = [&](const Vector3& place) {
        return m_places->wallBefore(eyeFor(position), levelWith(place, m_grabPoint));
    };
    const bool wasHidden = wallBefore(m_object->getWorldMatrix() * Vector3()).has_value();
    if (wasHidden) return m_places->placeOn(parent, point);
    Vector3 atWall = point, behind = point;
    if (const auto wall = wallBefore(point)) {
        constexpr float FURTHEST_CM = 100; // from there, the object also slides into a niche
        atWall = levelWith(wall->point, point);
        const Vector3 way = point - atWall;
        behind = atWall + way * std::min(1.0f, FURTHEST_CM / way.length());
    }
    for (const Vector3& aim : {behind, atWall}) {
        const Stand place = m_places->placeOn(parent, aim);
        if (!wallBefore(m_object->getWorldMatrix(place.pose) * Vector3())) return place;
    }
    return std::nullopt;
}

// The end

bool MoveObjectManipulator::finishManipulation() {
    m_moveTimer.stop();
    if (!m_wasClick) handleMoveTimeup();
    if (m_wasClick || !m_parentValid || !m_objection.isEmpty()) {
        resetToInitialState();
        finalizeCopiedObjects();
        return true;
    }

    // Furniture may have ended on one of its copies; the copy of a door may need the place that it has left.
    if (!m_isBreakthrough) finalizeCopiedObjects();
    const Outcome outcome = putDown();
    finalizeCopiedObjects();
    return outcome != Outcome::NO_WALL;
}

bool MoveObjectManipulator::abort() {
    m_moveTimer.stop();
    resetToInitialState();
    for (auto copy = m_copies.rbegin(); copy != m_copies.rend(); ++copy)
        removeCopy(*copy);
    return true;
}

// Copies

void MoveObjectManipulator::copyIfAsked(Qt::KeyboardModifiers modifiers) {
    if (asksForCopy(modifiers)) addObjectToParent(copyObject());
}

void MoveObjectManipulator::finalizeCopiedObjects() {
    for (const ObjectPtr& copy : std::exchange(m_copies, {})) {
        auto load = std::make_unique<COMMANDS::LoadObjectCmd>(copy, copy->getParent(), true);
        auto cut = std::make_unique<COMMANDS::BuildObjectBreakthroughCmd>(copy);
        if (!load->isValid() || (m_isBreakthrough && !ManipulationHelper::buildObjectBreakthrough(
                                                         copy, cut.get(), nullptr, m_guard.token(), true))) {
            removeCopy(copy);
            continue;
        }
        TOOLBOX::MeasurementHandler::getInstance()->update(copy);

        if (m_isBreakthrough)
            m_guard.pushMacro(QObject::tr("Lade Objekt."), std::move(load), std::move(cut));
        else
            m_guard.push(std::move(load));
    }
}

void MoveObjectManipulator::removeCopy(const ObjectPtr& copy) {
    WRAPPER::ForwardMapping::getInstance()->removeObject(copy);
    WORKBENCH::detachObject(copy, copy->getParent());
    WORKBENCH::unregisterObjectTree(*m_workSpace->getModelRegistry(), copy);
}

} // namespace Brenlix::MANIPULATION

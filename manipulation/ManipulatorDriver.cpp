#include "manipulation/ManipulatorDriver.h"

#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "workbench/WorkSpace.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QScopedValueRollback>
#include <utility>

namespace Brenlix::MANIPULATION {

using WORKBENCH::WorkSpace;

namespace {

constexpr int CANCELLED_MESSAGE_MS = 3000;

/// Events that no keyboard has sent have no scan code.
qint64 placeOf(const QKeyEvent& event) {
    return event.nativeScanCode() != 0 ? qint64(event.nativeScanCode()) : -qint64(event.key());
}

bool isModifier(int key) {
    return key == Qt::Key_Shift || key == Qt::Key_Control || key == Qt::Key_Alt;
}

/// The manipulator of this tool outlasts a click, so the factory would see no double click at all.
bool selectsInFloorPlan() {
    const SmartPtr<WorkSpace> workSpace = WorkSpace::getActiveWorkspace();
    return workSpace && workSpace->getInputUsageHint() == WorkSpace::E_IU_SELECT_WALL_POINT;
}

/// Its press takes hold of something. Those of the others act at once, which only a click may do.
bool isDraggingTool() {
    const SmartPtr<WorkSpace> workSpace = WorkSpace::getActiveWorkspace();
    switch (workSpace ? workSpace->getInputUsageHint() : WorkSpace::E_IU_NONE) {
    case WorkSpace::E_IU_SELECT_WALL_POINT:
    case WorkSpace::E_IU_MOVE_OBJECT:
    case WorkSpace::E_IU_ROTATE_OBJECT:
    case WorkSpace::E_IU_SCALE_OBJECT:
    case WorkSpace::E_IU_MOVE_GROUND_PLOT:
    case WorkSpace::E_IU_SCALE_GROUND_PLOT:
    case WorkSpace::E_IU_MOVE_LIGHT:
        return true;
    default:
        return false;
    }
}

} // namespace

ManipulatorDriver::~ManipulatorDriver() {
    blockSignals(true);
    request([this] { drop(); });
}

bool ManipulatorDriver::handleEvent(QEvent* event) {
    switch (event->type()) {
    case QEvent::KeyPress:
        return handleKeyPress(static_cast<QKeyEvent*>(event));
    case QEvent::KeyRelease:
        return handleKeyRelease(static_cast<QKeyEvent*>(event));
    case QEvent::MouseButtonRelease:
        return handleMouseRelease(static_cast<QMouseEvent*>(event));
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
        return handleMousePress(static_cast<QMouseEvent*>(event));
    case QEvent::MouseMove:
        return handleMouseMove(static_cast<QMouseEvent*>(event));
    case QEvent::FocusOut:  // ends gestures, and begins none
        m_heldKeys.clear(); // their releases go to another window
        return m_manipulator && deliver(event);
    default:
        return deliver(event);
    }
}

bool ManipulatorDriver::handleKeyPress(QKeyEvent* event) {
    if (event->isAutoRepeat()) return true;
    HeldKey held{event->key(), true};
    if (event->key() == Qt::Key_Escape && m_manipulator)
        request([this] { handleEscape(); });
    else
        held.taken = deliver(event);
    m_heldKeys[placeOf(*event)] = held;
    return held.taken;
}

bool ManipulatorDriver::handleKeyRelease(QKeyEvent* event) {
    if (event->isAutoRepeat()) return true;
    const auto entry = m_heldKeys.extract(placeOf(*event));
    const HeldKey held = entry ? entry.mapped() : HeldKey{event->key(), false};
    if (held.key != event->key()) {
        const ulong time = event->timestamp();
        *event = QKeyEvent(QEvent::KeyRelease, held.key, event->modifiers(), event->nativeScanCode(),
                           event->nativeVirtualKey(), event->nativeModifiers());
        event->setTimestamp(time);
    }

    // A gesture may have begun with a modifier down whose press it never saw.
    if (m_manipulator && (held.taken || isModifier(held.key))) deliver(event);
    return held.taken;
}

bool ManipulatorDriver::handleMousePress(QMouseEvent* event) {
    if ((event->buttons() & ~Qt::RightButton) == event->button()) {
        m_press.emplace(*event);
        m_drag.reset();
    }
    const bool used = deliver(event);
    if (event->button() == Qt::RightButton) m_rightButtonTaken = used;
    return used;
}

bool ManipulatorDriver::handleMouseMove(QMouseEvent* event) {
    if (m_press && !event->buttons().testFlag(m_press->button())) m_press.reset(); // released elsewhere
    if (!m_press) return deliver(event);
    if (!m_drag) {
        if (m_press->isClick(*event)) return isRunning();
        beginDrag();
    }
    QMouseEvent move = *event;
    move.setLocalPos(event->localPos() + *m_drag);
    return deliver(&move);
}

/// The second press of a double click has shown a page, and taken hold of nothing yet.
void ManipulatorDriver::beginDrag() {
    m_drag = m_press->shiftOfPicture();
    if (!m_press->isSecondOfDoubleClick() || !isDraggingTool()) return;
    QMouseEvent press = m_press->asSinglePress();
    deliver(&press);
}

bool ManipulatorDriver::handleMouseRelease(QMouseEvent* event) {
    if (m_press && m_press->button() == event->button()) {
        event->setLocalPos(m_drag ? event->localPos() + *m_drag : QPointF(m_press->position()));
        m_press.reset();
    }
    const bool right = event->button() == Qt::RightButton;
    if (right && !std::exchange(m_rightButtonTaken, false)) return false;
    return deliver(event) || right;
}

void ManipulatorDriver::handleEscape() {
    StateHandler::getInstance()->newStatusMessage(
        tr("Abgebrochen: %1::Aktion wurde vom Benutzer abgebrochen.")
            .arg(m_manipulator->getManipulationName()),
        E_ST_ABORT, CANCELLED_MESSAGE_MS);
    drop();
}

bool ManipulatorDriver::deliver(QEvent* event) {
    if (m_busy) return true;
    bool used = false;
    exclusively([&] {
        if (m_manipulator && !m_manipulator->valid()) drop();
        used = m_manipulator ? feed(event) : start(event);
    });
    return used;
}

bool ManipulatorDriver::start(QEvent* event) {
    m_manipulator = m_factory.createManipulator(event);
    if (!m_manipulator) return false;
    m_manipulator->m_driver = this;
    connect(m_manipulator->getFinishTimer(), &QTimer::timeout, this, &ManipulatorDriver::handleTimedFinish);

    const bool used = m_manipulator->getCurrentState() == E_MS_CREATED && m_manipulator->init(event);
    const E_ManipulationState state = m_manipulator->getCurrentState();
    if (state == E_MS_RUNNING && m_manipulator->valid()) {
        Q_EMIT manipulationEvent(true);
    } else if (state == E_MS_READY) {
        finish(event);
    } else {
        if (state != E_MS_RUNNING && state != E_MS_CANCELLED)
            logError("Manipulator is in undefined state and will be cleared.");
        drop();
    }
    return used;
}

bool ManipulatorDriver::feed(QEvent* event) {
    if (isDropped()) return true;
    const bool used = m_manipulator->handle(event);
    settle(event);
    if (!used && event->type() == QEvent::MouseButtonDblClick && selectsInFloorPlan())
        m_factory.createManipulator(event);
    if (!m_manipulator && event->type() == QEvent::MouseButtonRelease)
        m_factory.createManipulator(event); // a click may select
    return used;
}

bool ManipulatorDriver::isDropped() const {
    return m_manipulator->getCurrentState() == E_MS_READY;
}

void ManipulatorDriver::runTick(const std::function<void()>& tick) {
    if (m_busy) return;
    exclusively([&] {
        tick();
        settle(nullptr);
    });
}

void ManipulatorDriver::settle(QEvent* event) {
    const E_ManipulationState state = m_manipulator->getCurrentState();
    if (state == E_MS_READY && event && event->type() == QEvent::Drop)
        m_manipulator->getFinishTimer()->start(0); // Qt's drag has the mouse until then
    else if (state == E_MS_READY)
        finish(event);
    else if (state == E_MS_CANCELLED || state == E_MS_FAILED)
        drop();
}

void ManipulatorDriver::finish(QEvent* event) {
    if (!(event ? m_manipulator->finish(event) : m_manipulator->finish()))
        logWarning("A manipulator could not be finished correctly.");
    drop();
}

void ManipulatorDriver::drop() {
    const E_ManipulationState state = m_manipulator->getCurrentState();
    if (state != E_MS_FINISHED && state != E_MS_CANCELLED) m_manipulator->cancel();
    m_manipulator->getFinishTimer()->disconnect(this);
    m_manipulator = nullptr;
    Q_EMIT manipulationEvent(false);
}

void ManipulatorDriver::dropManipulator() {
    request([this] { isDropped() ? finish(nullptr) : drop(); });
}

void ManipulatorDriver::finishManipulator() {
    request([this] {
        QFocusEvent leaving(QEvent::FocusOut);
        m_manipulator->valid() ? void(feed(&leaving)) : drop();
    });
    dropManipulator();
}

void ManipulatorDriver::update() {
    request([this] { m_manipulator->update(); });
}

void ManipulatorDriver::pause() {
    request([this] { m_manipulator->pause(); });
}

void ManipulatorDriver::handleTimedFinish() {
    request([this] { finish(nullptr); });
}

void ManipulatorDriver::exclusively(const std::function<void()>& action) {
    const QScopedValueRollback<bool> busy(m_busy, true);
    action();
    while (!m_requests.empty()) {
        const std::function<void()> next = std::move(m_requests.front());
        m_requests.pop_front();
        if (m_manipulator) next();
    }
}

void ManipulatorDriver::request(std::function<void()> action) {
    if (m_busy)
        m_requests.push_back(std::move(action));
    else if (m_manipulator)
        exclusively(action);
}

} // namespace Brenlix::MANIPULATION

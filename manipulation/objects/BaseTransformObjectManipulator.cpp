#include "manipulation/objects/BaseTransformObjectManipulator.h"

#include "manipulation/KeyHelper.h"
#include "manipulation/lookup.h"
#include "model/Object.h"
#include "workbench/WorkSpace.h"

#include <QKeyEvent>
#include <QMouseEvent>

namespace Brenlix::MANIPULATION {

BaseTransformObjectManipulator::BaseTransformObjectManipulator(const std::string& objectId)
    : m_workSpace(WORKBENCH::WorkSpace::getActiveWorkspace()), m_object(lookUp<MODEL::Object>(objectId)) {}

BaseTransformObjectManipulator::~BaseTransformObjectManipulator() = default;

bool BaseTransformObjectManipulator::initialiseManipulation(QEvent* event) {
    if (!m_workSpace || !m_object) {
        setManipulationState(E_MS_FAILED);
        return false;
    }
    const auto* const mouse = dynamic_cast<QMouseEvent*>(event);
    const auto* const key = dynamic_cast<QKeyEvent*>(event);
    const bool byMouse = event->type() == QEvent::MouseButtonPress && mouse->button() == Qt::LeftButton;
    const bool byKeys = event->type() == QEvent::KeyPress && KeyHelper::directionOf(key->key());
    if (!(byMouse || byKeys) || !m_object->getGeometry() || !begin(byMouse ? Input::MOUSE : Input::KEYS)) {
        cancel();
        return true;
    }

    m_start.emplace(*m_object);
    m_guard.keepSceneMoving();
    m_guard.setCursor(byMouse ? Qt::ClosedHandCursor : Qt::BusyCursor);
    if (byMouse) {
        m_pressPosition = mouse->pos();
        return true;
    }
    m_keyHelper = createKeyHelper();
    m_keyHelper->setTickRunner([this](const std::function<void()>& tick) { runTick(tick); });
    return handleKeyEvent(*key);
}

bool BaseTransformObjectManipulator::manipulate(QEvent* event) {
    if (const auto* const mouse = dynamic_cast<QMouseEvent*>(event))
        return m_keyHelper || handleMouseEvent(*mouse);
    if (const auto* const key = dynamic_cast<QKeyEvent*>(event)) return !m_keyHelper || handleKeyEvent(*key);
    return false;
}

bool BaseTransformObjectManipulator::handleMouseEvent(const QMouseEvent& event) {
    if (event.type() == QEvent::MouseMove)
        followMouse(event);
    else if (event.type() == QEvent::MouseButtonRelease && event.button() == Qt::LeftButton)
        setManipulationState(E_MS_READY);
    else
        return false;
    return true;
}

bool BaseTransformObjectManipulator::handleKeyEvent(const QKeyEvent& event) {
    m_keyHelper->setStep(KeyHelper::isFast(event));
    if (!KeyHelper::directionOf(event.key())) return false;
    if (event.type() == QEvent::KeyPress)
        m_keyHelper->handleKeyPressEvent(&event);
    else
        m_keyHelper->handleKeyReleaseEvent(&event);

    if (m_keyHelper->getNumPressedKeys() > 0)
        getFinishTimer()->stop();
    else if (!getFinishTimer()->isActive())
        getFinishTimer()->start();
    return true;
}

} // namespace Brenlix::MANIPULATION

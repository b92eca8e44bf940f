#include "manipulation/objects/RotateObjectManipulator.h"

#include "manipulation/KeyHelper.h"
#include "manipulation/refusals.h"
#include "model/BreakthroughObject.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/RotateObjectCmd.h"
#include "workbench/commands/footing.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QDeadlineTimer>
#include <QLineF>
#include <QMouseEvent>
#include <cmath>
#include <utility>

namespace Brenlix::MANIPULATION {

using COMMANDS::RotateObjectCmd;
using WORKBENCH::ManipulationHelper;

namespace {

/// False when it has no room that way.
bool rotateObject(const SmartPtr<MODEL::Object>& object, const WORKBENCH::Placement& start,
                  const BASE::Rotation& rotation, RotateObjectCmd& command) {
    const bool hasRoom = WORKBENCH::turnAndResize(object, start, rotation, object->getScaling());
    command.rotate(object->getRotation());
    if (hasRoom) StateHandler::getInstance()->withdrawMessage(WORKBENCH::refusalForRoom());
    return hasRoom;
}

/// A turn for which there was no room. The next taps go on from it, also in a new gesture: a long thing gets
/// past the angles at which it doesn't fit.
class RefusedTurn {
public:
    void remember(const MODEL::Object& object, const BASE::Rotation& wanted) {
        constexpr int AS_LONG_AS_ITS_REASON_SHOWS_MS = 5000;
        m_objectId = object.getObjectId();
        m_present = object.getRotation();
        m_wanted = wanted;
        m_end.setRemainingTime(AS_LONG_AS_ITS_REASON_SHOWS_MS);
    }
    void forget() { m_end.setRemainingTime(0); }

    BASE::Rotation wantedFor(const MODEL::Object& object) const {
        const bool isRecent =
            !m_end.hasExpired() && m_objectId == object.getObjectId() && m_present == object.getRotation();
        return isRecent ? m_wanted : object.getRotation();
    }

private:
    std::string m_objectId;
    BASE::Rotation m_present, m_wanted;
    QDeadlineTimer m_end;
};

RefusedTurn refusedTurn;

class RotateObjectKeyHelper : public KeyHelper {
public:
    RotateObjectKeyHelper(const SmartPtr<MODEL::Object>& object, const WORKBENCH::Placement& start,
                          RotateObjectCmd& command)
        : KeyHelper(object, DEGREES, FAST_DEGREES), m_start(start), m_command(command),
          m_wanted(refusedTurn.wantedFor(*object)) {}

private:
    static constexpr double DEGREES = 1, FAST_DEGREES = 10;

    void doStep(Direction direction, double step) override {
        const int angle = direction == PLUS || direction == MINUS ? 0
                          : direction == UP || direction == DOWN  ? 1
                                                                  : 2;
        const bool increases = direction == MINUS || direction == DOWN || direction == LEFT;
        m_wanted[angle] = std::fmod(m_wanted[angle] + (increases ? step : -step), 360);
        if (rotateObject(m_object, m_start, m_wanted, m_command))
            refusedTurn.forget();
        else
            refusedTurn.remember(*m_object, m_wanted);
    }

    const WORKBENCH::Placement& m_start;
    RotateObjectCmd& m_command;
    BASE::Rotation m_wanted; ///< it is shown as soon as there is room
};

QPoint centreOnScreen(MODEL::Object& object) {
    BASE::Geometry& geometry = *object.getGeometry();
    double x = 0, y = 0;
    WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen(
        object.getWorldMatrix() * ((geometry.getMin() + geometry.getMax()) / 2), x, y);
    return {qRound(x), qRound(y)};
}

} // namespace

RotateObjectManipulator::RotateObjectManipulator(const std::string& objectId)
    : BaseTransformObjectManipulator(objectId) {}

RotateObjectManipulator::~RotateObjectManipulator() = default;

QString RotateObjectManipulator::getManipulationName() const {
    return m_object ? QObject::tr("%1 rotieren.").arg(QString::fromStdString(m_object->getName()))
                    : QString();
}

bool RotateObjectManipulator::begin(Input input) {
    m_guard.setCode(input == Input::MOUSE ? E_PEC_ROTATE_OBJECT_MOUSE : E_PEC_ROTATE_OBJECT_KEY);
    if (MODEL::isOpening(*m_object)) {
        showRefusal(QObject::tr("Fenster und Türen können nicht rotiert werden."));
        return false;
    }
    ManipulationHelper::checkAndSetObjectSelection(m_object->getObjectId());
    if (!m_guard.lock()) return false;
    m_centre = centreOnScreen(*m_object);
    m_command = std::make_unique<RotateObjectCmd>(m_object);
    return true;
}

std::unique_ptr<KeyHelper> RotateObjectManipulator::createKeyHelper() {
    return std::make_unique<RotateObjectKeyHelper>(m_object, *m_start, *m_command);
}

void RotateObjectManipulator::followMouse(const QMouseEvent& move) {
    constexpr int MIDDLE = 10; // pixels around the centre, where a small move would be a large turn
    if (!std::exchange(m_isSettled, true)) return;
    if (m_startDirection.isNull() && QLineF(m_centre, move.pos()).length() > MIDDLE)
        m_startDirection = move.pos() - m_centre;
    if (m_startDirection.isNull()) return;
    const BASE::Vector3 from(static_cast<float>(m_startDirection.x()),
                             static_cast<float>(m_startDirection.y()), 0);
    BASE::Rotation rotation;
    if (m_object->getParent() && ManipulationHelper::calculateRotation(
                                     m_object, m_centre.x(), m_centre.y(), move.x(), move.y(), from,
                                     move.modifiers() == Qt::ShiftModifier, m_start->rotation, rotation))
        rotateObject(m_object, *m_start, rotation, *m_command);
}

bool RotateObjectManipulator::finishManipulation() {
    if (!m_command) return false;
    m_guard.push(std::move(m_command));
    m_workSpace->disableCollisionVisualisation();
    return true;
}

bool RotateObjectManipulator::abort() {
    if (!m_command) return true;
    refusedTurn.forget();
    m_command->undo();
    m_workSpace->disableCollisionVisualisation();
    return true;
}

} // namespace Brenlix::MANIPULATION

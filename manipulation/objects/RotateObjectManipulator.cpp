#include "manipulation/objects/RotateObjectManipulator.h"

#include "manipulation/KeyHelper.h"
#include "manipulation/refusals.h"
#include "model/BreakthroughObject.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/RotateObjectCmd.h"
#include "workbench/commands/footing.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QMouseEvent>
#include <cmath>
#include <utility>

namespace Brenlix::MANIPULATION {

using COMMANDS::RotateObjectCmd;
using WORKBENCH::ManipulationHelper;

namespace {

void rotateObject(const SmartPtr<MODEL::Object>& object, const WORKBENCH::Placement& start,
                  const BASE::Rotation& rotation, RotateObjectCmd& command) {
    WORKBENCH::turnAndResize(object, start, rotation, object->getScaling());
    command.rotate(object->getRotation());
}

class RotateObjectKeyHelper : public KeyHelper {
public:
    RotateObjectKeyHelper(const SmartPtr<MODEL::Object>& object, const WORKBENCH::Placement& start,
                          RotateObjectCmd& command)
        : KeyHelper(object, DEGREES, FAST_DEGREES), m_start(start), m_command(command) {}

private:
    static constexpr double DEGREES = 1, FAST_DEGREES = 10;

    void doStep(Direction direction, double step) override {
        const int angle = direction == PLUS || direction == MINUS ? 0
                          : direction == UP || direction == DOWN  ? 1
                                                                  : 2;
        const bool increases = direction == MINUS || direction == DOWN || direction == LEFT;
        BASE::Rotation rotation = m_object->getRotation();
        rotation[angle] = std::fmod(rotation[angle] + (increases ? step : -step), 360);
        rotateObject(m_object, m_start, rotation, m_command);
    }

    const WORKBENCH::Placement& m_start;
    RotateObjectCmd& m_command;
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
    if (!std::exchange(m_hasSettled, true)) return;
    // At the very centre, the press has no direction yet.
    for (const QPoint& pixel : {m_pressPosition, move.pos()})
        if (m_startDirection.isNull()) m_startDirection = pixel - m_centre;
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
    m_command->undo();
    m_workSpace->disableCollisionVisualisation();
    return true;
}

} // namespace Brenlix::MANIPULATION

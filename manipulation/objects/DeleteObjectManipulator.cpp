#include "manipulation/objects/DeleteObjectManipulator.h"

#include "manipulation/lookup.h"
#include "model/BreakthroughObject.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectCmd.h"
#include "workbench/commands/ManipulationHelper.h"

#include <QMouseEvent>

namespace Brenlix::MANIPULATION {

DeleteObjectManipulator::DeleteObjectManipulator(const std::string& objectId)
    : m_objectId(objectId), m_command(std::make_unique<COMMANDS::DeleteObjectCmd>(objectId)) {}

DeleteObjectManipulator::~DeleteObjectManipulator() = default;

QString DeleteObjectManipulator::getManipulationName() const {
    return QObject::tr("Objekt löschen.");
}

bool DeleteObjectManipulator::isValid() const {
    return m_command && m_command->isValid();
}

bool DeleteObjectManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(E_PEC_DELETE_OBJECT);
    const auto* const press = dynamic_cast<const QMouseEvent*>(event);
    const bool isLeftPress =
        press && press->type() == QEvent::MouseButtonPress && press->button() == Qt::LeftButton;
    setManipulationState(isLeftPress && isValid() && m_guard.lock(true) ? E_MS_READY : E_MS_CANCELLED);
    return isLeftPress;
}

bool DeleteObjectManipulator::finishManipulation() {
    const SmartPtr<MODEL::BreakthroughObject> opening = lookUp<MODEL::BreakthroughObject>(m_objectId);
    if (!opening) {
        m_guard.push(std::move(m_command));
        return true;
    }
    m_guard.setCode(E_PEC_DELETE_OPENING);
    auto closing = std::make_unique<COMMANDS::DeleteObjectBreakthroughCmd>(opening);
    if (!WORKBENCH::ManipulationHelper::deleteObjectBreakthrough(opening, closing.get(), m_guard.token(),
                                                                 true))
        return false;
    m_guard.pushMacro(QObject::tr("Entferne Objekt."), std::move(closing), std::move(m_command));
    return true;
}

} // namespace Brenlix::MANIPULATION

#include "workbench/commands/ObjectEdit.h"

#include "model/BreakthroughObject.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/Placement.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/undo/NodeCmd.h"
#include "workbench/undo/RedoUndoManager.h"

namespace Brenlix::WORKBENCH {

namespace {

template<typename Command>
Command* findLast(const RedoUndoMacro& macro) {
    Command* last = nullptr;
    for (QUndoCommand* command : macro.getAllCommands())
        if (auto* match = dynamic_cast<Command*>(command)) last = match;
    return last;
}

} // namespace

class ObjectEdit::Change : public MODELCOMMANDS::NodeCmd {
public:
    explicit Change(MODEL::Object& object) : NodeCmd(&object), start(object) {}

    Placement start;
};

ObjectEdit::ObjectEdit(RedoUndoManager& manager, const SmartPtr<MODEL::Object>& object, Opening opening,
                       unsigned int token)
    : m_manager(manager), m_object(object), m_opening(MODEL::isOpening(*object) ? opening : Opening::STAYS),
      m_token(token) {}

ObjectEdit::~ObjectEdit() = default;

bool ObjectEdit::begin(const QString& undoText) {
    if (resume()) return true;
    m_macro = m_manager.createRedoUndoMacro(undoText, m_token);
    if (m_opening != Opening::STAYS && !closeWall()) {
        giveUp();
        return false;
    }
    m_change = new Change(*m_object);
    m_macro->addCommand(m_change, T_AffectedObj(m_object, E_UOT_UPDATE));
    return true;
}

bool ObjectEdit::resume() {
    m_macro = m_manager.getRedoUndoMacro(m_token);
    m_change = m_macro ? findLast<Change>(*m_macro) : nullptr;
    if (!m_change || m_change->getNode() != m_object.get()) return false;
    if (m_opening == Opening::STAYS) return m_change == m_macro->getLastCommand();

    m_close = findLast<COMMANDS::DeleteObjectBreakthroughCmd>(*m_macro);
    m_cut = m_close ? findLast<COMMANDS::BuildObjectBreakthroughCmd>(*m_macro) : nullptr;
    if (!m_cut) return false;
    // The command would put the object back to where the macro's first change has left it.
    const BASE::Translation place = m_object->getTranslation();
    m_cut->undo();
    m_object->setTranslation(place);
    return true;
}

bool ObjectEdit::end(bool keepOpen) {
    m_change->setPostState(m_object->getTranslation(), m_object->getRotation(), m_object->getScaling(),
                           m_object->getVisibility());
    UpdateHandler::getInstance()->updateObject({m_object, E_UOT_UPDATE}, true);
    if (m_opening != Opening::STAYS && !openWall()) {
        giveUp();
        return false;
    }
    if (!keepOpen || !m_macro->isChange()) m_manager.finishRedoUndoMacro(m_token);
    return true;
}

void ObjectEdit::giveUp() {
    if (m_opening != Opening::STAYS) m_manager.abortRedoUndoMacro(m_token); // that opens the wall again
}

const Placement& ObjectEdit::start() const {
    return m_change->start;
}

void ObjectEdit::startFromHere() {
    m_change->start = Placement(*m_object);
}

bool ObjectEdit::closeWall() {
    m_close = new COMMANDS::DeleteObjectBreakthroughCmd(m_object);
    m_macro->addCommand(m_close);
    return ManipulationHelper::deleteObjectBreakthrough(m_object, m_close, m_token,
                                                        m_opening == Opening::IS_FITTED_AGAIN);
}

bool ObjectEdit::openWall() {
    if (!m_cut) m_cut = new COMMANDS::BuildObjectBreakthroughCmd(m_object);
    m_macro->addCommand(m_cut);
    return ManipulationHelper::buildObjectBreakthrough(m_object, m_cut, m_close, m_token,
                                                       m_opening == Opening::IS_FITTED_AGAIN);
}

} // namespace Brenlix::WORKBENCH

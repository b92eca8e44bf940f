#include "workbench/undo/RedoUndoMacro.h"

#include "workbench/undo/UpdateCmd.h"

#include <QUndoStack>
#include <algorithm>

namespace Brenlix::WORKBENCH {

using STATECOMMANDS::UpdateCmd;

namespace {

std::unique_ptr<UpdateCmd> createUpdate(UpdateCmd::Mode mode) {
    return std::make_unique<UpdateCmd>(QObject::tr("Daten synchronisieren."), mode);
}

} // namespace

RedoUndoMacro::RedoUndoMacro(unsigned int token, const QString& text)
    : m_text(text), m_token(token), m_preUpdate(createUpdate(UpdateCmd::ON_UNDO)),
      m_postUpdate(createUpdate(UpdateCmd::ON_REDO)) {}

RedoUndoMacro::~RedoUndoMacro() {
    drop();
}

void RedoUndoMacro::addCommand(QUndoCommand* command) {
    if (isOpen() && command && std::find(m_commands.begin(), m_commands.end(), command) == m_commands.end())
        m_commands.push_back(command);
}

void RedoUndoMacro::addCommand(QUndoCommand* command, const T_AffectedObj& affected) {
    addCommand(command);
    addAffectedObject(affected);
}

void RedoUndoMacro::addCommand(QUndoCommand* command, const std::vector<T_AffectedObj>& affected) {
    addCommand(command);
    for (const T_AffectedObj& object : affected)
        addAffectedObject(object);
}

bool RedoUndoMacro::isChange() const {
    return MODELCOMMANDS::areStep(m_commands);
}

void RedoUndoMacro::addAffectedObject(const T_AffectedObj& affected) {
    if (!isOpen()) return;
    m_postUpdate->addAffectedObject(affected.first, affected.second);
    m_preUpdate->addAffectedObject(affected.first, affected.second);
}

void RedoUndoMacro::pushOnto(QUndoStack& stack) {
    stack.beginMacro(m_text);
    stack.push(m_preUpdate.release());
    for (QUndoCommand* command : std::exchange(m_commands, {}))
        stack.push(command);
    stack.push(m_postUpdate.release());
    stack.endMacro();
}

void RedoUndoMacro::takeBack() {
    m_postUpdate->undo();
    std::for_each(m_commands.rbegin(), m_commands.rend(), [](QUndoCommand* command) { command->undo(); });
    m_preUpdate->undo();
    drop();
}

void RedoUndoMacro::drop() {
    m_preUpdate.reset();
    qDeleteAll(std::exchange(m_commands, {}));
    m_postUpdate.reset();
}

} // namespace Brenlix::WORKBENCH

#include "workbench/floorconstruct/panel/ParameterGuiEditor.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/editors/editorCommands.h"

namespace Brenlix::FLOORCONSTRUCT {

template<typename T>
void ParameterGuiEditor<T>::beginEdit() {
    m_preValue = value();
    m_preValid = m_floorConstruct->isValid();
    prepare();
}

template<typename T>
void ParameterGuiEditor<T>::edit(QVariant value) {
    (*m_floorConstruct.*m_parameter.set)(value.value<T>());
    follow();
}

template<typename T>
void ParameterGuiEditor<T>::endEdit() {
    m_hadEffect = value() != m_preValue;
    if (!m_hadEffect) return revert();
    finish();
    recordEdit();
}

/// The commands are made after the change, so it is their other side that has to be set.
template<typename T>
void ParameterGuiEditor<T>::recordEdit() {
    Cmd& command = record<Cmd>(m_floorConstruct);
    (command.*m_parameter.setPre)(m_preValue);
    command.setPreValid(m_preValid);
    record<STATECOMMANDS::FloorConstructStateCmd>(WORKBENCH::ConstructionSpace::getInstance())
        .setPreState(m_parameter.state, m_preValue);
    setFloorConstructDirty();
}

template<typename T>
void ParameterGuiEditor<T>::revert() {
    m_cmds = {};
    m_floorConstruct->setValid(m_preValid);
    restoreStates();
    getValidator()->restoreErrorStates();
}

template class ParameterGuiEditor<float>;
template class ParameterGuiEditor<bool>;

} // namespace Brenlix::FLOORCONSTRUCT

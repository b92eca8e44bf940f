#pragma once

#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"
#include "workbench/floorconstruct/panel/GuiEditor.h"
#include "workbench/floorconstruct/statecommands/FloorConstructStateCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

/// The editor of one setting of the room, a float or a bool: applies each value at once and records the
/// change at the end. An edit that ends where it began leaves no trace.
template<typename T>
class ParameterGuiEditor : public GuiEditor {
public:
    void beginEdit() final;
    void edit(QVariant value) final;
    void endEdit() final;

protected:
    using Cmd = MODELCOMMANDS::FloorConstructCmd;

    struct Parameter {
        T (FloorConstruct::*get)() const;
        void (FloorConstruct::*set)(T);
        void (Cmd::*setPre)(T);
        STATECOMMANDS::E_FloorConstructCmdState state;
    };

    ParameterGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct, const Parameter& parameter)
        : GuiEditor(floorConstruct), m_parameter(parameter) {}

    // For settings that the drawing shows: at the begin, after each value, and at an end that has an effect.
    // They may set the drawing's validity; that is recorded or put back here.
    virtual void prepare() {}
    virtual void follow() {}
    virtual void finish() {}

private:
    T value() const { return (*m_floorConstruct.*m_parameter.get)(); }
    void recordEdit();
    void revert();

    Parameter m_parameter;
    T m_preValue{};
    bool m_preValid = true;
};

extern template class ParameterGuiEditor<float>;
extern template class ParameterGuiEditor<bool>;

} // namespace Brenlix::FLOORCONSTRUCT

#pragma once

#include "workbench/floorconstruct/panel/ParameterGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Switches the base boards on or off. Boards that cross count against the room only while they are on.
class BaseboardToggleGuiEditor : public ParameterGuiEditor<bool> {
public:
    explicit BaseboardToggleGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct);

private:
    void prepare() override;
    void follow() override;
};

} // namespace Brenlix::FLOORCONSTRUCT

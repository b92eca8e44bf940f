#pragma once

#include "workbench/floorconstruct/panel/ParameterGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Changes the height of the base boards, which the drawing doesn't show.
class BaseboardHeightGuiEditor : public ParameterGuiEditor<float> {
public:
    explicit BaseboardHeightGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
        : ParameterGuiEditor(floorConstruct,
                             {&FloorConstruct::getBaseBoardHeight, &FloorConstruct::setBaseBoardHeight,
                              &Cmd::setPreBaseboardHeight, STATECOMMANDS::E_FCS_BASE_BOARD_HEIGHT}) {}
};

} // namespace Brenlix::FLOORCONSTRUCT

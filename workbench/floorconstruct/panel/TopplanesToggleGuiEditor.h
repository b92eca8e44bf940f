#pragma once

#include "workbench/floorconstruct/panel/ParameterGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Switches the top planes on or off, which the drawing doesn't show.
class TopplanesToggleGuiEditor : public ParameterGuiEditor<bool> {
public:
    explicit TopplanesToggleGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
        : ParameterGuiEditor(floorConstruct,
                             {&FloorConstruct::getTopPlanesEnabled, &FloorConstruct::setTopPlanesEnabled,
                              &Cmd::setPreTopPlanesEnable, STATECOMMANDS::E_FCS_TOP_PLANES_ENABLED}) {}
};

} // namespace Brenlix::FLOORCONSTRUCT

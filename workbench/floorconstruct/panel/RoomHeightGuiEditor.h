#pragma once

#include "workbench/floorconstruct/panel/ParameterGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Changes the height of the room, which the drawing doesn't show.
class RoomHeightGuiEditor : public ParameterGuiEditor<float> {
public:
    explicit RoomHeightGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
        : ParameterGuiEditor(floorConstruct, {&FloorConstruct::getRoomHeight, &FloorConstruct::setRoomHeight,
                                              &Cmd::setPreRoomHeight, STATECOMMANDS::E_FCS_ROOM_HEIGHT}) {}
};

} // namespace Brenlix::FLOORCONSTRUCT

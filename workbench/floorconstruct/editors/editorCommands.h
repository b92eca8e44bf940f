#pragma once

// All the commands that an editor records.
#include "workbench/floorconstruct/modelcommands/AngleOverlayWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/AreaOverlayWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/BaseBoardWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/ConstructEdgeCmd.h"
#include "workbench/floorconstruct/modelcommands/ConstructPointCmd.h"
#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"
#include "workbench/floorconstruct/modelcommands/RoomWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/WallLengthOverlayWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/WallPointCmd.h"
#include "workbench/floorconstruct/modelcommands/WallPointWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/WallWidgetCmd.h"
#include "workbench/floorconstruct/statecommands/FloorConstructStateCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

// After a change: a redo will bring the element back to where it is now.

inline void setPostState(MODELCOMMANDS::NodeCmd& cmd) {
    const BASE::Node& node = *cmd.getNode();
    cmd.setPostState(node.getTranslation(), node.getRotation(), node.getScaling(), node.getVisibility());
}

inline void setPostState(MODELCOMMANDS::AngleOverlayWidgetCmd& cmd) {
    cmd.setPostAngle(cmd.getAngleOverlayWidget()->getAngle());
    cmd.setPostPosition(cmd.getAngleOverlayWidget()->getPosition());
}

inline void setPostState(MODELCOMMANDS::WallLengthOverlayWidgetCmd& cmd) {
    cmd.setPostWallLength(cmd.getWallLengthOverlayWidget()->getWallLength());
    cmd.setPostPosition(cmd.getWallLengthOverlayWidget()->getPosition());
}

} // namespace Brenlix::FLOORCONSTRUCT

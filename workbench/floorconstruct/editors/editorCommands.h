#pragma once

// All the commands that an editor records.
#include "workbench/modelcommands/AngleOverlayWidgetCmd.h"
#include "workbench/modelcommands/AreaOverlayWidgetCmd.h"
#include "workbench/modelcommands/BaseBoardWidgetCmd.h"
#include "workbench/modelcommands/ConstructEdgeCmd.h"
#include "workbench/modelcommands/ConstructPointCmd.h"
#include "workbench/modelcommands/FloorConstructCmd.h"
#include "workbench/modelcommands/RoomWidgetCmd.h"
#include "workbench/modelcommands/WallLengthOverlayWidgetCmd.h"
#include "workbench/modelcommands/WallPointCmd.h"
#include "workbench/modelcommands/WallPointWidgetCmd.h"
#include "workbench/modelcommands/WallWidgetCmd.h"
#include "workbench/statecommands/FloorConstructStateCmd.h"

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

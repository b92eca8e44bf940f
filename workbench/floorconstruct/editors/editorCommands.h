#pragma once

// All the commands that an editor's lists hold.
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

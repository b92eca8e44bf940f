#pragma once

#include "widgets/WallWidget.h"
#include "workbench/floorconstruct/modelcommands/QuadWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// A change to a wall or a wall line in the floor plan.
class WallWidgetCmd : public QuadWidgetCmd {
public:
    explicit WallWidgetCmd(SmartPtr<WIDGETS::WallWidget> widget) : QuadWidgetCmd(widget) {}

    SmartPtr<WIDGETS::WallWidget> getWallWidget() const { return widgetAs<WIDGETS::WallWidget>(); }
};

} // namespace Brenlix::MODELCOMMANDS

#pragma once

#include "widgets/WallPointWidget.h"
#include "workbench/floorconstruct/modelcommands/WidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// A change to the marker of a corner in the floor plan.
class WallPointWidgetCmd : public WidgetCmd {
public:
    explicit WallPointWidgetCmd(SmartPtr<WIDGETS::WallPointWidget> widget) : WidgetCmd(widget) {}

    SmartPtr<WIDGETS::WallPointWidget> getWallPointWidget() const {
        return widgetAs<WIDGETS::WallPointWidget>();
    }
};

} // namespace Brenlix::MODELCOMMANDS

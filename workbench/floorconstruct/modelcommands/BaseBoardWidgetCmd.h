#pragma once

#include "widgets/BaseBoardWidget.h"
#include "workbench/floorconstruct/modelcommands/QuadWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// A change to a base board in the floor plan.
class BaseBoardWidgetCmd : public QuadWidgetCmd {
public:
    explicit BaseBoardWidgetCmd(SmartPtr<WIDGETS::BaseBoardWidget> widget) : QuadWidgetCmd(widget) {}

    SmartPtr<WIDGETS::BaseBoardWidget> getBaseBoardWidget() const {
        return widgetAs<WIDGETS::BaseBoardWidget>();
    }
};

} // namespace Brenlix::MODELCOMMANDS

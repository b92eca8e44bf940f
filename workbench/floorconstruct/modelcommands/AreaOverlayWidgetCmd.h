#pragma once

#include "widgets/AreaOverlayWidget.h"
#include "workbench/floorconstruct/modelcommands/ScreenTextWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// What the label of the floor area shows, before and after a change.
class AreaOverlayWidgetCmd : public ScreenTextWidgetCmd {
public:
    explicit AreaOverlayWidgetCmd(SmartPtr<WIDGETS::AreaOverlayWidget> widget)
        : ScreenTextWidgetCmd(widget), m_area(widget->getArea()), m_showArea(widget->getShowArea()) {}

    SmartPtr<WIDGETS::AreaOverlayWidget> getAreaOverlayWidget() const {
        return widgetAs<WIDGETS::AreaOverlayWidget>();
    }

    void setPreArea(float area) { m_area.pre = area; }
    void setPostArea(float area) { m_area.post = area; }
    void setPreShowArea(bool show) { m_showArea.pre = show; }
    void setPostShowArea(bool show) { m_showArea.post = show; }

protected:
    void apply(Side side) override {
        m_area.apply(side, *getAreaOverlayWidget(), &WIDGETS::AreaOverlayWidget::setArea);
        m_showArea.apply(side, *getAreaOverlayWidget(), &WIDGETS::AreaOverlayWidget::setShowArea);
        ScreenTextWidgetCmd::apply(side);
    }

private:
    PrePost<float> m_area;
    PrePost<bool> m_showArea;
};

} // namespace Brenlix::MODELCOMMANDS

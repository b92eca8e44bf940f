#pragma once

#include "widgets/ScreenOverlayWidget.h"
#include "workbench/floorconstruct/modelcommands/OverlayWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The place of a label on the screen, before and after a change.
class ScreenOverlayWidgetCmd : public OverlayWidgetCmd {
public:
    explicit ScreenOverlayWidgetCmd(SmartPtr<WIDGETS::ScreenOverlayWidget> widget)
        : OverlayWidgetCmd(widget), m_position(widget->getPosition()) {}

    SmartPtr<WIDGETS::ScreenOverlayWidget> getScreenOverlayWidget() const {
        return widgetAs<WIDGETS::ScreenOverlayWidget>();
    }

    void setPrePosition(const BASE::Vector2& position) { m_position.pre = position; }
    void setPostPosition(const BASE::Vector2& position) { m_position.post = position; }

protected:
    void apply(Side side) override {
        m_position.apply(side, *getScreenOverlayWidget(), &WIDGETS::ScreenOverlayWidget::setPosition);
        OverlayWidgetCmd::apply(side);
    }

private:
    PrePost<BASE::Vector2> m_position;
};

} // namespace Brenlix::MODELCOMMANDS

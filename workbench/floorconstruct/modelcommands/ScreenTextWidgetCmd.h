#pragma once

#include "widgets/ScreenTextWidget.h"
#include "workbench/floorconstruct/modelcommands/ScreenOverlayWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The text of a label on the screen, before and after a change.
class ScreenTextWidgetCmd : public ScreenOverlayWidgetCmd {
public:
    explicit ScreenTextWidgetCmd(SmartPtr<WIDGETS::ScreenTextWidget> widget)
        : ScreenOverlayWidgetCmd(widget), m_text(widget->getText()) {}

    SmartPtr<WIDGETS::ScreenTextWidget> getScreenTextWidget() const {
        return widgetAs<WIDGETS::ScreenTextWidget>();
    }

    void setPreText(const std::string& text) { m_text.pre = text; }
    void setPostText(const std::string& text) { m_text.post = text; }

protected:
    void apply(Side side) override {
        m_text.apply(side, *getScreenTextWidget(), &WIDGETS::ScreenTextWidget::setText);
        ScreenOverlayWidgetCmd::apply(side);
    }

private:
    PrePost<std::string> m_text;
};

} // namespace Brenlix::MODELCOMMANDS

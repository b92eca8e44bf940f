#pragma once

#include "widgets/SceneTextWidget.h"
#include "workbench/floorconstruct/modelcommands/SceneOverlayWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/StateBit.h"

namespace Brenlix::MODELCOMMANDS {

/// The text of a label in the scene, its size in whole pixels and whether it is selected, before and after a
/// change.
class SceneTextWidgetCmd : public SceneOverlayWidgetCmd {
public:
    explicit SceneTextWidgetCmd(SmartPtr<WIDGETS::SceneTextWidget> widget)
        : SceneOverlayWidgetCmd(widget), m_textWidth(int(widget->getTextWidth())),
          m_textHeight(int(widget->getTextHeight())), m_text(widget->getText()), m_selected(*widget) {}

    SmartPtr<WIDGETS::SceneTextWidget> getSceneTextWidget() const {
        return widgetAs<WIDGETS::SceneTextWidget>();
    }

    void setPreTextWidth(int width) { m_textWidth.pre = width; }
    void setPostTextWidth(int width) { m_textWidth.post = width; }
    void setPreTextHeight(int height) { m_textHeight.pre = height; }
    void setPostTextHeight(int height) { m_textHeight.post = height; }
    void setPreText(const std::string& text) { m_text.pre = text; }
    void setPostText(const std::string& text) { m_text.post = text; }
    void setPreSelect(bool selected) { m_selected.pre = selected; }
    void setPostSelect(bool selected) { m_selected.post = selected; }

protected:
    void apply(Side side) override {
        m_textWidth.apply(side, *getSceneTextWidget(), &WIDGETS::SceneTextWidget::setTextWidth);
        m_textHeight.apply(side, *getSceneTextWidget(), &WIDGETS::SceneTextWidget::setTextHeight);
        m_text.apply(side, *getSceneTextWidget(), &WIDGETS::SceneTextWidget::setText);
        m_selected.apply(side, *getSceneTextWidget());
        SceneOverlayWidgetCmd::apply(side);
    }

private:
    PrePost<int> m_textWidth;
    PrePost<int> m_textHeight;
    PrePost<std::string> m_text;
    StateBit<WIDGETS::E_WS_SELECTED> m_selected;
};

} // namespace Brenlix::MODELCOMMANDS

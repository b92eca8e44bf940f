#pragma once

#include "widgets/WallLengthOverlayWidget.h"
#include "workbench/floorconstruct/modelcommands/SceneTextWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The length that the label of a wall shows, before and after a change.
class WallLengthOverlayWidgetCmd : public SceneTextWidgetCmd {
public:
    explicit WallLengthOverlayWidgetCmd(SmartPtr<WIDGETS::WallLengthOverlayWidget> widget)
        : SceneTextWidgetCmd(widget), m_wallLength(widget->getWallLength()) {}

    SmartPtr<WIDGETS::WallLengthOverlayWidget> getWallLengthOverlayWidget() const {
        return widgetAs<WIDGETS::WallLengthOverlayWidget>();
    }

    void setPreWallLength(float length) { m_wallLength.pre = length; }
    void setPostWallLength(float length) { m_wallLength.post = length; }

protected:
    void apply(Side side) override {
        m_wallLength.apply(side, *getWallLengthOverlayWidget(),
                           &WIDGETS::WallLengthOverlayWidget::setWallLength);
        SceneTextWidgetCmd::apply(side);
    }

private:
    PrePost<float> m_wallLength;
};

} // namespace Brenlix::MODELCOMMANDS

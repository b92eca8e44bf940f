#pragma once

#include "widgets/AngleOverlayWidget.h"
#include "workbench/floorconstruct/modelcommands/SceneTextWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The angle that the label of a corner shows, before and after a change.
class AngleOverlayWidgetCmd : public SceneTextWidgetCmd {
public:
    explicit AngleOverlayWidgetCmd(SmartPtr<WIDGETS::AngleOverlayWidget> widget)
        : SceneTextWidgetCmd(widget), m_angle(widget->getAngle()) {}

    SmartPtr<WIDGETS::AngleOverlayWidget> getAngleOverlayWidget() const {
        return widgetAs<WIDGETS::AngleOverlayWidget>();
    }

    void setPreAngle(float angle) { m_angle.pre = angle; }
    void setPostAngle(float angle) { m_angle.post = angle; }

protected:
    void apply(Side side) override {
        m_angle.apply(side, *getAngleOverlayWidget(), &WIDGETS::AngleOverlayWidget::setAngle);
        SceneTextWidgetCmd::apply(side);
    }

private:
    PrePost<float> m_angle;
};

} // namespace Brenlix::MODELCOMMANDS

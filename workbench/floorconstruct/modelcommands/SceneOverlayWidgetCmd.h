#pragma once

#include "widgets/SceneOverlayWidget.h"
#include "workbench/floorconstruct/modelcommands/OverlayWidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The point of the scene that a label follows, before and after a change.
class SceneOverlayWidgetCmd : public OverlayWidgetCmd {
public:
    explicit SceneOverlayWidgetCmd(SmartPtr<WIDGETS::SceneOverlayWidget> widget)
        : OverlayWidgetCmd(widget), m_position(widget->getPosition()) {}

    SmartPtr<WIDGETS::SceneOverlayWidget> getSceneOverlayWidget() const {
        return widgetAs<WIDGETS::SceneOverlayWidget>();
    }

    void setPrePosition(const BASE::Vector3& position) { m_position.pre = position; }
    void setPostPosition(const BASE::Vector3& position) { m_position.post = position; }

protected:
    void apply(Side side) override {
        m_position.apply(side, *getSceneOverlayWidget(), &WIDGETS::SceneOverlayWidget::setPosition);
        OverlayWidgetCmd::apply(side);
    }

private:
    PrePost<BASE::Vector3> m_position;
};

} // namespace Brenlix::MODELCOMMANDS

#pragma once

#include "widgets/QuadWidget.h"
#include "workbench/floorconstruct/modelcommands/WidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// What the commands for walls and base boards share: the widget's outline, before and after a change.
class QuadWidgetCmd : public WidgetCmd {
public:
    SmartPtr<WIDGETS::QuadWidget> getQuadWidget() const { return widgetAs<WIDGETS::QuadWidget>(); }

    void setPreShape(const BASE::BoundingBox2& shape) {
        m_shape.pre = shape;
        m_isShapeChanged = true;
    }
    void setPostShape(const BASE::BoundingBox2& shape) {
        m_shape.post = shape;
        m_isShapeChanged = true;
    }

protected:
    explicit QuadWidgetCmd(SmartPtr<WIDGETS::QuadWidget> widget)
        : WidgetCmd(widget), m_shape(widget->getShape()) {}

    void apply(Side side) override {
        if (m_isShapeChanged) getQuadWidget()->setShape(m_shape[side]);
        WidgetCmd::apply(side);
    }

private:
    PrePost<BASE::BoundingBox2> m_shape;
    bool m_isShapeChanged = false;
};

} // namespace Brenlix::MODELCOMMANDS

#pragma once

#include "widgets/OverlayWidget.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// Whether a label is shown, before and after a change. The derived commands mirror the classes of the
/// labels.
class OverlayWidgetCmd : public PrePostCmd {
public:
    explicit OverlayWidgetCmd(SmartPtr<WIDGETS::OverlayWidget> widget)
        : m_widget(widget), m_visibility(widget->isVisible()) {}

    SmartPtr<WIDGETS::OverlayWidget> getOverlayWidget() const { return m_widget; }

    void setPreVisibility(bool visible) { m_visibility.pre = visible; }
    void setPostVisibility(bool visible) { m_visibility.post = visible; }

protected:
    /// `W` is the class that the derived command was made with.
    template<typename W>
    W* widgetAs() const {
        return static_cast<W*>(m_widget.get());
    }

    void apply(Side side) override {
        m_visibility.apply(side, *m_widget, &WIDGETS::OverlayWidget::setVisible);
    }

private:
    SmartPtr<WIDGETS::OverlayWidget> m_widget;
    PrePost<bool> m_visibility;
};

} // namespace Brenlix::MODELCOMMANDS

#pragma once

#include "widgets/Widget.h"
#include "workbench/floorconstruct/modelcommands/StateBit.h"
#include "workbench/undo/NodeCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The node and the state of a guide of the floor plan, before and after a change.
class WidgetCmd : public NodeCmd {
public:
    SmartPtr<WIDGETS::Widget> getWidget() const { return m_widget; }
    bool isChange() override { return PrePostCmd::isChange(); }

    void setPreErrorState(bool error) { m_error.pre = error; }
    void setPostErrorState(bool error) { m_error.post = error; }
    void setPreSelectState(bool selected) { m_selected.pre = selected; }
    void setPostSelectState(bool selected) { m_selected.post = selected; }
    void setPreRelevantState(bool relevant) { m_relevant.pre = relevant; }
    void setPostRelevantState(bool relevant) { m_relevant.post = relevant; }

protected:
    explicit WidgetCmd(SmartPtr<WIDGETS::Widget> widget)
        : NodeCmd(widget.get()), m_widget(widget), m_error(*widget), m_selected(*widget),
          m_relevant(*widget) {}

    /// `W` is the class that the derived command was made with.
    template<typename W>
    W* widgetAs() const {
        return static_cast<W*>(m_widget.get());
    }

    void apply(Side side) override {
        m_error.apply(side, *m_widget);
        m_selected.apply(side, *m_widget);
        m_relevant.apply(side, *m_widget);
        NodeCmd::apply(side);
    }

private:
    SmartPtr<WIDGETS::Widget> m_widget;
    StateBit<WIDGETS::E_WS_ERROR> m_error;
    StateBit<WIDGETS::E_WS_SELECTED> m_selected;
    StateBit<WIDGETS::E_WS_REFERENCED> m_relevant;
};

} // namespace Brenlix::MODELCOMMANDS

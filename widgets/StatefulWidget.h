#pragma once

#include "widgets/WidgetEnums.h"

namespace Brenlix::WIDGETS {

/// The state that guides and labels have in common. A widget that looks different in some states overrides
/// `recolor`.
class StatefulWidget {
public:
    const E_WidgetState& getState() const { return m_state; }
    virtual void setState(E_WidgetState state) {
        if (state == m_state) return;
        m_state = state;
        recolor();
    }

    /// Whether any of the bits is set.
    bool hasState(E_WidgetState bits) const { return m_state & bits; }
    /// Only when none of the bits is set yet.
    void addState(E_WidgetState bits) {
        if (!hasState(bits)) setState(m_state | bits);
    }
    void removeState(E_WidgetState bits) {
        if (hasState(bits)) setState(E_WidgetState(m_state & ~bits));
    }

protected:
    ~StatefulWidget() = default;

    /// Follows every change of the state.
    virtual void recolor() {}

private:
    E_WidgetState m_state = E_WS_NONE;
};

} // namespace Brenlix::WIDGETS

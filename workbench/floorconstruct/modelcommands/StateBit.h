#pragma once

#include "widgets/StatefulWidget.h"
#include "workbench/undo/PrePost.h"

namespace Brenlix::MODELCOMMANDS {

/// One bit of a widget's state, before and after a change.
template<WIDGETS::E_WidgetState BIT>
struct StateBit : PrePost<bool> {
    explicit StateBit(const WIDGETS::StatefulWidget& widget) : PrePost(widget.hasState(BIT)) {}

    void apply(Side side, WIDGETS::StatefulWidget& widget) const {
        if (!differs()) return;
        if ((*this)[side])
            widget.addState(BIT);
        else
            widget.removeState(BIT);
    }
};

} // namespace Brenlix::MODELCOMMANDS

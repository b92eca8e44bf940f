#pragma once

#include "globals/SmartPtr.h"
#include "widgets/WidgetEnums.h"

namespace Brenlix::WIDGETS {
class OverlayWidget;
class Widget;
} // namespace Brenlix::WIDGETS

namespace Brenlix::FLOORCONSTRUCT {

// Change a guide or a label and let the scene follow. False when it was so already.

/// Leaves the other bits of the state alone.
bool showState(const SmartPtr<WIDGETS::Widget>& widget, WIDGETS::E_WidgetState bit, bool set);
bool showState(const SmartPtr<WIDGETS::OverlayWidget>& label, WIDGETS::E_WidgetState bit, bool set);

bool show(const SmartPtr<WIDGETS::Widget>& widget, bool visible);
bool show(const SmartPtr<WIDGETS::OverlayWidget>& label, bool visible);

} // namespace Brenlix::FLOORCONSTRUCT

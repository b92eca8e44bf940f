#pragma once

#include "base/math/BoundingBox2.h"
#include "globals/SmartPtr.h"
#include "widgets/WidgetEnums.h"

namespace Brenlix::WIDGETS {
class OverlayWidget;
class QuadWidget;
class Widget;
} // namespace Brenlix::WIDGETS

namespace Brenlix::FLOORCONSTRUCT {

// Change a guide or a label and let the scene follow.

/// Leaves the other bits of the state alone.
void showState(const SmartPtr<WIDGETS::Widget>& widget, WIDGETS::E_WidgetState bit, bool set);
void showState(const SmartPtr<WIDGETS::OverlayWidget>& label, WIDGETS::E_WidgetState bit, bool set);

void show(const SmartPtr<WIDGETS::Widget>& widget, bool visible);
void show(const SmartPtr<WIDGETS::OverlayWidget>& label, bool visible);

/// A shape in the coordinates of the plan, in place of one that was stretched along its edge.
void showOutline(const SmartPtr<WIDGETS::QuadWidget>& widget, const BASE::BoundingBox2& shape);

} // namespace Brenlix::FLOORCONSTRUCT

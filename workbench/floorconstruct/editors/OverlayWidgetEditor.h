#pragma once

#include "workbench/floorconstruct/FloorConstruct.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Switches the measures of the drawing on and off with the working mode. That is no step to undo.
class OverlayWidgetEditor {
public:
    explicit OverlayWidgetEditor(SmartPtr<FloorConstruct> floorConstruct);

    void showAngleOverlays(bool visible); ///< shows only that of the selected corner; hides all
    void showLengthOverlays(bool visible);
    void showAreaOverlay(bool visible);
    void showMeasurementOverlay(bool visible); ///< the unit

private:
    SmartPtr<FloorConstruct> m_floorConstruct;
};

} // namespace Brenlix::FLOORCONSTRUCT

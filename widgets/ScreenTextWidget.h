#pragma once

#include "widgets/Label.h"
#include "widgets/ScreenOverlayWidget.h"
#include "widgets/TextWidget.h"

namespace Brenlix::WIDGETS {

/// A text at a fixed place on the screen.
class ScreenTextWidget : public Label<ScreenOverlayWidget, TextWidget> {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    ScreenTextWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);
};

} // namespace Brenlix::WIDGETS

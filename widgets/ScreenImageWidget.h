#pragma once

#include "widgets/ImageWidget.h"
#include "widgets/Label.h"
#include "widgets/ScreenOverlayWidget.h"

namespace Brenlix::WIDGETS {

/// An image at a fixed place on the screen.
class ScreenImageWidget : public Label<ScreenOverlayWidget, ImageWidget> {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    ScreenImageWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);
};

} // namespace Brenlix::WIDGETS

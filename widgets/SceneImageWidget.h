#pragma once

#include "widgets/ImageWidget.h"
#include "widgets/Label.h"
#include "widgets/SceneOverlayWidget.h"

namespace Brenlix::WIDGETS {

/// An image that follows a point of the scene.
class SceneImageWidget : public Label<SceneOverlayWidget, ImageWidget> {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    SceneImageWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);
};

} // namespace Brenlix::WIDGETS

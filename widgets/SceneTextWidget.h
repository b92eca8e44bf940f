#pragma once

#include "widgets/Label.h"
#include "widgets/SceneOverlayWidget.h"
#include "widgets/TextWidget.h"

namespace Brenlix::WIDGETS {

/// A text that follows a point of the scene.
class SceneTextWidget : public Label<SceneOverlayWidget, TextWidget> {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    SceneTextWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);
};

} // namespace Brenlix::WIDGETS

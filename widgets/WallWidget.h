#pragma once

#include "widgets/QuadWidget.h"

namespace Brenlix::WIDGETS {

/// A wall, or the line that stands for it, in the floor plan. It is black at first, and transparent as soon
/// as it has had a state that it shows.
class WallWidget : public QuadWidget {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    WallWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
               SmartPtr<BASE::BaseObject> parent);

    void recolor() override;
};

} // namespace Brenlix::WIDGETS

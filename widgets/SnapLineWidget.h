#pragma once

#include "widgets/LineWidget.h"

namespace Brenlix::WIDGETS {

/// The line that shows what a wall point aligns with while it is being moved.
class SnapLineWidget : public LineWidget {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    SnapLineWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
                   SmartPtr<BASE::BaseObject> parent);
};

} // namespace Brenlix::WIDGETS

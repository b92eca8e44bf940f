#pragma once

#include "widgets/QuadWidget.h"

namespace Brenlix::WIDGETS {

/// The base board along a wall of the floor plan.
class BaseBoardWidget : public QuadWidget {
    BRENLIX_OBJECT
protected:
    friend class WidgetFactory;
    BaseBoardWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
                    SmartPtr<BASE::BaseObject> parent);

    void recolor() override;
};

} // namespace Brenlix::WIDGETS

#pragma once

#include "widgets/OverlayWidget.h"

namespace Brenlix::WIDGETS {

/// A label at a fixed place on the screen.
class ScreenOverlayWidget : public OverlayWidget {
    BRENLIX_OBJECT
public:
    ScreenOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);

    /// From the top left corner of the view, (0, 0), to its bottom right one, (1, 1).
    const BASE::Vector2& getPosition() const { return m_position; }
    void setPosition(const BASE::Vector2& position) { m_position = position; }

private:
    BASE::Vector2 m_position;
};

} // namespace Brenlix::WIDGETS

#pragma once

#include "widgets/ScreenTextWidget.h"

namespace Brenlix::WIDGETS {

/// The floor area of the room that is being drawn; "-" while it has none.
///
/// The text is in the unit that the user had chosen for constructions when the area was set last.
class AreaOverlayWidget : public ScreenTextWidget {
    BRENLIX_OBJECT
public:
    const float& getArea() const { return m_area; } ///< in square centimetres
    void setArea(const float& area);
    const bool& getShowArea() const { return m_showArea; }
    void setShowArea(const bool& show);

protected:
    friend class WidgetFactory;
    AreaOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);

    void recolor() override { showSelected(false); }
    void updateScreenText();

private:
    float m_area = 0.0f;
    bool m_showArea = false;
};

} // namespace Brenlix::WIDGETS

#pragma once

#include "widgets/SceneTextWidget.h"

namespace Brenlix::WIDGETS {

/// The angle between two walls, beside the point where they meet.
///
/// It has no id of its own kind: it is registered as a `SceneTextWidget`.
class AngleOverlayWidget : public SceneTextWidget {
    BRENLIX_OBJECT
public:
    const float& getAngle() const { return m_angle; } ///< in degrees
    void setAngle(const float& angle);

protected:
    friend class WidgetFactory;
    AngleOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);

    void recolor() override { showSelected(getState() == E_WS_SELECTED); }
    void updateScreenText();

private:
    float m_angle = 0.0f;
};

} // namespace Brenlix::WIDGETS

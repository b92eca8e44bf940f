#pragma once

#include "widgets/SceneTextWidget.h"

namespace Brenlix::WIDGETS {

/// The length of a wall, beside it.
///
/// The text is in the unit that the user had chosen for constructions when the length was set last.
class WallLengthOverlayWidget : public SceneTextWidget {
    BRENLIX_OBJECT
public:
    const float& getWallLength() const { return m_wallLength; } ///< in centimetres
    void setWallLength(const float& length);

protected:
    friend class WidgetFactory;
    WallLengthOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);

    void recolor() override { showSelected(getState() == E_WS_SELECTED); }
    void updateScreenText();

private:
    float m_wallLength = 0.0f;
};

} // namespace Brenlix::WIDGETS

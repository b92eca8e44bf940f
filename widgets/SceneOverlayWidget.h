#pragma once

#include "base/math/Vector3.h"
#include "widgets/OverlayWidget.h"

namespace Brenlix::WIDGETS {

/// A label that follows a point of the scene.
class SceneOverlayWidget : public OverlayWidget {
    BRENLIX_OBJECT
public:
    SceneOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);

    /// In world coordinates.
    const BASE::Vector3& getPosition() const { return m_position; }
    void setPosition(const BASE::Vector3& position) { m_position = position; }

private:
    BASE::Vector3 m_position;
};

} // namespace Brenlix::WIDGETS

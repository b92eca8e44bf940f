#pragma once

#include "widgets/WidgetEnums.h"

namespace Brenlix::WIDGETS {

/// A finished label: where it stands (`ScreenOverlayWidget` or `SceneOverlayWidget`) and what it shows
/// (`TextWidget` or `ImageWidget`).
template<typename Place, typename Content>
class Label : public Place, public Content {
public:
    float getWidth() const override { return this->getFullWidth(); }
    float getHeight() const override { return this->getFullHeight(); }

protected:
    Label(E_OverlayWidgetType type, E_WidgetResourceType resourceType) : Place(type, resourceType) {
        this->m_mediaType = Content::MEDIA_TYPE;
    }
};

} // namespace Brenlix::WIDGETS

#pragma once

#include "base/materials/Texture.h"
#include "widgets/LabelBox.h"
#include "widgets/WidgetEnums.h"

namespace Brenlix::WIDGETS {

/// The image part of a label.
class ImageWidget : public LabelBox {
public:
    static constexpr E_OverlayMediaType MEDIA_TYPE = E_OMT_IMAGE;

    ImageWidget() : LabelBox(0.0f, 0.0f) {}

    SmartPtr<BASE::Texture> getImage() const { return m_image; }
    void setImage(SmartPtr<BASE::Texture> image) { m_image = image; }

    /// The size of the image alone.
    const float& getWidth() const { return m_width; }
    void setWidth(const float& width) { m_width = width; }
    const float& getHeight() const { return m_height; }
    void setHeight(const float& height) { m_height = height; }

private:
    SmartPtr<BASE::Texture> m_image;
};

} // namespace Brenlix::WIDGETS

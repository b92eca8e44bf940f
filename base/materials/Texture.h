#pragma once

#include "base/materials/Color.h"
#include "base/materials/MaterialTypes.h"
#include "base/math/Vector2.h"
#include "base/registry/BaseObject.h"

namespace Brenlix::BASE {

/// How a material or a light uses one image: the file, its purpose and its place on the surface.
///
/// It holds no pixels; the renderer loads the file. Several materials may share one texture.
class Texture : public BaseObject {
    BRENLIX_OBJECT
public:
    Texture();
    Texture(const std::string& fileName, const E_TexturePurpose& purpose, E_TextureType type,
            E_TextureRepeatMode repeatMode, E_TextureFilterMode filterMode, int mipMapLevel);

    const std::string& getFileName() const { return m_fileName; }
    void setFileName(const std::string& fileName) { m_fileName = fileName; }

    const E_TexturePurpose& getPurpose() const { return m_purpose; }
    void setPurpose(const E_TexturePurpose& purpose) { m_purpose = purpose; }

    const E_TextureType& getType() const { return m_type; }
    void setType(const E_TextureType& type) { m_type = type; }

    const E_TextureRepeatMode& getUAdressingMode() const { return m_uRepeatMode; }
    const E_TextureRepeatMode& getVAdressingMode() const { return m_vRepeatMode; }
    void setURepeateMode(const E_TextureRepeatMode& mode) { m_uRepeatMode = mode; }
    void setVRepeateMode(const E_TextureRepeatMode& mode) { m_vRepeatMode = mode; }
    void setUVRepeateMode(const E_TextureRepeatMode& u, const E_TextureRepeatMode& v) {
        m_uRepeatMode = u;
        m_vRepeatMode = v;
    }

    /// What lies beyond the image's edges in the repeat mode BORDER.
    const Color& getBorderColor() const { return m_borderColor; }
    void setBorderColor(const Color& color) { m_borderColor = color; }

    const E_TextureFilterMode& getFilterMode() const { return m_filterMode; }
    void setFiltering(const E_TextureFilterMode& mode) { m_filterMode = mode; }

    /// The number of smaller versions of the image; -1 stands for all that there can be.
    const int& getMipMapLevel() const { return m_mipMapLevel; }
    void setMipMapLevel(const int& level) { m_mipMapLevel = level; }

    /// At least 1.
    const int& getMaxAnisotrop() const { return m_maxAnisotropy; }
    void setMaxAnisotropy(const int& anisotropy) { m_maxAnisotropy = std::max(anisotropy, 1); }

    /// Always positive: the setters ignore other values, `setUVScale` both when one is not.
    const Vector2& getScale() const { return m_scale; }
    const float& getUScale() const { return m_scale.x(); }
    const float& getVScale() const { return m_scale.y(); }
    void setUScale(const double& scale) {
        if (scale >= SMALLEST_SCALE) m_scale.setX(static_cast<float>(scale));
    }
    void setVScale(const double& scale) {
        if (scale >= SMALLEST_SCALE) m_scale.setY(static_cast<float>(scale));
    }
    void setUVScale(const Vector2& scale) {
        if (scale.x() >= SMALLEST_SCALE && scale.y() >= SMALLEST_SCALE) m_scale = scale;
    }

    const Vector2& getOffset() const { return m_offset; }
    const float& getUOffset() const { return m_offset.x(); }
    const float& getVOffset() const { return m_offset.y(); }
    void setUOffset(const double& offset) { m_offset.setX(static_cast<float>(offset)); }
    void setVOffset(const double& offset) { m_offset.setY(static_cast<float>(offset)); }
    void setUVOffset(const Vector2& offset) { m_offset = offset; }

    /// In radians.
    const double& getRotation() const { return m_rotation; }
    void setRotation(const double& rotation) { m_rotation = rotation; }

    /// Which of the mesh's texture coordinates place the image.
    const int& getCoordinateSet() const { return m_coordinateSet; }
    void setCoordianteSet(const int& set) { m_coordinateSet = set; }

private:
    static constexpr double SMALLEST_SCALE = 1e-10;

    std::string m_fileName; ///< in the encoding of the file system
    E_TexturePurpose m_purpose = {};
    E_TextureType m_type = E_TextureType::TEXTURE_2D;
    E_TextureRepeatMode m_uRepeatMode = E_TextureRepeatMode::CLAMP;
    E_TextureRepeatMode m_vRepeatMode = E_TextureRepeatMode::CLAMP;
    Color m_borderColor{0.0f, 0.0f, 0.0f, 1.0f};
    E_TextureFilterMode m_filterMode = E_TextureFilterMode::BILINEAR;
    int m_mipMapLevel = 0;
    int m_maxAnisotropy = 1;
    Vector2 m_scale{1.0f, 1.0f};
    Vector2 m_offset;
    double m_rotation = 0.0;
    int m_coordinateSet = 0;
};

} // namespace Brenlix::BASE

#pragma once

#include "globals/options/GraphicOptions.h"

#include <OgrePixelFormat.h>
#include <QByteArray>
#include <QMap>
#include <QVariant>
#include <string>

namespace Brenlix::WRAPPER {

/// What the graphics card can carry, and what of it the user's graphic options leave switched on.
///
/// The rendering manager keeps the master copy; everything that chooses a technique, a texture, a shadow or
/// an effect asks its own copy.
class RenderCapabilities {
public:
    bool useRenderToTexture() const { return m_renderToTexture; }
    quint8 getOffscreenAntialiasing() const { return m_offscreenAntialiasing; } ///< samples per pixel
    quint16 getMaxTextureWidth() const { return static_cast<quint16>(m_maxTextureWidth); }
    quint16 getMaxTextureHeight() const { return static_cast<quint16>(m_maxTextureHeight); }

    bool useShaders() const { return m_openGl21 && m_vertexPrograms && m_fragmentPrograms; }
    bool useTrilinearFiltering() const { return m_trilinearFiltering; }
    bool useAnisotropicFiltering() const { return m_anisotropicFiltering; }
    int getMaxAnisotropy() const { return m_maxAnisotropy; }

    bool useDiffuseTextures() const { return m_diffuseTextures; }
    bool useMoveStateTextures() const { return m_moveStateTextures; }
    bool useSpecularTextures() const { return m_specularTextures; }
    bool useNormalTextures() const { return m_normalTextures; }
    bool useShadows() const { return m_shadows; }
    bool useMirrors() const { return m_mirrors; }

    // Whether an effect is wanted, and whether it can be shown as well.
    bool hasAmbientOcclusion() const { return m_ambientOcclusion; }
    bool hasGlow() const { return m_glow; }
    bool useAmbientOcclusion() const { return m_ambientOcclusion && m_renderToTexture && useShaders(); }
    bool useGlow() const { return m_glow && m_renderToTexture && useShaders(); }

    std::string getDeviceName() const { return m_deviceName; }
    QByteArray getHardwareHash() const { return m_hardwareHash; }

    // Lamps shine all around and have one set of shadow settings, the sun has another.
    Ogre::PixelFormat getOmniLightShadowPixelFormat() const { return m_omniLightShadowPixelFormat; }
    Ogre::PixelFormat getDirectionalLightShadowPixelFormat() const {
        return m_directionalLightShadowPixelFormat;
    }
    unsigned int getOmniLightShadowTextureSize() const { return m_omniLightShadowTextureSize; }
    unsigned int getDirectionalLightShadowTextureSize() const { return m_directionalLightShadowTextureSize; }
    float getOmniLightShadowSampleOffset() const { return m_omniLightShadowSampleOffset; }
    float getDirectionalLightShadowSampleOffset() const { return m_directionalLightShadowSampleOffset; }

    /// Options can only take features away: what the card can't do, or what was once switched off, stays off
    /// until the next start. Texture filtering alone follows the option either way.
    void applyGraphicOptions(const QMap<E_GraphicOption, QVariant>& options);

    bool m_renderToTexture = false;
    quint8 m_offscreenAntialiasing = 0;
    int m_maxTextureWidth = 2048; ///< of an off-screen image, in pixels
    int m_maxTextureHeight = 2048;
    bool m_openGl21 = false; ///< the driver has at least this version
    bool m_vertexPrograms = false;
    bool m_geometryPrograms = false;
    bool m_fragmentPrograms = false;
    bool m_trilinearFiltering = false;
    bool m_anisotropicFiltering = false;
    bool m_diffuseTextures = false;
    bool m_moveStateTextures = false; ///< diffuse textures also while the scene moves
    bool m_specularTextures = false;
    bool m_normalTextures = false;
    bool m_shadows = false;
    bool m_ambientOcclusion = false;
    bool m_mirrors = false;
    bool m_glow = false;
    std::string m_vendorName; ///< such as "GPU_INTEL"
    std::string m_deviceName;
    std::string m_driverVersion;
    std::string m_cpuIdentifier;
    int m_textureFiltering = E_GTF_NONE; ///< an `E_GraphicTextureFiltering`
    int m_maxAnisotropy = 8;
    Ogre::PixelFormat m_omniLightShadowPixelFormat = Ogre::PF_FLOAT32_R;
    Ogre::PixelFormat m_directionalLightShadowPixelFormat = Ogre::PF_FLOAT32_R;
    unsigned int m_omniLightShadowTextureSize = 1024; ///< side of each of a lamp's six textures, in pixels
    unsigned int m_directionalLightShadowTextureSize = 1024;
    float m_omniLightShadowSampleOffset = 0.25f;
    float m_directionalLightShadowSampleOffset = 1.0f;
    QByteArray m_hardwareHash; ///< of card, driver and processor: 32 hexadecimal digits

private:
    void setTextureFiltering(int filtering);
};

} // namespace Brenlix::WRAPPER

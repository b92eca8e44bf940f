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
    bool useRenderToTexture() const { return mRenderToTexture; }
    quint8 getOffscreenAntialiasing() const { return mOffscreenAntialiasing; } ///< samples per pixel
    quint16 getMaxTextureWidth() const { return static_cast<quint16>(mMaxTextureWidth); }
    quint16 getMaxTextureHeight() const { return static_cast<quint16>(mMaxTextureHeight); }

    bool useShaders() const { return mOpenGl21 && mVertexPrograms && mFragmentPrograms; }
    bool useTrilinearFiltering() const { return mTrilinearFiltering; }
    bool useAnisotropicFiltering() const { return mAnisotropicFiltering; }
    int getMaxAnisotropy() const { return mMaxAnisotropy; }

    bool useDiffuseTextures() const { return mDiffuseTextures; }
    bool useMoveStateTextures() const { return mMoveStateTextures; }
    bool useSpecularTextures() const { return mSpecularTextures; }
    bool useNormalTextures() const { return mNormalTextures; }
    bool useShadows() const { return mShadows; }
    bool useMirrors() const { return mMirrors; }

    // Whether an effect is wanted, and whether it can be shown as well.
    bool hasAmbientOcclusion() const { return mAmbientOcclusion; }
    bool hasGlow() const { return mGlow; }
    bool useAmbientOcclusion() const { return mAmbientOcclusion && mRenderToTexture && useShaders(); }
    bool useGlow() const { return mGlow && mRenderToTexture && useShaders(); }

    std::string getDeviceName() const { return mDeviceName; }
    QByteArray getHardwareHash() const { return mHardwareHash; }

    // Lamps shine all around and have one set of shadow settings, the sun has another.
    Ogre::PixelFormat getOmniLightShadowPixelFormat() const { return mOmniLightShadowPixelFormat; }
    Ogre::PixelFormat getDirectionalLightShadowPixelFormat() const {
        return mDirectionalLightShadowPixelFormat;
    }
    unsigned int getOmniLightShadowTextureSize() const { return mOmniLightShadowTextureSize; }
    unsigned int getDirectionalLightShadowTextureSize() const { return mDirectionalLightShadowTextureSize; }
    float getOmniLightShadowSampleOffset() const { return mOmniLightShadowSampleOffset; }
    float getDirectionalLightShadowSampleOffset() const { return mDirectionalLightShadowSampleOffset; }

    /// Options can only take features away: what the card can't do, or what was once switched off, stays off
    /// until the next start. Texture filtering alone follows the option either way.
    void applyGraphicOptions(const QMap<E_GraphicOption, QVariant>& options);

    bool mRenderToTexture = false;
    quint8 mOffscreenAntialiasing = 0;
    int mMaxTextureWidth = 2048; ///< of an off-screen image, in pixels
    int mMaxTextureHeight = 2048;
    bool mOpenGl21 = false; ///< the driver has at least this version
    bool mVertexPrograms = false;
    bool mGeometryPrograms = false;
    bool mFragmentPrograms = false;
    bool mTrilinearFiltering = false;
    bool mAnisotropicFiltering = false;
    bool mDiffuseTextures = false;
    bool mMoveStateTextures = false; ///< diffuse textures also while the scene moves
    bool mSpecularTextures = false;
    bool mNormalTextures = false;
    bool mShadows = false;
    bool mAmbientOcclusion = false;
    bool mMirrors = false;
    bool mGlow = false;
    std::string mVendorName; ///< such as "GPU_INTEL"
    std::string mDeviceName;
    std::string mDriverVersion;
    std::string mCpuIdentifier;
    int mTextureFiltering = E_GTF_NONE; ///< an `E_GraphicTextureFiltering`
    int mMaxAnisotropy = 8;
    Ogre::PixelFormat mOmniLightShadowPixelFormat = Ogre::PF_FLOAT32_R;
    Ogre::PixelFormat mDirectionalLightShadowPixelFormat = Ogre::PF_FLOAT32_R;
    unsigned int mOmniLightShadowTextureSize = 1024; ///< side of each of a lamp's six textures, in pixels
    unsigned int mDirectionalLightShadowTextureSize = 1024;
    float mOmniLightShadowSampleOffset = 0.25f;
    float mDirectionalLightShadowSampleOffset = 1.0f;
    QByteArray mHardwareHash; ///< of card, driver and processor: 32 hexadecimal digits

private:
    void setTextureFiltering(int filtering);
};

} // namespace Brenlix::WRAPPER

#include "wrapper/hardware/RenderCapabilities.h"

#include <OgreMaterialManager.h>

namespace Brenlix::WRAPPER {

namespace {

constexpr std::pair<E_GraphicOption, bool RenderCapabilities::*> FEATURES[] = {
    {E_GO_SHADOW, &RenderCapabilities::mShadows},
    {E_GO_MOVE_TEXTURE, &RenderCapabilities::mMoveStateTextures},
    {E_GO_DIFFUSE_TEXTURE, &RenderCapabilities::mDiffuseTextures},
    {E_GO_SPECULAR_TEXTURE, &RenderCapabilities::mSpecularTextures},
    {E_GO_NORMAL_TEXTURE, &RenderCapabilities::mNormalTextures},
    {E_GO_GLOW_TEXTURE, &RenderCapabilities::mGlow},
    {E_GO_AO_TEXTURE, &RenderCapabilities::mAmbientOcclusion},
};

constexpr int BEST_ANISOTROPY = 8;

} // namespace

void RenderCapabilities::applyGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
    if (options.contains(E_GO_OFFSCREEN_AA))
        mOffscreenAntialiasing = static_cast<quint8>(options.value(E_GO_OFFSCREEN_AA).toInt());
    for (const auto& [option, feature] : FEATURES)
        if (options.contains(option)) this->*feature = this->*feature && options.value(option).toBool();

    bool isNumber = false;
    const int filtering = options.value(E_GO_INTERPOLATION).toInt(&isNumber);
    if (isNumber) setTextureFiltering(filtering);
}

void RenderCapabilities::setTextureFiltering(int filtering) {
    mAnisotropicFiltering = filtering == E_GTF_ANISOTROPIC;
    mTrilinearFiltering = mAnisotropicFiltering || filtering == E_GTF_TRILINEAR;

    // What is made from now on is filtered like this.
    Ogre::MaterialManager& materials = Ogre::MaterialManager::getSingleton();
    if (mAnisotropicFiltering) {
        mTextureFiltering = E_GTF_ANISOTROPIC;
        mMaxAnisotropy = BEST_ANISOTROPY;
        materials.setDefaultTextureFiltering(Ogre::TFO_ANISOTROPIC);
        materials.setDefaultAnisotropy(BEST_ANISOTROPY);
    } else {
        mTextureFiltering = mTrilinearFiltering ? E_GTF_TRILINEAR : E_GTF_BILINEAR;
        materials.setDefaultTextureFiltering(mTrilinearFiltering ? Ogre::TFO_TRILINEAR : Ogre::TFO_BILINEAR);
        materials.setDefaultAnisotropy(0);
    }
}

} // namespace Brenlix::WRAPPER

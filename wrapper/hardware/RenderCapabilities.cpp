#include "wrapper/hardware/RenderCapabilities.h"

#include <OgreMaterialManager.h>

namespace Brenlix::WRAPPER {

namespace {

constexpr std::pair<E_GraphicOption, bool RenderCapabilities::*> FEATURES[] = {
    {E_GO_SHADOW, &RenderCapabilities::m_shadows},
    {E_GO_MOVE_TEXTURE, &RenderCapabilities::m_moveStateTextures},
    {E_GO_DIFFUSE_TEXTURE, &RenderCapabilities::m_diffuseTextures},
    {E_GO_SPECULAR_TEXTURE, &RenderCapabilities::m_specularTextures},
    {E_GO_NORMAL_TEXTURE, &RenderCapabilities::m_normalTextures},
    {E_GO_GLOW_TEXTURE, &RenderCapabilities::m_glow},
    {E_GO_AO_TEXTURE, &RenderCapabilities::m_ambientOcclusion},
};

constexpr int BEST_ANISOTROPY = 8;

} // namespace

void RenderCapabilities::applyGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
    if (options.contains(E_GO_OFFSCREEN_AA))
        m_offscreenAntialiasing = static_cast<quint8>(options.value(E_GO_OFFSCREEN_AA).toInt());
    for (const auto& [option, feature] : FEATURES)
        if (options.contains(option)) this->*feature = this->*feature && options.value(option).toBool();

    bool isNumber = false;
    const int filtering = options.value(E_GO_INTERPOLATION).toInt(&isNumber);
    if (isNumber) setTextureFiltering(filtering);
}

void RenderCapabilities::setTextureFiltering(int filtering) {
    m_anisotropicFiltering = filtering == E_GTF_ANISOTROPIC;
    m_trilinearFiltering = m_anisotropicFiltering || filtering == E_GTF_TRILINEAR;

    // What is made from now on is filtered like this.
    Ogre::MaterialManager& materials = Ogre::MaterialManager::getSingleton();
    if (m_anisotropicFiltering) {
        m_textureFiltering = E_GTF_ANISOTROPIC;
        m_maxAnisotropy = BEST_ANISOTROPY;
        materials.setDefaultTextureFiltering(Ogre::TFO_ANISOTROPIC);
        materials.setDefaultAnisotropy(BEST_ANISOTROPY);
    } else {
        m_textureFiltering = m_trilinearFiltering ? E_GTF_TRILINEAR : E_GTF_BILINEAR;
        materials.setDefaultTextureFiltering(m_trilinearFiltering ? Ogre::TFO_TRILINEAR : Ogre::TFO_BILINEAR);
        materials.setDefaultAnisotropy(0);
    }
}

} // namespace Brenlix::WRAPPER

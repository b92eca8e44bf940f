#include "globals/errorcodes/PECScopedPusher.h"
#include "wrapper/hardware/GpuVendors.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

QMap<E_GraphicOption, QVariant> SceneRenderingManager::getGraphicOptions() {
    const PECScopedPusher reading(E_PEC_GET_GRAPHIC_OPTIONS);
    Ogre::Root* const root = Ogre::Root::getSingletonPtr();
    if (!root) qFatal("failure: Ogre Root not available.");
    Ogre::RenderSystem* const renderSystem = root->getRenderSystem();
    if (!renderSystem) qFatal("failure: Render system not available.");
    const Ogre::RenderSystemCapabilities* const card = renderSystem->getCapabilities();
    if (!card) qFatal("failure: Render system capabilities not available.");

    QStringList sampleCounts;
    const Ogre::ConfigOptionMap settings = renderSystem->getConfigOptions();
    if (const auto antialiasing = settings.find("FSAA"); antialiasing != settings.end())
        for (const std::string& value : antialiasing->second.possibleValues)
            if (const int samples = QString::fromStdString(value).toInt();
                samples <= getHardwareMaxAntialiasing())
                sampleCounts.append(QString::number(samples));

    const int filtering = m_capabilities.useAnisotropicFiltering() ? E_GTF_ANISOTROPIC
                          : m_capabilities.useTrilinearFiltering() ? E_GTF_TRILINEAR
                                                                   : E_GTF_BILINEAR;
    QMap<E_GraphicOption, QVariant> options{
        {E_GO_AA, "2"},
        {E_GO_OFFSCREEN_AA, "2"},
        {E_GO_AA_LIST, sampleCounts},
        {E_GO_SHADOW, m_capabilities.useShadows()},
        {E_GO_INTERPOLATION, filtering},
        {E_GO_MOVE_TEXTURE, m_capabilities.useMoveStateTextures()},
        {E_GO_DIFFUSE_TEXTURE, m_capabilities.useDiffuseTextures()},
        {E_GO_SPECULAR_TEXTURE, m_capabilities.useSpecularTextures()},
        {E_GO_NORMAL_TEXTURE, m_capabilities.useNormalTextures()},
        {E_GO_GLOW_TEXTURE, m_capabilities.useGlow()},
        {E_GO_AO_TEXTURE, m_capabilities.useAmbientOcclusion()},
        {E_GO_AO_TEXTURE_ENABLE, m_capabilities.useAmbientOcclusion()},
        {E_GO_GLOW_TEXTURE_ENABLE, m_capabilities.useGlow()},
        {E_GO_HARDWARE_HASH, m_capabilities.getHardwareHash()},
        {E_GO_SHADER, m_capabilities.useShaders()},
        {E_GO_OPENGL_VERSION, QString::fromStdString(card->getDriverVersion().toString())},
        {E_GO_DEVICE, QString::fromStdString(card->getDeviceName())},
        {E_GO_RENDER_TO_TEXTURE, m_capabilities.useRenderToTexture()},
    };
    if (const GpuVendor* const vendor = findGpuVendor(card->getVendor())) options[E_GO_VENDOR] = vendor->name;
    return options;
}

void SceneRenderingManager::setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
    const PECScopedPusher applying(E_PEC_SET_GRAPHIC_OPTIONS);
    m_capabilities.applyGraphicOptions(options);

    // What was switched off stays off, so an effect can only be wanted while the card may still show it.
    const bool wantsSsao = options.value(E_GO_AO_TEXTURE_ENABLE, m_ssaoEnabled).toBool();
    if (wantsSsao != m_ssaoEnabled && (!wantsSsao || m_capabilities.hasAmbientOcclusion())) {
        m_ssaoEnabled = wantsSsao;
        if (!wantsSsao) m_glowEnabled = false;
        if (m_initialized) {
            if (m_capabilities.useShadows()) setupShadowTechnique();
            prepareShadows();
        }
    }
    const bool wantsGlow = options.value(E_GO_GLOW_TEXTURE_ENABLE, m_glowEnabled).toBool();
    if (!wantsGlow || m_capabilities.hasAmbientOcclusion() || m_capabilities.hasGlow())
        m_glowEnabled = wantsGlow;

    if (!m_ssaoEnabled || !m_capabilities.useAmbientOcclusion()) enableSSAOCompositor(false, true);
    if (!m_glowEnabled || !m_capabilities.useGlow()) enableGlowCompositor(false, true);
    if (m_initialized && isStill(m_sceneState)) showEffects();
    distributeCapabilities();
}

int SceneRenderingManager::getHardwareMaxAntialiasing() const {
    // These cards can't do it, whatever their drivers say.
    const QString device = QString::fromStdString(m_capabilities.getDeviceName()).toLower();
    const bool isWeak = device.contains("quadro") && device.contains("fx") &&
                        (device.contains("1700") || device.contains("1800"));
    return isWeak ? 0 : 16;
}

} // namespace Brenlix::WRAPPER

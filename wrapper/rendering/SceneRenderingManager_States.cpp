#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreCompositorChain.h>
#include <QScopedValueRollback>

namespace Brenlix::WRAPPER {

/// A compositor on the main view.
struct SceneRenderingManager::Effect {
    const char* compositor;
    const char* title; ///< in the log
    int place;         ///< among the compositors of the view; -1 is the end
    std::vector<const char*> textures;
    bool (RenderCapabilities::*canBeShown)() const;
    bool SceneRenderingManager::*isWanted;
    bool SceneRenderingManager::*isActive;
    E_PotentialErrorCode adding, removing, switchingOn, switchingOff;
};

const SceneRenderingManager::Effect SceneRenderingManager::SSAO{
    AO_COMPOSITOR,
    "ssao compositor",
    0,
    {"tex_scene_rgba", "tex_scene_position_rgb", "tex_scene_normals_rgb", AO_TEXTURE, "tex_ssao_blur_x",
     "tex_ssao_blur_y"},
    &RenderCapabilities::useAmbientOcclusion,
    &SceneRenderingManager::m_ssaoEnabled,
    &SceneRenderingManager::m_ssaoCompositorActive,
    E_PEC_ADD_SSAO,
    E_PEC_REMOVE_SSAO,
    E_PEC_SWITCH_SSAO_ON,
    E_PEC_SWITCH_SSAO_OFF,
};

const SceneRenderingManager::Effect SceneRenderingManager::GLOW{
    GLOW_COMPOSITOR,
    "glow compositior",
    -1,
    {"tex_scene_rgba", "tex_scene_position_rgb", "tex_scene_glow_first_rgba", "tex_scene_glow_second_rgb"},
    &RenderCapabilities::useGlow,
    &SceneRenderingManager::m_glowEnabled,
    &SceneRenderingManager::m_glowCompositorActive,
    E_PEC_ADD_GLOW,
    E_PEC_REMOVE_GLOW,
    E_PEC_SWITCH_GLOW_ON,
    E_PEC_SWITCH_GLOW_OFF,
};

// Scene states

void SceneRenderingManager::setSceneState(E_SceneState state) {
    if (state == m_sceneState) return;
    const PECScopedPusher changing(E_PEC_SET_SCENE_STATE);
    if (!isStill(state)) {
        enableGlowCompositor(false, false);
        enableSSAOCompositor(false, false);
    }
    if (Ogre::Viewport* const view = findView()) changeView(*view, state);
    m_sceneState = state;
    if (isStill(state))
        showEffects();
    else
        applyScheme();
}

Ogre::Viewport* SceneRenderingManager::findView() const {
    for (unsigned short i = 0; m_renderWindow && i < m_renderWindow->getNumViewports(); ++i) {
        Ogre::Viewport* const view = m_renderWindow->getViewport(i);
        if (view->getCamera() && (view->getCamera() == m_mainCamera || view->getCamera() == m_photoCamera))
            return view;
    }
    return nullptr;
}

void SceneRenderingManager::changeView(Ogre::Viewport& view, E_SceneState state) {
    const bool isPhoto = state == PHOTO_STATE && m_photoCamera;
    const bool isWireframe = state == POLYGON_VIEW_STATE;
    if (!isPhoto && !isWireframe)
        restoreView(view, state);
    else if (!m_usualView)
        m_usualView = {m_sceneState, view.getSkiesEnabled(), view.getShadowsEnabled()};

    view.setCamera(isPhoto ? m_photoCamera : m_mainCamera);
    if (isPhoto) view.setSkiesEnabled(true);
    if (isPhoto && m_capabilities.useShadows()) view.setShadowsEnabled(true);
    if (isWireframe != (m_mainCamera->getPolygonMode() == Ogre::PM_WIREFRAME))
        showWireframe(view, isWireframe);
}

void SceneRenderingManager::showWireframe(Ogre::Viewport& view, bool show) {
    m_mainCamera->setPolygonMode(show ? Ogre::PM_WIREFRAME : Ogre::PM_SOLID);
    view.setBackgroundColour(show ? Ogre::ColourValue::Black : Ogre::ColourValue::White);
    if (!show) return;
    m_renderOnDemand = false;
    view.setSkiesEnabled(false);
    if (m_capabilities.useShadows()) view.setShadowsEnabled(false);
}

void SceneRenderingManager::restoreView(Ogre::Viewport& view, E_SceneState state) {
    if (!m_usualView) return;
    view.setSkiesEnabled(m_usualView->skies);
    // Only still pictures have shadows. The mapping, which sees to that, didn't reach the view of a photo.
    const bool wasSameKind = isStill(m_usualView->state) == isStill(state);
    view.setShadowsEnabled(wasSameKind || !m_capabilities.useShadows() ? m_usualView->shadows
                                                                       : isStill(state));
    m_usualView.reset();
}

/// Switches on what the user wants and the card can show. For the still states only.
void SceneRenderingManager::showEffects() {
    enableSSAOCompositor(true, false);
    enableGlowCompositor(true, false);
    applyScheme();
}

/// The materials of the state with ambient occlusion need its texture, so that state and the effect go
/// together.
void SceneRenderingManager::applyScheme() {
    if (isStill(m_sceneState)) m_sceneState = m_ssaoCompositorActive ? AO_STILL_STATE : STILL_STATE;
    Ogre::Viewport* const view = findView();
    if (view && (m_sceneState != PHOTO_STATE || m_photoCamera))
        view->setMaterialScheme(E_SceneStateNames[m_sceneState - 1]);
    m_imageRenderer->setSceneState(m_sceneState);
}

// Effects

Ogre::CompositorInstance* SceneRenderingManager::findInstance(const Effect& effect) const {
    Ogre::Viewport* const view = findView();
    Ogre::CompositorManager& compositors = Ogre::CompositorManager::getSingleton();
    if (!view || !compositors.hasCompositorChain(view)) return nullptr;
    return compositors.getCompositorChain(view)->getCompositor(effect.compositor);
}

/// No frame is drawn meanwhile. An effect that can't be had is logged, and the scene is drawn without it.
void SceneRenderingManager::rebuildEffect(const Effect& effect, E_PotentialErrorCode step,
                                          const std::function<void()>& rebuild) {
    const PECScopedPusher rebuilding(step);
    const QScopedValueRollback<bool> pause(m_reconfiguring, true);
    try {
        rebuild();
    } catch (const Ogre::Exception& exception) {
        logError(std::string("The ") + effect.title + " fails: " + exception.getFullDescription());
    }
    const Ogre::CompositorInstance* const instance = findInstance(effect);
    this->*effect.isActive = instance && instance->getEnabled();
}

void SceneRenderingManager::addEffect(const Effect& effect) {
    rebuildEffect(effect, effect.adding, [&] {
        Ogre::Viewport* const view = findView();
        if (view && !findInstance(effect))
            Ogre::CompositorManager::getSingleton().addCompositor(view, effect.compositor, effect.place);
    });
}

void SceneRenderingManager::enableEffect(const Effect& effect, bool enable, bool unload) {
    if (enable && (!(m_capabilities.*effect.canBeShown)() || !(this->*effect.isWanted))) return;
    if (enable) addEffect(effect);
    rebuildEffect(effect, enable ? effect.switchingOn : effect.switchingOff, [&] {
        Ogre::CompositorInstance* const instance = findInstance(effect);
        if (!instance || instance->getEnabled() == enable) return;
        if (enable) instance->getCompositor()->load();
        instance->setEnabled(enable);
        if (enable || !unload) return;
        instance->setAlive(false);
        instance->getCompositor()->unload();
    });
}

void SceneRenderingManager::removeEffect(const Effect& effect) {
    rebuildEffect(effect, effect.removing, [&] {
        if (findInstance(effect))
            Ogre::CompositorManager::getSingleton().removeCompositor(findView(), effect.compositor);
    });
}

void SceneRenderingManager::addSSAOCompositor() {
    if (!m_capabilities.useAmbientOcclusion()) return;
    addEffect(SSAO);
    enableEffect(SSAO, true, false);
}
void SceneRenderingManager::addGlowCompositor() {
    if (!m_capabilities.useShaders() || !m_capabilities.useRenderToTexture()) return;
    addEffect(GLOW);
    enableEffect(GLOW, true, false);
}
void SceneRenderingManager::enableSSAOCompositor(bool enable, bool unload) {
    enableEffect(SSAO, enable, unload);
}
void SceneRenderingManager::enableGlowCompositor(bool enable, bool unload) {
    enableEffect(GLOW, enable, unload);
}
void SceneRenderingManager::removeSSAOCompositor() {
    removeEffect(SSAO);
}
void SceneRenderingManager::removeGlowCompositor() {
    removeEffect(GLOW);
}
void SceneRenderingManager::enableRefractionCompositor(bool, bool) {}
void SceneRenderingManager::removeRefractionCompositor() {}

/// False, and the effect is off, when one of its textures has no size.
bool SceneRenderingManager::hasValidTextures(const Effect& effect) {
    Ogre::CompositorInstance* const instance = this->*effect.isActive ? findInstance(effect) : nullptr;
    this->*effect.isActive = instance;
    if (!instance) return true;
    for (const char* texture : effect.textures) {
        unsigned int width = 0, height = 0, colourDepth = 0;
        if (Ogre::RenderTarget* const target = instance->getRenderTarget(texture))
            target->getMetrics(width, height, colourDepth);
        if (width && height && colourDepth) continue;
        logWarning(std::string("Ogre Render Texture Error: ") + texture + " of " + effect.title +
                   " size not valid: ");
        enableEffect(effect, false, false);
        return false;
    }
    return true;
}

bool SceneRenderingManager::validateRenderTextures() {
    const PECScopedPusher validating(E_PEC_VALIDATE_RENDER_TEXTURES);
    bool isValid = false;
    try {
        isValid = hasValidTextures(SSAO) && hasValidTextures(GLOW);
    } catch (const Ogre::Exception& exception) {
        logWarning("Ogre Render Texture Error: " + exception.getFullDescription());
        enableEffect(SSAO, false, false);
        enableEffect(GLOW, false, false);
    }
    if (!isValid) applyScheme();
    return isValid;
}

} // namespace Brenlix::WRAPPER

#include "wrapper/scene/OgreCompat.h"

#include "base/views/Camera.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreCompositionPass.h>
#include <OgreCompositionTargetPass.h>
#include <OgreCompositionTechnique.h>
#include <OgreCompositorChain.h>
#include <OgreOverlayManager.h>

namespace Brenlix::WRAPPER {

namespace {

/// OGRE has no other way to the list.
struct SceneListeners : Ogre::SceneManager {
    static auto& of(Ogre::SceneManager& scene) { return scene.*&SceneListeners::mRenderQueueListeners; }
};

} // namespace

Ogre::Viewport* findViewport(const Ogre::Camera& camera) {
    Ogre::RenderTarget* const window = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    if (!window) return nullptr;
    for (unsigned short i = 0; i < window->getNumViewports(); ++i)
        if (window->getViewport(i)->getCamera() == &camera) return window->getViewport(i);
    return nullptr;
}

Ogre::Vector2 inDesktopPixels(int width, int height) {
    return Ogre::Vector2(float(width), float(height)) / Ogre::OverlayManager::getSingleton().getPixelRatio();
}

Ogre::SceneNode& nodeOf(const Ogre::Camera& camera) {
    return *camera.getParentSceneNode();
}

void copyView(const BASE::Camera& source, Ogre::Camera& target) {
    Ogre::SceneNode& node = nodeOf(target);
    node.setPosition(toOgre(source.getPositon()));
    node.setFixedYawAxis(true, toOgre(source.getUp()));
    node.setDirection(toOgre(source.getDirection()), Ogre::Node::TS_WORLD);
    if (source.isOrthographic()) {
        const BASE::Vector2& size = source.getOrthographicSize();
        target.setProjectionType(Ogre::PT_ORTHOGRAPHIC);
        target.setOrthoWindow(size.x(), size.y());
    } else {
        target.setProjectionType(Ogre::PT_PERSPECTIVE);
        target.setFOVy(Ogre::Degree(static_cast<float>(source.getFieldOfView())));
    }
}

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdeprecated-declarations"
CameraView::CameraView(const Ogre::Camera& camera)
    : m_nodePosition(nodeOf(camera).getPosition()), m_position(camera.getPosition()),
      m_nodeOrientation(nodeOf(camera).getOrientation()), m_orientation(camera.getOrientation()),
      m_isOrthographic(camera.getProjectionType() == Ogre::PT_ORTHOGRAPHIC), m_fieldOfView(camera.getFOVy()),
      m_orthographicHeight(camera.getOrthoWindowHeight()) {}

void CameraView::applyTo(Ogre::Camera& camera) const {
    nodeOf(camera).setPosition(m_nodePosition);
    nodeOf(camera).setOrientation(m_nodeOrientation);
    camera.setPosition(m_position);
    camera.setOrientation(m_orientation);
    camera.setProjectionType(m_isOrthographic ? Ogre::PT_ORTHOGRAPHIC : Ogre::PT_PERSPECTIVE);
    camera.setFOVy(m_fieldOfView);
    camera.setOrthoWindowHeight(m_orthographicHeight);
}
#pragma GCC diagnostic pop

void updateCompositors(Ogre::Viewport& viewport) {
    Ogre::CompositorManager& compositors = Ogre::CompositorManager::getSingleton();
    if (!compositors.hasCompositorChain(&viewport)) return;
    Ogre::CompositorChain& chain = *compositors.getCompositorChain(&viewport);

    Ogre::CompositionTargetPass& scene =
        *chain._getOriginalSceneCompositor()->getTechnique()->getOutputTargetPass();
    Ogre::CompositionPass& clearing = *scene.getPasses().front();
    const bool isCurrent = scene.getMaterialScheme() == viewport.getMaterialScheme() &&
                           scene.getShadowsEnabled() == viewport.getShadowsEnabled() &&
                           clearing.getClearColour() == viewport.getBackgroundColour();
    if (!isCurrent) {
        scene.setMaterialScheme(viewport.getMaterialScheme());
        scene.setShadowsEnabled(viewport.getShadowsEnabled());
        clearing.setClearColour(viewport.getBackgroundColour());
        chain._markDirty();
    }
    for (Ogre::CompositorInstance* const effect : chain.getCompositorInstances())
        for (const Ogre::CompositionTargetPass* const target : effect->getTechnique()->getTargetPasses())
            if (effect->getEnabled() && target->getInputMode() == Ogre::CompositionTargetPass::IM_PREVIOUS)
                effect->getRenderTarget(target->getOutputName())
                    ->getViewport(0)
                    ->setSkiesEnabled(viewport.getSkiesEnabled());
}

DrawingScope::DrawingScope(Ogre::Viewport& viewport)
    : m_viewport(viewport), m_scheme(viewport.getMaterialScheme()), m_shadows(viewport.getShadowsEnabled()),
      m_visibilityMask(viewport.getVisibilityMask()), m_camera(*viewport.getCamera()),
      m_lodBias(m_camera.getLodBias()),
      m_findVisibleObjects(m_camera.getSceneManager()->getFindVisibleObjects()),
      m_listeners(SceneListeners::of(*m_camera.getSceneManager())) {}

DrawingScope::~DrawingScope() {
    if (std::uncaught_exceptions() == m_exceptions) return;
    m_viewport.setMaterialScheme(m_scheme);
    m_viewport.setShadowsEnabled(m_shadows);
    m_viewport.setVisibilityMask(m_visibilityMask);
    m_camera.setLodBias(m_lodBias);
    m_camera.getSceneManager()->setFindVisibleObjects(m_findVisibleObjects);
    SceneListeners::of(*m_camera.getSceneManager()) = m_listeners;
}

} // namespace Brenlix::WRAPPER

#include "wrapper/rendering/ReflectionTargetListener.h"

#include "globals/Constants.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <QScopeGuard>
#include <QScopedValueRollback>

namespace Brenlix::WRAPPER {

namespace {

/// An object that was made without a factory, like the plane in which the mirror's camera is reflected.
bool isForeign(const Ogre::MovableObject& object) {
    return object.getTypeFlags() == 0xFFFFFFFF;
}

void follow(Ogre::Camera& camera, const Ogre::Camera& leader) {
    if (camera.getParentSceneNode() != leader.getParentSceneNode()) {
        camera.detachFromParent();
        if (leader.isAttached()) leader.getParentSceneNode()->attachObject(&camera);
    }
    CameraView(leader).applyTo(camera);
    camera.setNearClipDistance(leader.getNearClipDistance());
    camera.setFarClipDistance(leader.getFarClipDistance());
    camera.setAspectRatio(leader.getAspectRatio());
}

/// The reflected camera stands behind the mirror: in the next room, or out of doors. What is there, such as
/// the back of the wall, must not stand in its way.
void seeOnlyBeyondMirror(Ogre::Camera& camera, const Ogre::Camera& viewer) {
    camera.getViewMatrix(); // has the plane follow its node
    const Ogre::Plane& mirror = camera.getReflectionPlane();
    const float distance = camera.isReflected() ? mirror.getDistance(viewer.getDerivedPosition()) : 0;
    if (distance == 0)
        camera.disableCustomNearClipPlane();
    else
        camera.enableCustomNearClipPlane(distance > 0 ? mirror : -mirror);
}

/// The shading of corners belongs to the picture around the mirror, whose size it has.
void takeLook(Ogre::Viewport& mirror, const Ogre::Viewport* around) {
    const bool isMoving = around && around->getMaterialScheme() == E_SceneStateNames[MOVE_STATE - 1];
    mirror.setMaterialScheme(E_SceneStateNames[(isMoving ? MOVE_STATE : STILL_STATE) - 1]);
    const float size = isMoving ? MOVING_MIRROR_SIZE : 1;
    mirror.setDimensions(0, 0, size, size);
    mirror.setShadowsEnabled(around && around->getShadowsEnabled());
}

} // namespace

ReflectionTargetListener::ReflectionTargetListener() = default;

ReflectionTargetListener::~ReflectionTargetListener() {
    showAgain();
    if (!Ogre::Root::getSingletonPtr()) return;
    for (const auto& [name, target] : Ogre::Root::getSingleton().getRenderSystem()->getRenderTargetIterator())
        target->removeListener(this);
}

void ReflectionTargetListener::initialize(Ogre::SceneNode* mirrorNode, Ogre::Camera* reflectionCamera,
                                          Ogre::Camera* viewCamera, std::string mirrorMesh) {
    if (m_initialized) return;
    m_planeNode = mirrorNode;
    m_mirrorCamera = reflectionCamera;
    m_mainCamera = viewCamera;
    m_meshName = std::move(mirrorMesh);
    m_initialized = true;
}

const Ogre::Camera& ReflectionTargetListener::viewer() const {
    if (m_otherViewer) return *m_otherViewer;
    Ogre::RenderTarget* const window = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    const bool hasView = window && window->getNumViewports() > 0 && window->getViewport(0)->getCamera();
    return hasView ? *window->getViewport(0)->getCamera() : *m_mainCamera;
}

bool ReflectionTargetListener::isInSight() const {
    m_planeNode->_update(true, true);
    return viewer().isVisible(m_planeNode->_getWorldAABB());
}

void ReflectionTargetListener::drawFor(const Ogre::Camera& viewer, unsigned int antialiasing) {
    if (!m_initialized || !m_mirrorCamera->getViewport()) return;
    const QScopedValueRollback<const Ogre::Camera*> meanwhile(m_otherViewer, &viewer);
    if (antialiasing > 0 && isInSight())
        drawSmoothly(antialiasing);
    else
        m_mirrorCamera->getViewport()->getTarget()->update();
}

/// The texture itself has hard edges, or every frame of the window would wait for soft ones.
void ReflectionTargetListener::drawSmoothly(unsigned int antialiasing) {
    Ogre::Viewport* const usualView = m_mirrorCamera->getViewport();
    const std::string& targetName = usualView->getTarget()->getName(); // ends with that of the texture
    Ogre::TextureManager& textures = Ogre::TextureManager::getSingleton();
    const Ogre::TexturePtr texture =
        textures.getByName(targetName.substr(targetName.rfind('/') + 1), EFFECT_TEXTURE_GROUP);
    const Ogre::TexturePtr smooth = textures.createManual(
        "SmoothReflection", EFFECT_TEXTURE_GROUP, Ogre::TEX_TYPE_2D, texture->getWidth(),
        texture->getHeight(), 0, texture->getFormat(), Ogre::TU_RENDERTARGET, nullptr, false, antialiasing);
    const auto removeTexture = qScopeGuard([&] { textures.remove(smooth); });
    Ogre::RenderTarget& target = *smooth->getBuffer()->getRenderTarget();
    Ogre::Viewport& view = *target.addViewport(m_mirrorCamera);
    const auto restoreView = qScopeGuard([&] {
        target.removeAllViewports();
        m_mirrorCamera->_notifyViewport(usualView);
    });
    view.setBackgroundColour(usualView->getBackgroundColour());
    view.setOverlaysEnabled(false);
    target.addListener(this);
    target.update();
    texture->getBuffer()->blit(smooth->getBuffer());
}

void ReflectionTargetListener::preRenderTargetUpdate(const Ogre::RenderTargetEvent&) {
    if (!m_initialized) return;
    showAgain(); // after a frame that failed
    follow(*m_mirrorCamera, viewer());
    takeLook(*m_mirrorCamera->getViewport(),
             m_otherViewer ? m_otherViewer->getViewport() : findViewport(viewer()));
    seeOnlyBeyondMirror(*m_mirrorCamera, viewer());
    m_mirrorCamera->getViewport()->setVisibilityMask(isInSight() ? 0xFFFFFFFF : 0);
    for (Ogre::MovableObject* const object : m_planeNode->getAttachedObjects()) {
        const bool stays = !m_meshName.empty() && isForeign(*object);
        if (stays || !object->getVisible()) continue;
        object->setVisible(false);
        m_hidden.push_back(object);
    }
}

void ReflectionTargetListener::postRenderTargetUpdate(const Ogre::RenderTargetEvent&) {
    showAgain();
}

void ReflectionTargetListener::showAgain() {
    for (Ogre::MovableObject* const object : m_hidden)
        object->setVisible(true);
    m_hidden.clear();
}

} // namespace Brenlix::WRAPPER

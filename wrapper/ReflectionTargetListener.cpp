#include "wrapper/ReflectionTargetListener.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// An object that was made without a factory, like the plane in which the mirror's camera is reflected.
bool isForeign(const Ogre::MovableObject& object) {
    return object.getTypeFlags() == 0xFFFFFFFF;
}

void follow(Ogre::Camera& camera, const Ogre::Camera& leader) {
    if (camera.getParentSceneNode() != leader.getParentSceneNode()) {
        camera.detachFromParent();
        leader.getParentSceneNode()->attachObject(&camera);
    }
    camera.setProjectionType(leader.getProjectionType());
    camera.setNearClipDistance(leader.getNearClipDistance());
    camera.setFarClipDistance(leader.getFarClipDistance());
    camera.setFOVy(leader.getFOVy());
    camera.setAspectRatio(leader.getAspectRatio());
    if (leader.getProjectionType() == Ogre::PT_ORTHOGRAPHIC)
        camera.setOrthoWindow(leader.getOrthoWindowWidth(), leader.getOrthoWindowHeight());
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
    if (initialized) return;
    planeNode = mirrorNode;
    mirrorCamera = reflectionCamera;
    mainCamera = viewCamera;
    meshName = std::move(mirrorMesh);
    initialized = true;
}

void ReflectionTargetListener::preRenderTargetUpdate(const Ogre::RenderTargetEvent&) {
    if (!initialized) return;
    showAgain(); // after a frame that failed
    follow(*mirrorCamera, *mainCamera);
    for (Ogre::MovableObject* const object : planeNode->getAttachedObjects()) {
        const bool stays = !meshName.empty() && isForeign(*object);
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

#pragma once

#include <OgreRenderTargetListener.h>
#include <list>
#include <string>

namespace Ogre {
class Camera;
class MovableObject;
class Node;
class SceneNode;
} // namespace Ogre

namespace Brenlix::WRAPPER {

/// Prepares the picture in a mirror: before its texture is drawn, the mirror's camera takes the place of the
/// main camera and the mirror itself steps out of the way.
class ReflectionTargetListener : public Ogre::RenderTargetListener {
public:
    ReflectionTargetListener();
    ~ReflectionTargetListener() override;

    void initialize(Ogre::SceneNode* mirrorNode, Ogre::Camera* reflectionCamera, Ogre::Camera* viewCamera,
                    std::string mirrorMesh);

    void preRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override;
    void postRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override;

protected:
    Ogre::SceneNode* planeNode = nullptr;  ///< of the mirror
    Ogre::SceneNode* bypassNode = nullptr; ///< holds what has to stay in the scene while the mirror is hidden
    Ogre::SceneNode* planeParentNode = nullptr;
    Ogre::Camera* mirrorCamera = nullptr;
    Ogre::Camera* mainCamera = nullptr;
    std::string meshName;
    std::list<Ogre::Node*> movedChildren;
    std::list<Ogre::MovableObject*> movedObjects;
    bool initialized = false;
};

} // namespace Brenlix::WRAPPER

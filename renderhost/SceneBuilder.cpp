#include "renderhost/SceneBuilder.h"

#include "globals/logging/logging.h"
#include "globals/sceneNames.h"

#include <Ogre.h>
#include <OgreOverlayManager.h>
#include <OgreOverlaySystem.h>

namespace Brenlix::RENDERHOST {

namespace {

// In centimetres. The ground ends at most 115 m away from a camera that stays where it may go.
constexpr float NEAREST = 10.0f;
constexpr float FARTHEST = 15000.0f;

Ogre::RenderTarget* findWindow(const std::string& name) {
    Ogre::Root* root = Ogre::Root::getSingletonPtr();
    return root && root->getRenderSystem() ? root->getRenderTarget(name) : nullptr;
}

Ogre::SceneManager& takeScene(const std::string& name) {
    Ogre::Root& root = Ogre::Root::getSingleton();
    return root.hasSceneManager(name) ? *root.getSceneManager(name)
                                      : *root.createSceneManager("DefaultSceneManager", name);
}

Ogre::Camera& takeCamera(Ogre::SceneManager& scene, const std::string& name) {
    if (scene.hasCamera(name)) return *scene.getCamera(name);
    Ogre::Camera& camera = *scene.createCamera(name);
    camera.setNearClipDistance(NEAREST);
    camera.setFarClipDistance(FARTHEST);
    return camera;
}

Ogre::SceneNode& takeNode(Ogre::SceneManager& scene, const std::string& name) {
    return scene.hasSceneNode(name) ? *scene.getSceneNode(name)
                                    : *scene.getRootSceneNode()->createChildSceneNode(name);
}

} // namespace

SceneBuilder::SceneBuilder(const std::string& windowName) : m_windowName(windowName) {
    Ogre::RenderTarget* window = findWindow(windowName);
    if (!window) {
        logError("There is no render window " + windowName + " to show the scene in.");
        return;
    }

    Ogre::SceneManager& scene = takeScene(SCENE_MANAGER);
    scene.removeRenderQueueListener(Ogre::OverlaySystem::getSingletonPtr());
    scene.addRenderQueueListener(Ogre::OverlaySystem::getSingletonPtr());

    Ogre::Camera& camera = takeCamera(scene, MAIN_CAMERA);
    Ogre::SceneNode& node = takeNode(scene, MAIN_CAMERA_NODE);
    if (!camera.isAttached()) node.attachObject(&camera);
    camera.setAutoAspectRatio(true);
    if (!window->hasViewportWithZOrder(MAIN_VIEWPORT))
        window->addViewport(&camera, MAIN_VIEWPORT)->setBackgroundColour(Ogre::ColourValue::White);
    // Texts are measured against the view: have the overlays know its size before the first frame.
    Ogre::OverlayManager::getSingleton()._queueOverlaysForRendering(
        &camera, scene.getRenderQueue(), window->getViewportByZOrder(MAIN_VIEWPORT));
}

SceneBuilder::~SceneBuilder() {
    Ogre::RenderTarget* window = findWindow(m_windowName);
    if (window && window->hasViewportWithZOrder(MAIN_VIEWPORT)) window->removeViewport(MAIN_VIEWPORT);
}

} // namespace Brenlix::RENDERHOST

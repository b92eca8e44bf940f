#include "wrapper/SceneLayout.h"

#include "wrapper/SceneNames.h"

#include <Ogre.h>
#include <memory>
#include <set>

namespace Brenlix::WRAPPER {

namespace {

// A hidden node knows its parent, and the parent its hidden nodes, by name: either may be destroyed by
// others.
constexpr const char* PLACE = "place";
constexpr const char* HIDDEN_NODES = "hidden nodes";
using Names = std::set<std::string>;

Names* hiddenNodesOf(const Ogre::SceneNode& parent) {
    const Ogre::Any& names = parent.getUserObjectBindings().getUserAny(HIDDEN_NODES);
    return names.has_value() ? Ogre::any_cast<std::shared_ptr<Names>>(names).get() : nullptr;
}

void keepPlace(Ogre::SceneNode& node, Ogre::SceneNode& parent) {
    if (!hiddenNodesOf(parent))
        parent.getUserObjectBindings().setUserAny(HIDDEN_NODES, Ogre::Any(std::make_shared<Names>()));
    hiddenNodesOf(parent)->insert(node.getName());
    node.getUserObjectBindings().setUserAny(PLACE, Ogre::Any(parent.getName()));
}

void forgetPlace(Ogre::SceneNode& node) {
    if (const Ogre::SceneNode* const parent = node.getParentSceneNode() ? nullptr : placeOf(node))
        if (Names* const names = hiddenNodesOf(*parent)) names->erase(node.getName());
    node.getUserObjectBindings().eraseUserAny(PLACE);
}

Ogre::SceneManager& mainScene() {
    return *Ogre::Root::getSingleton().getSceneManager(SCENE_MANAGER);
}

} // namespace

SceneLayout::SceneLayout()
    : scene(mainScene()), root(takeNode(*scene.getRootSceneNode(), ROOT_NODE)),
      groundArea(takeNode(root, GROUND_AREA_NODE)), floorplan(takeNode(root, FLOORPLAN_NODE)),
      wallConstruction(takeNode(root, WALL_CONSTRUCTION_NODE)) {}

Ogre::SceneNode& takeNode(Ogre::SceneNode& parent, const std::string& name) {
    Ogre::SceneManager& scene = *parent.getCreator();
    return scene.hasSceneNode(name) ? *scene.getSceneNode(name) : *parent.createChildSceneNode(name);
}

Ogre::Camera* takeCamera(Ogre::SceneManager& scene, const std::string& name, const std::string& nodeName) {
    Ogre::Camera* const camera = scene.hasCamera(name) ? scene.getCamera(name) : scene.createCamera(name);
    if (!camera->isAttached()) takeNode(*scene.getRootSceneNode(), nodeName).attachObject(camera);
    return camera;
}

void placeNode(Ogre::SceneNode& node, Ogre::SceneNode& parent, bool inScene) {
    forgetPlace(node);
    Ogre::SceneNode* const oldParent = node.getParentSceneNode();
    if (oldParent && !(inScene && oldParent == &parent)) oldParent->removeChild(&node);
    if (!inScene)
        keepPlace(node, parent);
    else if (!node.getParentSceneNode())
        parent.addChild(&node);
}

Ogre::SceneNode* placeOf(const Ogre::SceneNode& node) {
    if (node.getParentSceneNode()) return node.getParentSceneNode();
    const Ogre::Any& place = node.getUserObjectBindings().getUserAny(PLACE);
    if (!place.has_value()) return nullptr;
    const std::string& name = Ogre::any_cast<std::string>(place);
    return node.getCreator()->hasSceneNode(name) ? node.getCreator()->getSceneNode(name) : nullptr;
}

std::vector<Ogre::SceneNode*> nodesBelow(const Ogre::SceneNode& node) {
    std::vector<Ogre::SceneNode*> nodes;
    for (Ogre::Node* const child : node.getChildren())
        nodes.push_back(static_cast<Ogre::SceneNode*>(child));
    if (const Names* const hidden = hiddenNodesOf(node))
        for (const std::string& name : *hidden)
            if (node.getCreator()->hasSceneNode(name)) {
                Ogre::SceneNode* const child = node.getCreator()->getSceneNode(name);
                if (placeOf(*child) == &node && !child->getParentSceneNode()) nodes.push_back(child);
            }
    return nodes;
}

} // namespace Brenlix::WRAPPER

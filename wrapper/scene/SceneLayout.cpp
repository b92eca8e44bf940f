#include "wrapper/scene/SceneLayout.h"

#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <memory>
#include <set>

namespace Brenlix::WRAPPER {

namespace {

/// What a node keeps of its place, and of the nodes that have theirs below it. It ends with the node, so that
/// nobody is led to one that others have destroyed.
struct Place {
    explicit Place(Ogre::SceneNode& itself) : node(itself) {}

    Ogre::SceneNode& node;
    /// Where the node was hidden last. It stays noted there while it is shown: many come and go.
    std::weak_ptr<Place> parent;
    std::set<std::weak_ptr<Place>, std::owner_less<>> hiddenNodes;
    std::weak_ptr<Place> partner;
};
using PlacePtr = std::shared_ptr<Place>;

PlacePtr findPlace(const Ogre::SceneNode& node) {
    const auto* const place = Ogre::any_cast<PlacePtr>(&node.getUserObjectBindings().getUserAny());
    return place ? *place : nullptr;
}

PlacePtr takePlace(Ogre::SceneNode& node) {
    PlacePtr place = findPlace(node);
    if (!place) {
        place = std::make_shared<Place>(node);
        node.getUserObjectBindings().setUserAny(Ogre::Any(place));
    }
    return place;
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
    Ogre::SceneNode* const present = node.getParentSceneNode();
    if (inScene && present == &parent) return;
    if (present) present->removeChild(&node);
    if (inScene) {
        parent.addChild(&node);
        return;
    }
    const PlacePtr place = takePlace(node);
    const PlacePtr last = place->parent.lock();
    if (last && &last->node == &parent) return;
    if (last) last->hiddenNodes.erase(place);
    const PlacePtr parentPlace = takePlace(parent);
    place->parent = parentPlace;
    parentPlace->hiddenNodes.insert(place);
}

void takeAway(Ogre::SceneNode& node) {
    if (Ogre::SceneNode* const parent = node.getParentSceneNode()) parent->removeChild(&node);
    const PlacePtr place = findPlace(node);
    if (!place) return;
    if (const PlacePtr parent = place->parent.lock()) parent->hiddenNodes.erase(place);
    place->parent.reset();
}

Ogre::SceneNode* placeOf(const Ogre::SceneNode& node) {
    if (node.getParentSceneNode()) return node.getParentSceneNode();
    const PlacePtr place = findPlace(node);
    const PlacePtr parent = place ? place->parent.lock() : nullptr;
    return parent ? &parent->node : nullptr;
}

std::vector<Ogre::SceneNode*> nodesBelow(const Ogre::SceneNode& node) {
    std::vector<Ogre::SceneNode*> nodes;
    for (Ogre::Node* const child : node.getChildren())
        nodes.push_back(static_cast<Ogre::SceneNode*>(child));
    if (const PlacePtr place = findPlace(node))
        for (const std::weak_ptr<Place>& hidden : place->hiddenNodes)
            if (const PlacePtr child = hidden.lock())
                if (!child->node.getParentSceneNode()) nodes.push_back(&child->node);
    return nodes;
}

void notePartner(Ogre::SceneNode& node, Ogre::SceneNode& partner) {
    takePlace(node)->partner = takePlace(partner);
}

Ogre::SceneNode* partnerOf(const Ogre::SceneNode& node) {
    const PlacePtr place = findPlace(node);
    const PlacePtr partner = place ? place->partner.lock() : nullptr;
    return partner ? &partner->node : nullptr;
}

} // namespace Brenlix::WRAPPER

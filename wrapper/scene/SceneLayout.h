#pragma once

#include <OgrePrerequisites.h>

#include <vector>

namespace Brenlix::WRAPPER {

/// The nodes below which everything that is mapped hangs. Each of the mappings has one; whichever comes first
/// creates the nodes.
struct SceneLayout {
    SceneLayout(); ///< the scene manager has to be there

    Ogre::SceneManager& scene;
    Ogre::SceneNode& root;
    Ogre::SceneNode& groundArea;       ///< the outdoor ground
    Ogre::SceneNode& floorplan;        ///< the building and what stands in it
    Ogre::SceneNode& wallConstruction; ///< what is shown while walls are drawn
};

/// The scene node of that name, or a new one at the origin of the parent.
Ogre::SceneNode& takeNode(Ogre::SceneNode& parent, const std::string& name);

/// The camera of that name on the node of that name, each created when it is missing.
Ogre::Camera* takeCamera(Ogre::SceneManager& scene, const std::string& name, const std::string& nodeName);

// What isn't shown is taken out of the scene graph, so that it costs no frame any time. It keeps its place:
// it can be shown again there, and it goes when its parent goes.

/// Puts the node below the parent, or out of the scene graph with its place there kept.
void placeNode(Ogre::SceneNode& node, Ogre::SceneNode& parent, bool inScene);

/// Takes the node from its parent, or from the place that it keeps.
void takeAway(Ogre::SceneNode& node);

/// The parent of the node, or of the place that it keeps; null when it has neither.
Ogre::SceneNode* placeOf(const Ogre::SceneNode& node);

/// The children of the node, with those that only keep their place there.
std::vector<Ogre::SceneNode*> nodesBelow(const Ogre::SceneNode& node);

/// Notes a node that often changes together with this one, to find it faster than by its name.
void notePartner(Ogre::SceneNode& node, Ogre::SceneNode& partner);

/// Null when none was noted, or it has been destroyed.
Ogre::SceneNode* partnerOf(const Ogre::SceneNode& node);

} // namespace Brenlix::WRAPPER

#pragma once

#include "wrapper/picking/BoxTree.h"

#include <OgreMovableObject.h>

namespace Brenlix::WRAPPER {

/// Knows where the entities of the scene are, for rays: OGRE's own query looks at every one of them.
///
/// It notices new ones by their number, and from then on is their listener.
class SceneEntities : Ogre::MovableObject::Listener {
public:
    static SceneEntities& getInstance();

    struct Meeting {
        Ogre::Entity* entity;
        float distance; ///< to its box; 0 from within
    };
    /// Those that are shown and whose boxes the ray meets, the nearest first.
    std::vector<Meeting> along(Ogre::SceneManager& scene, const Ogre::Ray& ray);

private:
    void objectDestroyed(Ogre::MovableObject*) override { m_isListOutdated = true; }
    void objectAttached(Ogre::MovableObject*) override { m_hasMoved = true; }
    void objectMoved(Ogre::MovableObject*) override { m_hasMoved = true; }

    void update(Ogre::SceneManager& scene);

    std::vector<Ogre::Entity*> m_entities;
    BoxTree::Boxes m_boxes; ///< of each entity, in the scene
    BoxTree m_tree;
    bool m_isListOutdated = false;
    bool m_hasMoved = false;
};

} // namespace Brenlix::WRAPPER

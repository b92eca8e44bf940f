#pragma once

#include "wrapper/picking/BoxTree.h"

#include <OgreMovableObject.h>

namespace Brenlix::WRAPPER {

/// Knows where the entities of the scene are, for rays: OGRE's own query looks at every one of them.
///
/// It notices new ones by their number, and from then on listens to them.
class SceneEntities {
public:
    static SceneEntities& getInstance();

    /// An entity has only one listener. One that needs its own derives it from this.
    class Listener : public Ogre::MovableObject::Listener {
        void objectDestroyed(Ogre::MovableObject*) override { getInstance().m_isListOutdated = true; }
        void objectAttached(Ogre::MovableObject*) override { getInstance().m_hasMoved = true; }
        void objectMoved(Ogre::MovableObject*) override { getInstance().m_hasMoved = true; }
    };

    struct Meeting {
        Ogre::Entity* entity;
        float distance; ///< to its box; 0 from within
    };
    /// Those that are shown and whose boxes the ray meets, the nearest first.
    std::vector<Meeting> along(Ogre::SceneManager& scene, const Ogre::Ray& ray);

private:
    void update(Ogre::SceneManager& scene);

    Listener m_listener;
    std::vector<Ogre::Entity*> m_entities;
    BoxTree::Boxes m_boxes; ///< of each entity, in the scene
    BoxTree m_tree;
    bool m_isListOutdated = false;
    bool m_hasMoved = false;
};

} // namespace Brenlix::WRAPPER

#pragma once

#include "wrapper/BoxTree.h"

#include <OgreMovableObject.h>

namespace Brenlix::WRAPPER {

/// The one listener that OGRE allows an entity. It knows where the entities of the scene are, and tells them
/// their lights.
class SceneEntities : Ogre::MovableObject::Listener {
public:
    static SceneEntities& getInstance();

    /// To be called for each new one. Rays also find those that others have made.
    void add(Ogre::Entity& entity);

    struct Meeting {
        Ogre::Entity* entity;
        float distance; ///< to its box; 0 from within
    };
    /// Those that are shown and whose boxes the ray meets, the nearest first.
    std::vector<Meeting> along(Ogre::SceneManager& scene, const Ogre::Ray& ray);

private:
    const Ogre::LightList* objectQueryLights(const Ogre::MovableObject* object) override;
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

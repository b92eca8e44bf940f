#include "wrapper/picking/SceneEntities.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

SceneEntities& SceneEntities::getInstance() {
    static auto* const instance = new SceneEntities; // has to outlast the scene
    return *instance;
}

void SceneEntities::update(Ogre::SceneManager& scene) {
    scene.getRootSceneNode()->_update(true, false); // only now do entities hear that their nodes have moved

    const auto& entities = scene.getMovableObjects(Ogre::EntityFactory::FACTORY_TYPE_NAME);
    const bool hasOthers = m_isListOutdated || entities.size() != m_entities.size();
    if (!hasOthers && !m_hasMoved) return;
    if (hasOthers) {
        m_entities.clear();
        for (const auto& [name, entity] : entities) {
            if (!entity->getListener()) entity->setListener(&m_listener);
            m_entities.push_back(static_cast<Ogre::Entity*>(entity));
        }
    }
    m_boxes.clear();
    for (const Ogre::Entity* const entity : m_entities)
        m_boxes.push_back(entity->getWorldBoundingBox());
    if (hasOthers)
        m_tree = BoxTree(m_boxes);
    else
        m_tree.refit(m_boxes);
    m_isListOutdated = m_hasMoved = false;
}

std::vector<SceneEntities::Meeting> SceneEntities::along(Ogre::SceneManager& scene, const Ogre::Ray& ray) {
    update(scene);
    std::vector<Meeting> meetings;
    m_tree.forEachAlong(ray, [&](size_t i) {
        const auto [isMet, distance] = ray.intersects(m_boxes[i]);
        if (isMet && m_entities[i]->isInScene() && m_entities[i]->isVisible())
            meetings.push_back({m_entities[i], distance});
    });
    std::sort(meetings.begin(), meetings.end(), [](const Meeting& a, const Meeting& b) {
        return std::tie(a.distance, a.entity->getName()) < std::tie(b.distance, b.entity->getName());
    });
    return meetings;
}

} // namespace Brenlix::WRAPPER

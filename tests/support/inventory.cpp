#include "tests/support/inventory.h"

#include "base/registry/BaseRegistry.h"
#include "tests/support/OgreScene.h"

#include <Ogre.h>
#include <OgreOverlayManager.h>
#include <algorithm>
#include <malloc.h>

namespace Brenlix::TESTS {

namespace {

/// OGRE has no other way to the nodes that hang nowhere.
struct SceneNodes : Ogre::SceneManager {
    static const auto& of(const Ogre::SceneManager& scene) { return scene.*&SceneNodes::mSceneNodes; }
};

} // namespace

Names inventory(Ogre::SceneManager& scene) {
    Names names;
    for (const BASE::BaseObject* const object : BASE::BaseRegistry::getInstance()->getAllPooledObjects())
        names.insert("object " + object->getObjectId());
    for (const Ogre::SceneNode* const node : SceneNodes::of(scene))
        names.insert("node " + node->getName());
    for (const char* const type : {"Entity", "Light", "ManualObject"})
        for (const auto& [name, object] : scene.getMovableObjects(type))
            names.insert(type + (' ' + name));
    for (const auto& [name, camera] : scene.getCameras())
        names.insert("camera " + name);
    for (const auto& [name, overlay] : Ogre::OverlayManager::getSingleton().getOverlayIterator())
        names.insert("overlay " + name);
    for (Ogre::ResourceManager* const resources : std::initializer_list<Ogre::ResourceManager*>{
             Ogre::MeshManager::getSingletonPtr(), Ogre::MaterialManager::getSingletonPtr(),
             Ogre::TextureManager::getSingletonPtr()})
        for (const auto& [handle, resource] : resources->getResourceIterator())
            names.insert(resources->getResourceType() + ' ' + resource->getName());
    return names;
}

void Leftovers::count(int round, OgreScene& ogre) {
    if (round < 10 || (round > 40 && round <= 70)) return;
    ogre.picture(); // until then the driver keeps buffers of the last one
    const struct mallinfo2 heap = mallinfo2();
    (round <= 40 ? m_first : m_last).push_back(long(heap.uordblks + heap.hblkhd));
}

long Leftovers::bytes() const {
    const auto median = [](std::vector<long> amounts) {
        const auto middle = amounts.begin() + long(amounts.size()) / 2;
        std::nth_element(amounts.begin(), middle, amounts.end());
        return *middle;
    };
    return median(m_last) - median(m_first);
}

} // namespace Brenlix::TESTS

#include "base/scene/Geometry.h"
#include "base/scene/Node.h"
#include "globals/logging/logging.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

Ogre::SceneNode* ForwardMapping::mapAndAddNode(BASE::Node* node, Ogre::SceneNode* parent,
                                               SmartPtr<BASE::BaseObject> object) {
    if (!node) {
        logError("Could not map and add the given node because it is NULL.");
        return nullptr;
    }
    if (!parent) {
        logError("Could not map and add the given node because it's ogre parent node is NULL.");
        return nullptr;
    }
    if (!object) {
        logError("Could not map and add the given node because it base object is NULL.");
        return nullptr;
    }

    const std::string id = object->getObjectId();
    removeNode(id);
    Ogre::SceneNode* const sceneNode = m_layout.scene.createSceneNode(id);
    if (!copyPlacement(*node, *sceneNode)) {
        m_layout.scene.destroySceneNode(sceneNode);
        return nullptr;
    }

    const bool visible = node->getVisibility();
    const SmartPtr<BASE::Geometry> geometry = node->getGeometry();
    placeNode(*sceneNode, *parent, visible || (geometry && geometry->isShadowCaster()));
    mapAndAddLodGeometries(id, node, sceneNode);
    sceneNode->setVisible(visible);
    return sceneNode;
}

Ogre::SceneNode* ForwardMapping::mapAndAddNode(BASE::Node* node, SmartPtr<BASE::BaseObject> object,
                                               SmartPtr<BASE::BaseObject> parent) {
    if (!node) {
        logError("Could not map and add the given node because it is NULL.");
        return nullptr;
    }
    if (!object) {
        logError("Could not map and add the given node because it base object is NULL.");
        return nullptr;
    }
    if (!parent) {
        logError(
            "Could not map and add the given node because the parent base object of it parent node is NULL.");
        return nullptr;
    }
    if (!m_layout.scene.hasSceneNode(parent->getObjectId())) {
        logError("Could not map and add the given node because could not find parent scene node.");
        return nullptr;
    }
    return mapAndAddNode(node, m_layout.scene.getSceneNode(parent->getObjectId()), object);
}

bool ForwardMapping::mapAndAddLodGeometries(std::string objectId, BASE::Node* node,
                                            Ogre::SceneNode* sceneNode) {
    m_currentObject = dynamic_cast<BASE::BaseObject*>(node);
    for (const E_Lod level : {FULL, LOD_MIN_CUBE}) {
        const SmartPtr<BASE::Geometry> geometry = node->getLodGeometry(level);
        if (!geometry) continue;
        const std::string name = lodNodeName(level, objectId);
        Ogre::SceneNode* const lodNode = m_layout.scene.createSceneNode(name);
        placeNode(*lodNode, *sceneNode, node->getLodNode(level)->getVisibility());
        if (geometry->getVertexDataRef().getNumVertices() > 0) mapAndAddGeometry(name, geometry, lodNode);
    }
    return true;
}

bool ForwardMapping::checkAndClear(std::string name, bool clear) {
    const Ogre::SceneManager& scene = m_layout.scene;
    if (!scene.hasSceneNode(name) && !scene.hasEntity(name)) {
        if (!scene.hasEntity(entityName(name))) return true;
        name = entityName(name);
    }
    return clear && removeNode(name);
}

} // namespace Brenlix::WRAPPER

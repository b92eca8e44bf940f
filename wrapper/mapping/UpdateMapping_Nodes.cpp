#include "base/scene/Geometry.h"
#include "base/scene/Node.h"
#include "globals/logging/logging.h"
#include "model/GroundArea.h"
#include "model/Object.h"
#include "widgets/Widget.h"
#include "wrapper/mapping/LineObject.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

bool UpdateMapping::updateNode(BASE::Node* node, Ogre::SceneNode* parent, SmartPtr<BASE::BaseObject> object) {
    if (!node) return fail("Could not update the given node because it is NULL.");
    if (!object) return fail("Could not update the given node because it base object is NULL.");
    if (!parent) return fail("Could not update the given node because its it has no ogre parent node.");
    const std::string id = object->getObjectId();
    if (!m_layout.scene.hasSceneNode(id))
        return fail("Could not update the given node because its ogre node does not exist.");

    Ogre::SceneNode& sceneNode = *m_layout.scene.getSceneNode(id);
    if (!copyPlacement(*node, sceneNode)) return false;
    updateLodGeometries(id, node, false, false);

    const Ogre::SceneNode* const present = sceneNode.getParentSceneNode();
    if (present && present != parent)
        logWarning(id + " is not child of " + parent->getName() + ", but child of " + present->getName() +
                   ". Removed it");
    const bool isVisible = node->getVisibility();
    const SmartPtr<BASE::Geometry> geometry = node->getGeometry();
    placeNode(sceneNode, *parent, isVisible || (geometry && geometry->isShadowCaster()));
    sceneNode.setVisible(isVisible);
    return true;
}

bool UpdateMapping::updateNode(BASE::Node* node, SmartPtr<BASE::BaseObject> object,
                               SmartPtr<BASE::BaseObject> parent) {
    if (!node) return fail("Could not update the given node because it is NULL.");
    if (!object) return fail("Could not update the given node because it base object is NULL.");
    if (!parent) return fail("Could not update the given node because it parent base object is NULL.");
    const Ogre::SceneManager& scene = m_layout.scene;
    if (!scene.hasSceneNode(object->getObjectId()))
        return fail("Could not update the given node because its ogre node does not exist.");

    Ogre::SceneNode* sceneParent = scene.getSceneNode(object->getObjectId())->getParentSceneNode();
    if (!sceneParent && scene.hasSceneNode(parent->getObjectId()))
        sceneParent = scene.getSceneNode(parent->getObjectId());
    return updateNode(node, sceneParent, object);
}

bool UpdateMapping::updateLodGeometries(std::string objectId, BASE::Node* node, bool first, bool second) {
    Ogre::SceneManager& scene = m_layout.scene;
    if (!scene.hasSceneNode(objectId)) return false;
    Ogre::SceneNode& objectNode = *scene.getSceneNode(objectId);
    m_currentObject = dynamic_cast<BASE::BaseObject*>(node);
    for (const E_Lod level : {FULL, LOD_MIN_CUBE}) {
        const SmartPtr<BASE::Geometry> geometry = node->getLodGeometry(level);
        if (!geometry) continue;
        const std::string name = lodNodeName(level, objectId);
        Ogre::SceneNode& sceneNode =
            scene.hasSceneNode(name) ? *scene.getSceneNode(name) : *scene.createSceneNode(name);
        const BASE::Node& levelNode = *node->getLodNode(level);
        copyPlacement(levelNode, sceneNode);
        placeNode(sceneNode, objectNode, levelNode.getVisibility());
        updateGeometry(name, geometry, first, second, 0);
    }
    return true;
}

bool UpdateMapping::updateLevelOfDetail(const SmartPtr<MODEL::Object>& object) {
    if (!object) return false;
    const Ogre::SceneManager& scene = m_layout.scene;
    const std::string id = object->getObjectId();
    Ogre::SceneNode* const full = scene.getSceneNode(lodNodeName(FULL, id), false);
    Ogre::SceneNode* box = full ? partnerOf(*full) : nullptr;
    if (!box) {
        box = scene.getSceneNode(lodNodeName(LOD_MIN_CUBE, id), false);
        if (full && box) notePartner(*full, *box);
    }
    Ogre::SceneNode* const parent = full ? placeOf(*full) : box ? placeOf(*box) : nullptr;
    if (!parent) return false;
    if (full) placeNode(*full, *parent, object->getLod() == FULL);
    if (box) placeNode(*box, *parent, object->getLod() == LOD_MIN_CUBE);
    return true;
}

bool UpdateMapping::updateGeometry(std::string name, SmartPtr<BASE::Geometry> geometry, bool first,
                                   bool second, int index) {
    if (geometry->getNumMaterialLayer() > 0) {
        if (auto* const widget = dynamic_cast<WIDGETS::Widget*>(m_currentObject))
            MaterialGenerator(widget, geometry->hasTransparency(), geometry).updateWidgetMaterial();
        else if (const auto* const area = dynamic_cast<MODEL::GroundArea*>(m_currentObject))
            MaterialGenerator(area->getGeometry(), false).updateConstructionPlaneMaterial();
        else
            return true; // the materials of the building are told of their changes by themselves
    }
    for (const SmartPtr<BASE::Geometry>& child : geometry->getAllChildGeometries())
        updateGeometry(name, child, first, second, index++);
    return true;
}

bool UpdateMapping::updateLines(std::string name, std::string parentNodeName, BASE::LineDataRef lines,
                                BASE::VertexDataRef vertices, bool build) {
    Ogre::SceneManager& scene = m_layout.scene;
    if (!scene.hasSceneNode(parentNodeName)) return false;
    if (!build || vertices.getNumVertices() == 0) {
        removeLines(scene, name);
        return true;
    }
    return showLines(*scene.getSceneNode(parentNodeName), name, name, lines.getLines(),
                     vertices.getVertices());
}

bool UpdateMapping::updateMaterial(SmartPtr<BASE::Material> material) {
    if (!material) return false;
    const bool isUpdated = MaterialGenerator(material, false).updateMaterial();
    if (!isUpdated) logError("Could not update Material: " + material->getName());
    Q_EMIT updatedBaseObject(material);
    return isUpdated;
}

} // namespace Brenlix::WRAPPER

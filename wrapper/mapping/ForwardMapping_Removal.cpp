#include "base/scene/Geometry.h"
#include "base/scene/Light.h"
#include "base/scene/Node.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/ExtrusionObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "widgets/Widget.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/materials/SceneResources.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/ShadowTargetListener.h"

#include <Ogre.h>
#include <algorithm>
#include <set>
#include <unordered_set>

namespace Brenlix::WRAPPER {

namespace {

/// Those of the two grounds are told by their names: they stand in the default group, to outlast projects.
bool isGenerated(const Ogre::Material& material) {
    return qstricmp(material.getGroup().c_str(), GENERATED_MATERIAL_GROUP) == 0 ||
           Ogre::StringUtil::startsWith(material.getName(), materialName(""), false);
}

/// What the destroyed objects wore.
struct Resources : Ogre::Renderable::Visitor {
    std::vector<Ogre::MeshPtr> meshes;
    std::set<Ogre::MaterialPtr> materials; ///< only generated ones

    void visit(Ogre::Renderable* part, Ogre::ushort, bool, Ogre::Any*) override {
        const Ogre::MaterialPtr& material = part->getMaterial();
        if (material && isGenerated(*material)) materials.insert(material);
    }
    void removeUnused();
};

/// The node and all below it, parents before their children.
std::vector<Ogre::SceneNode*> subtree(Ogre::SceneNode& top) {
    std::vector<Ogre::SceneNode*> nodes{&top};
    for (size_t i = 0; i < nodes.size(); ++i)
        for (Ogre::SceneNode* const child : nodesBelow(*nodes[i]))
            nodes.push_back(child);
    return nodes;
}

void Resources::removeUnused() {
    // OGRE finds old meshes faster than new ones, and the last noted is the oldest.
    Ogre::MeshManager& allMeshes = Ogre::MeshManager::getSingleton();
    for (; !meshes.empty(); meshes.pop_back()) {
        const Ogre::MeshPtr& mesh = meshes.back();
        // Another node may have built a new mesh of that name since.
        if (allMeshes.getByName(mesh->getName(), mesh->getGroup()) == mesh) allMeshes.remove(mesh);
    }
    while (!materials.empty()) {
        const Ogre::MaterialPtr material = materials.extract(materials.begin()).value();
        if (!isInUse(material)) Ogre::MaterialManager::getSingleton().remove(material);
    }
}

/// What the camera reflects about, or null. OGRE itself only tells where that plane lies.
const Ogre::MovablePlane* reflectionPlaneOf(const Ogre::Camera& camera) {
    struct Access : Ogre::Frustum {
        static const Ogre::MovablePlane* plane(const Frustum& frustum) {
            return frustum.*(&Access::mLinkedReflectPlane);
        }
    };
    return Access::plane(camera);
}

/// The mirrors of one material share one picture, which goes with the one that it was made for.
void destroyMirrorPlane(Ogre::MovablePlane* plane) {
    const Ogre::SceneManager& scene = *plane->getParentSceneNode()->getCreator();
    const std::string materialId = plane->getName().substr(reflectionPlaneName("").size());
    const std::string camera = reflectionCameraName(materialId);
    if (scene.hasCamera(camera) && reflectionPlaneOf(*scene.getCamera(camera)) == plane)
        removeMirror(materialId);
    plane->detachFromParent();
    delete plane;
}

void destroyMirrorPlanes(Ogre::SceneNode& top) {
    std::vector<Ogre::MovablePlane*> planes;
    for (const Ogre::SceneNode* const node : subtree(top))
        for (Ogre::MovableObject* const object : node->getAttachedObjects())
            if (auto* const plane = dynamic_cast<Ogre::MovablePlane*>(object)) planes.push_back(plane);
    for (Ogre::MovablePlane* const plane : planes)
        destroyMirrorPlane(plane);
}

void destroyObjects(Ogre::SceneNode& node, Resources& resources) {
    while (node.numAttachedObjects() > 0) {
        Ogre::MovableObject* const object = node.detachObject(static_cast<unsigned short>(0));
        object->visitRenderables(&resources);
        if (const auto* const entity = dynamic_cast<Ogre::Entity*>(object))
            resources.meshes.push_back(entity->getMesh());
        if (object->_getCreator()) node.getCreator()->destroyMovableObject(object);
    }
}

/// Null until the renderer is set up.
ShadowTargetListener* shadowListener() {
    return SceneRenderingManager::getInstance()->getShadowTargetListener();
}

/// The entities of the object that shows the geometry.
std::vector<const Ogre::Entity*> entitiesOf(const Ogre::SceneManager& scene, const BASE::Geometry& geometry) {
    std::vector<const Ogre::Entity*> entities;
    const auto* const object = dynamic_cast<BASE::BaseObject*>(geometry.getParentNode());
    if (!object) return entities;
    const std::string node = lodNodeName(FULL, object->getObjectId());
    if (!scene.hasSceneNode(node)) return entities;
    for (const Ogre::MovableObject* const attached : scene.getSceneNode(node)->getAttachedObjects())
        if (const auto* const entity = dynamic_cast<const Ogre::Entity*>(attached))
            entities.push_back(entity);
    return entities;
}

/// Whether something else holds the material than the caller, OGRE's own lists and these entities.
bool isWornByOthers(const Ogre::MaterialPtr& material, const std::vector<const Ogre::Entity*>& entities) {
    long numHolders =
        material.use_count() - 1 - Ogre::ResourceGroupManager::RESOURCE_SYSTEM_NUM_REFERENCE_COUNTS;
    for (const Ogre::Entity* const entity : entities)
        for (Ogre::SubEntity* const part : entity->getSubEntities())
            numHolders -= (part->getMaterial() == material) + (part->getSubMesh()->getMaterial() == material);
    return numHolders > 0;
}

void removeMaterials(BASE::Geometry& geometry, const std::vector<const Ogre::Entity*>& entities) {
    Ogre::MaterialManager& materials = Ogre::MaterialManager::getSingleton();
    for (unsigned int i = 0; i < geometry.getNumMaterialLayer(); ++i) {
        const SmartPtr<BASE::MaterialLayer> layer = geometry.getMaterialLayer(i);
        if (!layer || !layer->getMaterial()) continue;
        const std::string id = layer->getMaterial()->getObjectId();
        const Ogre::MaterialPtr material = materials.getByName(materialName(id));
        if (material && isWornByOthers(material, entities)) continue;
        if (layer->getMaterial()->isMirroring()) removeMirror(id);
        if (material) materials.remove(material);
    }
    for (const SmartPtr<BASE::Geometry>& child : geometry.getAllChildGeometries())
        removeMaterials(*child, entities);
}

/// The ids of all materials that have one.
std::vector<std::string> mirrors(const Ogre::SceneManager& scene) {
    std::vector<std::string> materialIds;
    const std::string prefix = reflectionCameraName("");
    for (const auto& [name, camera] : scene.getCameras())
        if (name.compare(0, prefix.size(), prefix) == 0) materialIds.push_back(name.substr(prefix.size()));
    return materialIds;
}

void removeGroup(Ogre::ResourceManager& manager, const std::string& group,
                 const std::set<const Ogre::Resource*>& kept) {
    std::vector<Ogre::ResourcePtr> resources;
    for (const auto& [handle, resource] : manager.getResourceIterator())
        if (resource->getGroup() == group && !kept.count(resource.get())) resources.push_back(resource);
    for (const Ogre::ResourcePtr& resource : resources)
        manager.remove(resource);
}

} // namespace

bool ForwardMapping::removeNode(std::string name) {
    if (!m_layout.scene.hasSceneNode(name)) return true;

    Ogre::SceneNode& top = *m_layout.scene.getSceneNode(name);
    destroyMirrorPlanes(top); // first, for the picture in a mirror has nodes of its own here

    Resources resources;
    std::vector<Ogre::SceneNode*> nodes = subtree(top);
    for (; !nodes.empty(); nodes.pop_back()) {
        Ogre::SceneNode* const node = nodes.back();
        if (shadowListener()) shadowListener()->removePlaneById(node->getName());
        takeAway(*node);
        destroyObjects(*node, resources);
        m_layout.scene.destroySceneNode(node);
    }
    resources.removeUnused();
    return true;
}

// What is removed of an object is always the same: its node, with everything below.
#define REMOVE_BY_ID(Operation, Type)                                                                        \
    bool ForwardMapping::Operation(SmartPtr<Type> object) {                                                  \
        return object && removeNode(object->getObjectId());                                                  \
    }

REMOVE_BY_ID(removeFloorplan, MODEL::Floorplan)
REMOVE_BY_ID(removeRoom, MODEL::Room)
REMOVE_BY_ID(removeRoomStructure, MODEL::RoomStructure)
REMOVE_BY_ID(removeWall, MODEL::Wall)
REMOVE_BY_ID(removeCeiling, MODEL::Ceiling)
REMOVE_BY_ID(removeGround, MODEL::Ground)
REMOVE_BY_ID(removeBreakthrough, MODEL::Breakthrough)
REMOVE_BY_ID(removeObject, MODEL::Object)
REMOVE_BY_ID(removeExtrusionObject, MODEL::ExtrusionObject)
REMOVE_BY_ID(removeTextureArea, MODEL::TextureArea)
REMOVE_BY_ID(removeGroundArea, MODEL::GroundArea)
REMOVE_BY_ID(removeConstructionArea, MODEL::GroundArea)
REMOVE_BY_ID(removeWidget, WIDGETS::Widget)

#undef REMOVE_BY_ID

bool ForwardMapping::removePlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane) return false;
    if (shadowListener()) shadowListener()->removePlane(plane); // it may be known there without a node
    return removeNode(plane->getObjectId());
}

bool ForwardMapping::removeLight(SmartPtr<BASE::Light> light) {
    return light && removeLightByName(lightName(*light));
}

bool ForwardMapping::removeLight(std::string lightId) {
    return removeLightByName(sceneLightName(lightId));
}

bool ForwardMapping::removeLightByName(const std::string& name) {
    if (!m_layout.scene.hasLight(name)) return false;
    Ogre::Light* const light = m_layout.scene.getLight(name);
    SceneRenderingManager::getInstance()->removeLight(light);
    m_layout.scene.destroyLight(light);
    return true;
}

bool ForwardMapping::removeMaterial(SmartPtr<BASE::Geometry> geometry) {
    if (!geometry) return false;
    removeMaterials(*geometry, entitiesOf(m_layout.scene, *geometry));
    return true;
}

bool ForwardMapping::removeAllResources() {
    for (const std::string& materialId : mirrors(m_layout.scene))
        removeMirror(materialId);
    SceneRenderingManager::getInstance()->removeAllReflectionListener();
    if (shadowListener()) shadowListener()->clear();

    // Guides and grounds may stay in the scene. They keep their meshes and textures although OGRE forgets
    // them, but their materials are found again by name.
    std::set<const Ogre::Resource*> worn;
    for (const auto& [name, entity] : m_layout.scene.getMovableObjects("Entity"))
        for (const Ogre::SubEntity* const part : static_cast<Ogre::Entity*>(entity)->getSubEntities())
            worn.insert(part->getMaterial().get());
    for (const char* const group :
         {TEXTURE_GROUP, MESH_GROUP, GENERATED_MATERIAL_GROUP, EFFECT_TEXTURE_GROUP}) {
        removeGroup(Ogre::TextureManager::getSingleton(), group, {});
        removeGroup(Ogre::MeshManager::getSingleton(), group, {});
        removeGroup(Ogre::MaterialManager::getSingleton(), group, worn);
    }
    return true;
}

} // namespace Brenlix::WRAPPER

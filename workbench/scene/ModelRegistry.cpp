#include "workbench/scene/ModelRegistry.h"

#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

namespace {

template<typename T>
using CatalogSets = std::map<std::string, ModelRegistry::Set<T>>;

template<typename T>
ModelRegistry::Set<T> allOf(const CatalogSets<T>& sets, const std::string& catalogId) {
    const auto found = sets.find(catalogId);
    return found == sets.end() ? ModelRegistry::Set<T>() : found->second;
}

template<typename T>
SmartPtr<T> firstOf(const CatalogSets<T>& sets, const std::string& catalogId) {
    const auto found = sets.find(catalogId);
    return found == sets.end() ? nullptr : *found->second.begin();
}

template<typename T>
void removeFrom(CatalogSets<T>& sets, const std::string& catalogId, const SmartPtr<T>& member) {
    const auto found = sets.find(catalogId);
    if (found == sets.end()) return;
    found->second.erase(member);
    if (found->second.empty()) sets.erase(found);
}

SmartPtr<BASE::Material> firstMaterialOf(const SmartPtr<MODEL::Plane>& plane) {
    return plane && plane->getGeometry() ? plane->getGeometry()->getMaterial(0) : nullptr;
}

} // namespace

ModelRegistry::ModelRegistry() = default;
ModelRegistry::~ModelRegistry() = default;

void ModelRegistry::initialize() {
    updateMapping = WRAPPER::UpdateMapping::getInstance();
}

void ModelRegistry::clear() {
    baseObjects.clear();
    baseObjectsById.clear();
    baseObjectColorIdMap.clear();
    objectPriorities.clear();
    priorityBuckets = {};
    materials.clear();
    objectCatalogIdMap.clear();
    materialCatalogIdMap.clear();
    objectCatalogObjectSetMap.clear();
    materialCatalogObjectSetMap.clear();
}

void ModelRegistry::registerFromParser(const MODEL::ModelParser& parser) {
    for (const SmartPtr<MODEL::Object>& object : parser.getFoundObjects())
        registerObject(object);
    for (const SmartPtr<MODEL::Plane>& plane : parser.getFoundPlanes()) {
        registerPlane(plane);
        registerPlaneMaterial(plane);
    }
}

void ModelRegistry::unregisterFromParser(const MODEL::ModelParser& parser) {
    for (const SmartPtr<MODEL::Object>& object : parser.getFoundObjects())
        unregisterObject(object);
    for (const SmartPtr<MODEL::Plane>& plane : parser.getFoundPlanes()) {
        unregisterPlaneMaterial(plane);
        unregisterPlane(plane);
    }
}

bool ModelRegistry::registerBaseObject(const SmartPtr<BASE::BaseObject>& object) {
    if (!object || !baseObjects.insert(object).second) return false;
    baseObjectsById.emplace(object->getObjectId(), object);
    return true;
}

bool ModelRegistry::unregisterBaseObject(const SmartPtr<BASE::BaseObject>& object) {
    if (!baseObjects.erase(object)) return false;
    baseObjectsById.erase(object->getObjectId());
    return true;
}

bool ModelRegistry::registerObject(SmartPtr<MODEL::Object> object) {
    if (!registerBaseObject(object)) return false;
    const int priority = gatherObjectPriority(object);
    objectPriorities[object] = priority;
    leaveBuckets(object); // it may have been selected before it came here
    priorityBuckets[priority].insert(object);

    if (const std::string catalogId = object->getCatalogId(); !catalogId.empty()) {
        objectCatalogIdMap.emplace(object->getObjectId(), catalogId);
        objectCatalogObjectSetMap[catalogId].insert(object);
    }
    return true;
}

bool ModelRegistry::unregisterObject(SmartPtr<MODEL::Object> object) {
    leaveBuckets(object);
    if (!unregisterBaseObject(object)) return false;
    objectPriorities.erase(object);

    // By the id that it was registered with: a cleared object has none any more.
    if (const auto entry = objectCatalogIdMap.extract(object->getObjectId()))
        removeFrom(objectCatalogObjectSetMap, entry.mapped(), object);
    return true;
}

bool ModelRegistry::registerPlane(SmartPtr<MODEL::Plane> plane) {
    return registerBaseObject(plane);
}

bool ModelRegistry::unregisterPlane(SmartPtr<MODEL::Plane> plane) {
    return unregisterBaseObject(plane);
}

bool ModelRegistry::registerPlaneMaterial(SmartPtr<MODEL::Plane> plane) {
    return registerMaterial(firstMaterialOf(plane), plane);
}

bool ModelRegistry::unregisterPlaneMaterial(SmartPtr<MODEL::Plane> plane) {
    return unregisterMaterial(firstMaterialOf(plane), plane);
}

bool ModelRegistry::registerMaterial(const SmartPtr<BASE::Material>& material,
                                     const SmartPtr<BASE::BaseObject>& owner) {
    if (!material || !owner || !materials.insert(material).second) return false;
    if (const std::string& catalogId = material->getCatalogId(); !catalogId.empty()) {
        materialCatalogIdMap.emplace(owner->getObjectId(), catalogId);
        materialCatalogObjectSetMap[catalogId].insert(material);
    }
    return true;
}

bool ModelRegistry::unregisterMaterial(const SmartPtr<BASE::Material>& material,
                                       const SmartPtr<BASE::BaseObject>& owner) {
    if (!materials.erase(material)) return false;
    if (owner) materialCatalogIdMap.erase(owner->getObjectId());
    removeFrom(materialCatalogObjectSetMap, material->getCatalogId(), material);
    return true;
}

bool ModelRegistry::registerStaticObject(SmartPtr<BASE::BaseObject> object) {
    return object && staticObjects.insert(object).second;
}

bool ModelRegistry::unregisterStaticObject(SmartPtr<BASE::BaseObject> object) {
    return staticObjects.erase(object);
}

bool ModelRegistry::hasCatalogObject(const std::string& catalogId) const {
    return objectCatalogObjectSetMap.count(catalogId);
}

SmartPtr<MODEL::Object> ModelRegistry::getObjectCatalogObject(const std::string& catalogId) const {
    return firstOf<MODEL::Object>(objectCatalogObjectSetMap, catalogId);
}

ModelRegistry::Set<MODEL::Object> ModelRegistry::getObjectCatalogObjects(const std::string& catalogId) const {
    return allOf<MODEL::Object>(objectCatalogObjectSetMap, catalogId);
}

bool ModelRegistry::hasCatalogMaterial(const std::string& catalogId) const {
    return materialCatalogObjectSetMap.count(catalogId);
}

SmartPtr<BASE::Material> ModelRegistry::getMaterialCatalogMaterial(const std::string& catalogId) const {
    return firstOf<BASE::Material>(materialCatalogObjectSetMap, catalogId);
}

ModelRegistry::Set<BASE::Material>
ModelRegistry::getMaterialCatalogMaterials(const std::string& catalogId) const {
    return allOf<BASE::Material>(materialCatalogObjectSetMap, catalogId);
}

} // namespace Brenlix::WORKBENCH

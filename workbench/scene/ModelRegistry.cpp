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
    m_updateMapping = WRAPPER::UpdateMapping::getInstance();
}

void ModelRegistry::clear() {
    m_baseObjects.clear();
    m_baseObjectsById.clear();
    m_baseObjectColorIdMap.clear();
    m_objectPriorities.clear();
    m_priorityBuckets = {};
    m_materials.clear();
    m_objectCatalogIdMap.clear();
    m_materialCatalogIdMap.clear();
    m_objectCatalogObjectSetMap.clear();
    m_materialCatalogObjectSetMap.clear();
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
    if (!object || !m_baseObjects.insert(object).second) return false;
    m_baseObjectsById.emplace(object->getObjectId(), object);
    return true;
}

bool ModelRegistry::unregisterBaseObject(const SmartPtr<BASE::BaseObject>& object) {
    if (!m_baseObjects.erase(object)) return false;
    m_baseObjectsById.erase(object->getObjectId());
    return true;
}

bool ModelRegistry::registerObject(SmartPtr<MODEL::Object> object) {
    if (!registerBaseObject(object)) return false;
    const int priority = gatherObjectPriority(object);
    m_objectPriorities[object] = priority;
    leaveBuckets(object); // it may have been selected before it came here
    m_priorityBuckets[priority].insert(object);

    if (const std::string catalogId = object->getCatalogId(); !catalogId.empty()) {
        m_objectCatalogIdMap.emplace(object->getObjectId(), catalogId);
        m_objectCatalogObjectSetMap[catalogId].insert(object);
    }
    return true;
}

bool ModelRegistry::unregisterObject(SmartPtr<MODEL::Object> object) {
    leaveBuckets(object);
    if (!unregisterBaseObject(object)) return false;
    m_objectPriorities.erase(object);

    // By the id that it was registered with: a cleared object has none any more.
    if (const auto entry = m_objectCatalogIdMap.extract(object->getObjectId()))
        removeFrom(m_objectCatalogObjectSetMap, entry.mapped(), object);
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
    if (!material || !owner || !m_materials.insert(material).second) return false;
    if (const std::string& catalogId = material->getCatalogId(); !catalogId.empty()) {
        m_materialCatalogIdMap.emplace(owner->getObjectId(), catalogId);
        m_materialCatalogObjectSetMap[catalogId].insert(material);
    }
    return true;
}

bool ModelRegistry::unregisterMaterial(const SmartPtr<BASE::Material>& material,
                                       const SmartPtr<BASE::BaseObject>& owner) {
    if (!m_materials.erase(material)) return false;
    if (owner) m_materialCatalogIdMap.erase(owner->getObjectId());
    removeFrom(m_materialCatalogObjectSetMap, material->getCatalogId(), material);
    return true;
}

bool ModelRegistry::registerStaticObject(SmartPtr<BASE::BaseObject> object) {
    return object && m_staticObjects.insert(object).second;
}

bool ModelRegistry::unregisterStaticObject(SmartPtr<BASE::BaseObject> object) {
    return m_staticObjects.erase(object);
}

bool ModelRegistry::hasCatalogObject(const std::string& catalogId) const {
    return m_objectCatalogObjectSetMap.count(catalogId);
}

SmartPtr<MODEL::Object> ModelRegistry::getObjectCatalogObject(const std::string& catalogId) const {
    return firstOf<MODEL::Object>(m_objectCatalogObjectSetMap, catalogId);
}

ModelRegistry::Set<MODEL::Object> ModelRegistry::getObjectCatalogObjects(const std::string& catalogId) const {
    return allOf<MODEL::Object>(m_objectCatalogObjectSetMap, catalogId);
}

bool ModelRegistry::hasCatalogMaterial(const std::string& catalogId) const {
    return m_materialCatalogObjectSetMap.count(catalogId);
}

SmartPtr<BASE::Material> ModelRegistry::getMaterialCatalogMaterial(const std::string& catalogId) const {
    return firstOf<BASE::Material>(m_materialCatalogObjectSetMap, catalogId);
}

ModelRegistry::Set<BASE::Material>
ModelRegistry::getMaterialCatalogMaterials(const std::string& catalogId) const {
    return allOf<BASE::Material>(m_materialCatalogObjectSetMap, catalogId);
}

} // namespace Brenlix::WORKBENCH

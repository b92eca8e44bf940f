#include "workbench/scene/ModelRegistry.h"

#include "model/Object.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/ModelMetaData.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <algorithm>

namespace Brenlix::WORKBENCH {

namespace {

// Both give steps of priority: a greater number is drawn as a box sooner.

int stepsForTriangles(unsigned int triangles) {
    constexpr unsigned int FEW = 4000, MANY = 10000;
    return triangles <= FEW ? -1 : triangles <= MANY ? 0 : 1;
}

int stepsForSize(std::array<double, 3> millimetres) {
    constexpr double LARGE_VOLUME = 2e9, SMALL_VOLUME = 5e8; // in cubic millimetres
    constexpr double LARGE_FACE = 1e6, SMALL_FACE = 3e5;     // in square millimetres
    std::sort(millimetres.begin(), millimetres.end());
    const double largestFace = millimetres[1] * millimetres[2];
    const double volume = largestFace * millimetres[0];
    if (volume >= LARGE_VOLUME || largestFace >= LARGE_FACE) return -1;
    return volume < SMALL_VOLUME || largestFace < SMALL_FACE ? 1 : 0;
}

ModelRegistry::Set<MODEL::Object> groupOf(const SmartPtr<MODEL::Object>& object) {
    ModelRegistry::Set<MODEL::Object> group{object};
    BASE::BaseObject* const parent = object->getParent();
    if (!parent || !parent->isExactlyClass(MODEL::Object::getRTTIst())) return group;
    auto* const furniture = static_cast<MODEL::Object*>(parent);
    group.insert(furniture);
    group.insert(furniture->getObjects().begin(), furniture->getObjects().end());
    return group;
}

} // namespace

int ModelRegistry::gatherObjectPriority(const SmartPtr<MODEL::Object>& object) {
    if (!object) return -1;
    const QString catalogId = QString::fromStdString(object->getCatalogId());
    const ROZOZODOZERI::ModelMetaData* const metaData =
        catalogId.isEmpty() ? nullptr : ROZOZODOZERI::ModelHandler().getModelMetaData(catalogId);

    int priority = metaData ? metaData->getPriority() : 0;
    if (priority < 0) return HIGHEST_PRIORITY;

    std::array<double, 3> size{};
    if (metaData) {
        const auto dimension = metaData->getModelDimension();
        size = {double(dimension.width), double(dimension.height), double(dimension.depth)};
    }
    const SmartPtr<BASE::Geometry> geometry = object->getGeometry();
    priority += stepsForSize(size) + stepsForTriangles(geometry ? geometry->getNumAllTriangles() : 0);
    return std::clamp(priority, HIGHEST_PRIORITY, LOWEST_PRIORITY);
}

bool ModelRegistry::setObjectPriority(SmartPtr<MODEL::Object> object, int priority, int threshold,
                                      E_Lod lod) {
    if (!object || priority < HIGHEST_PRIORITY || priority > LOWEST_PRIORITY) return false;
    if (m_priorityBuckets[priority].count(object)) return false;
    leaveBuckets(object);
    m_priorityBuckets[priority].insert(object);
    showLevel(object, priority > threshold ? lod + 1 : lod);
    return true;
}

bool ModelRegistry::setObjectGroupPriority(SmartPtr<MODEL::Object> object, int priority, int threshold,
                                           E_Lod lod) {
    if (!object) return false;
    for (const SmartPtr<MODEL::Object>& member : groupOf(object))
        setObjectPriority(member, priority, threshold, lod);
    return true;
}

void ModelRegistry::restoreObjectPriority(SmartPtr<MODEL::Object> object, int threshold, E_Lod lod) {
    const auto natural = m_objectPriorities.find(object);
    if (natural != m_objectPriorities.end()) setObjectPriority(object, natural->second, threshold, lod);
}

void ModelRegistry::restoreObjectGroupPriority(SmartPtr<MODEL::Object> object, int threshold, E_Lod lod) {
    if (!object) return;
    for (const SmartPtr<MODEL::Object>& member : groupOf(object))
        restoreObjectPriority(member, threshold, lod);
}

void ModelRegistry::restoreAllObjectPriorities(int threshold, E_Lod lod) {
    if (lod < LOD_MIN_CUBE) showLevel(threshold + 1, LOWEST_PRIORITY, lod + 1);
}

void ModelRegistry::forceAllObjectsPriority(int) {
    showLevel(HIGHEST_PRIORITY + 1, LOWEST_PRIORITY, FULL);
}

void ModelRegistry::updateObjectPriorityAndLod(int threshold, E_Lod lod, bool improve) {
    if (improve)
        showLevel(HIGHEST_PRIORITY + 1, threshold, lod);
    else
        showLevel(threshold + 1, LOWEST_PRIORITY, lod + 1);
}

void ModelRegistry::leaveBuckets(const SmartPtr<MODEL::Object>& object) {
    for (Set<MODEL::Object>& bucket : m_priorityBuckets)
        bucket.erase(object);
}

void ModelRegistry::showLevel(const SmartPtr<MODEL::Object>& object, int level) {
    // At a level for which it has no geometry, the object would vanish.
    const E_Lod shown = level > FULL && object->getLodGeometry(LOD_MIN_CUBE) ? LOD_MIN_CUBE : FULL;
    if (object->getLod() == shown) return;
    object->setLod(shown);
    if (m_updateMapping) m_updateMapping->updateLevelOfDetail(object);
}

void ModelRegistry::showLevel(int firstPriority, int lastPriority, int level) {
    const int last = std::min(lastPriority, LOWEST_PRIORITY);
    for (int priority = std::max(firstPriority, HIGHEST_PRIORITY); priority <= last; ++priority)
        for (const SmartPtr<MODEL::Object>& object : m_priorityBuckets[priority])
            showLevel(object, level);
}

} // namespace Brenlix::WORKBENCH

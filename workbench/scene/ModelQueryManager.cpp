#include "workbench/scene/ModelQueryManager.h"

#include "model/Object.h"
#include "model/Plane.h"

namespace Brenlix::WORKBENCH {

namespace {

BASE::BaseObjectPtr lookUp(const std::string& id) {
    return BASE::BaseRegistry::getInstance()->getObject(id);
}

const BASE::BaseObject* parentOf(const BASE::BaseObject* child) {
    if (const auto* const plane = dynamic_cast<const MODEL::Plane*>(child)) return plane->getParent();
    const auto* const object = dynamic_cast<const MODEL::Object*>(child);
    return object ? object->getParent() : nullptr;
}

} // namespace

bool ModelQueryManager::performQuery(unsigned int x, unsigned int y, bool exactTriangles,
                                     const Objects& ignored) {
    return searchObject(x, y, nullptr, exactTriangles, ignored);
}

bool ModelQueryManager::performQueryFilterID(unsigned int x, unsigned int y, bool exactTriangles,
                                             const std::vector<std::string>& ignoredIds) {
    Objects ignored;
    for (const std::string& id : ignoredIds)
        if (const BASE::BaseObjectPtr object = lookUp(id)) ignored.push_back(object);
    return performQuery(x, y, exactTriangles, ignored);
}

bool ModelQueryManager::searchObject(unsigned int x, unsigned int y, const BASE::ClassRecord* wantedClass,
                                     bool exactTriangles, const Objects& ignored) {
    m_result = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(x, y, ignored,
                                                                                 exactTriangles, wantedClass);
    return m_result.hit;
}

std::string ModelQueryManager::getResultObjectName() const {
    const BASE::BaseObjectPtr object = lookUp(m_result.objectId);
    return object ? object->getName() : std::string();
}

std::string ModelQueryManager::getResultObjectParentName() const {
    const BASE::BaseObject* const parent = parentOf(lookUp(m_result.objectId).get());
    return parent ? parent->getName() : getResultObjectName();
}

} // namespace Brenlix::WORKBENCH

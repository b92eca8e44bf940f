#include "toolbox/DeleteBreakthroughHelper.h"

#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/Toolboxhelpers.h"

namespace Brenlix::TOOLBOX {

DeleteBreakthroughHelper::DeleteBreakthroughHelper(SmartPtr<MODEL::Object> object)
    : BreakthroughHelper(object) {
    if (m_breakthroughObject) m_breakthroughsToDelete = m_breakthroughObject->getBreakthroughs();
    m_valid = m_valid && !m_breakthroughsToDelete.empty();
}

DeleteBreakthroughHelper::DeleteBreakthroughHelper(std::string objectId)
    : DeleteBreakthroughHelper(findObject(objectId)) {}

bool DeleteBreakthroughHelper::validate(SmartPtr<MODEL::Ground> ground) {
    m_ground = ground;
    m_remainingBreakthroughs.clear();
    if (!m_valid) return true;
    for (const SmartPtr<MODEL::Breakthrough>& opening : openingsOfWall())
        if (!m_breakthroughObject->inList(opening)) m_remainingBreakthroughs.push_back(opening);
    return true;
}

bool DeleteBreakthroughHelper::calculate() {
    if (!m_valid) return false;
    m_valid =
        createNewGeoms(m_remainingBreakthroughs) &&
        Toolboxhelpers::getInstance()->resetObjectTranslation(m_breakthroughObject, true, m_translation);
    if (m_valid) return true;
    for (const SmartPtr<MODEL::Breakthrough>& opening : m_breakthroughsToDelete)
        BreakthroughCollisionHandler::getInstance()->addBreakthrough(opening, m_ground);
    return false;
}

bool DeleteBreakthroughHelper::processMaterials() {
    copyFaceMaterials();
    return true;
}

} // namespace Brenlix::TOOLBOX

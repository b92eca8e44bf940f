#include "globals/errorcodes/PECModifier.h"

#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

namespace Brenlix {

PECModifier::PECModifier() : m_manager(ConfigManager::getInstance()->getRuntimeStateManager()) {}

void PECModifier::pop() {
    if (!m_manager->restoreLastPEC()) logError("Could not pop PEC.");
}

void PECModifier::popOnly(E_PotentialErrorCode code) {
    if (m_manager->getCurrentPEC() == code) return pop();
    logError("Could not pop PEC becaus current PEC not equal given PEC.");
}

} // namespace Brenlix

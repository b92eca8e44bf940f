#include "globals/logging/logging.h"

#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"

namespace Brenlix {

void logDebug(const std::string& message) {
    if (Log* log = LogManager::getInstance()->getActiveLog()) log->logDebugMessage(message, "", 0);
}

void logStatus(const std::string& message) {
    if (Log* log = LogManager::getInstance()->getActiveLog()) log->logStatusMessage(message, "", 0);
}

void logWarning(const std::string& message) {
    if (Log* log = LogManager::getInstance()->getActiveLog()) log->logWarningMessage(message, "", 0);
}

void logError(const std::string& message) {
    if (Log* log = LogManager::getInstance()->getActiveLog()) log->logErrorMessage(message, "", 0);
}

} // namespace Brenlix

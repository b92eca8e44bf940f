#include "globals/LogManager.h"

namespace Brenlix {

LogManager* LogManager::getInstance() {
    static LogManager instance;
    return &instance;
}

Log* LogManager::getActiveLog() const {
    return nullptr;
}

} // namespace Brenlix

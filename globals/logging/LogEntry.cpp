#include "globals/logging/LogEntry.h"

#include "globals/settings/ConfigManager.h"

namespace Brenlix {

LogEntry::LogEntry(E_LogLevel level, std::string message)
    : m_message(std::move(message)), m_timeStamp(ConfigManager::getInstance()->getCurrentServerTime()),
      m_level(level) {}

} // namespace Brenlix

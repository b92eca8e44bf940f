#include "globals/Log.h"

namespace Brenlix {

void Log::logDebugMessage(const std::string&, const std::string&, unsigned int) {}
void Log::logStatusMessage(const std::string&, const std::string&, unsigned int) {}
void Log::logWarningMessage(const std::string&, const std::string&, unsigned int) {}
void Log::logErrorMessage(const std::string&, const std::string&, unsigned int) {}
Log::~Log() = default;

} // namespace Brenlix

#include "wrapper/mapping/UpdateMapping.h"

#include "globals/logging/logging.h"

namespace Brenlix::WRAPPER {

UpdateMapping* UpdateMapping::getInstance() {
    static UpdateMapping* const instance = new UpdateMapping;
    return instance;
}

UpdateMapping::UpdateMapping() = default;
UpdateMapping::~UpdateMapping() = default;

bool UpdateMapping::fail(const std::string& message) {
    logError(message);
    return false;
}

bool UpdateMapping::mapAgain(const std::string& kind, bool isRemoved, const std::function<bool()>& map) {
    if (!isRemoved) return fail("The " + kind + " could not be removed.");
    return map() || fail("The " + kind + " could not be readded.");
}

} // namespace Brenlix::WRAPPER

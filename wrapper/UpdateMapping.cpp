#include "wrapper/UpdateMapping.h"

namespace Brenlix::WRAPPER {

UpdateMapping* UpdateMapping::getInstance() {
    static UpdateMapping* const instance = new UpdateMapping;
    return instance;
}

UpdateMapping::UpdateMapping() = default;
UpdateMapping::~UpdateMapping() = default;

} // namespace Brenlix::WRAPPER

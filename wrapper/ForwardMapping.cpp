#include "wrapper/ForwardMapping.h"

namespace Brenlix::WRAPPER {

ForwardMapping* ForwardMapping::getInstance() {
    static ForwardMapping* const instance = new ForwardMapping;
    return instance;
}

} // namespace Brenlix::WRAPPER

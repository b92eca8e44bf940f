#include "wrapper/picking/BackwardMapping.h"

namespace Brenlix::WRAPPER {

BackwardMapping* BackwardMapping::getInstance() {
    static BackwardMapping* const instance = new BackwardMapping;
    return instance;
}

} // namespace Brenlix::WRAPPER

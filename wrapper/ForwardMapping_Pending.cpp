#include "base/Light.h"
#include "wrapper/ForwardMapping.h"

// Weak bodies of what isn't built yet: see MaterialGenerator_Pending.cpp.
#define PENDING __attribute__((weak))

namespace Brenlix::WRAPPER {

PENDING bool ForwardMapping::mapAndAddLight(SmartPtr<BASE::Light>) {
    return {};
}

} // namespace Brenlix::WRAPPER

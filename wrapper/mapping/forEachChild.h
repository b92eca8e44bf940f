#pragma once

#include "globals/SmartPtr.h"
#include "globals/logging/logging.h"

#include <vector>

namespace Brenlix::WRAPPER {

/// Gives every child to the operation and logs the warning for each that fails; false when any did. Walks a
/// copy of the list, since an operation may change the building.
template<typename T, typename Operation>
bool forEachChild(const std::vector<SmartPtr<T>> children, const char* warning, Operation operation) {
    bool complete = true;
    for (const SmartPtr<T>& child : children)
        if (!operation(child)) {
            logWarning(warning);
            complete = false;
        }
    return complete;
}

} // namespace Brenlix::WRAPPER

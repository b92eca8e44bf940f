#pragma once

#include "base/registry/BaseRegistry.h"

#include <string>

namespace Brenlix::MANIPULATION {

/// The registered object with that id; null when there is none, or when it is of another class.
template<typename Class>
SmartPtr<Class> lookUp(const std::string& id) {
    return dynamic_cast<Class*>(BASE::BaseRegistry::getInstance()->getObject(id).get());
}

} // namespace Brenlix::MANIPULATION

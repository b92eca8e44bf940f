#pragma once

#include "base/registry/BaseObject.h"

#include <utility>

namespace Brenlix {

/// What has happened to an object of the model, and so what the scene has to do about it.
enum E_UpdateOperationType : int {
    E_UOT_NONE = 0, ///< nothing that the scene shows
    E_UOT_UPDATE = 1,
    E_UOT_REBUILD = 2,
    E_UOT_ADD = 3,
    E_UOT_REMOVE = 4
};

using T_AffectedObj = std::pair<SmartPtr<BASE::BaseObject>, E_UpdateOperationType>;

} // namespace Brenlix

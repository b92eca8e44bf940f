#pragma once

namespace Brenlix::PROJECTMANAGER {

constexpr const char* NO_ID = "0"; ///< of a project that the server doesn't know yet

} // namespace Brenlix::PROJECTMANAGER

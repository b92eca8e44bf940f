#pragma once

/// The attributes that tell whether an object is selected, so that it keeps its glow when it is mapped again.
namespace Brenlix::WRAPPER {

constexpr const char* OBJECT_STATE = "Object_State"; ///< their group
constexpr const char* IS_SELECTED = "Selected";      ///< 1, or 0 once it no longer is

} // namespace Brenlix::WRAPPER

#pragma once

#include "base/materials/Color.h"

/// The colours that several widgets share.
namespace Brenlix::WIDGETS::COLORS {

inline const BASE::Color WHITE(1.0f, 1.0f, 1.0f, 1.0f);
inline const BASE::Color BLACK(0.0f, 0.0f, 0.0f, 1.0f);
inline const BASE::Color TRANSPARENT(0.0f, 0.0f, 0.0f, 0.0f);
inline const BASE::Color GREY(0.25f, 0.25f, 0.25f, 1.0f);
inline const BASE::Color SELECTED(0.0f, 0.61961f, 0.8902f, 1.0f);
inline const BASE::Color INVALID(0.7451f, 0.0784f, 0.1294f, 1.0f);

} // namespace Brenlix::WIDGETS::COLORS

#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"

#include <ostream>

// How a failed expectation shows vectors.
namespace Brenlix::BASE {

inline void PrintTo(const Vector2& vector, std::ostream* out) {
    *out << '(' << vector.x() << ", " << vector.y() << ')';
}
inline void PrintTo(const Vector3& vector, std::ostream* out) {
    *out << '(' << vector.x() << ", " << vector.y() << ", " << vector.z() << ')';
}

} // namespace Brenlix::BASE

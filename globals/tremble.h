#pragma once

#include <QPoint>
#include <algorithm>
#include <cstdlib>

namespace Brenlix {

/// True for a way that a hand makes while it clicks.
inline bool isTremble(const QPoint& way) {
    constexpr int TREMBLE = 3; // pixels, each way
    return std::max(std::abs(way.x()), std::abs(way.y())) <= TREMBLE;
}

} // namespace Brenlix

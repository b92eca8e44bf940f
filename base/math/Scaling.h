#pragma once

#include "base/math/PlacementOperations.h"
#include "base/math/Vector3.h"

namespace Brenlix::BASE {

/// How much an object is stretched along each axis.
///
/// No factor is closer to 0 than 1e-8, so that a scaling can always be undone. Only writing through
/// `operator[]` can break this; the next change, or a copy, repairs it.
class Scaling : public PlacementOperations<Scaling> {
public:
    static constexpr double SMALLEST_FACTOR = 1e-8;

    Scaling() : PlacementOperations(1, 1, 1) {}
    Scaling(const double& x, const double& y, const double& z) : PlacementOperations(x, y, z) { validate(); }
    Scaling(const Scaling& other) : PlacementOperations(other) { validate(); }
    Scaling& operator=(const Scaling& other) {
        PlacementOperations::operator=(other);
        validate();
        return *this;
    }

    const double& xScale() const { return m_values[0]; }
    const double& yScale() const { return m_values[1]; }
    const double& zScale() const { return m_values[2]; }
    void setXScale(const double& x) { set(x, yScale(), zScale()); }
    void setYScale(const double& y) { set(xScale(), y, zScale()); }
    void setZScale(const double& z) { set(xScale(), yScale(), z); }

    using PlacementOperations::operator*;
    Vector3 operator*(const Vector3& vector) const {
        return Vector3(static_cast<float>(vector.x() * xScale()), static_cast<float>(vector.y() * yScale()),
                       static_cast<float>(vector.z() * zScale()));
    }

    /// Moves factors that are too close to 0 away from it, keeping their sign.
    void validate() {
        for (double& factor : m_values)
            if (std::abs(factor) < SMALLEST_FACTOR) factor = factor < 0 ? -SMALLEST_FACTOR : SMALLEST_FACTOR;
    }
};

} // namespace Brenlix::BASE

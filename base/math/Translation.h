#pragma once

#include "base/math/PlacementOperations.h"
#include "base/math/Vector3.h"

namespace Brenlix::BASE {

/// How far an object is moved along each axis.
class Translation : public PlacementOperations<Translation> {
public:
    Translation() : Translation(0, 0, 0) {}
    Translation(const double& x, const double& y, const double& z) : PlacementOperations(x, y, z) {}
    Translation(const Vector3& offset) : Translation(offset.x(), offset.y(), offset.z()) {}

    const double& xTrans() const { return m_values[0]; }
    const double& yTrans() const { return m_values[1]; }
    const double& zTrans() const { return m_values[2]; }
    void setX(const double& x) { m_values[0] = x; }
    void setY(const double& y) { m_values[1] = y; }
    void setZ(const double& z) { m_values[2] = z; }

    Vector3 toVector3() const {
        return Vector3(static_cast<float>(xTrans()), static_cast<float>(yTrans()),
                       static_cast<float>(zTrans()));
    }
};

} // namespace Brenlix::BASE

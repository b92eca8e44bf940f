#pragma once

#include "base/math/BoundingBoxCorners.h"
#include "base/math/Vector3.h"

namespace Brenlix::BASE {

/// The corners of a `BoundingBox3`. 1 to 4 go round one face; 5 to 8 lie opposite to them, in the same
/// order. The names are those of a wall's box, and the ones that project files use.
enum E_BoundingBox3VertexType : int {
    E_BB3_BOTTOM_LOWER_LEFT = 1,
    E_BB3_BOTTOM_LOWER_RIGHT = 2,
    E_BB3_TOP_LOWER_RIGHT = 3,
    E_BB3_TOP_LOWER_LEFT = 4,
    E_BB3_BOTTOM_UPPER_LEFT = 5,
    E_BB3_BOTTOM_UPPER_RIGHT = 6,
    E_BB3_TOP_UPPER_RIGHT = 7,
    E_BB3_TOP_UPPER_LEFT = 8
};

/// A box in space: eight free corners, or axis-aligned when it was built from two opposite ones.
class BoundingBox3 : public BoundingBoxCorners<Vector3, E_BoundingBox3VertexType, 8, E_BB3_TOP_UPPER_RIGHT> {
public:
    BoundingBox3(const Vector3& vertex1, const Vector3& vertex2, const Vector3& vertex3,
                 const Vector3& vertex4, const Vector3& vertex5, const Vector3& vertex6,
                 const Vector3& vertex7, const Vector3& vertex8)
        : BoundingBoxCorners(false, vertex1, vertex2, vertex3, vertex4, vertex5, vertex6, vertex7, vertex8) {}
    /// Takes the two corners as they come, even when `minimum` is not the smaller one.
    BoundingBox3(const Vector3& minimum, const Vector3& maximum)
        : BoundingBox3(
              minimum, Vector3(minimum.x(), minimum.y(), maximum.z()),
              Vector3(maximum.x(), minimum.y(), maximum.z()), Vector3(maximum.x(), minimum.y(), minimum.z()),
              Vector3(minimum.x(), maximum.y(), minimum.z()), Vector3(minimum.x(), maximum.y(), maximum.z()),
              maximum, Vector3(maximum.x(), maximum.y(), minimum.z())) {
        m_axisAligned = true;
    }

    void setAABoundings(const Vector3& minimum, const Vector3& maximum) {
        *this = BoundingBox3(minimum, maximum);
    }
};

} // namespace Brenlix::BASE

#pragma once

#include "base/math/BoundingBoxCorners.h"
#include "base/math/Vector2.h"

namespace Brenlix::BASE {

/// The corners of a `BoundingBox2`, counter-clockwise from the minimum.
enum E_BoundingBox2VertexType : int {
    E_BB2_LOWER_LEFT = 1,
    E_BB2_LOWER_RIGHT = 2,
    E_BB2_UPPER_RIGHT = 3,
    E_BB2_UPPER_LEFT = 4
};

/// A quadrilateral in the plane, such as the outline of a wall; an upright rectangle when it was built
/// from two opposite corners.
class BoundingBox2 : public BoundingBoxCorners<Vector2, E_BoundingBox2VertexType, 4, E_BB2_UPPER_RIGHT> {
public:
    BoundingBox2() : BoundingBoxCorners(false) {}
    BoundingBox2(const Vector2& vertex1, const Vector2& vertex2, const Vector2& vertex3,
                 const Vector2& vertex4)
        : BoundingBoxCorners(false, vertex1, vertex2, vertex3, vertex4) {}
    /// Takes the two corners as they come, even when `minimum` is not the smaller one.
    BoundingBox2(const Vector2& minimum, const Vector2& maximum)
        : BoundingBoxCorners(true, minimum, Vector2(maximum.x(), minimum.y()), maximum,
                             Vector2(minimum.x(), maximum.y())) {}

    void setAABoundings(const Vector2& minimum, const Vector2& maximum) {
        *this = BoundingBox2(minimum, maximum);
    }
};

} // namespace Brenlix::BASE

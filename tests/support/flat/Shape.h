#pragma once

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"

#include <vector>

namespace Brenlix::TESTS {

/// A piece of furniture, put together from boxes and turned parts. Lengths are in centimetres.
class Shape {
public:
    /// What is added from now on is made of a copy of this material. Comes first.
    Shape& of(const SmartPtr<BASE::Material>& material);

    Shape& box(const BASE::Vector3& min, const BASE::Vector3& max);
    /// Four square posts inside the corners of the box.
    Shape& legs(const BASE::Vector3& min, const BASE::Vector3& max, float thickness);
    /// Four bars inside the edges of the box as it is seen along z; without a sill, three.
    Shape& frame(const BASE::Vector3& min, const BASE::Vector3& max, float thickness, bool hasSill);
    /// Turned about the upright through `foot`. The profile gives radius and height, from below.
    Shape& turned(const BASE::Vector3& foot, const std::vector<BASE::Vector2>& profile);
    Shape& ball(const BASE::Vector3& centre, float radius);

    /// The part of the first material, with those of the others as its children.
    SmartPtr<BASE::Geometry> geometry() const { return m_whole; }

private:
    void addVertex(const BASE::Vector3& point, const BASE::Vector3& normal, const BASE::Vector2& onSurface);
    void addQuad(); ///< of the last four vertices, which run counter-clockwise

    SmartPtr<BASE::Geometry> m_whole;
    SmartPtr<BASE::Geometry> m_part;
};

} // namespace Brenlix::TESTS

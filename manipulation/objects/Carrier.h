#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"

#include <optional>
#include <vector>

namespace Brenlix::BASE {
class BaseObject;
}
namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

/// A piece of furniture at which one points with another thing. Only its level places carry that.
///
/// Points are in the world, in centimetres.
class Carrier {
public:
    using Objects = std::vector<SmartPtr<BASE::BaseObject>>;

    /// `size` is the thing's, which stands like the carrier; rays pass through what is ignored.
    Carrier(MODEL::Object& carrier, const BASE::Vector3& size, Objects ignored);

    /// The free place that is nearest to the point and holds the thing: on the shelf or seat at which one
    /// points, or else on top. None where it would cut into something, or fall down.
    std::optional<BASE::Vector3> placeFor(const BASE::Vector3& point) const;
    bool isTable() const; ///< with room for knees below it, unlike a cupboard

private:
    /// One of the two level directions of its box.
    struct Side {
        BASE::Vector3 direction; ///< of length 1
        float half;              ///< the distance from its middle to its end
    };

    std::optional<BASE::Vector3> placeBelow(float height, const BASE::Vector3& point) const;
    std::optional<float> heightAt(const BASE::Vector3& place, float from) const;
    bool hasHeadroom(const BASE::Vector3& point) const;

    MODEL::Object& m_carrier;
    BASE::Vector3 m_size;
    Objects m_ignored;
    BASE::Vector3 m_middle;
    float m_top;
    Side m_width, m_depth;
};

} // namespace Brenlix::MANIPULATION

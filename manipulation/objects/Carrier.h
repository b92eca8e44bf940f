#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"

#include <array>
#include <optional>
#include <vector>

namespace Brenlix::BASE {
class BaseObject;
}
namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

/// A piece of furniture at which one points with another thing. Only its level places carry that: what would
/// stick to an upright face stands on top of the piece or in front of it.
///
/// Points are in the world, in centimetres.
class Carrier {
public:
    using Objects = std::vector<SmartPtr<BASE::BaseObject>>;

    /// `size` is the thing's, which stands like the carrier; rays pass through what is ignored.
    Carrier(MODEL::Object& carrier, const BASE::Vector3& size, Objects ignored);

    /// Whether it is level around that point of its surface, with room for the thing above.
    bool isLevelAt(const BASE::Vector3& point) const;
    bool holdsMostOfIt() const; ///< or it would fall down
    /// Whether the thing would rest there on more than that point, without cutting into a backrest.
    bool supportsItAt(const BASE::Vector3& point) const;
    /// The free place on top that is nearest to the point, and holds the thing; none where it would cut into
    /// something, or fall down.
    std::optional<BASE::Vector3> placeOnTop(const BASE::Vector3& point) const;
    /// The point, moved out of the two sides that the eye sees, the nearer one first, so far that the thing
    /// stands clear of the piece.
    std::array<BASE::Vector3, 2> placesInFront(const BASE::Vector3& point, const BASE::Vector3& eye) const;
    static constexpr float KNEE_ROOM = 55;
    /// Whether knees fit below it above that floor, unlike into a cupboard.
    bool hasKneeRoom(float floor) const;
    /// From a point above or below it to its edge, in that level direction of length 1.
    float wayOut(const BASE::Vector3& point, const BASE::Vector3& direction) const;

private:
    /// One of the two level directions of its box.
    struct Side {
        BASE::Vector3 direction; ///< of length 1
        float half;              ///< the distance from its middle to its end
    };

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

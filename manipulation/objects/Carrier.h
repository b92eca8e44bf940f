#pragma once

#include "manipulation/objects/PieceBox.h"

#include <optional>
#include <vector>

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

private:
    std::optional<BASE::Vector3> placeBelow(float height, const BASE::Vector3& point) const;
    std::optional<float> heightAt(const BASE::Vector3& place, float from) const;
    bool hasHeadroom(const BASE::Vector3& point) const;

    MODEL::Object& m_carrier;
    const BASE::Vector3 m_size;
    const Objects m_ignored;
    const BASE::Matrix4x4 m_frame; ///< of the carrier
    const PieceBox m_box;          ///< there
};

bool isTable(MODEL::Object& piece); ///< with room for knees below it, unlike a cupboard

} // namespace Brenlix::MANIPULATION

#pragma once

#include "globals/SmartObject.h"

namespace Brenlix::BASE {

/// What `BoundingBox2` and `BoundingBox3` have in common: V is the vector class, Corner the enumeration
/// that names the COUNT corners from 1 on, and MAXIMUM the corner opposite to the first.
///
/// An axis-aligned box stays one while only its first corner (the minimum) or the opposite one (the
/// maximum) is replaced; the other corners don't follow.
template<typename V, typename Corner, unsigned COUNT, unsigned MAXIMUM>
class BoundingBoxCorners : public SmartObject {
public:
    /// A copy; the zero vector for what is no corner.
    V getVertex(Corner corner) const { return isCorner(corner) ? m_corners[corner - 1] : V(); }
    void setVertex(const V& vertex, Corner corner) {
        if (!isCorner(corner)) return;
        m_corners[corner - 1] = vertex;
        if (corner != 1 && corner != MAXIMUM) m_axisAligned = false;
    }

    /// Both are meaningful only while the box is axis-aligned.
    const V& getMinimum() const { return m_corners[0]; }
    const V& getMaximum() const { return m_corners[MAXIMUM - 1]; }

    bool isAxisAligned() const { return m_axisAligned; }

protected:
    template<typename... Corners>
    explicit BoundingBoxCorners(bool axisAligned, const Corners&... corners)
        : m_corners{corners...}, m_axisAligned(axisAligned) {}

    V m_corners[COUNT];
    bool m_axisAligned;

private:
    static bool isCorner(unsigned corner) { return corner >= 1 && corner <= COUNT; }
};

} // namespace Brenlix::BASE

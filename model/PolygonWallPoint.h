#pragma once

#include "model/Children.h"
#include "model/PolygonPoint.h"

namespace Brenlix::MODEL {

class WallPoint;

/// A point of an outline at an offset from a corner of the floor plan.
class PolygonWallPoint : public PolygonPoint {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(WallPoint, WallPoint)

public:
    PolygonWallPoint();
    ~PolygonWallPoint() override;

    BASE::Vector2 getOffset() const { return m_offset; }
    void setOffset(BASE::Vector2 offset) { m_offset = offset; }

    BASE::Vector2 getPosition() const override; ///< the offset alone when there is no corner
    void clear() override;

private:
    BASE::Vector2 m_offset;
};

} // namespace Brenlix::MODEL

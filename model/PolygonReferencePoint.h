#pragma once

#include "model/Children.h"
#include "model/PolygonPoint.h"

namespace Brenlix::MODEL {

/// A point of an outline at an offset from another one.
class PolygonReferencePoint : public PolygonPoint {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(PolygonPoint, PolygonPoint)

public:
    PolygonReferencePoint();

    BASE::Vector2 getOffset() const { return m_offset; }
    void setOffset(BASE::Vector2 offset) { m_offset = offset; }

    BASE::Vector2 getPosition() const override; ///< the offset alone when there is no other point
    void clear() override;

private:
    BASE::Vector2 m_offset;
};

} // namespace Brenlix::MODEL

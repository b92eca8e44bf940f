#pragma once

#include "model/PolygonPoint.h"

namespace Brenlix::MODEL {

/// A point of an outline that is given by itself.
class PolygonFreePoint : public PolygonPoint {
    BRENLIX_OBJECT
public:
    PolygonFreePoint();

    BASE::Vector2 getPoint() const { return m_point; }
    void setPoint(BASE::Vector2 point) { m_point = point; }

    BASE::Vector2 getPosition() const override { return m_point; }
    void clear() override { m_point = {}; }

private:
    BASE::Vector2 m_point;
};

} // namespace Brenlix::MODEL

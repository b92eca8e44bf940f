#pragma once

#include "base/registry/BaseObject.h"
#include "model/Children.h"

namespace Brenlix::MODEL {

class PolygonPoint;

/// An outline: its points in order.
class Polygon : public BASE::BaseObject {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(PolygonPoint, PolygonPoint, PolygonPoints)

public:
    Polygon();
    ~Polygon() override;

    std::vector<SmartPtr<PolygonPoint>>& getPolygonPoints() { return m_PolygonPoints; }

    virtual void clear();
};

} // namespace Brenlix::MODEL

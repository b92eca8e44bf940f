#pragma once

#include "base/math/Vector2.h"
#include "base/registry/BaseObject.h"

namespace Brenlix::MODEL {

/// A point of an outline: free, relative to another point, or tied to a corner of the floor plan.
class PolygonPoint : public BASE::BaseObject {
    BRENLIX_OBJECT
public:
    virtual BASE::Vector2 getPosition() const = 0;
    virtual void clear() {}

protected:
    PolygonPoint();
};

} // namespace Brenlix::MODEL

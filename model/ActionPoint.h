#pragma once

#include "base/math/Vector3.h"
#include "base/registry/AttributedBaseObject.h"

namespace Brenlix::MODEL {

/// A named point on a plane, an object or a texture area. It has no node of its own.
class ActionPoint : public BASE::AttributedBaseObject {
    BRENLIX_OBJECT
public:
    virtual BASE::Vector3 getPosition() const = 0;

protected:
    ActionPoint();
};

} // namespace Brenlix::MODEL

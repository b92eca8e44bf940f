#pragma once

#include "base/registry/BaseObject.h"
#include "base/scene/Node.h"

namespace Brenlix::MODEL {

/// A surface that is there without a building: the outdoor ground, and the plane on which walls are drawn.
class GroundArea : public BASE::BaseObject, public BASE::Node {
    BRENLIX_OBJECT
public:
    GroundArea();

    double getHeight() const { return m_height; } ///< in centimetres
    void setHeight(double height) { m_height = height; }

private:
    double m_height = 0.0;
};

} // namespace Brenlix::MODEL

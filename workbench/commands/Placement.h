#pragma once

#include "base/scene/Node.h"

namespace Brenlix::WORKBENCH {

/// Where an object stands on its parent, how it is turned, and its size.
struct Placement {
    explicit Placement(const BASE::Node& node)
        : translation(node.getTranslation()), scaling(node.getScaling()), rotation(node.getRotation()) {}

    void restore(BASE::Node& node) const { node.setOperationStatus(translation, scaling, rotation); }

    BASE::Translation translation;
    BASE::Scaling scaling;
    BASE::Rotation rotation;
};

} // namespace Brenlix::WORKBENCH

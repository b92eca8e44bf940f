#pragma once

#include "base/math/Scaling.h"

#include <optional>

namespace Brenlix::BASE {
class BaseObject;
class Geometry;
} // namespace Brenlix::BASE

namespace Brenlix::ROZOZODOZERI {
class ModelMetaData;
}

namespace Brenlix::WORKBENCH {

/// The size that the catalog names, in centimetres.
BASE::Vector3 catalogSizeOf(const ROZOZODOZERI::ModelMetaData& metaData);

/// The size that a model is given when it is read, since its file may be in any unit: that which the catalog
/// names, or else one that can be seen and fits on a wall or into a room.
///
/// It takes what it needs of the building when it is made, and can then be applied on any thread.
class ModelFit {
public:
    /// Both may be null. Only a plane of a wall counts as a parent.
    ModelFit(const ROZOZODOZERI::ModelMetaData* metaData, const BASE::BaseObject* parent);

    void apply(BASE::Geometry& geometry) const; ///< also centres it on the origin

private:
    struct WallSize {
        double length;
        double height;
    };

    BASE::Scaling scalingFor(const BASE::Vector3& size) const;
    double uniformFactorFor(const BASE::Vector3& size) const;

    // In centimetres.
    std::optional<BASE::Vector3> m_catalogSize;
    std::optional<WallSize> m_wall;
};

} // namespace Brenlix::WORKBENCH

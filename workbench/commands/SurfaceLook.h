#pragma once

#include "base/materials/Material.h"
#include "base/mesh/Vertex.h"

#include <vector>

namespace Brenlix::BASE {
class Geometry;
}

namespace Brenlix::COMMANDS {

/// What a geometry wore at one moment: its materials, and how they lay on it.
class SurfaceLook {
public:
    explicit SurfaceLook(BASE::Geometry& geometry);

    /// The geometry gets the very materials, not copies. If its mesh is another one by now, it gets new
    /// texture coordinates.
    void putOn(BASE::Geometry& geometry) const;

private:
    /// Not a `MaterialLayer`: those are emptied when their geometry is torn down.
    struct Layer {
        SmartPtr<BASE::Material> material;
        unsigned int textureCoordinateIndex;
    };

    std::vector<Layer> m_layers;
    std::vector<BASE::Vertex> m_vertices;
};

} // namespace Brenlix::COMMANDS

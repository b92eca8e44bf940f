#pragma once

#include "wrapper/picking/BoxTree.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace Brenlix::WRAPPER {

/// The triangles of a mesh where the processor reads them: asking the graphics card for them takes longer
/// than a pick may.
class MeshTriangles {
public:
    using Triangle = std::array<Ogre::Vector3, 3>;

    explicit MeshTriangles(std::vector<Triangle> triangles);

    /// The distance at which the ray first meets the front of a triangle, when the mesh hangs on that node.
    std::optional<float> intersect(const Ogre::Ray& ray, const Ogre::Node& node) const;

private:
    std::vector<Triangle> m_triangles;
    BoxTree m_tree;
};

} // namespace Brenlix::WRAPPER

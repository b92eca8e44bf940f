#pragma once

#include "base/math/Matrix4x4.h"
#include "conversion/MeshPart.h"

#include <lib3ds/types.h>
#include <string_view>

namespace Brenlix::CONVERSION {

/// A mesh of a 3DS file, with its normals and sorted by material. The file must outlive it.
///
/// Its points are those of the file: they stand in the world, where the mesh was when it was saved.
class Mesh3ds {
public:
    struct Part {
        std::string_view material; ///< empty for faces without one
        MeshPart triangles;
    };

    explicit Mesh3ds(Lib3dsMesh& mesh);

    const std::vector<Part>& parts() const { return m_parts; }

    /// Carries the points to where an object node shows them.
    BASE::Matrix4x4 placementBy(const Lib3dsNode& node) const;

private:
    bool m_hasFrame; ///< false when the mesh's matrix has no inverse
    Lib3dsMatrix m_toOwnFrame;
    std::vector<Part> m_parts;
};

} // namespace Brenlix::CONVERSION

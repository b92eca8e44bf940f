#pragma once

#include <OgrePrerequisites.h>
#include <map>

namespace Brenlix {
class SmartObject;
}

namespace Brenlix::BASE {
class TriangleDataRef;
class VertexDataRef;
} // namespace Brenlix::BASE

namespace Brenlix::WRAPPER {

/// Brings meshes to the graphics card. Copies of one mesh, such as those of furniture, get the same buffers.
class MeshBuffers {
public:
    MeshBuffers();
    ~MeshBuffers();

    /// With tangents where there are normals and texture coordinates. The first vertex decides what all have.
    void fill(Ogre::SubMesh& part, const BASE::VertexDataRef& vertices,
              const BASE::TriangleDataRef& triangles);

private:
    struct Buffers;
    std::map<std::pair<const SmartObject*, const SmartObject*>, Buffers> m_buffers; ///< by their content
};

} // namespace Brenlix::WRAPPER

#pragma once

#include <OgrePrerequisites.h>
#include <map>
#include <memory>
#include <string>

namespace Brenlix::BASE {
class TriangleDataRef;
class VertexDataRef;
} // namespace Brenlix::BASE

namespace Brenlix::WRAPPER {

/// Brings meshes to the graphics card. Equal ones, such as those of copied furniture, get the same buffers.
class MeshBuffers {
public:
    MeshBuffers();
    ~MeshBuffers();

    /// With tangents where there are normals and texture coordinates. The first vertex decides what all have.
    void fill(Ogre::SubMesh& part, const BASE::VertexDataRef& vertices,
              const BASE::TriangleDataRef& triangles);

private:
    /// A mesh as the graphics card reads it.
    struct Content;
    struct Buffers;
    static Content pack(const BASE::VertexDataRef& vertices, const BASE::TriangleDataRef& triangles);
    static Buffers createBuffers(const Content& content);

    std::map<Content, Buffers> m_buffers;
};

} // namespace Brenlix::WRAPPER

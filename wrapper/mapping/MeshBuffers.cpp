#include "wrapper/mapping/MeshBuffers.h"

#include "base/mesh/TriangleDataRef.h"
#include "base/mesh/VertexDataRef.h"

#include <Ogre.h>
#include <OgreTangentSpaceCalc.h>

namespace Brenlix::WRAPPER {

struct MeshBuffers::Content {
    bool hasNormals;
    unsigned int numTexCoords;
    std::string vertices; ///< position, normal and texture coordinates of each
    std::string colors;
    std::vector<uint32_t> indices;

    bool operator<(const Content& other) const {
        return std::tie(hasNormals, numTexCoords, vertices, colors, indices) <
               std::tie(other.hasNormals, other.numTexCoords, other.vertices, other.colors, other.indices);
    }
};

struct MeshBuffers::Buffers {
    std::unique_ptr<Ogre::VertexData> vertices = std::make_unique<Ogre::VertexData>();
    std::unique_ptr<Ogre::IndexData> indices = std::make_unique<Ogre::IndexData>();
};

namespace {

template<typename Value>
void append(std::string& bytes, const Value& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

void addBuffer(Ogre::VertexData& vertices, unsigned short source, const std::string& content) {
    const auto buffer = Ogre::HardwareBufferManager::getSingleton().createVertexBuffer(
        vertices.vertexDeclaration->getVertexSize(source), vertices.vertexCount,
        Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY);
    buffer->writeData(0, content.size(), content.data(), true);
    vertices.vertexBufferBinding->setBinding(source, buffer);
}

} // namespace

MeshBuffers::MeshBuffers() = default;
MeshBuffers::~MeshBuffers() = default;

void MeshBuffers::fill(Ogre::SubMesh& part, const BASE::VertexDataRef& vertices,
                       const BASE::TriangleDataRef& triangles) {
    Content content = pack(vertices, triangles);
    auto found = m_buffers.find(content);
    if (found == m_buffers.end()) {
        Buffers buffers = createBuffers(content);
        found = m_buffers.emplace(std::move(content), std::move(buffers)).first;
    }
    delete part.vertexData;
    part.vertexData = found->second.vertices->clone(false);
    delete part.indexData;
    part.indexData = found->second.indices->clone(false);
}

MeshBuffers::Content MeshBuffers::pack(const BASE::VertexDataRef& vertices,
                                       const BASE::TriangleDataRef& triangles) {
    const BASE::VertexRef first = vertices.getVertexRef(0);
    const unsigned int numVertices = vertices.getNumVertices();
    Content content{first.hasNormal(), first.getNumTexCoords(), {}, {}, {}};
    for (unsigned int i = 0; i < numVertices; ++i) {
        const BASE::VertexRef vertex = vertices.getVertexRef(i);
        append(content.vertices, vertex.getPoint());
        if (first.hasNormal()) append(content.vertices, vertex.getNormal());
        for (unsigned int set = 0; set < first.getNumTexCoords(); ++set)
            append(content.vertices, vertex.getTexCoord(static_cast<unsigned char>(set)));
        if (first.hasColor()) append(content.colors, vertex.getColor());
    }
    for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i)
        for (const unsigned int corner : {0, 1, 2}) {
            content.indices.push_back(triangles.getTriangleRef(i).getIndex(corner));
            if (content.indices.back() >= numVertices)
                throw std::out_of_range("A triangle has a corner that doesn't exist.");
        }
    // Without indices, OGRE takes the vertices themselves for triangles.
    if (content.indices.empty()) content.indices.assign(3, 0);
    return content;
}

MeshBuffers::Buffers MeshBuffers::createBuffers(const Content& content) {
    Buffers buffers;
    Ogre::VertexData& vertices = *buffers.vertices;
    Ogre::VertexDeclaration& layout = *vertices.vertexDeclaration;
    size_t size = layout.addElement(0, 0, Ogre::VET_FLOAT3, Ogre::VES_POSITION).getSize();
    if (content.hasNormals) size += layout.addElement(0, size, Ogre::VET_FLOAT3, Ogre::VES_NORMAL).getSize();
    for (unsigned short set = 0; set < content.numTexCoords; ++set)
        size += layout.addElement(0, size, Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES, set).getSize();
    if (!content.colors.empty()) layout.addElement(1, 0, Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);
    vertices.vertexCount = content.vertices.size() / size;
    addBuffer(vertices, 0, content.vertices);
    if (!content.colors.empty()) addBuffer(vertices, 1, content.colors);

    constexpr size_t FIRST_LARGE_MESH = 65526;
    const bool isLarge = vertices.vertexCount >= FIRST_LARGE_MESH;
    const std::vector<uint16_t> shortIndices(content.indices.begin(), content.indices.end());
    Ogre::IndexData& indices = *buffers.indices;
    indices.indexCount = content.indices.size();
    indices.indexBuffer = Ogre::HardwareBufferManager::getSingleton().createIndexBuffer(
        isLarge ? Ogre::HardwareIndexBuffer::IT_32BIT : Ogre::HardwareIndexBuffer::IT_16BIT,
        indices.indexCount, Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY);
    indices.indexBuffer->writeData(
        0, indices.indexBuffer->getSizeInBytes(),
        isLarge ? static_cast<const void*>(content.indices.data()) : shortIndices.data(), true);

    if (!content.hasNormals || content.numTexCoords == 0) return buffers;
    Ogre::TangentSpaceCalc tangents;
    tangents.setStoreParityInW(true);
    tangents.setVertexData(&vertices);
    tangents.addIndexData(&indices);
    tangents.build(Ogre::VES_TANGENT, 0, 0);
    return buffers;
}

} // namespace Brenlix::WRAPPER

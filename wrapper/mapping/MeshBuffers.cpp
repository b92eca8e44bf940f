#include "wrapper/mapping/MeshBuffers.h"

#include "base/mesh/TriangleDataRef.h"
#include "base/mesh/VertexDataRef.h"

#include <Ogre.h>
#include <OgreTangentSpaceCalc.h>
#include <memory>

namespace Brenlix::WRAPPER {

struct MeshBuffers::Buffers {
    std::unique_ptr<Ogre::VertexData> vertices;
    std::unique_ptr<Ogre::IndexData> indices;
    SmartPtr<SmartObject> source[2]; ///< held, so that nothing else comes to lie there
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

std::unique_ptr<Ogre::VertexData> createVertices(const BASE::VertexDataRef& source) {
    auto vertices = std::make_unique<Ogre::VertexData>();
    vertices->vertexCount = source.getNumVertices();
    const BASE::VertexRef first = source.getVertexRef(0);
    Ogre::VertexDeclaration& layout = *vertices->vertexDeclaration;
    size_t size = layout.addElement(0, 0, Ogre::VET_FLOAT3, Ogre::VES_POSITION).getSize();
    if (first.hasNormal()) size += layout.addElement(0, size, Ogre::VET_FLOAT3, Ogre::VES_NORMAL).getSize();
    for (unsigned short set = 0; set < first.getNumTexCoords(); ++set)
        size += layout.addElement(0, size, Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES, set).getSize();
    if (first.hasColor()) layout.addElement(1, 0, Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);

    std::string content, colors;
    content.reserve(size * vertices->vertexCount);
    for (unsigned int i = 0; i < vertices->vertexCount; ++i) {
        const BASE::VertexRef vertex = source.getVertexRef(i);
        append(content, vertex.getPoint());
        if (first.hasNormal()) append(content, vertex.getNormal());
        for (unsigned int set = 0; set < first.getNumTexCoords(); ++set)
            append(content, vertex.getTexCoord(static_cast<unsigned char>(set)));
        if (first.hasColor()) append(colors, vertex.getColor());
    }
    addBuffer(*vertices, 0, content);
    if (first.hasColor()) addBuffer(*vertices, 1, colors);
    return vertices;
}

std::unique_ptr<Ogre::IndexData> createIndices(const BASE::TriangleDataRef& triangles,
                                               unsigned int numVertices) {
    std::vector<uint32_t> corners;
    corners.reserve(3 * size_t(triangles.getNumTriangles()));
    for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i)
        for (const unsigned int corner : {0, 1, 2}) {
            corners.push_back(triangles.getTriangleRef(i).getIndex(corner));
            if (corners.back() >= numVertices)
                throw std::out_of_range("A triangle has a corner that doesn't exist.");
        }
    // Without indices, OGRE takes the vertices themselves for triangles.
    if (corners.empty()) corners.assign(3, 0);

    constexpr unsigned int FIRST_LARGE_MESH = 65526;
    const bool isLarge = numVertices >= FIRST_LARGE_MESH;
    const std::vector<uint16_t> shortCorners(corners.begin(), corners.end());
    auto indices = std::make_unique<Ogre::IndexData>();
    indices->indexCount = corners.size();
    indices->indexBuffer = Ogre::HardwareBufferManager::getSingleton().createIndexBuffer(
        isLarge ? Ogre::HardwareIndexBuffer::IT_32BIT : Ogre::HardwareIndexBuffer::IT_16BIT,
        indices->indexCount, Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY);
    indices->indexBuffer->writeData(0, indices->indexBuffer->getSizeInBytes(),
                                    isLarge ? static_cast<const void*>(corners.data()) : shortCorners.data(),
                                    true);
    return indices;
}

void addTangents(Ogre::VertexData& vertices, Ogre::IndexData& indices) {
    Ogre::TangentSpaceCalc tangents;
    tangents.setStoreParityInW(true);
    tangents.setVertexData(&vertices);
    tangents.addIndexData(&indices);
    tangents.build(Ogre::VES_TANGENT, 0, 0);
}

} // namespace

MeshBuffers::MeshBuffers() = default;
MeshBuffers::~MeshBuffers() = default;

void MeshBuffers::fill(Ogre::SubMesh& part, const BASE::VertexDataRef& vertices,
                       const BASE::TriangleDataRef& triangles) {
    const SmartPtr<SmartObject> points = vertices.getContent(), faces = triangles.getContent();
    auto found = m_buffers.find({points.get(), faces.get()});
    if (found == m_buffers.end()) {
        Buffers buffers{
            createVertices(vertices), createIndices(triangles, vertices.getNumVertices()), {points, faces}};
        const BASE::VertexRef first = vertices.getVertexRef(0);
        if (first.hasNormal() && first.getNumTexCoords() > 0)
            addTangents(*buffers.vertices, *buffers.indices);
        found = m_buffers.emplace(std::pair(points.get(), faces.get()), std::move(buffers)).first;
    }
    delete part.vertexData;
    part.vertexData = found->second.vertices->clone(false);
    delete part.indexData;
    part.indexData = found->second.indices->clone(false);
}

} // namespace Brenlix::WRAPPER

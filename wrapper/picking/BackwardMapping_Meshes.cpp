#include "globals/logging/logging.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/picking/MeshTriangles.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

struct MeshContent {
    std::vector<Ogre::Vector3> vertices;
    std::vector<unsigned long> indices; ///< three for each triangle
};

/// Appends the positions and answers where they begin.
size_t readVertices(const Ogre::VertexData& source, std::vector<Ogre::Vector3>& positions) {
    const size_t start = positions.size();
    const Ogre::VertexElement* const element =
        source.vertexDeclaration->findElementBySemantic(Ogre::VES_POSITION);
    if (!element || source.vertexCount == 0) return start;
    const auto buffer = source.vertexBufferBinding->getBuffer(element->getSource());
    const Ogre::HardwareBufferLockGuard content(buffer, Ogre::HardwareBuffer::HBL_READ_ONLY);
    const auto* vertex = static_cast<const char*>(content.pData) + element->getOffset();
    for (size_t i = 0; i < source.vertexCount; ++i, vertex += buffer->getVertexSize()) {
        float position[3];
        std::memcpy(position, vertex, sizeof position);
        positions.emplace_back(position);
    }
    return start;
}

/// They count from the vertex `start`.
void readIndices(const Ogre::IndexData& source, size_t start, std::vector<unsigned long>& indices) {
    if (source.indexCount == 0) return;
    const Ogre::HardwareBufferLockGuard content(source.indexBuffer, Ogre::HardwareBuffer::HBL_READ_ONLY);
    const bool isSmall = source.indexBuffer->getType() == Ogre::HardwareIndexBuffer::IT_16BIT;
    for (size_t i = 0; i < source.indexCount; ++i)
        indices.push_back(start + (isSmall ? static_cast<const uint16_t*>(content.pData)[i]
                                           : static_cast<const uint32_t*>(content.pData)[i]));
}

MeshContent readMesh(const Ogre::Mesh& mesh) {
    try {
        MeshContent result;
        std::optional<size_t> startOfShared;
        for (const Ogre::SubMesh* const part : mesh.getSubMeshes()) {
            size_t start;
            if (!part->useSharedVertices) {
                start = readVertices(*part->vertexData, result.vertices);
            } else {
                if (!startOfShared) startOfShared = readVertices(*mesh.sharedVertexData, result.vertices);
                start = *startOfShared;
            }
            readIndices(*part->indexData, start, result.indices);
        }
        return result;
    } catch (const Ogre::Exception& exception) {
        logError("Could not read the mesh " + mesh.getName() + ": " + exception.getFullDescription());
        return {};
    }
}

} // namespace

void BackwardMapping::getMeshInformation(const Ogre::MeshPtr mesh, size_t& vertexCount,
                                         Ogre::Vector3*& vertices, size_t& indexCount,
                                         unsigned long*& indices, const Ogre::Vector3& position,
                                         const Ogre::Quaternion& orientation, const Ogre::Vector3& scale) {
    const MeshContent content = readMesh(*mesh);
    vertexCount = content.vertices.size();
    vertices = new Ogre::Vector3[vertexCount];
    std::transform(content.vertices.begin(), content.vertices.end(), vertices,
                   [&](const Ogre::Vector3& vertex) { return orientation * (vertex * scale) + position; });
    indexCount = content.indices.size();
    indices = new unsigned long[indexCount];
    std::copy(content.indices.begin(), content.indices.end(), indices);
}

std::vector<BASE::Vector3> BackwardMapping::getObjectPoints(std::string nodeName) {
    const std::string name = entityName(nodeName);
    if (!m_layout.scene.hasEntity(name)) return {};
    const Ogre::Entity& entity = *m_layout.scene.getEntity(name);
    std::vector<BASE::Vector3> points;
    for (const Ogre::Vector3& vertex : readMesh(*entity.getMesh()).vertices)
        points.push_back(toBase(entity._getParentNodeFullTransform() * vertex));
    return points;
}

const MeshTriangles& BackwardMapping::trianglesOf(Ogre::Entity& entity) {
    using Triangles = std::shared_ptr<const MeshTriangles>;
    constexpr const char* TRIANGLES = "triangles";
    Ogre::UserObjectBindings& bindings = entity.getUserObjectBindings();
    if (!bindings.getUserAny(TRIANGLES).has_value()) {
        const auto [vertices, indices] = readMesh(*entity.getMesh());
        std::vector<MeshTriangles::Triangle> triangles;
        for (size_t i = 0; i + 2 < indices.size(); i += 3)
            triangles.push_back({vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]});
        // They go with the entity, and a changed shape gets a new one.
        bindings.setUserAny(TRIANGLES, Ogre::Any(Triangles(new MeshTriangles(std::move(triangles)))));
    }
    return *Ogre::any_cast<Triangles>(bindings.getUserAny(TRIANGLES));
}

} // namespace Brenlix::WRAPPER

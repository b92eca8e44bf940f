#include "conversion/ModelBuilder.h"

#include "conversion/MeshPart.h"

namespace Brenlix::CONVERSION {

using BASE::Matrix4x4;
using BASE::Vector3;

namespace {

/// Centimetres. Far beyond every model, and its square is still a number.
constexpr float FARTHEST_POINT = 1e15f;

SmartPtr<BASE::Material> createGrey() {
    const BASE::Color grey(0.6f, 0.6f, 0.6f, 1.0f), black(0.0f, 0.0f, 0.0f, 1.0f);
    return new BASE::Material(grey, grey, black);
}

/// The inverse transposed times the determinant: it carries normals without a division, so it also serves
/// for the tiny and the flat placements that files have.
BASE::Matrix3x3 cofactorsOf(const Matrix4x4& matrix) {
    BASE::Matrix3x3 cofactors;
    for (unsigned int r = 0; r < 3; ++r) {
        for (unsigned int c = 0; c < 3; ++c) {
            const unsigned int r1 = (r + 1) % 3, r2 = (r + 2) % 3, c1 = (c + 1) % 3, c2 = (c + 2) % 3;
            cofactors(r, c) = matrix(r1, c1) * matrix(r2, c2) - matrix(r1, c2) * matrix(r2, c1);
        }
    }
    return cofactors;
}

/// Of length 1. A triangle without area has no normal, but the shaders need one.
Vector3 carry(const BASE::Matrix3x3& matrix, const Vector3& normal) {
    const auto row = [&](unsigned int r) {
        return matrix(r, 0) * normal.x() + matrix(r, 1) * normal.y() + matrix(r, 2) * normal.z();
    };
    const Vector3 direction = directionOf(row(0), row(1), row(2));
    return direction.squared() > 0.0f ? direction : Vector3(0.0f, 1.0f, 0.0f);
}

} // namespace

ModelBuilder::ModelBuilder(const Vector3& scale) {
    m_scale.loadScale(scale.x(), scale.y(), scale.z());
}

Matrix4x4 ModelBuilder::zUpToScene() {
    return Matrix4x4::INV_Z * Matrix4x4::SWAP_YZ;
}

SmartPtr<BASE::Texture> ModelBuilder::createTexture(const std::string& fileName,
                                                    BASE::E_TexturePurpose purpose) {
    constexpr int ALL_MIP_MAPS = -1;
    return new BASE::Texture(fileName, purpose, BASE::E_TextureType::TEXTURE_2D,
                             BASE::E_TextureRepeatMode::WRAP, BASE::E_TextureFilterMode::TRILINEAR,
                             ALL_MIP_MAPS);
}

bool ModelBuilder::add(const MeshPart& part, const Surface& surface, const Matrix4x4& placement) {
    if (part.indices().empty()) return true;
    const Matrix4x4 matrix = m_scale * placement;
    BASE::Geometry& target = geometryFor(surface.material);
    if (!addSide(part, matrix, Side::FRONT, target)) return false;
    // The scene shows the back only of what is transparent.
    return !surface.twoSided || target.hasTransparency() || addSide(part, matrix, Side::BACK, target);
}

SmartPtr<BASE::Geometry> ModelBuilder::finish() {
    for (const auto& [material, geometry] : m_geometries) {
        geometry->getVertexDataRef().finalizeDataInitialisation();
        geometry->getTriangleDataRef().finalizeDataInitialisation();
    }
    return m_root;
}

BASE::Geometry& ModelBuilder::geometryFor(const SmartPtr<BASE::Material>& material) {
    SmartPtr<BASE::Geometry>& geometry = m_geometries[material.get()];
    if (geometry) return *geometry;
    geometry = new BASE::Geometry(m_root.get());
    geometry->addMaterialLayer(new BASE::MaterialLayer(material ? material : createGrey(), 0));
    if (m_root)
        m_root->addChildGeometry(geometry);
    else
        m_root = geometry;
    return *geometry;
}

bool ModelBuilder::addSide(const MeshPart& part, const Matrix4x4& matrix, Side side, BASE::Geometry& target) {
    const std::vector<std::uint32_t>& indices = part.indices();
    m_numTriangles += indices.size() / 3;
    if (m_numTriangles > MOST_TRIANGLES) return fail("The model has too many triangles.");

    const bool isMirrored = matrix.upperLeftMatrix3x3().determinant() < 0.0;
    const bool isReversed = isMirrored != (side == Side::BACK);
    const BASE::Matrix3x3 normalMatrix = cofactorsOf(matrix) * (isReversed ? -1.0 : 1.0);

    BASE::VertexDataRef vertices = target.getVertexDataRef();
    const unsigned int first = vertices.getNumVertices();
    BASE::Vertex vertex; // one for all, so that its list of coordinates is allocated once
    for (const MeshPart::Corner& corner : part.vertices()) {
        vertex.setPoint(matrix * corner.point);
        if (!(vertex.getPoint().squared() < FARTHEST_POINT * FARTHEST_POINT))
            return fail("The model has a point that is not a number or out of range.");
        vertex.setNormal(carry(normalMatrix, corner.normal));
        vertex.clearTexCoords();
        vertex.addTexCoord({corner.texCoord.x(), -corner.texCoord.y()}); // images begin with their top row
        vertices.addVertex(vertex);
    }

    std::vector<BASE::Triangle> triangles;
    triangles.reserve(indices.size() / 3);
    const size_t second = isReversed ? 2 : 1, third = isReversed ? 1 : 2;
    for (size_t i = 0; i < indices.size(); i += 3)
        triangles.emplace_back(first + indices[i], first + indices[i + second], first + indices[i + third]);
    target.getTriangleDataRef() << triangles;
    return true;
}

bool ModelBuilder::fail(const char* error) {
    m_error = error;
    return false;
}

} // namespace Brenlix::CONVERSION

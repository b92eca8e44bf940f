#include "conversion/Mesh3ds.h"

#include <lib3ds/matrix.h>
#include <lib3ds/mesh.h>
#include <lib3ds/node.h>
#include <unordered_map>
#include <utility>

namespace Brenlix::CONVERSION {

using BASE::Vector3;

namespace {

/// Combinations of smoothing groups at one point; faces with further ones stay flat there. No real mesh
/// comes near it, and it bounds the work on a file made to do harm.
constexpr size_t MOST_COMBINATIONS = 64;

BASE::Matrix4x4 toMatrix(const Lib3dsMatrix& columns) {
    BASE::Matrix4x4 matrix;
    for (unsigned int r = 0; r < 3; ++r)
        for (unsigned int c = 0; c < 4; ++c)
            matrix(r, c) = columns[c][r];
    return matrix;
}

/// The normals of the corners at one point: each is the mean of the faces there that share a smoothing group
/// with the corner's own face.
class Fan {
public:
    void clear() { m_combinations.clear(); }

    void add(Lib3dsDword groups, const Vector3& faceNormal) {
        if (Combination* const known = find(groups))
            known->sum += faceNormal;
        else if (m_combinations.size() < MOST_COMBINATIONS)
            m_combinations.push_back({groups, faceNormal, {}});
    }

    void average() {
        for (Combination& own : m_combinations) {
            Vector3 sum;
            for (const Combination& other : m_combinations)
                if (own.groups & other.groups) sum += other.sum;
            own.mean = sum.normalized();
        }
    }

    /// The zero vector where the face is flat.
    Vector3 normalOf(Lib3dsDword groups) {
        const Combination* const known = find(groups);
        return known ? known->mean : Vector3();
    }

private:
    struct Combination {
        Lib3dsDword groups;
        Vector3 sum;
        Vector3 mean;
    };

    Combination* find(Lib3dsDword groups) {
        for (Combination& combination : m_combinations)
            if (combination.groups == groups) return &combination;
        return nullptr;
    }

    std::vector<Combination> m_combinations;
};

/// Three for each face. The library's own function overruns its stack where many faces meet.
std::vector<Vector3> cornerNormals(const Lib3dsMesh& mesh, const std::vector<Vector3>& points) {
    constexpr unsigned int END = UINT32_MAX;
    std::vector<Vector3> normals(3 * mesh.faces);
    std::vector<Lib3dsDword> groups(normals.size());
    // The smooth corners at each point, as a linked list.
    std::vector<unsigned int> first(points.size(), END), next(normals.size());
    for (unsigned int f = 0; f < mesh.faces; ++f) {
        const Lib3dsFace& face = mesh.faceL[f];
        const Vector3 normal =
            faceNormal(points[face.points[0]], points[face.points[1]], points[face.points[2]]);
        for (unsigned int k = 0, corner = 3 * f; k < 3; ++k, ++corner) {
            normals[corner] = normal;
            groups[corner] = face.smoothing;
            if (face.smoothing != 0) next[corner] = std::exchange(first[face.points[k]], corner);
        }
    }

    Fan fan;
    for (const unsigned int start : first) {
        fan.clear();
        for (unsigned int corner = start; corner != END; corner = next[corner])
            fan.add(groups[corner], normals[corner]);
        fan.average();
        for (unsigned int corner = start; corner != END; corner = next[corner])
            normals[corner] = fan.normalOf(groups[corner]);
    }
    return normals;
}

std::vector<Mesh3ds::Part> sortByMaterial(const Lib3dsMesh& mesh, const std::vector<Vector3>& points) {
    const std::vector<Vector3> normals = cornerNormals(mesh, points);
    const bool hasTexels = mesh.texels == mesh.points;
    // The vertex of the last corner at each point: most that meet in one are equal.
    std::vector<std::uint32_t> latest(points.size());
    std::vector<Mesh3ds::Part> parts;
    std::unordered_map<std::string_view, size_t> positions;
    size_t current = 0;
    for (unsigned int f = 0; f < mesh.faces; ++f) {
        const Lib3dsFace& face = mesh.faceL[f];
        if (parts.empty() || parts[current].material != face.material) {
            current = positions.try_emplace(face.material, parts.size()).first->second;
            if (current == parts.size()) parts.push_back({face.material, {}});
        }
        MeshPart::Corners corners;
        for (unsigned int k = 0; k < 3; ++k) {
            const Lib3dsWord point = face.points[k];
            corners[k] = {points[point], normals[3 * f + k], {}};
            if (hasTexels) corners[k].texCoord.set(mesh.texelL[point][0], mesh.texelL[point][1]);
        }
        const auto& [a, b, c] = face.points;
        const MeshPart::Vertices vertices =
            parts[current].triangles.addTriangle(corners, {latest[a], latest[b], latest[c]});
        for (unsigned int k = 0; k < 3; ++k)
            latest[face.points[k]] = vertices[k];
    }
    return parts;
}

} // namespace

Mesh3ds::Mesh3ds(Lib3dsMesh& mesh) {
    std::vector<Vector3> points;
    points.reserve(mesh.points);
    for (unsigned int i = 0; i < mesh.points; ++i)
        points.emplace_back(mesh.pointL[i].pos[0], mesh.pointL[i].pos[1], mesh.pointL[i].pos[2]);

    lib3ds_matrix_copy(m_toOwnFrame, mesh.matrix);
    m_hasFrame = lib3ds_matrix_inv(m_toOwnFrame);
    if (lib3ds_matrix_det(mesh.matrix) < 0.0f) {
        // Such a mesh is the mirror image, along its own x axis, of what its node has to be given. The
        // library has mirrored the points for that, but not turned the faces. Mirroring twice undoes it.
        for (auto& column : m_toOwnFrame)
            column[0] = -column[0];
        const BASE::Matrix4x4 mirror = toMatrix(mesh.matrix) * toMatrix(m_toOwnFrame);
        for (Vector3& point : points)
            point = mirror * point;
    }
    m_parts = sortByMaterial(mesh, points);
}

BASE::Matrix4x4 Mesh3ds::placementBy(const Lib3dsNode& node) const {
    if (!m_hasFrame) return {};
    const Lib3dsVector& pivot = node.data.object.pivot;
    BASE::Matrix4x4 fromPivot;
    fromPivot.loadTranslate(-pivot[0], -pivot[1], -pivot[2]);
    return toMatrix(node.matrix) * fromPivot * toMatrix(m_toOwnFrame);
}

} // namespace Brenlix::CONVERSION

#include "conversion/geometry/MeshUtilities.h"

#include <lib3ds/mesh.h>

namespace Brenlix::CONVERSION {

bool MeshUtilities::CorrectFaceWinding(Lib3dsMesh* mesh) {
    m_workingMesh = mesh;
    if (mesh->faceL) AddConnectionPoints(*mesh);
    return true;
}

bool MeshUtilities::ReverseFaceWinding(Lib3dsMesh* mesh) {
    m_workingMesh = mesh;
    for (Lib3dsDword face = 0; mesh->faceL && face < mesh->faces; ++face)
        std::swap(mesh->faceL[face].points[0], mesh->faceL[face].points[2]);
    return true;
}

void MeshUtilities::OnTriangleInsert(const Triangle&, bool created, void*& data) {
    if (created) data = reinterpret_cast<void*>(std::uintptr_t{m_currentFace});
}

void MeshUtilities::OnTriangleRemove(const Triangle&, bool destroyed, void* data) {
    // For its reverse, which may be inserted next.
    if (destroyed) m_currentFace = static_cast<std::uint32_t>(reinterpret_cast<std::uintptr_t>(data));
}

void MeshUtilities::AddConnectionPoints(const Lib3dsMesh& mesh) {
    for (m_currentFace = 0; m_currentFace < mesh.faces; ++m_currentFace) {
        const auto [a, b, c] = mesh.faceL[m_currentFace].points;
        if (staysManifoldWith(Triangle(a, b, c))) InsertTriangle(a, b, c);
    }
}

bool MeshUtilities::staysManifoldWith(const Triangle& triangle) const {
    for (int corner = 0; corner < 3; ++corner) {
        const int a = triangle[corner], b = triangle[(corner + 1) % 3];
        const SmallSet<Triangle>* const users = GetTriangles(a, b);
        if (a == b || (users && (users->GetSize() > 1 || users->Exists(triangle)))) return false;
    }
    return true;
}

void GetPlaneMatrixInverse(float inverse[2][2], const float basis[2][2]) {
    const float above = basis[0][1]; // the two may be one matrix
    inverse[0][0] = basis[0][0];
    inverse[0][1] = basis[1][0];
    inverse[1][0] = above;
    inverse[1][1] = basis[1][1];
}

} // namespace Brenlix::CONVERSION

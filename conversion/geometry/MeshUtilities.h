#pragma once

#include "conversion/geometry/TriangleMesh.h"

#include <cstdint>
#include <lib3ds/types.h>

namespace Brenlix::CONVERSION {

/// The adjacency of a lib3ds mesh. The pointer attached to a triangle is the index of its face, also after
/// `GetConsistentComponents` has turned it.
class MeshUtilities : public TriangleMesh {
public:
    /// Loads the faces, and changes none of them. Left out are those that name a point twice, repeat an
    /// earlier face or would be the third at an edge. Always true.
    bool CorrectFaceWinding(Lib3dsMesh* mesh);

    /// Turns all faces of the mesh; the adjacency stays as it is. Always true.
    bool ReverseFaceWinding(Lib3dsMesh* mesh);

    const Lib3dsMesh* GetWorkingMesh() const { return m_workingMesh; } ///< of the last call; not owned

    void OnTriangleInsert(const Triangle& triangle, bool created, void*& data) override;
    void OnTriangleRemove(const Triangle& triangle, bool destroyed, void* data) override;

private:
    void AddConnectionPoints(const Lib3dsMesh& mesh);
    bool staysManifoldWith(const Triangle& triangle) const;

    std::uint32_t m_currentFace = 0;
    const Lib3dsMesh* m_workingMesh = nullptr;
};

/// The inverse of an orthonormal basis of the plane, which is its transpose. The basis is not checked.
void GetPlaneMatrixInverse(float inverse[2][2], const float basis[2][2]);

} // namespace Brenlix::CONVERSION

#pragma once

#include "base/math/Quaternion.h"
#include "base/views/CubeMap.h"

namespace Brenlix::BASE {

/// The cube of a panorama, turned and moved to where a camera stands.
class CameraCubeMap : public CubeMap {
public:
    CameraCubeMap() : CameraCubeMap(Quaternion(), Vector3()) {}
    CameraCubeMap(const Quaternion& orientation, const Vector3& position);

    const std::vector<Matrix4x4>& getCameraViewMatrices() const { return m_views; }
    const std::vector<Matrix4x4>& getInvertedCameraViewMatrices() const { return m_invertedViews; }
    const std::vector<Vector3>& getCameraDirVectors() const { return m_directions; }
    const std::vector<Vector3>& getCameraUpVectors() const { return m_ups; }
    const std::vector<Vector3>& getCameraLeftVectors() const { return m_lefts; }
    const Matrix4x4& getCameraViewMatrix(const E_CubeSide& side) const { return m_views[side - 1]; }
    const Matrix4x4& getInvertedCameraViewMatrix(const E_CubeSide& side) const {
        return m_invertedViews[side - 1];
    }

    /// The face that shows a point, and where on its image. The point is given in the world, or in the
    /// camera's own frame.
    Vector2 transformWorldVectorToCubeUVCoords(const Vector3& point, E_CubeSide* side) const;
    Vector2 transformViewVectorToCubeUVCoords(const Vector3& point, E_CubeSide* side) const;

private:
    std::vector<Matrix4x4> m_views, m_invertedViews;
    std::vector<Vector3> m_directions, m_ups, m_lefts;
};

} // namespace Brenlix::BASE

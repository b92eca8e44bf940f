#include "base/views/CameraCubeMap.h"

namespace Brenlix::BASE {

CameraCubeMap::CameraCubeMap(const Quaternion& orientation, const Vector3& position)
    : m_directions(getCubeDirVectors()), m_ups(getCubeUpVectors()) {
    const Matrix4x4 worldToCamera = (Translation(position) * orientation.toMatrix4x4()).inverted();
    for (unsigned int i = 0; i < 6; ++i) {
        m_views.push_back(getViewMatrices()[i] * worldToCamera);
        m_invertedViews.push_back(m_views[i].inverted());

        // Panorama cameras turn about the vertical only: that leaves the up vectors of the faces around it
        // and the directions of the top and the bottom face as they are.
        Vector3& turned = i < E_CS_RIGHT ? m_directions[i] : m_ups[i];
        turned = orientation.rotate(turned);
        m_lefts.push_back(m_ups[i].cross(m_directions[i]));
    }
}

Vector2 CameraCubeMap::transformWorldVectorToCubeUVCoords(const Vector3& point, E_CubeSide* side) const {
    return project(getCameraViewMatrix(E_CS_FRONT) * point, side);
}

Vector2 CameraCubeMap::transformViewVectorToCubeUVCoords(const Vector3& point, E_CubeSide* side) const {
    return transformWorldVectorToCubeUVCoords(getInvertedCameraViewMatrix(E_CS_FRONT) * point, side);
}

} // namespace Brenlix::BASE

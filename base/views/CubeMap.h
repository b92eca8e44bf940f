#pragma once

#include "base/math/Matrix4x4.h"

#include <vector>

namespace Brenlix {

/// A face of the cube around the viewer of a panorama. Tables of the six faces are indexed by value - 1.
enum E_CubeSide : int {
    E_CS_NONE = 0,
    E_CS_FRONT = 1,
    E_CS_BACK = 2,
    E_CS_LEFT = 3,
    E_CS_RIGHT = 4,
    E_CS_TOP = 5,
    E_CS_BOTTOM = 6
};

namespace BASE {

/// The cube of a panorama and the ways between a direction, its sphere angles and a place on a face image.
///
/// - Sphere angles are (phi, theta) in radians: the heading from +Z towards +X, and the elevation.
/// - A face view looks along -Z with +Y up.
/// - Screen coordinates run from -1 to 1 with y up; device (image, UV) coordinates from 0 to 1 with v down.
///
/// Operations that take a side need one of the six faces.
class CubeMap {
public:
    const std::vector<Matrix4x4>& getViewMatrices() const; ///< from the world to each face view
    const std::vector<Matrix4x4>& getInvertedViewMatrices() const;
    const std::vector<Vector3>& getCubeDirVectors() const;
    const std::vector<Vector3>& getCubeUpVectors() const;
    const std::vector<Vector3>& getCubeLeftVectors() const;
    const Matrix4x4& getViewMatrix(const E_CubeSide& side) const { return getViewMatrices()[side - 1]; }
    const Matrix4x4& getInvertedViewMatrix(const E_CubeSide& side) const {
        return getInvertedViewMatrices()[side - 1];
    }
    const Matrix4x4& getProjectionMatrix() const; ///< a field of view of 90 degrees, the same for all faces
    const Matrix4x4& getInvertedProjectionMatrix() const;

    /// The face that a direction points at; the front one for the zero vector.
    E_CubeSide getCubeSide(const Vector3& direction) const;

    Vector3 transformFromSphereCoordinatesToSphereVector(const Vector2& angles) const;
    /// A vertical direction has a heading of a quarter turn.
    Vector2 transformFromSphereVectorToSphereCoordiantes(const Vector3& direction) const;

    Vector2 transformPhiThetaToCubeUV(const Vector2& angles, E_CubeSide* side) const;
    Vector3 transformUVCoordsToSphereVector(const Vector2& uv, const E_CubeSide& side) const;

    Vector3 transformSphereCoordinatesToCubeViewCoordinates(const Vector3& direction,
                                                            const E_CubeSide& side) const;
    Vector3 transformCubeViewCoordinatesToSphereCoordinates(const Vector3& direction,
                                                            const E_CubeSide& side) const;
    Vector2 transformViewCoordinatesToScreenCoordinates(const Vector3& point) const;
    Vector3 transformScreenCoordinatesToViewCoordinates(const Vector2& screen) const;
    Vector2 transformScreenCoordinatesToDeviceCoordinates(const Vector2& screen) const;
    Vector2 transformDeviceCoordinatesToScreenCoordinates(const Vector2& uv) const;

protected:
    /// Face and place on it of a point in the cube's frame.
    Vector2 project(const Vector3& point, E_CubeSide* side) const;
};

} // namespace BASE
} // namespace Brenlix

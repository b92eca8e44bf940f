#include "base/views/CubeMap.h"

#include <QtMath>
#include <algorithm>

namespace Brenlix::BASE {

namespace {

/// What all cube maps share.
struct Cube {
    Cube() {
        for (unsigned int i = 0; i < 6; ++i) {
            const Vector3 backward = directions[i].negated();
            const Vector3 right = directions[i].cross(ups[i]);
            lefts.push_back(right.negated());
            views.emplace_back(right.x(), right.y(), right.z(), 0, ups[i].x(), ups[i].y(), ups[i].z(), 0,
                               backward.x(), backward.y(), backward.z(), 0, 0, 0, 0, 1);
            invertedViews.push_back(views[i].transposed());
        }
    }

    std::vector<Vector3> directions = {{0, 0, -1}, {0, 0, 1}, {-1, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    std::vector<Vector3> ups = {{0, 1, 0}, {0, 1, 0}, {0, 1, 0}, {0, 1, 0}, {0, 0, 1}, {0, 0, -1}};
    std::vector<Vector3> lefts;
    std::vector<Matrix4x4> views, invertedViews;

    /// 90 degrees wide and high, from 5 to 2000 in front of the viewer, in the precision of the renderer.
    Matrix4x4 projection{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, -1.0050125f, -10.025063f, 0, 0, -1, 0};
    Matrix4x4 invertedProjection = projection.inverted();
};

const Cube& cube() {
    static const Cube shared;
    return shared;
}

} // namespace

const std::vector<Matrix4x4>& CubeMap::getViewMatrices() const {
    return cube().views;
}

const std::vector<Matrix4x4>& CubeMap::getInvertedViewMatrices() const {
    return cube().invertedViews;
}

const std::vector<Vector3>& CubeMap::getCubeDirVectors() const {
    return cube().directions;
}

const std::vector<Vector3>& CubeMap::getCubeUpVectors() const {
    return cube().ups;
}

const std::vector<Vector3>& CubeMap::getCubeLeftVectors() const {
    return cube().lefts;
}

const Matrix4x4& CubeMap::getProjectionMatrix() const {
    return cube().projection;
}

const Matrix4x4& CubeMap::getInvertedProjectionMatrix() const {
    return cube().invertedProjection;
}

E_CubeSide CubeMap::getCubeSide(const Vector3& direction) const {
    const float x = direction.x(), y = direction.y(), z = direction.z();
    const float sideways = std::max(std::abs(x), std::abs(y));
    if (!(z > -sideways)) return E_CS_FRONT;
    if (z > sideways) return E_CS_BACK;
    if (x <= -std::abs(y)) return E_CS_LEFT;
    if (x > std::abs(y)) return E_CS_RIGHT;
    return y > 0 ? E_CS_TOP : E_CS_BOTTOM;
}

Vector3 CubeMap::transformFromSphereCoordinatesToSphereVector(const Vector2& angles) const {
    const double phi = angles.x(), theta = angles.y();
    return Vector3(static_cast<float>(std::sin(phi) * std::cos(theta)), static_cast<float>(std::sin(theta)),
                   static_cast<float>(std::cos(phi) * std::cos(theta)))
        .normalized();
}

Vector2 CubeMap::transformFromSphereVectorToSphereCoordiantes(const Vector3& direction) const {
    const Vector3 unit = direction.normalized();
    const float level = Vector2(unit.x(), unit.z()).length();
    // The arc tangent keeps all digits where arc sine and arc cosine lose half of them: near the axes.
    const float theta = std::atan2(unit.y(), level);
    if (level < Vector3::SMALLEST_LENGTH) return Vector2(static_cast<float>(M_PI_2), theta);
    const float phi = std::atan2(std::abs(unit.x()), unit.z());
    return Vector2(unit.x() < 0 ? -phi : phi, theta);
}

Vector2 CubeMap::transformPhiThetaToCubeUV(const Vector2& angles, E_CubeSide* side) const {
    return project(transformFromSphereCoordinatesToSphereVector(angles), side);
}

Vector2 CubeMap::project(const Vector3& point, E_CubeSide* side) const {
    *side = getCubeSide(point);
    const Vector3 inView = transformSphereCoordinatesToCubeViewCoordinates(point, *side);
    return transformScreenCoordinatesToDeviceCoordinates(transformViewCoordinatesToScreenCoordinates(inView));
}

Vector3 CubeMap::transformUVCoordsToSphereVector(const Vector2& uv, const E_CubeSide& side) const {
    const Vector2 screen = transformDeviceCoordinatesToScreenCoordinates(uv);
    return transformCubeViewCoordinatesToSphereCoordinates(
        transformScreenCoordinatesToViewCoordinates(screen), side);
}

Vector3 CubeMap::transformSphereCoordinatesToCubeViewCoordinates(const Vector3& direction,
                                                                 const E_CubeSide& side) const {
    return getViewMatrix(side) * direction;
}

Vector3 CubeMap::transformCubeViewCoordinatesToSphereCoordinates(const Vector3& direction,
                                                                 const E_CubeSide& side) const {
    return getInvertedViewMatrix(side) * direction;
}

Vector2 CubeMap::transformViewCoordinatesToScreenCoordinates(const Vector3& point) const {
    const Vector4 projected = getProjectionMatrix() * Vector4(point);
    return Vector2(projected.x(), projected.y()) / projected.w();
}

Vector3 CubeMap::transformScreenCoordinatesToViewCoordinates(const Vector2& screen) const {
    // Any depth between the clipping planes lies on the same ray through the viewer.
    return (getInvertedProjectionMatrix() * Vector3(screen.x(), screen.y(), 0.5f)).normalized();
}

Vector2 CubeMap::transformScreenCoordinatesToDeviceCoordinates(const Vector2& screen) const {
    return Vector2(0.5f * screen.x() + 0.5f, 1 - (0.5f * screen.y() + 0.5f));
}

Vector2 CubeMap::transformDeviceCoordinatesToScreenCoordinates(const Vector2& uv) const {
    return Vector2(uv.x() * 2 - 1, (1 - uv.y()) * 2 - 1);
}

} // namespace Brenlix::BASE

#include "base/math/CentroidSphereVector.h"
#include "base/views/CameraCubeMap.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

const E_CubeSide SIDES[] = {E_CS_FRONT, E_CS_BACK, E_CS_LEFT, E_CS_RIGHT, E_CS_TOP, E_CS_BOTTOM};
const CubeMap CUBE;

constexpr float PI = 3.1415927f;

void expectNear(const Vector2& actual, const Vector2& expected) {
    EXPECT_NEAR(actual.x(), expected.x(), 1e-5);
    EXPECT_NEAR(actual.y(), expected.y(), 1e-5);
}

} // namespace

TEST(CubeMap, EveryDirectionHasAFace) {
    const std::pair<Vector3, E_CubeSide> cases[] = {
        {{0, 0, -1}, E_CS_FRONT},  {{0, 0, 1}, E_CS_BACK},   {{-1, 0, 0}, E_CS_LEFT},
        {{1, 0, 0}, E_CS_RIGHT},   {{0, 1, 0}, E_CS_TOP},    {{0, -1, 0}, E_CS_BOTTOM},
        {{0, 0, 0}, E_CS_FRONT},   {{1, 0, -1}, E_CS_FRONT}, {{1, 0, 1}, E_CS_RIGHT},
        {{-1, 0, 1}, E_CS_LEFT},   {{1, 1, 1}, E_CS_TOP},    {{1, 1, 0}, E_CS_TOP},
        {{-1, 1, 0}, E_CS_LEFT},   {{-1, -1, 0}, E_CS_LEFT}, {{1, -1, 0}, E_CS_BOTTOM},
        {{0, -1, 1}, E_CS_BOTTOM},
    };
    for (const auto& [direction, side] : cases)
        EXPECT_EQ(CUBE.getCubeSide(direction), side)
            << direction.x() << ' ' << direction.y() << ' ' << direction.z();
}

TEST(CubeMap, EachViewLooksAlongItsFace) {
    for (const E_CubeSide side : SIDES) {
        const Vector3 direction = CUBE.getCubeDirVectors()[side - 1];
        EXPECT_EQ(CUBE.getViewMatrix(side) * direction, Vector3(0, 0, -1));
        EXPECT_EQ(CUBE.getViewMatrix(side) * CUBE.getCubeUpVectors()[side - 1], Vector3(0, 1, 0));
        EXPECT_EQ(CUBE.getViewMatrix(side) * CUBE.getCubeLeftVectors()[side - 1], Vector3(-1, 0, 0));
        EXPECT_TRUE((CUBE.getViewMatrix(side) * CUBE.getInvertedViewMatrix(side)).isIdentity());
        EXPECT_EQ(CUBE.transformUVCoordsToSphereVector(Vector2(0.5f, 0.5f), side), direction);
    }
    EXPECT_EQ(CUBE.getViewMatrix(E_CS_TOP), Matrix4x4(1, 0, 0, 0, 0, 0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1));
}

TEST(CubeMap, SphereAnglesStartAtPositiveZ) {
    const std::pair<Vector3, Vector2> cases[] = {
        {{0, 0, 5}, {0, 0}},
        {{1, 0, 0}, {PI / 2, 0}},
        {{-1, 0, 0}, {-PI / 2, 0}},
        {{0, 0, -1}, {PI, 0}},
        {{-0.0f, 0, -1}, {PI, 0}},
        {{0, 1, 0}, {PI / 2, PI / 2}},
        {{0, -1, 0}, {PI / 2, -PI / 2}},
        {{1, std::sqrt(2.0f), -1}, {PI * 3 / 4, PI / 4}},
    };
    for (const auto& [direction, angles] : cases)
        expectNear(CUBE.transformFromSphereVectorToSphereCoordiantes(direction), angles);
}

TEST(CubeMap, FacePlacesLeadThereAndBackThroughTheSphere) {
    for (const E_CubeSide side : SIDES) {
        for (const float u : {0.001f, 0.2f, 0.5f, 0.999f}) {
            for (const float v : {0.001f, 0.35f, 0.5f, 0.999f}) {
                SCOPED_TRACE(testing::Message() << "side " << side << " at " << u << ' ' << v);
                const Vector3 direction = CUBE.transformUVCoordsToSphereVector(Vector2(u, v), side);
                EXPECT_EQ(CUBE.getCubeSide(direction), side);
                const Vector2 angles = CUBE.transformFromSphereVectorToSphereCoordiantes(direction);
                E_CubeSide found = E_CS_NONE;
                expectNear(CUBE.transformPhiThetaToCubeUV(angles, &found), Vector2(u, v));
                EXPECT_EQ(found, side);
            }
        }
    }
}

TEST(CubeMap, ImagesRunDownFromTheirUpperLeftCorner) {
    expectNear(CUBE.transformDeviceCoordinatesToScreenCoordinates(Vector2(0, 0)), Vector2(-1, 1));
    expectNear(CUBE.transformScreenCoordinatesToDeviceCoordinates(Vector2(1, -1)), Vector2(1, 1));
    EXPECT_EQ(CUBE.transformUVCoordsToSphereVector(Vector2(0, 0), E_CS_BACK), Vector3(1, 1, 1).normalized());
}

TEST(CameraCubeMap, SeesPointsFromWhereItStands) {
    E_CubeSide side = E_CS_NONE;
    const CameraCubeMap moved(Quaternion(), Vector3(10, 0, 0));
    expectNear(moved.transformWorldVectorToCubeUVCoords(Vector3(10, 0, -5), &side), Vector2(0.5f, 0.5f));
    EXPECT_EQ(side, E_CS_FRONT);

    // A quarter turn to the left: what is at the left in the world is in front.
    const CameraCubeMap turned(Quaternion::fromAxisOrder(E_AO_YXY, 90, 0, 0), Vector3(1, 2, 3));
    expectNear(turned.transformWorldVectorToCubeUVCoords(Vector3(-9, 7, 3), &side), Vector2(0.5f, 0.25f));
    EXPECT_EQ(side, E_CS_FRONT);
    expectNear(turned.transformViewVectorToCubeUVCoords(Vector3(10, 5, 0), &side), Vector2(0.5f, 0.25f));
    EXPECT_EQ(side, E_CS_RIGHT);
}

TEST(CameraCubeMap, ViewsLookAlongTheTurnedDirections) {
    const Vector3 position(1, 2, 3);
    const CameraCubeMap camera(Quaternion::fromAxisOrder(E_AO_YXY, 30, 0, 0), position);
    for (const E_CubeSide side : SIDES) {
        const Matrix4x4& view = camera.getCameraViewMatrix(side);
        EXPECT_EQ(view * position, Vector3(0, 0, 0));
        EXPECT_EQ(view * (position + camera.getCameraDirVectors()[side - 1]), Vector3(0, 0, -1));
        EXPECT_EQ(view * (position + camera.getCameraUpVectors()[side - 1]), Vector3(0, 1, 0));
        EXPECT_EQ(view * (position + camera.getCameraLeftVectors()[side - 1]), Vector3(-1, 0, 0));
        EXPECT_TRUE((view * camera.getInvertedCameraViewMatrix(side)).isIdentity());
    }
}

TEST(CentroidSphereVector, IsTheMeanOfAllPoints) {
    CentroidSphereVector centroid, other;
    EXPECT_FALSE(centroid.hasPixel());
    EXPECT_EQ(centroid.getCentroidX(), 0);
    centroid.addCoord(1, 2, 3);
    other.addCoord(3, 2, 1);
    centroid += other;
    EXPECT_TRUE(centroid.hasPixel());
    EXPECT_EQ(centroid.getCentroidX(), 2);
    EXPECT_EQ(centroid.getCentroidY(), 2);
    EXPECT_EQ(centroid.getCentroidZ(), 2);
}

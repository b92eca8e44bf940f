#pragma once

#include "model/Plane.h"
#include "model/RoomStructure.h"

#include <gtest/gtest.h>

namespace Brenlix::TOOLBOX {

/// Checks where a plane lies in the world, and that its mesh and its normals face one way.
inline void expectSurface(MODEL::Plane& plane, const BASE::Vector3& min, const BASE::Vector3& max,
                          const BASE::Vector3& facing) {
    SCOPED_TRACE(MODEL::E_PlaneTypeNames[plane.getPlaneType()]);
    const auto print = [](const BASE::Vector3& v) {
        return "(" + std::to_string(v.x()) + ", " + std::to_string(v.y()) + ", " + std::to_string(v.z()) +
               ")";
    };
    EXPECT_LT(plane.getWorldMin().distance(min), 0.001) << print(plane.getWorldMin());
    EXPECT_LT(plane.getWorldMax().distance(max), 0.001) << print(plane.getWorldMax());

    const BASE::Matrix4x4 toWorld = plane.getWorldMatrix();
    const BASE::VertexDataRef vertices = plane.getGeometry()->getVertexDataRef();
    const BASE::TriangleDataRef triangles = plane.getGeometry()->getTriangleDataRef();
    ASSERT_GT(triangles.getNumTriangles(), 1u);
    for (const BASE::Triangle& triangle : triangles.getTriangles()) {
        const auto corner = [&](unsigned int k) {
            return toWorld * vertices.getVertex(triangle[k]).getPoint();
        };
        const BASE::Vector3 normal = (corner(1) - corner(0)).cross(corner(2) - corner(0)).normalized();
        ASSERT_LT(normal.distance(facing), 0.001) << print(normal);
        const BASE::Vector3 stored = toWorld.normalMatrix4x4() * vertices.getVertex(triangle[0]).getNormal();
        ASSERT_LT(stored.distance(facing), 0.001) << print(stored);
    }
}

/// `number` counts the planes of one type.
inline void expectSurface(const MODEL::RoomStructure& structure, MODEL::E_PlaneType type,
                          const BASE::Vector3& min, const BASE::Vector3& max, const BASE::Vector3& facing,
                          size_t number = 0) {
    const std::vector<SmartPtr<MODEL::Plane>> planes = structure.getPlanesByType(type);
    ASSERT_GT(planes.size(), number) << MODEL::E_PlaneTypeNames[type];
    expectSurface(*planes[number], min, max, facing);
}

} // namespace Brenlix::TOOLBOX

#include "workbench/environment/groundSquare.h"

namespace Brenlix::WORKBENCH {

SmartPtr<BASE::Geometry> createGroundSquare(float edge, WRAPPER::GroundKind kind) {
    std::vector<BASE::Vertex> corners;
    for (const BASE::Vector2& uv : {BASE::Vector2(0, 0), {0, 1}, {1, 1}, {1, 0}}) {
        corners.emplace_back(BASE::Vector3(uv.x() - 0.5f, 0, uv.y() - 0.5f) * edge, BASE::Vector3(0, 1, 0));
        corners.back().addTexCoord(uv);
    }
    const SmartPtr<BASE::Geometry> square = new BASE::Geometry;
    square->getVertexDataRef().setVertices(corners);
    square->getTriangleDataRef().setTriangles({{0, 1, 3}, {3, 1, 2}});
    WRAPPER::markGround(*square, kind);
    return square;
}

} // namespace Brenlix::WORKBENCH

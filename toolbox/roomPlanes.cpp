#include "toolbox/roomPlanes.h"

#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "model/Ceiling.h"
#include "model/Wall.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/Triangulation.h"

#include <QtMath>

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Vector3;
using MODEL::Plane;

SmartPtr<Plane> createPlane(const SmartPtr<BASE::BaseObject>& parent, MODEL::E_PlaneType type,
                            const std::vector<Vector3>& outline, Rotation rotation) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    BASE::Translation translation;
    if (!Triangulation::getInstance()->triangulateWithoutHoles(geometry, outline, MODEL::E_PLANE_GROUND,
                                                               &translation, &rotation, true))
        return nullptr;
    const SmartPtr<Plane> plane = new Plane(parent, type);
    plane->setRotation(rotation);
    plane->setTranslation(translation);
    plane->setGeometry(geometry);
    plane->setArea(MeasurementHandler::getInstance()->getPlaneArea(plane));
    return plane;
}

SmartPtr<BASE::Geometry> turnedOver(BASE::Geometry& top) {
    std::vector<BASE::Vertex> vertices = top.getVertexDataRef().getVertices();
    for (BASE::Vertex& vertex : vertices)
        vertex.setPoint({-vertex.getPoint().x(), -vertex.getPoint().y(), vertex.getPoint().z()});
    std::vector<BASE::Triangle> triangles = top.getTriangleDataRef().getTriangles();
    for (BASE::Triangle& triangle : triangles)
        triangle = BASE::Triangle(triangle[0], triangle[2], triangle[1]);

    const SmartPtr<BASE::Geometry> underside = new BASE::Geometry;
    underside->getVertexDataRef().setVertices(vertices);
    underside->getTriangleDataRef().setTriangles(triangles);
    return underside;
}

std::optional<CeilingEdge> addEdgeAbove(MODEL::Wall& wall, const SmartPtr<MODEL::Ceiling>& ceiling,
                                        double thickness) {
    const SmartPtr<BASE::BoundingBox3> box = wall.getBoundingBox();
    const Vector3 start = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_LEFT);
    const Vector3 end = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_RIGHT);
    const float x = start.distance(end) / 2, z = static_cast<float>(thickness / 2);
    const Vector3 along = wall.getRotationQuaternion().toMatrix4x4() * Vector3(1, 0, 0);
    const double angle = qRadiansToDegrees(std::atan2(-along.z(), along.x()));

    const SmartPtr<Plane> side =
        createPlane(ceiling, MODEL::E_PLANE_SIDECEILING, {{-x, 0, -z}, {-x, 0, z}, {x, 0, z}, {x, 0, -z}},
                    Rotation(E_AO_XYZ, -90, angle, 0));
    if (!side) {
        logError("Could not triangulate side ceiling geom");
        return {};
    }
    const Vector3 middle = (start + end) / 2;
    side->setTranslation({middle.x(), z, middle.z()});
    ceiling->addPlane(side);

    const std::vector<SmartPtr<Plane>> tops = wall.getPlanesByType(MODEL::E_PLANE_TOPWALL);
    if (tops.size() != 1) {
        logError("There are more or less than one top wall planes");
        return {};
    }
    const SmartPtr<BASE::Geometry> top = tops.front()->getGeometry();
    if (!top) {
        logError("Top wall geometry is null");
        return {};
    }
    const SmartPtr<Plane> overhang = new Plane(ceiling, MODEL::E_PLANE_BOTTOMEXTCEILING);
    const Vector3 place = tops.front()->getWorldMatrix() * Vector3();
    overhang->setTranslation({place.x(), 0, place.z()});
    overhang->setRotation(Rotation(E_AO_XYZ, 0, -angle, 180));
    overhang->setGeometry(turnedOver(*top));
    overhang->setArea(side->getArea()); // not its own: projects are stored like that
    ceiling->addPlane(overhang);
    return CeilingEdge{side, overhang};
}

} // namespace Brenlix::TOOLBOX

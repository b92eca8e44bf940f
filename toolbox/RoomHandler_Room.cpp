#include "model/Room.h"
#include "base/BoundingBox3.h"
#include "globals/StateHandler.h"
#include "globals/logging.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/RoomHandler.h"
#include "toolbox/Triangulation.h"

#include <QtMath>

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Vector3;
using MODEL::Plane;

namespace {

void showProgress(const QString& text) {
    if (ProgressStep* step = StateHandler::getInstance()->getActiveStep()) step->setProgressStepText(text);
}

/// A plane with this outline, which lies in its own frame. Null when the outline encloses no surface.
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

/// Half a turn about z, exactly: from above to below.
Vector3 turnedOver(const Vector3& point) {
    return Vector3(-point.x(), -point.y(), point.z());
}

SmartPtr<BASE::Geometry> turnedOver(BASE::Geometry& top) {
    std::vector<BASE::Vertex> vertices = top.getVertexDataRef().getVertices();
    for (BASE::Vertex& vertex : vertices)
        vertex.setPoint(turnedOver(vertex.getPoint()));
    std::vector<BASE::Triangle> triangles = top.getTriangleDataRef().getTriangles();
    for (BASE::Triangle& triangle : triangles)
        triangle = BASE::Triangle(triangle[0], triangle[2], triangle[1]);

    const SmartPtr<BASE::Geometry> underside = new BASE::Geometry;
    underside->getVertexDataRef().setVertices(vertices);
    underside->getTriangleDataRef().setTriangles(triangles);
    return underside;
}

/// Closes the ceiling above a wall: the slab's edge on the wall's left side, and its underside over the wall.
bool addEdgeAbove(MODEL::Wall& wall, const SmartPtr<MODEL::Ceiling>& ceiling) {
    const SmartPtr<BASE::BoundingBox3> box = wall.getBoundingBox();
    const Vector3 start = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_LEFT);
    const Vector3 end = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_RIGHT);
    const float x = start.distance(end) / 2, z = static_cast<float>(ceiling->getThickness() / 2);
    const Vector3 along = wall.getRotationQuaternion().toMatrix4x4() * Vector3(1, 0, 0);
    const double angle = qRadiansToDegrees(std::atan2(-along.z(), along.x()));

    const SmartPtr<Plane> side =
        createPlane(ceiling, MODEL::E_PLANE_SIDECEILING, {{-x, 0, -z}, {-x, 0, z}, {x, 0, z}, {x, 0, -z}},
                    Rotation(E_AO_XYZ, -90, angle, 0));
    if (!side) {
        logError("Could not triangulate side ceiling geom");
        return false;
    }
    const Vector3 middle = (start + end) / 2;
    side->setTranslation({middle.x(), z, middle.z()});
    ceiling->addPlane(side);

    const std::vector<SmartPtr<Plane>> tops = wall.getPlanesByType(MODEL::E_PLANE_TOPWALL);
    if (tops.size() != 1) {
        logError("There are more or less than one top wall planes");
        return false;
    }
    const SmartPtr<BASE::Geometry> top = tops.front()->getGeometry();
    if (!top) {
        logError("Top wall geometry is null");
        return false;
    }
    const SmartPtr<Plane> overhang = new Plane(ceiling, MODEL::E_PLANE_BOTTOMEXTCEILING);
    const Vector3 place = tops.front()->getWorldMatrix() * Vector3();
    overhang->setTranslation({place.x(), 0, place.z()});
    overhang->setRotation(Rotation(E_AO_XYZ, 0, -angle, 180));
    overhang->setGeometry(turnedOver(*top));
    overhang->setArea(side->getArea()); // not its own: projects are stored like that
    ceiling->addPlane(overhang);
    return true;
}

} // namespace

SmartPtr<MODEL::Room> RoomHandler::createRoomByGivenWalls(SmartPtr<MODEL::Level> bottomLevel,
                                                          SmartPtr<MODEL::Level> topLevel, double, double,
                                                          double, double) {
    if (m_walls.empty()) return nullptr;
    for (const SmartPtr<MODEL::Wall>& wall : m_walls)
        m_wallHandler.giveUpWall(wall); // what has not come by now won't

    const SmartPtr<MODEL::Room> room = new MODEL::Room;
    const SmartPtr<MODEL::Ceiling> ceiling = new MODEL::Ceiling;
    ceiling->setTranslation({0, topLevel->getHeight(), 0});
    ceiling->setLevel(topLevel);
    ceiling->setThickness(m_walls.back()->getLeftThickness() + m_walls.back()->getRightThickness());

    std::vector<Vector3> groundOutline, topOutline;
    for (auto wall = m_walls.rbegin(); wall != m_walls.rend(); ++wall) {
        const SmartPtr<BASE::BoundingBox3> box = (*wall)->getBoundingBox();
        if (!box) {
            logError("A wall of the room has not been built");
            return nullptr;
        }
        const Vector3 inner = box->getVertex(BASE::E_BB3_BOTTOM_LOWER_RIGHT);
        const Vector3 outer = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_RIGHT);
        groundOutline.push_back(inner);
        topOutline.emplace_back(outer.x(), static_cast<float>(ceiling->getThickness()), outer.z());
        if (!addEdgeAbove(**wall, ceiling)) return nullptr;
    }

    showProgress(QObject::tr("Boden"));
    const SmartPtr<Plane> floor = createPlane(room, MODEL::E_PLANE_GROUND, groundOutline, Rotation());
    if (!floor) return nullptr;
    const SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    ground->setLevel(bottomLevel);
    ground->addPlane(floor);

    showProgress(QObject::tr("Decke"));
    const SmartPtr<Plane> underside = new Plane(room, MODEL::E_PLANE_BOTTOMCEILING);
    underside->setRotation(Rotation(E_AO_XYZ, 0, 0, -180));
    underside->setTranslation({floor->getTranslation().xTrans(), 0, floor->getTranslation().zTrans()});
    underside->setGeometry(turnedOver(*floor->getGeometry()));
    underside->setArea(floor->getArea());
    ceiling->addPlane(underside);
    const SmartPtr<Plane> top = createPlane(room, MODEL::E_PLANE_TOPCEILING, topOutline, Rotation());
    if (!top) return nullptr;
    ceiling->addPlane(top);

    room->setGround(ground);
    room->setCeiling(ceiling);
    for (auto wall = m_walls.rbegin(); wall != m_walls.rend(); ++wall)
        room->addWall(*wall);
    return room;
}

} // namespace Brenlix::TOOLBOX

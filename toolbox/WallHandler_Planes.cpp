#include "base/math/BoundingBox3.h"
#include "base/math/Quaternion.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/OccWall.h"
#include "toolbox/Triangulation.h"
#include "toolbox/WallHandler.h"

#include <QtMath>
#include <optional>

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Translation;
using BASE::Vector3;

namespace {

Rotation rotation(double aboutX, double aboutY) {
    return Rotation(E_AO_XYZ, aboutX, aboutY, 0);
}

/// About the y axis, in degrees; 180 and never -180. A direction that shrank to nothing gives 0.
double angleFromX(double x, double z) {
    return qRadiansToDegrees(std::atan2(0.0 - z, x));
}

/// In a plane's own frame.
Vector3 point(double x, double z) {
    return Vector3(static_cast<float>(x), 0, static_cast<float>(z));
}

/// One of a wall's six planes: its outline in its own frame, and its place in the wall's.
struct Face {
    std::vector<Vector3> outline;
    Rotation rotation;
    Translation translation;
};

/// The mitred wall in its own frame: x runs from start to end along the construction line, the left side lies
/// towards -z.
class WallShape {
public:
    /// The outline may be null.
    WallShape(MODEL::Wall& wall, OccWall* outline);

    std::optional<Face> face(MODEL::E_PlaneType type) const; ///< none for planes that are not the wall's own

private:
    double m_leftThickness, m_rightThickness;
    double m_low, m_high;
    gp_XY m_startLeft, m_startRight, m_endLeft, m_endRight; ///< in x and z
};

WallShape::WallShape(MODEL::Wall& wall, OccWall* outline)
    : m_leftThickness(wall.getLeftThickness()), m_rightThickness(wall.getRightThickness()),
      m_low(wall.getBottomLevel()->getHeight()), m_high(wall.getTopLevel()->getHeight()) {
    const BASE::Matrix4x4 toWall = wall.getWorldMatrix().inverted();
    const auto corner = [&](const SmartPtr<BASE::EdgeConnectionVertex>& vertex, int number) {
        gp_Pnt place = makeOccPointFromVector3(vertex->getCoordinates());
        // The outline says the same without rounding. Then walls of one shape get exactly the same faces
        // wherever they stand, and the mesher remembers them.
        if (outline && place.IsEqual(outline->getVertex(number)->getCoordinates(), 0.01))
            place = outline->getVertex(number)->getCoordinates();
        const auto coordinate = [&](unsigned int row) {
            return toWall(row, 0) * place.X() + toWall(row, 1) * place.Y() + toWall(row, 2) * place.Z() +
                   toWall(row, 3);
        };
        return gp_XY(coordinate(0), coordinate(2));
    };
    const SmartPtr<MODEL::Segment> first = wall.getSegments().front(), last = wall.getSegments().back();
    m_startLeft = corner(first->getEdgeByType(BASE::E_EDGE_LEFT)->getStartVertex(), 3);
    m_startRight = corner(first->getEdgeByType(BASE::E_EDGE_RIGHT)->getEndVertex(), 6);
    m_endLeft = corner(last->getEdgeByType(BASE::E_EDGE_LEFT)->getEndVertex(), 4);
    m_endRight = corner(last->getEdgeByType(BASE::E_EDGE_RIGHT)->getStartVertex(), 5);
}

std::optional<Face> WallShape::face(MODEL::E_PlaneType type) const {
    const double left = (m_endLeft - m_startLeft).Modulus(), right = (m_endRight - m_startRight).Modulus();
    const gp_XY start = m_startLeft - m_startRight, end = m_endLeft - m_endRight;
    const double startWidth = start.Modulus(), endWidth = end.Modulus();
    const double height = m_high - m_low;
    switch (type) {
    case MODEL::E_PLANE_OUTERWALL:
        return Face{{point(0, 0), point(0, height), point(left, height), point(left, 0)},
                    rotation(-90, 0),
                    {m_startLeft.X(), m_low, -m_leftThickness}};
    case MODEL::E_PLANE_INNERWALL:
        return Face{{point(0, 0), point(right, 0), point(right, -height), point(0, -height)},
                    rotation(90, 0),
                    {m_startRight.X(), m_low, m_rightThickness}};
    case MODEL::E_PLANE_TOPWALL:
        return Face{{point(0, 0), point(right, 0), point(right + end.X(), end.Y()),
                     point(right + end.X() - left, end.Y())},
                    rotation(0, 0),
                    {m_startRight.X(), m_high, m_startRight.Y()}};
    case MODEL::E_PLANE_BOTTOMWALL:
        return Face{
            {point(0, 0), point(start.X(), -start.Y()), point(start.X() + left, -start.Y()), point(right, 0)},
            rotation(180, 0),
            {m_startRight.X(), m_low, m_startRight.Y()}};
    case MODEL::E_PLANE_CAPFRONT:
        return Face{{point(0, 0), point(startWidth, 0), point(startWidth, height), point(0, height)},
                    rotation(-90, angleFromX(start.X(), start.Y())),
                    {m_startRight.X(), m_low, m_startRight.Y()}};
    case MODEL::E_PLANE_CAPBACK:
        return Face{{point(0, 0), point(0, -height), point(endWidth, -height), point(endWidth, 0)},
                    rotation(90, angleFromX(end.X(), end.Y())),
                    {m_endRight.X(), m_low, m_endRight.Y()}};
    default:
        return std::nullopt;
    }
}

} // namespace

void WallHandler::createAllPlanes(SmartPtr<MODEL::Wall> wall) {
    const BASE::Vector2 start = wall->getStartPoint()->getPos(), end = wall->getEndPoint()->getPos();
    const double length = start.distance(end);
    const double low = wall->getBottomLevel()->getHeight(), high = wall->getTopLevel()->getHeight();
    const double left = -wall->getLeftThickness(), right = wall->getRightThickness();
    const struct {
        MODEL::E_PlaneType type;
        Rotation rotation;
        Translation translation;
    } planes[] = {
        {MODEL::E_PLANE_INNERWALL, rotation(-90, 0), {0, low, right}},
        {MODEL::E_PLANE_CAPFRONT, rotation(-90, 90), {0, low, right}},
        {MODEL::E_PLANE_OUTERWALL, rotation(-90, 0), {0, low, left}},
        {MODEL::E_PLANE_CAPBACK, rotation(-90, 90), {length, low, right}},
        {MODEL::E_PLANE_TOPWALL, rotation(0, 0), {0, high, left}},
        {MODEL::E_PLANE_BOTTOMWALL, rotation(0, 0), {0, low, left}},
    };
    for (const auto& [type, rotation, translation] : planes) {
        for (const SmartPtr<MODEL::Plane>& old : wall->getPlanesByType(type))
            wall->removePlane(old);
        const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(wall, type);
        plane->setRotation(rotation);
        plane->setTranslation(translation);
        plane->setGeometry(new BASE::Geometry);
        wall->addPlane(plane);
    }
    wall->setRotation(rotation(0, angleFromX(end.x() - start.x(), end.y() - start.y())));
    wall->setTranslation({start.x(), 0, start.y()});
}

void WallHandler::updateAllPlanes(SmartPtr<MODEL::Wall> wall) {
    if (wall->getSegments().empty()) return;
    const WallShape shape(*wall, getCorrespondingOCCWall(wall));
    for (const SmartPtr<MODEL::Plane>& plane : wall->getPlanes()) {
        std::optional<Face> face = shape.face(plane->getPlaneType());
        if (!face || plane->getParent() != wall.get()) continue;

        // Caps at the end face like those at the start; the mesher takes them for an older kind that doesn't.
        const bool isCap = plane->getPlaneType() == MODEL::E_PLANE_CAPBACK;
        const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
        Triangulation::getInstance()->triangulateWithoutHoles(
            geometry, face->outline, isCap ? MODEL::E_PLANE_CAPFRONT : plane->getPlaneType(),
            &face->translation, &face->rotation, true);

        face->rotation.convertToAxisOrder(E_AO_YXY);
        plane->setRotation(face->rotation);
        plane->setTranslation(face->translation);
        plane->setGeometry(geometry);
        plane->setArea(MeasurementHandler::getInstance()->getPlaneArea(plane));
    }
    const auto entry = m_walls.find(wall);
    if (entry != m_walls.end()) entry->second.meshedBox = wall->getBoundingBox();
}

} // namespace Brenlix::TOOLBOX

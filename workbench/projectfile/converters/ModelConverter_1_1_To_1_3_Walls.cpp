#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"

#include "model/Level.h"
#include "model/Segment.h"
#include "model/WallPoint.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/Triangulation.h"
#include "workbench/projectfile/converters/converting.h"

#include <QtMath>

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

/// About y, in degrees.
double angleFromX(const Vector3& direction) {
    return qRadiansToDegrees(TOOLBOX::Toolboxhelpers::angleWithRef({1, 0, 0}, direction, {0, 1, 0}));
}

/// Of a plane whose z points up, and whose x is turned away from its wall's by the angle.
Rotation upright(double angle) {
    return {E_AO_XYZ, -90, angle, 0};
}

Vector3 inFrameOf(Wall& wall, const SmartPtr<EdgeConnectionVertex>& vertex) {
    return transformWorldToNodeCoordinates(vertex->getCoordinates(), &wall);
}

/// Where the wall's doors and windows stand, as seen from the foot of a face's start.
std::vector<Outline> holesOf(const Wall& wall, const Translation& foot) {
    std::vector<Outline> holes;
    for (const SmartPtr<BreakthroughObject>& object : wall.getBreakthroughObjects()) {
        const Vector3 centre = (object->getTranslation() - foot).toVector3();
        const Vector3 min = centre + object->getScaling() * object->getGeometry()->getMin();
        const Vector3 max = centre + object->getScaling() * object->getGeometry()->getMax();
        holes.push_back(
            {{min.x(), 0, min.y()}, {min.x(), 0, max.y()}, {max.x(), 0, max.y()}, {max.x(), 0, min.y()}});
    }
    return holes;
}

bool rebuildSide(const Wall& wall, Plane& face, const Outline& outline, const Vector3& normal,
                 Translation translation) {
    Rotation rotation = upright(0);
    emptyMesh(*face.getGeometry());
    if (!TOOLBOX::Triangulation::triangulateWithHoles(face.getGeometry(), outline, holesOf(wall, translation),
                                                      normal, &translation, &rotation, true))
        return false;
    face.setTranslation(translation);
    face.setRotation(rotation);
    updatePlaneTexcoords(face);
    return true;
}

} // namespace

bool ModelConverter_1_1_To_1_3::placeWall(Wall& wall, Footprint& footprint) {
    const Vector2 start = wall.getStartPoint()->getPos(), way = wall.getEndPoint()->getPos() - start;
    const Vector3 direction(way.x(), 0, way.y());
    if (direction == Vector3()) return fail("Start point and End point of wall to convert are identical");
    wall.setRotation({E_AO_XYZ, 0, angleFromX(direction), 0});
    wall.setTranslation({start.x(), 0, start.y()});

    const SmartPtr<Edge> begin = wall.getCapEdgeBegin(), end = wall.getCapEdgeEnd();
    if (!begin || !end) return fail("A cap edge of a wall to convert is missing");
    footprint = {inFrameOf(wall, begin->getStartVertex()), inFrameOf(wall, begin->getEndVertex()),
                 inFrameOf(wall, end->getStartVertex()), inFrameOf(wall, end->getEndVertex())};
    return true;
}

/// Its doors and windows must be the wall's already.
bool ModelConverter_1_1_To_1_3::convertWallSidePlanes(Wall& wall, const Footprint& footprint) {
    const SmartPtr<Plane> inner = onlyPlane(wall, E_PLANE_INNERWALL),
                          outer = onlyPlane(wall, E_PLANE_OUTERWALL);
    if (!inner->getGeometry() || !outer->getGeometry()) return fail("Geometry to convert is null");

    const double bottom = wall.getBottomLevel()->getHeight();
    if (!rebuildSide(wall, *inner, rectangleFacingDown(innerLengthOf(wall), heightOf(wall)), {0, -1, 0},
                     {footprint.innerStart.x(), bottom, wall.getRightThickness()}))
        return fail("Could not triangulate inner plane in conversion");
    if (!rebuildSide(wall, *outer, rectangleFacingUp(outerLengthOf(wall), heightOf(wall)), {0, 1, 0},
                     {footprint.outerStart.x(), bottom, -wall.getLeftThickness()}))
        return fail("Could not triangulate outer plane in conversion");
    return true;
}

bool ModelConverter_1_1_To_1_3::convertTopBottomPlanes(Wall& wall) {
    const SmartPtr<Plane> top = onlyPlane(wall, E_PLANE_TOPWALL),
                          bottom = onlyPlane(wall, E_PLANE_BOTTOMWALL);
    if (!top || !bottom) return fail("Number of wall top planes is more or less than one!");
    if (wall.getSegments().empty()) return false;

    // The edges on the right run backwards.
    const Segment &first = *wall.getSegments().front(), &last = *wall.getSegments().back();
    const Vector3 outerStart = inFrameOf(wall, first.getEdgeByType(E_EDGE_LEFT)->getStartVertex());
    const Vector3 innerStart = inFrameOf(wall, first.getEdgeByType(E_EDGE_RIGHT)->getEndVertex());
    const Vector3 outerEnd = inFrameOf(wall, last.getEdgeByType(E_EDGE_LEFT)->getEndVertex());
    const Vector3 innerEnd = inFrameOf(wall, last.getEdgeByType(E_EDGE_RIGHT)->getStartVertex());
    const Vector3 innerSide(innerStart.distance(innerEnd), 0, 0),
        outerSide(outerStart.distance(outerEnd), 0, 0);
    const auto rebuild = [&](Plane& plane, const Level& level, const Outline& outline) {
        return rebuildPlane(plane, outline, plane.getPlaneType(),
                            {innerStart.x(), level.getHeight(), innerStart.z()}, {E_AO_XYZ, 0, 0, 0});
    };

    const Vector3 farEnd = innerSide + (outerEnd - innerEnd), farStart = outerStart - innerStart;
    if (!rebuild(*top, *wall.getTopLevel(), {{}, innerSide, farEnd, farEnd - outerSide}))
        return fail("Could not triangulate top wall gom in conversion.");
    if (!rebuild(*bottom, *wall.getBottomLevel(), {{}, farStart, farStart + outerSide, innerSide}))
        return fail("Could not triangulate bottom wall gom in conversion.");
    return true;
}

bool ModelConverter_1_1_To_1_3::convertCaps(const Wall& wall, const Footprint& footprint) {
    const SmartPtr<Plane> front = onlyPlane(wall, E_PLANE_CAPFRONT), back = onlyPlane(wall, E_PLANE_CAPBACK);
    if (!front || !back) return fail("Could not identify cap front or cap back plane");

    const auto rebuild = [&wall](Plane& cap, const Vector3& inner, const Vector3& outer, auto rectangle) {
        return rebuildPlane(cap, rectangle(inner.distance(outer), heightOf(wall)), cap.getPlaneType(),
                            {inner.x(), wall.getBottomLevel()->getHeight(), inner.z()},
                            upright(angleFromX(outer - inner)));
    };
    if (!rebuild(*front, footprint.innerStart, footprint.outerStart, rectangleFacingDown))
        return fail("Could not triangulate cap front geom in converion");
    if (!rebuild(*back, footprint.innerEnd, footprint.outerEnd, rectangleFacingUp))
        return fail("Could not triangulate cap back geom in conversion");
    return true;
}

} // namespace Brenlix::WORKBENCH

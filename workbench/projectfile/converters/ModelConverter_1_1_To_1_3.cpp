#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"

#include "model/Ceiling.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Room.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/projectfile/converters/ModelConverter_0_To_1_1.h"
#include "workbench/projectfile/converters/converting.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

constexpr double PLAN_HEIGHT = 0.1; ///< above the grid, in centimetres

void translateObjectsIntoFrame(Plane& plane) {
    for (const SmartPtr<Object>& object : plane.getObjects())
        object->setTranslation(transformWorldToNodeCoordinates(object->getTranslation().toVector3(), &plane));
}

} // namespace

bool ModelConverter_1_1_To_1_3::convert() {
    convertObjects();
    return convertFloorplan();
}

bool ModelConverter_1_1_To_1_3::convertFloorplan() {
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->clear();
    TOOLBOX::MeasurementHandler::getInstance()->clear();
    if (m_floorplan->getRooms().empty()) return true;
    if (m_floorplan->getRooms().size() > 1)
        return fail("Number of rooms to convert in footrpint is more ore less than one");

    const SmartPtr<Room> room = m_floorplan->getRooms().front();
    if (room->getWalls().empty()) room->setWalls(m_floorplan->getWalls());
    if (!room->getGround() || room->getGround()->getPlanes().empty())
        return fail("Ground to convert has no planes");
    room->getGround()->setEndStrips({});

    double ceilingHeight = 0;
    if (!convertLevels(ceilingHeight)) return false;
    m_floorplan->setTranslation({}); // so that the world is the one that the old coordinates mean
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls())
        if (!convertWall(*wall, room)) return false;
    if (!convertGroundAndCeiling(*room, ceilingHeight)) return false;

    room->getGround()->setEndStrips(std::exchange(m_newEndStrips, {}));
    m_newBreakthroughsByOld.clear();
    return true;
}

bool ModelConverter_1_1_To_1_3::convertLevels(double& ceilingHeight) {
    const std::vector<SmartPtr<Level>>& levels = m_floorplan->getLevels();
    if (levels.size() != 2)
        return fail("There are more ore less than two levels in the floorplan to convert");
    if (!m_floorplan->inList(m_floorplan->getCurBaseLevel()) && !m_floorplan->getWalls().empty())
        m_floorplan->setCurBaseLevel(m_floorplan->getWalls().front()->getBottomLevel());

    for (const SmartPtr<Level>& level : levels) {
        const bool isBase = level == m_floorplan->getCurBaseLevel();
        level->setHeight(isBase ? 0.0 : level->getHeight() - ModelConverter_0_To_1_1::LEVEL_MARGIN);
        if (!isBase) ceilingHeight = level->getHeight();
    }
    return true;
}

bool ModelConverter_1_1_To_1_3::convertWall(Wall& wall, const SmartPtr<Room>& room) {
    Footprint footprint;
    if (!placeWall(wall, footprint)) return false;
    const SmartPtr<Plane> inner = onlyPlane(wall, E_PLANE_INNERWALL);
    if (!inner || !onlyPlane(wall, E_PLANE_OUTERWALL))
        return fail("Wall to convert has more or less than one inner, outer,  planes");
    inner->setRoom(room);

    if (!convertOpeningObjects(wall, *inner) || !convertWallSidePlanes(wall, footprint) ||
        !convertEndStrips(wall, *inner))
        return false;
    if (!convertTopBottomPlanes(wall)) return fail("Could not convert bottom or top wall plane");
    if (!convertCaps(wall, footprint)) return fail("Could not convert cap front or cap back plane");

    for (const E_PlaneType type : {E_PLANE_INNERWALL, E_PLANE_OUTERWALL, E_PLANE_TOPWALL, E_PLANE_BOTTOMWALL,
                                   E_PLANE_CAPFRONT, E_PLANE_CAPBACK}) {
        const SmartPtr<Plane> plane = onlyPlane(wall, type);
        moveIntoFrame(allOn(*plane), *plane);
    }
    wall.setBreakthroughs({});
    measurePlanes(wall);
    return true;
}

bool ModelConverter_1_1_To_1_3::convertGroundAndCeiling(const Room& room, double ceilingHeight) {
    Outline groundOutline, ceilingOutline;
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls()) {
        const Vector3 corner = cornerOf(*wall, E_BB3_BOTTOM_LOWER_RIGHT);
        groundOutline.emplace_back(corner.x(), 0.0f, corner.z());
        ceilingOutline.emplace_back(-corner.x(), 0.0f, corner.z()); // its frame is upside down
    }
    std::reverse(ceilingOutline.begin(), ceilingOutline.end());

    Plane& floor = *room.getGround()->getPlanes().front();
    if (!rebuildPlane(floor, groundOutline, E_PLANE_GROUND, {}, {}))
        return fail("Could not triangulate ground plane in conversion");
    if (!room.getCeiling() || room.getCeiling()->getPlanes().empty())
        return fail("Ceiling to convert has no planes");
    Plane& underside = *room.getCeiling()->getPlanes().front();
    if (!rebuildPlane(underside, ceilingOutline, E_PLANE_GROUND, {0, ceilingHeight, 0},
                      {E_AO_XYZ, 0, 0, -180}))
        return fail("Could not triangulate ceiling plane in conversion");

    // Coats rise with the plan, or they would sink into the floor. Furniture stays where it is in the world.
    moveIntoFrame(coatsAndSolidsOn(floor), floor);
    moveIntoFrame(coatsAndSolidsOn(underside), underside);
    m_floorplan->setTranslation({0, PLAN_HEIGHT, 0});
    for (const SmartPtr<Plane>& plane : room.getGround()->getPlanes())
        translateObjectsIntoFrame(*plane);
    translateObjectsIntoFrame(underside);
    for (const SmartPtr<Object>& object : underside.getObjects())
        turnNode(*object, Rotation(E_AO_YXY, 0, 180, 0)); // `convertObjects` did the other half

    measurePlanes(*room.getGround());
    measurePlanes(*room.getCeiling());
    return true;
}

} // namespace Brenlix::WORKBENCH

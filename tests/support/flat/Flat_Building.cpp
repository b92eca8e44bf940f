#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/Floor.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/WallPoint.h"
#include "model/Window.h"
#include "tests/support/flat/Flat.h"
#include "tests/support/flat/Materials.h"
#include "tests/support/flat/Shape.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/FloorHandler.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"

#include <stdexcept>

namespace Brenlix::TESTS {

using BASE::Vector2;
using BASE::Vector3;
using namespace MATERIALS;
using namespace MODEL;

namespace {

// In centimetres
constexpr float OUTER = 24, INNER = 6; ///< the thicknesses of walls
constexpr double BOARD_HEIGHT = 8, BOARD_THICKNESS = 1.5;

/// A corner of what a room covers together with its walls, and the thickness of the wall that begins there.
struct Corner {
    Vector2 point;
    float thickness;
};

struct RoomPlan {
    std::vector<Corner> corners; ///< clockwise as seen from above
    MaterialPtr floor, walls;
};

/// Where the middles of the two walls meet.
Vector2 wallPointAt(const Corner& before, const Corner& corner, const Corner& after) {
    const Vector2 in = (corner.point - before.point).normalized();
    const Vector2 out = (after.point - corner.point).normalized();
    return corner.point + (out * before.thickness - in * corner.thickness) / (2 * in.cross(out));
}

std::vector<SmartPtr<Wall>> addWalls(Floorplan& floorplan, const std::vector<Corner>& corners) {
    const SmartPtr<Level> bottom = floorplan.getLevels().front(), top = floorplan.getLevels().back();
    const size_t count = corners.size();
    std::vector<SmartPtr<WallPoint>> points;
    for (size_t i = 0; i < count; ++i) {
        points.push_back(new WallPoint);
        points[i]->setPos(
            wallPointAt(corners[(i + count - 1) % count], corners[i], corners[(i + 1) % count]));
        points[i]->addLevel(bottom);
        floorplan.addWallPoint(points[i]);
    }
    std::vector<SmartPtr<Wall>> walls;
    for (size_t i = 0; i < count; ++i) {
        const double half = corners[i].thickness / 2;
        walls.push_back(new Wall(points[i], points[(i + 1) % count], bottom, top, half, half, 0, 0));
        floorplan.addWall(walls[i]);
    }
    return walls;
}

SmartPtr<Room> addRoom(Floorplan& floorplan, const std::vector<SmartPtr<Wall>>& walls) {
    TOOLBOX::FloorHandler builder;
    const SmartPtr<Floor> floor = builder.createFloor();
    floorplan.addFloor(floor);
    for (const SmartPtr<Wall>& wall : walls)
        builder.addWallToTempList(wall);
    for (const SmartPtr<Wall>& wall : walls) {
        builder.createOccWall(floor, wall);
        builder.addWall(floor, wall);
    }
    const SmartPtr<Room> room = builder.createRoomByGivenWalls(floorplan.getLevels().front(),
                                                               floorplan.getLevels().back(), 0, 0, 0, 0);
    if (!room) throw std::runtime_error("The walls of the flat enclose no room.");
    floorplan.addRoom(room);

    std::vector<SmartPtr<EndStrip>> boards;
    for (const SmartPtr<Wall>& wall : walls) {
        boards.push_back(TOOLBOX::EndstripHelper::getInstance()->createAndAddEndstrip(
            wall, BOARD_HEIGHT, BOARD_THICKNESS, nullptr));
        TOOLBOX::BreakthroughCollisionHandler::getInstance()->addEndStrip(boards.back());
    }
    room->getGround()->setEndStrips(boards);
    return room;
}

/// The other surfaces are hidden, so that the flat can be looked into from above and from the sides.
bool isShown(E_PlaneType type) {
    return type == E_PLANE_GROUND || type == E_PLANE_BOTTOMCEILING || type == E_PLANE_INNERWALL ||
           type == E_PLANE_TOPWALL || type >= E_PLANE_CAPFRONTENDSTRIP;
}

void coat(const SmartPtr<Room>& room, const RoomPlan& plan) {
    const MaterialPtr white = paint(0.8f, 0.8f, 0.8f), outside = paint(0.55f, 0.55f, 0.55f);
    outside->setReceiveSunShadow(false);
    outside->setReceiveLightShadow(false);
    const auto materialOf = [&](E_PlaneType type) {
        if (type == E_PLANE_GROUND) return plan.floor;
        if (type == E_PLANE_INNERWALL) return plan.walls;
        return type == E_PLANE_BOTTOMCEILING || type >= E_PLANE_CAPFRONTENDSTRIP ? white : outside;
    };

    std::vector<SmartPtr<RoomStructure>> structures{room->getGround(), room->getCeiling()};
    structures.insert(structures.end(), room->getWalls().begin(), room->getWalls().end());
    for (const SmartPtr<EndStrip>& board : room->getGround()->getEndStrips())
        structures.push_back(board);
    for (const SmartPtr<RoomStructure>& structure : structures)
        for (const SmartPtr<Plane>& plane : structure->getPlanes()) {
            const MaterialPtr material = materialOf(plane->getPlaneType())->createCopy();
            plane->setRoom(room);
            plane->setVisibility(isShown(plane->getPlaneType()));
            plane->getGeometry()->addMaterialLayer(new BASE::MaterialLayer(material, 0));
            TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(plane->getGeometry(),
                                                                                     material);
        }
}

/// Opens the wall for a door or window whose middle is to be at this point.
void cut(const SmartPtr<Wall>& wall, const SmartPtr<Ground>& ground,
         const SmartPtr<BreakthroughObject>& object, const Vector3& middle) {
    object->setTranslation(wall->getWorldMatrix().inverted() * middle);
    wall->addBreakthroughObject(object);
    TOOLBOX::BuildBreakthroughHelper helper(object);
    if (!helper.validate(ground) || !helper.calculate() || !helper.processMaterials())
        throw std::runtime_error("A wall of the flat can't be opened.");
    for (const auto& [face, geometry] : {std::pair{helper.getParentPlane(), helper.getNewParentGeom()},
                                         {helper.getOppositePlane(), helper.getNewOppositeGeom()}}) {
        face->setGeometry(geometry);
        face->setArea(TOOLBOX::MeasurementHandler::getInstance()->getPlaneArea(face));
    }
    object->addBreakthrough(helper.getBreakthrough());
    object->setTranslation(helper.getTranslation());
}

} // namespace

void Flat::build() {
    floorplan->addLevel(new Level(0, "bottom"));
    floorplan->addLevel(new Level(HEIGHT, "top"));
    // In the order of `RoomName`. The last wall gives the ceiling its thickness.
    const RoomPlan plans[] = {
        {{{{-380, -380}, OUTER},
          {{60, -380}, INNER},
          {{60, 40}, INNER},
          {{-500, 40}, OUTER},
          {{-500, -240}, OUTER}},
         oak(),
         paint(0.8f, 0.77f, 0.7f)},
        {{{{500, -380}, OUTER}, {{500, -80}, INNER}, {{60, -80}, INNER}, {{60, -380}, OUTER}},
         tiles(0.7f, 0.3f, 0.25f),
         paint(0.8f, 0.8f, 0.74f)},
        {{{{60, 380}, INNER},
          {{60, -80}, INNER},
          {{500, -80}, OUTER},
          {{500, 80}, INNER},
          {{220, 80}, INNER},
          {{220, 380}, OUTER}},
         paint(0.35f, 0.55f, 0.35f),
         paint(0.78f, 0.78f, 0.78f)},
        {{{{220, 380}, INNER}, {{220, 80}, INNER}, {{500, 80}, OUTER}, {{500, 380}, OUTER}},
         tiles(0.3f, 0.5f, 0.8f),
         tiles(0.85f, 0.85f, 0.85f)},
        {{{{-500, 40}, INNER}, {{60, 40}, INNER}, {{60, 380}, OUTER}, {{-500, 380}, OUTER}},
         paint(0.55f, 0.4f, 0.6f),
         paint(0.72f, 0.77f, 0.8f)},
    };
    for (const RoomPlan& plan : plans)
        coat(addRoom(*floorplan, addWalls(*floorplan, plan.corners)), plan);
}

SmartPtr<Wall> Flat::wallAt(RoomName name, const Vector2& point) const {
    const auto detour = [&point](const SmartPtr<Wall>& wall) {
        const Vector2 start = wall->getStartPoint()->getPos(), end = wall->getEndPoint()->getPos();
        return start.distance(point) + point.distance(end) - start.distance(end);
    };
    const std::vector<SmartPtr<Wall>>& walls = room(name)->getWalls();
    return *std::min_element(walls.begin(), walls.end(),
                             [&](const auto& a, const auto& b) { return detour(a) < detour(b); });
}

void Flat::cutOpenings() {
    const MaterialPtr lacquer = paint(0.85f, 0.85f, 0.85f);

    const struct {
        RoomName room;
        Vector2 place;
        float width, sill;
    } windows[] = {
        {LIVING, {-160, -380}, 180, 80},  {LIVING, {-440, -310}, 80, 80}, {LIVING, {-500, -100}, 160, 40},
        {KITCHEN, {280, -380}, 140, 110}, {BATH, {360, 380}, 80, 120},    {BEDROOM, {-220, 380}, 160, 80},
        {BEDROOM, {-500, 270}, 100, 80},
    };
    for (const auto& [name, place, width, sill] : windows) {
        constexpr float LINTEL = 220, BAR = 6;
        const Vector3 half(width / 2, (LINTEL - sill) / 2, 4), pane(half.x() - BAR, half.y() - BAR, 0.5f);
        Shape shape;
        shape.of(lacquer).frame(half.negated(), half, BAR, true);
        shape.box({-BAR / 2, -pane.y(), -3}, {BAR / 2, pane.y(), 3});
        shape.of(glass()).box(pane.negated(), pane);
        shape.geometry()->getChildGeometry(0)->setShadowCaster(false);

        const SmartPtr<Wall> wall = wallAt(name, place);
        const SmartPtr<Window> window = new Window(wall);
        window->setGeometry(shape.geometry());
        cut(wall, room(name)->getGround(), window, {place.x(), sill + half.y(), place.y()});
    }

    const auto addDoor = [&](RoomName name, const Vector2& place, bool isClosed) {
        constexpr float BAR = 5;
        const SmartPtr<Wall> wall = wallAt(name, place);
        const Vector3 half(45, 105, float(wall->getLeftThickness()));
        Shape shape;
        shape.of(lacquer).frame(half.negated(), half, BAR, false);
        if (isClosed) {
            shape.of(oak()).box({BAR - half.x(), -half.y(), -2}, {half.x() - BAR, half.y() - BAR, 2});
            shape.of(metal()).box({20, -3, -6}, {33, 0, 6});
        }
        const SmartPtr<Door> door = new Door(wall);
        door->setGeometry(shape.geometry());
        cut(wall, room(name)->getGround(), door, {place.x(), half.y(), place.y()});
    };
    addDoor(HALL, {500, 0}, true);
    const std::pair<RoomName, Vector2> doorways[] = {
        {LIVING, {60, -20}}, {KITCHEN, {280, -80}}, {BATH, {220, 200}}, {BEDROOM, {60, 130}}};
    for (const auto& [name, place] : doorways) {
        addDoor(name, place, false);
        addDoor(HALL, place, false);
    }
}

} // namespace Brenlix::TESTS

#include "toolbox/CollisionHandler.h"

#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Object.h"
#include "tests/support/ReferenceRoom.h"

#include <gmock/gmock.h>

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Translation;
using BASE::Vector3;
using testing::IsEmpty;
using testing::UnorderedElementsAreArray;

namespace {

using Ids = std::vector<std::string>;

/// Opens what the queries are made of.
struct Handler : CollisionHandler {
    using CollisionHandler::getCDBoxFromObject;
    using CollisionHandler::getCDPlaneFromPlane;
    using CollisionHandler::pointInsideTriangle;
};

SmartPtr<BASE::Geometry> makeMesh(const std::vector<Vector3>& points) {
    const SmartPtr<BASE::Geometry> mesh = new BASE::Geometry;
    for (const Vector3& point : points)
        mesh->getVertexDataRef().addVertex(BASE::Vertex(point));
    for (unsigned int i = 2; i < points.size(); ++i)
        mesh->getTriangleDataRef().addTriangle(BASE::Triangle(0, i - 1, i));
    return mesh;
}

struct Room : TESTS::ReferenceRoom {
    using ReferenceRoom::ReferenceRoom;

    SmartPtr<MODEL::Plane> ground = room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND).front();
    SmartPtr<MODEL::Plane> ceiling =
        room->getCeiling()->getPlanesByType(MODEL::E_PLANE_BOTTOMCEILING).front();
    std::vector<SmartPtr<MODEL::Plane>> innerWalls = {
        plane(0, MODEL::E_PLANE_INNERWALL), plane(1, MODEL::E_PLANE_INNERWALL),
        plane(2, MODEL::E_PLANE_INNERWALL), plane(3, MODEL::E_PLANE_INNERWALL)}; ///< north, east, south, west
};

/// The ground's frame lies in the middle of the room, where the user doesn't count from.
Translation originOf(const MODEL::Plane& parent) {
    return parent.getPlaneType() == MODEL::E_PLANE_GROUND ? parent.getTranslation() : Translation();
}

/// A box that stands on its origin, as furniture does. The place is in the parent's frame, or in the room's
/// for the ground.
SmartPtr<MODEL::Object> place(MODEL::Plane& parent, const Vector3& size, const Translation& place,
                              double angle = 0) {
    const SmartPtr<MODEL::Object> object = new MODEL::Object(&parent);
    object->setGeometry(
        makeMesh({{-size.x() / 2, 0, -size.z() / 2}, {size.x() / 2, size.y(), size.z() / 2}}));
    object->setTranslation(place - originOf(parent));
    object->setRotation(Rotation(E_AO_XYZ, 0, angle, 0));
    parent.addObject(object);
    return object;
}

Ids idsOf(const std::vector<SmartPtr<MODEL::Plane>>& planes) {
    Ids ids;
    for (const SmartPtr<MODEL::Plane>& plane : planes)
        ids.push_back(plane->getObjectId());
    return ids;
}

void expectNear(const Vector3& actual, const Vector3& expected) {
    EXPECT_LT(actual.distance(expected), 0.001) << actual.x() << " " << actual.y() << " " << actual.z();
}

} // namespace

TEST(CollisionHandlerTest, boxFollowsItsObject) {
    const SmartPtr<MODEL::Object> object = new MODEL::Object;
    object->setGeometry(makeMesh({{0, 0, 0}, {1, 2, 3}}));
    Handler handler;
    ASSERT_TRUE(handler.addObject(object));
    EXPECT_FALSE(handler.addObject(object));
    const CDBox* const box = handler.getCDBoxFromObject(object);
    expectNear(box->corners[0], {0, 0, 3});
    expectNear(box->corners[6], {1, 2, 0});
    expectNear(box->faces()[0].centre, {1, 1, 1.5});
    expectNear(box->faces()[4].normal, {0, -1, 0});

    object->setTranslation(Translation(700, 20, -30));
    object->setRotation(Rotation(E_AO_XYZ, 20, 40, 60));
    object->setScaling(BASE::Scaling(2, 3, 4));
    expectNear(box->centre, {0.5, 1, 1.5});
    ASSERT_TRUE(handler.updateObject(object));
    expectNear(box->centre, object->getWorldMatrix() * Vector3(0.5, 1, 1.5));
    for (const CDPlane& face : box->faces())
        expectNear(face.normal, (face.centre - box->centre).normalized());
}

TEST(CollisionHandlerTest, triangleHoldsTwoOfItsEdges) {
    const SmartPtr<BASE::Geometry> mesh = makeMesh({{0, 0, 0}, {1, 0, 0}, {0, 0, 1}, {2, 0, 0}});
    const auto isInside = [&](const BASE::Triangle& triangle, const Vector3& point) {
        return Handler().pointInsideTriangle(mesh, triangle, point);
    };
    for (const Vector3& inside : {Vector3(0.5, 0, 0), Vector3(0, 0, 0.5), Vector3(0.2f, 5, 0.2f)})
        EXPECT_TRUE(isInside({0, 1, 2}, inside));
    for (const Vector3& outside : {Vector3(0.5, 0, 0.5), Vector3(-0.1f, 0, 0.5), Vector3(0.5, 0, -0.1f)})
        EXPECT_FALSE(isInside({0, 1, 2}, outside));
    EXPECT_FALSE(isInside({0, 1, 3}, {0.5, 0, 0})) << "no area";
}

// Registration

TEST(CollisionHandlerTest, floorplanIsRegisteredUpToTheLastObject) {
    Room room;
    std::vector<SmartPtr<MODEL::Object>> objects;
    for (int i = 0; i < 20; ++i)
        objects.push_back(place(*room.ground, {10, 10, 10}, Translation(20 * i, 0, 50)));
    const SmartPtr<MODEL::Object> lamp = place(*room.ground, {10, 10, 10}, Translation());
    room.ground->removeObject(lamp);
    objects[3]->addObject(lamp);
    lamp->addObject(objects[3]); // as in a damaged project
    objects.push_back(lamp);
    objects[10]->removeGeometry();

    Handler handler;
    EXPECT_FALSE(handler.addFloorplan(room.floorplan));
    for (const SmartPtr<MODEL::Object>& object : objects)
        EXPECT_EQ(handler.removeObject(object), object != objects[10]);
    for (const SmartPtr<MODEL::Plane>& plane : {room.ground, room.ceiling, room.innerWalls[3]})
        EXPECT_TRUE(handler.updatePlane(plane));
    lamp->removeObject(objects[3]);
}

TEST(CollisionHandlerTest, neighboursAreTheOtherPlanesOfTheRoom) {
    Room room;
    const auto& walls = room.innerWalls;
    Handler handler;
    ASSERT_TRUE(handler.addFloorplan(room.floorplan));
    const auto neighbours = [&](const SmartPtr<MODEL::Plane>& plane) {
        Ids ids;
        for (const CDPlane* neighbour : handler.getCDPlaneFromPlane(plane)->neighbours)
            ids.push_back(neighbour->planeId);
        return ids;
    };
    const Ids aroundFirst = idsOf({room.ground, room.ceiling, walls[1], walls[2], walls[3]});
    EXPECT_THAT(neighbours(walls[0]), UnorderedElementsAreArray(aroundFirst));
    ASSERT_TRUE(handler.removePlane(walls[0]));
    EXPECT_EQ(neighbours(room.ground).size(), 4u);
    ASSERT_TRUE(handler.addPlane(walls[0]));
    EXPECT_THAT(neighbours(walls[0]), UnorderedElementsAreArray(aroundFirst));

    walls[0]->getGeometry()->getTriangleDataRef().clear();
    EXPECT_FALSE(handler.updatePlane(walls[0]));
    EXPECT_FALSE(handler.addPlane(new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND)));
}

// Queries

TEST(CollisionHandlerTest, pushesFurnitureIntoTheRoom) {
    struct Case {
        const char* name;
        Translation place;
        Vector3 correction;
        std::vector<int> walls; ///< that are marked
        Vector3 size{100, 80, 60};
        double angle = 0;
    };
    const Case cases[] = {
        {"free", {200, 0, 150}, {0, 0, 0}, {}},
        {"touching a corner", {62, 0, 42}, {0, 0, 0}, {}},
        {"below the floor", {200, -2, 150}, {0, 2, 0}, {}},
        {"in the west wall", {57, 0, 150}, {5, 0, 0}, {3}},
        {"in the wall and below the floor", {57, -2, 150}, {5, 2, 0}, {3}},
        {"in a corner", {57, 0, 39}, {5, 0, 3}, {0, 3}},
        {"turned in a corner", {42 - 1, 0, 62 - 4}, {1, 0, 4}, {0, 3}, {100, 80, 60}, 90},
        {"beyond the west wall", {-20, 0, 150}, {82, 0, 0}, {3}},
        {"too long for the room", {198, 0, 150}, {0, 0, 0}, {1, 3}, {400, 80, 60}},
        {"too high", {200, 0, 150}, {0, 0, 0}, {}, {100, 260, 60}},
        {"in the ceiling", {200, 180, 150}, {0, -10, 0}, {4}},
    };
    Room room;
    std::vector<SmartPtr<MODEL::Plane>> planes = room.innerWalls;
    planes.push_back(room.ceiling);
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        CollisionHandler handler;
        const SmartPtr<MODEL::Object> object = place(*room.ground, test.size, test.place, test.angle);
        ASSERT_TRUE(handler.addFloorplan(room.floorplan));
        Vector3 correction(7, 7, 7);
        EXPECT_EQ(handler.collidesObjectPlanes(object, correction), test.correction != Vector3());
        expectNear(correction, test.correction);
        Ids marked;
        for (int wall : test.walls)
            marked.push_back(planes[wall]->getObjectId());
        EXPECT_THAT(handler.getCurrentCollidingPlaneIds(), UnorderedElementsAreArray(marked));
        room.ground->removeObject(object);
    }
}

/// The east wall leans outwards; the corners there have 72 and 108 degrees.
TEST(CollisionHandlerTest, oneCorrectionTakesFurnitureOutOfSlantedWalls) {
    struct Case {
        const char* name;
        Translation place;
        std::vector<int> walls;
        double angle = 0;
    };
    const Case cases[] = {
        {"slanted wall", {390, 0, 150}, {1}},
        {"along it", {410, 0, 150}, {1}, -71.565},
        {"blunt corner", {350, 0, 35}, {0, 1}},
        {"sharp corner", {430, 0, 260}, {1, 2}},
    };
    Room room({{0, 0}, {400, 0}, {500, 300}, {0, 300}});
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        Handler handler;
        const SmartPtr<MODEL::Object> object = place(*room.ground, {100, 80, 60}, test.place, test.angle);
        ASSERT_TRUE(handler.addFloorplan(room.floorplan));
        Vector3 correction;
        ASSERT_TRUE(handler.collidesObjectPlanes(object, correction));
        Ids marked;
        for (int wall : test.walls)
            marked.push_back(room.innerWalls[wall]->getObjectId());
        EXPECT_THAT(handler.getCurrentCollidingPlaneIds(), UnorderedElementsAreArray(marked));
        EXPECT_NEAR(correction.y(), 0, 0.001);

        object->setTranslation(object->getTranslation() + Translation(correction));
        handler.updateObject(object);
        for (const Vector3& corner : handler.getCDBoxFromObject(object)->corners)
            for (const SmartPtr<MODEL::Plane>& wall : room.innerWalls)
                EXPECT_GT((wall->getWorldMatrix().inverted() * corner).y(), -0.001);
        room.ground->removeObject(object);
    }
}

/// Corrections and places are in the frame of the wall: x runs along it, y away from it and z downwards.
TEST(CollisionHandlerTest, pushesPicturesAlongTheirWall) {
    struct Case {
        const char* name;
        Translation place;
        Vector3 correction;
        std::vector<int> planes;
        bool collides = true;
    };
    const Case cases[] = {
        {"free", {0, 0.01, 0}, {0, 0, 0}, {}, false},
        {"in its own wall", {0, -3, 0}, {0, 3, 0}, {}},
        {"below the floor", {0, 0, 110}, {0, 0, -15}, {4}},
        {"above the ceiling, in the next wall", {140, 0, -100}, {-2, 0, 5}, {1, 5}},
        {"in the wall across the room", {0, 270, 0}, {0, -4, 0}, {2}},
        {"far beyond the end of its wall", {900, 0, 0}, {-762, 0, 0}, {1}},
    };
    Room room;
    std::vector<SmartPtr<MODEL::Plane>> planes = room.innerWalls;
    planes.insert(planes.end(), {room.ground, room.ceiling});
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        CollisionHandler handler;
        const SmartPtr<MODEL::Object> object = place(*room.innerWalls[0], {100, 10, 60}, test.place);
        ASSERT_TRUE(handler.addFloorplan(room.floorplan));
        Vector3 correction;
        EXPECT_EQ(handler.collidesObjectPlanes(object, correction), test.collides);
        expectNear(correction, test.correction);
        Ids marked;
        for (int plane : test.planes)
            marked.push_back(planes[plane]->getObjectId());
        EXPECT_THAT(handler.getCurrentCollidingPlaneIds(), UnorderedElementsAreArray(marked));
        room.innerWalls[0]->removeObject(object);
    }
}

TEST(CollisionHandlerTest, whatStandsOnSomethingMeetsTheWallsWithItAndAlone) {
    Room room;
    const SmartPtr<MODEL::Object> table = place(*room.ground, {100, 80, 60}, Translation(70, 0, 50));
    const SmartPtr<MODEL::Object> vase = new MODEL::Object(table.get());
    vase->setGeometry(makeMesh({{-10, 0, -10}, {10, 30, 10}}));
    vase->setTranslation(Translation(-55, 80, 0)); // it reaches over the edge
    table->addObject(vase);
    CollisionHandler handler;
    ASSERT_TRUE(handler.addFloorplan(room.floorplan));
    Vector3 correction;
    for (const SmartPtr<MODEL::Object>& object : {vase, table}) {
        EXPECT_TRUE(handler.collidesObjectPlanes(object, correction));
        expectNear(correction, {7, 0, 0});
    }
    EXPECT_FALSE(handler.collidesObjectPlanes(nullptr, correction));

    handler.setObjectIgnoreList({table->getObjectId()});
    EXPECT_FALSE(handler.collidesObjectPlanes(table, correction));
    EXPECT_TRUE(handler.removeFromObjectIgnoreList(table->getObjectId()));
    EXPECT_FALSE(handler.removeFromObjectIgnoreList(table->getObjectId()));
    EXPECT_TRUE(handler.collidesObjectPlanes(table, correction));
    handler.setPlaneIgnoreList(idsOf(room.innerWalls));
    EXPECT_FALSE(handler.collidesObjectPlanes(table, correction));
}

TEST(CollisionHandlerTest, queuesWhatStartsAndStopsColliding) {
    Room room;
    const SmartPtr<MODEL::Object> table = place(*room.ground, {100, 80, 60}, Translation(60, 0, 150));
    const Ids tableId = {table->getObjectId()};
    const Ids west = idsOf({room.innerWalls[3]}), east = idsOf({room.innerWalls[1]});
    CollisionHandler handler;
    ASSERT_TRUE(handler.addFloorplan(room.floorplan));
    const auto moveTo = [&](double x) {
        table->setTranslation(Translation(x, 0, 150) - originOf(*room.ground));
        Vector3 correction;
        return handler.updateObject(table) && handler.collidesObjectPlanes(table, correction);
    };

    EXPECT_TRUE(moveTo(60));
    EXPECT_TRUE(moveTo(59));
    EXPECT_EQ(handler.getCollidingObjectIds(), tableId);
    EXPECT_EQ(handler.getCollidingPlaneIds(), west);
    EXPECT_EQ(handler.getLastCollidingPlanes(), west);
    EXPECT_THAT(handler.getCollidingPlaneIds(), IsEmpty());
    EXPECT_THAT(handler.getLastCollidingPlanes(), IsEmpty());

    EXPECT_TRUE(moveTo(340));
    EXPECT_EQ(handler.getCollidingPlaneIds(), east);
    EXPECT_EQ(handler.getUnCollidingPlaneIds(), west);
    EXPECT_THAT(handler.getUnCollidingObjectIds(), IsEmpty());
    EXPECT_EQ(handler.getCurrentCollidingObjectIds(), tableId);

    // A plane that goes takes its collisions along.
    EXPECT_TRUE(handler.removePlane(room.innerWalls[1]));
    EXPECT_EQ(handler.getUnCollidingPlaneIds(), east);
    EXPECT_EQ(handler.getUnCollidingObjectIds(), tableId);
    EXPECT_THAT(handler.getCurrentCollidingPlaneIds(), IsEmpty());
    EXPECT_FALSE(moveTo(340));

    EXPECT_TRUE(moveTo(60));
    EXPECT_EQ(handler.getCollidingPlaneIds(), west);
    EXPECT_TRUE(handler.removeObject(table));
    EXPECT_THAT(handler.getCurrentCollidingPlaneIds(), IsEmpty());
    handler.clear();
    EXPECT_THAT(handler.getCollidingObjectIds(), IsEmpty());
    EXPECT_EQ(handler.getLastCollidingPlanes(), west);
    EXPECT_FALSE(handler.updatePlane(room.ground));
}

TEST(CollisionHandlerTest, testsOneObjectAgainstOnePlane) {
    Room room;
    const SmartPtr<MODEL::Object> picture = place(*room.innerWalls[0], {100, 10, 60}, Translation(0, 0, 110));
    CollisionHandler handler;
    ASSERT_TRUE(handler.addFloorplan(room.floorplan));
    Vector3 correction;
    EXPECT_TRUE(handler.collidesObjectPlane(picture, room.ground, correction));
    expectNear(correction, {0, 0, -15});
    EXPECT_FALSE(handler.collidesObjectPlane(picture, room.ceiling, correction));

    // Beyond two sides of the wall's face, which reaches from -188 to 188 and from -125 to 125.
    double distance = 1;
    picture->setTranslation(Translation(-148, 0, 110));
    handler.updateObject(picture);
    EXPECT_TRUE(handler.keepObjectInPlane(picture, room.innerWalls[0], distance, correction));
    expectNear(correction, {10, 0, -15});
    EXPECT_EQ(distance, 0);
    picture->setTranslation(Translation(-189, 30, 0));
    handler.updateObject(picture);
    EXPECT_FALSE(handler.keepObjectInPlane(picture, room.innerWalls[0], distance, correction));
    expectNear(correction, {0, 0, 0});
}

} // namespace Brenlix::TOOLBOX

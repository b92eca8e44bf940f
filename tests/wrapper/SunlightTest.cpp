#include "model/Breakthrough.h"
#include "model/Door.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/shadows/ShadowTargetListener.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;

namespace {

/// The sun shines through the door of a wall at z = 0 on the floor behind it, seen from above.
class Sunlight : public MappingTest {
protected:
    Sunlight() {
        manager.initialize();
        manager.setSceneState(STILL_STATE);
        const SmartPtr<BASE::Geometry> outside = new BASE::Geometry;
        addRectangle(*outside, {-200, 0, 0}, {-50, 250, 0});
        addRectangle(*outside, {50, 0, 0}, {200, 250, 0});
        addRectangle(*outside, {-50, 200, 0}, {50, 250, 0});
        outside->addMaterialLayer(new BASE::MaterialLayer(material(), 0));
        face->setGeometry(outside);
        floor->setGeometry(square(material()));
        floor->setScaling({4, 1, 4});
        SmartPtr<BASE::Geometry> hole = new BASE::Geometry;
        addRectangle(*hole, {-50, 0, 0}, {50, 200, 10});
        reveal->setGeometry(hole);
        hole = new BASE::Geometry;
        hole->getVertexDataRef() << BASE::Vertex({0, 0, 0}, {0, 0, 1});
        inside->setGeometry(hole);

        wall->addPlane(face);
        ground->addPlane(floor);
        for (const SmartPtr<MODEL::RoomStructure>& part :
             std::vector<SmartPtr<MODEL::RoomStructure>>{wall, ground})
            EXPECT_TRUE(mapping.mapAndAddRoomStructure(part, ogre.scene.getRootSceneNode()));
        room->addWall(wall);
        wall->addBreakthroughObject(door);
        door->addBreakthrough(opening);
        opening->addFillPlane(reveal);

        Ogre::Light* const sun = ogre.scene.createLight(WRAPPER::SUN_LIGHT);
        sun->setType(Ogre::Light::LT_DIRECTIONAL);
        Ogre::SceneNode* const node = ogre.scene.getRootSceneNode()->createChildSceneNode();
        node->attachObject(sun);
        node->setDirection(0, -1, 1, Ogre::Node::TS_WORLD);
        manager.addLight(sun);
        ogre.cameraNode.setPosition(0, 400, 100);
        ogre.cameraNode.setOrientation(Ogre::Quaternion(Ogre::Degree(-90), Ogre::Vector3::UNIT_X));
    }

    /// Upright, and facing away from the room.
    static void addRectangle(BASE::Geometry& geometry, const BASE::Vector3& min, const BASE::Vector3& max) {
        const unsigned int first = geometry.getVertexDataRef().getNumVertices();
        for (const auto& [x, y] :
             {std::pair{min.x(), min.y()}, {min.x(), max.y()}, {max.x(), max.y()}, {max.x(), min.y()}})
            geometry.getVertexDataRef() << BASE::Vertex({x, y, x == min.x() ? min.z() : max.z()}, {0, 0, -1});
        geometry.getTriangleDataRef()
            << BASE::Triangle(first, first + 1, first + 2) << BASE::Triangle(first, first + 2, first + 3);
    }
    bool isLit(const QString& name, int x, int y) {
        ogre.save(name);
        return ogre.readPixel(x, y).red() > 100;
    }

    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
    const SmartPtr<MODEL::Wall> wall = new MODEL::Wall;
    const SmartPtr<MODEL::Plane> face = new MODEL::Plane(wall, MODEL::E_PLANE_OUTERWALL),
                                 inside = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL),
                                 reveal = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERSIDEEXT),
                                 floor = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    const SmartPtr<MODEL::Room> room = new MODEL::Room;
    const SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    const SmartPtr<MODEL::Door> door = new MODEL::Door(wall);
    const SmartPtr<MODEL::Breakthrough> opening = new MODEL::Breakthrough(door.get(), inside, nullptr);
};

} // namespace

TEST_F(Sunlight, FallsThroughTheDoorAlsoWhenTheWallIsHidden) {
    const QPoint behindDoor(160, 84), behindWall(211, 84);
    for (const bool isVisible : {true, false}) {
        face->setVisibility(isVisible);
        EXPECT_TRUE(update.updatePlane(face, false));
        const QString name = isVisible ? "wall" : "hidden-wall";
        EXPECT_TRUE(isLit(name, behindDoor.x(), behindDoor.y()));
        EXPECT_FALSE(isLit(name, behindWall.x(), behindWall.y()));
        EXPECT_EQ(face->getVisibility(), isVisible);
    }
    manager.getShadowTargetListener()->removePlane(face);
    EXPECT_TRUE(isLit("no-wall", behindWall.x(), behindWall.y()));
}

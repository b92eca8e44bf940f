#include "base/Light.h"
#include "base/Material.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "tests/toolbox/RoomWithOpenings.h"
#include "tests/wrapper/Rendering.h"
#include "toolbox/EndstripHelper.h"
#include "wrapper/BackwardMapping.h"
#include "wrapper/ForwardMapping.h"
#include "wrapper/UpdateMapping.h"

#include <map>

using namespace Brenlix;
using namespace Brenlix::MODEL;
using BASE::Color;
using BASE::Vector3;

namespace {

SmartPtr<BASE::MaterialLayer> paint(float red, float green, float blue) {
    const SmartPtr<BASE::Material> material = new BASE::Material;
    material->setDiffuseColor(Color(red, green, blue, 1.0f));
    return new BASE::MaterialLayer(material, 0);
}

SmartPtr<BASE::Geometry> box(const Vector3& size, const SmartPtr<BASE::MaterialLayer>& layer) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    unsigned int first = 0;
    for (unsigned int axis = 0; axis < 3; ++axis)
        for (const float side : {-0.5f, 0.5f}) {
            Vector3 normal;
            normal[axis] = side * 2;
            const unsigned int u = (axis + 1) % 3, v = (axis + 2) % 3;
            // Counter-clockwise as seen from outside.
            const std::pair<float, float> corners[] = {
                {-side, -0.5f}, {side, -0.5f}, {side, 0.5f}, {-side, 0.5f}};
            for (const auto& [a, b] : corners) {
                Vector3 corner;
                corner[axis] = side * size[axis];
                corner[u] = a * size[u];
                corner[v] = b * size[v];
                BASE::Vertex vertex(corner, normal);
                vertex.addTexCoord({a, b});
                geometry->getVertexDataRef() << vertex;
            }
            geometry->getTriangleDataRef()
                << BASE::Triangle(first, first + 1, first + 2) << BASE::Triangle(first, first + 2, first + 3);
            first += 4;
        }
    geometry->addMaterialLayer(layer);
    return geometry;
}

/// A room with a door and a window, boards along its walls and a table, lit by the sun and a lamp.
class FurnishedRoom : public TESTS::Rendering {
protected:
    FurnishedRoom() {
        for (const SmartPtr<Wall>& wall : plan->getWalls())
            for (const SmartPtr<Plane>& plane : wall->getPlanes())
                wear(plane, paint(0.9f, 0.85f, 0.7f));
        for (const SmartPtr<Plane>& plane : room.ground->getPlanes())
            wear(plane, paint(0.6f, 0.3f, 0.1f));
        for (const SmartPtr<Plane>& plane : room.room.room->getCeiling()->getPlanes())
            wear(plane, paint(1, 1, 1));

        for (const SmartPtr<Wall>& wall : plan->getWalls())
            boards.push_back(TOOLBOX::EndstripHelper::getInstance()->createAndAddEndstrip(
                wall, 8, 1.5, paint(0.3f, 0.2f, 0.1f)));

        const SmartPtr<Plane> ground = room.ground->getPlanesByType(E_PLANE_GROUND).front();
        table->setParent(ground.get());
        table->setGeometry(box({120, 70, 60}, paint(0.1f, 0.5f, 0.1f)));
        table->setTranslation({-80, 35, 0});
        ground->addObject(table);

        sun->setLightType(E_LightType::DIRECTIONAL);
        sun->setDirection({0.4f, -0.6f, 0.7f});
        sun->setCastShadow(true);
        lamp->setPosition({200, 200, 150});
        lamp->setCastShadow(true);
        plan->addLight(sun);
        plan->addLight(lamp);
    }
    ~FurnishedRoom() override { mapping.removeFloorplan(plan); }

    static void wear(const SmartPtr<Plane>& plane, const SmartPtr<BASE::MaterialLayer>& layer) {
        if (plane->getGeometry()) plane->getGeometry()->addMaterialLayer(layer);
    }

    void lookFrom(const Ogre::Vector3& eye, const Ogre::Vector3& at) {
        ogre.cameraNode.setPosition(eye);
        ogre.cameraNode.lookAt(at, Ogre::Node::TS_WORLD);
    }

    TOOLBOX::RoomWithOpenings room;
    const SmartPtr<Floorplan> plan = room.room.floorplan;
    std::vector<SmartPtr<BaseBoard>> boards;
    const SmartPtr<Object> table = new Object;
    const SmartPtr<BASE::Light> sun = new BASE::Light, lamp = new BASE::Light;
    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
};

} // namespace

TEST_F(FurnishedRoom, IsSeenFromInside) {
    const SmartPtr<Window> window = room.hang({100, 120, 40}, 200, 150);
    ASSERT_TRUE(room.cut(window));
    ASSERT_TRUE(mapping.mapAndAddFloorplan(plan));
    ogre.resize(640, 480);
    lookFrom({370, 160, 270}, {100, 100, 0});
    const QPoint sill(450, 272), table(150, 360), wall(300, 150), board(400, 410), outside(450, 150);
    std::map<E_SceneState, QImage> pictures;
    for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
        SCOPED_TRACE(E_SceneStateNames[state - 1]);
        manager.setSceneState(state);
        manager.renderFrame(true);
        const QImage picture = pictures[state] = ogre.picture();
        ogre.save(E_SceneStateNames[state - 1]);
        EXPECT_GT(picture.pixelColor(table).green(), 2 * picture.pixelColor(table).red());
        EXPECT_GT(picture.pixelColor(wall).red(), 50);
        EXPECT_LT(picture.pixelColor(board).red(), picture.pixelColor(wall).red() / 2);
        EXPECT_EQ(picture.pixelColor(outside), QColor(Qt::black));
    }
    EXPECT_GT(pictures[STILL_STATE].pixelColor(sill).red(), pictures[MOVE_STATE].pixelColor(sill).red() + 50)
        << "the sun comes in through the window";
}

TEST_F(FurnishedRoom, IsTouchedThroughThePicture) {
    const SmartPtr<Window> window = room.hang({100, 120, 40}, 200, 150);
    ASSERT_TRUE(room.cut(window));
    ASSERT_TRUE(mapping.mapAndAddFloorplan(plan));
    ogre.resize(640, 480);
    lookFrom({370, 160, 270}, {100, 100, 0});
    manager.renderFrame(true);

    WRAPPER::BackwardMapping& picking = *WRAPPER::BackwardMapping::getInstance();
    const auto pick = [&picking](int x, int y) {
        return picking.performRayCastFromScreen(x, y, {}, true, nullptr);
    };
    EXPECT_EQ(pick(150, 360).objectId, table->getObjectId());
    EXPECT_EQ(pick(300, 150).objectId, room.room.plane(0, E_PLANE_INNERWALL)->getObjectId());
    EXPECT_EQ(pick(350, 430).objectId, room.ground->getPlanesByType(E_PLANE_GROUND).front()->getObjectId());

    // Dragged along by its place in the building, the table is found where it went.
    table->setTranslation({60, 35, 0});
    ASSERT_TRUE(WRAPPER::UpdateMapping::getInstance()->updateObject(table, false));
    EXPECT_NE(pick(150, 360).objectId, table->getObjectId());

    ASSERT_TRUE(mapping.removeFloorplan(plan));
    EXPECT_FALSE(pick(300, 150).hit);
}

#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/shadows/CubicShadowCameraSetup.h"
#include "wrapper/shadows/DirectionalShadowCameraSetup.h"

using namespace Brenlix;
using Ogre::Vector3;

namespace {

class ShadowCamera : public TESTS::MappingTest {
protected:
    ShadowCamera() {
        ogre.scene.getRootSceneNode()->createChildSceneNode()->attachObject(&light);
        textureNode.attachObject(&textureCamera);
        textureNode.pitch(Ogre::Degree(30)); // as the renderer leaves it
    }

    std::pair<float, float> casterRange() const {
        const Ogre::GpuProgramParametersSharedPtr parameters =
            Ogre::MaterialManager::getSingleton()
                .getByName("ShadowCasterMaterial", SHADER_GROUP)
                ->getTechnique("STILL_STATE")
                ->getPass(0)
                ->getVertexProgramParameters();
        const auto value = [&parameters](const char* name) {
            return *parameters->getFloatPointer(parameters->getConstantDefinition(name).physicalIndex);
        };
        return {value("Light_Range_Near"), value("Light_Range_Far")};
    }

    Ogre::Light& light = *ogre.scene.createLight();
    Ogre::SceneNode& textureNode = *ogre.scene.getRootSceneNode()->createChildSceneNode();
    Ogre::Camera& textureCamera = *ogre.scene.createCamera("texture");
};

/// A room with a door in the wall at z = 0, through which the sun can shine towards +z.
class SunShadowCamera : public ShadowCamera {
protected:
    SunShadowCamera() {
        light.setType(Ogre::Light::LT_DIRECTIONAL);
        ogre.cameraNode.setPosition(0, 100, 300);
        ogre.cameraNode.setDirection(0, 0, -1, Ogre::Node::TS_WORLD);

        room->addWall(wall);
        wall->addBreakthroughObject(door);
        door->addBreakthrough(opening);
        opening->setFrontPlane(front);
        opening->addFillPlane(reveal);
        ground->addPlane(floor);
        ceiling->addPlane(top);
        front->setGeometry(corners({-50, 0, 0}, {50, 200, 0}, {0, -0.1f, 1}));
        reveal->setGeometry(corners({-50, 0, 0}, {50, 200, 10}, {0, 0, 1}));
        floor->setGeometry(corners({-200, 0, 0}, {200, 0, 400}, {0, 1, 0}));
        top->setGeometry(corners({-200, 0, -200}, {200, 0, 200}, {0, -1, 0}));
        top->setTranslation({0, 250, 0});
    }

    static SmartPtr<BASE::Geometry> corners(const BASE::Vector3& min, const BASE::Vector3& max,
                                            const BASE::Vector3& normal) {
        const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
        geometry->getVertexDataRef() << BASE::Vertex(min, normal) << BASE::Vertex(max, normal);
        return geometry;
    }
    static SmartPtr<MODEL::Plane> plane() { return new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL); }

    void shine(const Vector3& direction) {
        light.getParentSceneNode()->setDirection(direction, Ogre::Node::TS_WORLD);
        light.getParentSceneNode()->_update(true, false);
        WRAPPER::DirectionalShadowCameraSetup().getShadowCamera(&ogre.scene, &ogre.camera, nullptr, &light,
                                                                &textureCamera, 0);
    }
    void expectCamera(const Vector3& position, const Vector3& direction, float size) const {
        EXPECT_LT(textureCamera.getDerivedPosition().distance(position), 0.1f)
            << textureCamera.getDerivedPosition();
        EXPECT_LT(textureCamera.getDerivedDirection().distance(direction), 0.001f)
            << textureCamera.getDerivedDirection();
        EXPECT_NEAR(textureCamera.getOrthoWindowHeight(), size, 0.1f);
        EXPECT_NEAR(textureCamera.getOrthoWindowWidth(), size, 0.1f);
    }
    bool looksAway() const { return textureCamera.getDerivedPosition().distance({100000, 240, 100000}) < 1; }

    SmartPtr<MODEL::Room> room = new MODEL::Room;
    SmartPtr<MODEL::Wall> wall = new MODEL::Wall;
    SmartPtr<MODEL::Door> door = new MODEL::Door(wall);
    SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    SmartPtr<MODEL::Ceiling> ceiling = new MODEL::Ceiling;
    SmartPtr<MODEL::Plane> front = plane(), reveal = plane(), floor = plane(), top = plane();
    SmartPtr<MODEL::Breakthrough> opening = new MODEL::Breakthrough(door.get(), front, nullptr);
};

} // namespace

TEST_F(ShadowCamera, LooksOutOfTheLampThroughTheSidesOfACube) {
    const struct {
        Vector3 direction, up;
    } sides[] = {{{1, 0, 0}, {0, 1, 0}},  {{-1, 0, 0}, {0, 1, 0}}, {{0, 1, 0}, {-1, 0, 0}},
                 {{0, -1, 0}, {1, 0, 0}}, {{0, 0, 1}, {0, 1, 0}},  {{0, 0, -1}, {0, 1, 0}}};
    const Vector3 lamp(10, 20, 30);
    light.getParentSceneNode()->setPosition(lamp);
    light.getParentSceneNode()->_update(true, false);
    for (size_t i = 0; i < 6; ++i) {
        SCOPED_TRACE(i);
        WRAPPER::CubicShadowCameraSetup().getShadowCamera(&ogre.scene, &ogre.camera, nullptr, &light,
                                                          &textureCamera, i);
        const Ogre::Matrix4 view = textureCamera.getViewMatrix();
        EXPECT_EQ(view * (lamp + 100 * sides[i].direction), Vector3(0, 0, -100));
        EXPECT_EQ(view * (lamp + 100 * sides[i].up), Vector3(0, 100, 0));
        EXPECT_GT(view.determinant(), 0) << "not a mirrored picture";
        const Vector3 edge = textureCamera.getProjectionMatrix() * Vector3(100, -100, -100);
        EXPECT_NEAR(edge.x, 1, 1e-5f);
        EXPECT_NEAR(edge.y, -1, 1e-5f);
    }
    EXPECT_EQ(casterRange(), std::pair(5.0f, 2000.0f));
}

TEST_F(SunShadowCamera, FramesTheOpeningsFromAboveTheCeilings) {
    // A lamp had the texture before.
    WRAPPER::CubicShadowCameraSetup().getShadowCamera(&ogre.scene, &ogre.camera, nullptr, &light,
                                                      &textureCamera, 0);
    const float half = std::sqrt(0.5f);
    shine({0, -1, 1});
    expectCamera({0, 284.57f, -179.57f}, {0, -half, half}, 179.04f);
    EXPECT_FALSE(textureCamera.isCustomViewMatrixEnabled());
    EXPECT_FALSE(textureCamera.isCustomProjectionMatrixEnabled());
    EXPECT_EQ(casterRange(), std::pair(0.0f, 0.0f));

    shine({0, -1, 0});
    expectCamera({0, 260, 5}, {0, -1, 0}, 100.5f);
    EXPECT_LT(textureCamera.getDerivedUp().distance({0, 0, -1}), 0.001f);

    ogre.camera.setProjectionType(Ogre::PT_ORTHOGRAPHIC);
    ogre.camera.setOrthoWindow(400, 300);
    shine({0, -1, 1});
    expectCamera({0, 284.57f, -179.57f}, {0, -half, half}, 179.04f);
}

TEST_F(SunShadowCamera, FindsTheSunlitFloorFromAnyHeightAboveThePlan) {
    ogre.camera.setProjectionType(Ogre::PT_ORTHOGRAPHIC);
    ogre.camera.setOrthoWindow(800, 600);
    ogre.cameraNode.pitch(Ogre::Degree(-90));
    for (const float height : {500, 2050, 20000}) {
        ogre.cameraNode.setPosition(0, height, 200);
        shine({0, -1, 1});
        EXPECT_FALSE(looksAway()) << height;
    }
}

TEST_F(SunShadowCamera, LooksAwayWhereNoSunComesIntoView) {
    const Vector3 sunlight(0, -1, 1);
    const struct {
        const char* reason;
        std::function<void()> change, undo;
    } cases[] = {
        {"hidden", [this] { opening->setVisibility(false); }, [this] { opening->setVisibility(true); }},
        {"no reveals", [this] { opening->removeFillPlane(reveal); },
         [this] { opening->addFillPlane(reveal); }},
        {"no ground", [this] { ground->removePlane(floor); }, [this] { ground->addPlane(floor); }},
        {"out of view", [this] { ogre.cameraNode.setDirection(0, 0, 1, Ogre::Node::TS_WORLD); },
         [this] { ogre.cameraNode.setDirection(0, 0, -1, Ogre::Node::TS_WORLD); }},
    };
    for (const auto& [reason, change, undo] : cases) {
        SCOPED_TRACE(reason);
        change();
        shine(sunlight);
        expectCamera({100000, 240, 100000}, {0, 1, 0}, 10);
        undo();
        shine(sunlight);
        EXPECT_FALSE(looksAway());
    }
    shine({0, -1, -1});
    EXPECT_TRUE(looksAway()) << "from the other side of the wall";
}

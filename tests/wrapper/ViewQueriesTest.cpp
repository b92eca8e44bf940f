#include "base/math/Quaternion.h"
#include "base/views/Camera.h"
#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/picking/CoordinateTransformator.h"

#include <OgreFontManager.h>
#include <OgreOverlayManager.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

MATCHER_P2(IsNear, expected, tolerance, "") {
    return (arg - expected).length() < tolerance;
}

class ViewQueries : public MappingTest {
protected:
    ViewQueries() {
        ogre.cameraNode.setPosition(100, 200, 300);
        ogre.cameraNode.setFixedYawAxis(true);
        ogre.cameraNode.lookAt({0, 0, 0}, Ogre::Node::TS_WORLD);
    }

    BackwardMapping& queries = *BackwardMapping::getInstance();
};

} // namespace

TEST_F(ViewQueries, PixelsAndPointsOfTheSceneFitTogether) {
    EXPECT_EQ(queries.getScreenWidth(), 320);
    EXPECT_EQ(queries.getScreenHeight(), 240);
    EXPECT_THAT(queries.projectPointOnScreen({0, 0, 0}), IsNear(BASE::Vector2(0.5f, 0.5f), 1e-5f));

    CoordinateTransformator transformator;
    for (const auto& [x, y] : {std::pair{0u, 0u}, {320u, 240u}, {17u, 200u}}) {
        const BASE::Vector3 origin = queries.getCameraToViewportRayOrgin(x, y);
        const BASE::Vector3 point = origin + queries.getCameraToViewportRay(x, y) * 250.0f;
        double screenX = 0, screenY = 0;
        queries.projectPointOnScreen(point, screenX, screenY);
        EXPECT_NEAR(screenX, x, 0.01);
        EXPECT_NEAR(screenY, y, 0.01);
        EXPECT_THAT(transformator.transformViewportToScene(x, y, 250), IsNear(point, 0.01f));
    }
    EXPECT_EQ(queries.getCameraToViewportRay(321, 0), BASE::Vector3());
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(ViewQueries, OnAFineScreenPixelsAreThoseOfTheMouse) {
    Ogre::OverlayManager::getSingleton().setPixelRatio(1.25f);
    EXPECT_EQ(queries.getScreenWidth(), 256);
    EXPECT_EQ(queries.getScreenHeight(), 192);
    EXPECT_THAT(queries.getCameraToViewportRay(128, 96), IsNear(queries.getCameraDirection(), 1e-5f));
    double x = 0, y = 0;
    queries.projectPointOnScreen({0, 0, 0}, x, y);
    EXPECT_NEAR(x, 128, 0.01);
    EXPECT_NEAR(y, 96, 0.01);
    EXPECT_EQ(queries.getCameraToViewportRay(257, 0), BASE::Vector3());
}

TEST_F(ViewQueries, OnlyWhatIsInFrontOfTheCameraHasAPixel) {
    CoordinateTransformator transformator;
    const BASE::Vector3 camera = queries.getCameraPosition(), ahead = queries.getCameraDirection(),
                        right = queries.getCameraRealRight(), up = queries.getCameraRealUp();
    EXPECT_EQ(transformator.transformWorldToViewport(camera + ahead * 10.0f + right),
              BASE::Vector2(188, 120));
    EXPECT_LT(transformator.transformWorldToViewport(camera + ahead - right * 10.0f).x(), -1);
    for (const BASE::Vector3& point : {camera - ahead, camera + up})
        EXPECT_EQ(transformator.transformWorldToViewport(point), BASE::Vector2(-1, -1));
    EXPECT_THAT(transformator.transformWorldToCam({0, 0, -1}), IsNear(ahead, 1e-5f));
}

TEST_F(ViewQueries, TellsTheSizeOfAPlanOnly) {
    EXPECT_EQ(queries.getCameraOrthoSize(), BASE::Vector2(-1, -1));
    ogre.camera.setProjectionType(Ogre::PT_ORTHOGRAPHIC);
    ogre.camera.setOrthoWindow(800, 600);
    EXPECT_EQ(queries.getCameraOrthoSize(), BASE::Vector2(800, 600));
    ogre.camera.setProjectionType(Ogre::PT_PERSPECTIVE);
}

TEST_F(ViewQueries, ASavedCameraSeesWhatTheMainCameraSaw) {
    BASE::Camera saved;
    const auto expectSameView = [&] {
        saved.setPositon(queries.getCameraPosition());
        saved.setDirection(queries.getCameraDirection());
        saved.setUp(queries.getCameraRealUp());
        saved.setAspectRatio(320.0 / 240);
        const BASE::Matrix4x4 view = queries.getViewMatrixFromCamera(saved),
                              projection = queries.getProjectionMatrixFromCamera(saved);
        for (int row = 0; row < 4; ++row)
            for (int column = 0; column < 4; ++column) {
                EXPECT_NEAR(view(row, column), ogre.camera.getViewMatrix()[row][column], 1e-3);
                EXPECT_NEAR(projection(row, column), ogre.camera.getProjectionMatrix()[row][column], 1e-3);
            }
    };
    expectSameView();
    ogre.cameraNode.setOrientation(Ogre::Quaternion(Ogre::Degree(-90), Ogre::Vector3::UNIT_X)); // a plan
    ogre.camera.setProjectionType(Ogre::PT_ORTHOGRAPHIC);
    ogre.camera.setOrthoWindow(800, 600);
    saved.setOrthographic(true);
    saved.setOrthographicSize({800, 600});
    expectSameView();
    ogre.camera.setProjectionType(Ogre::PT_PERSPECTIVE);
}

TEST_F(ViewQueries, MeasuresTextsAsTheyAreDrawn) {
    const Ogre::FontPtr font = Ogre::FontManager::getSingleton().getByName("Arial", "Font_Resource_Group");
    font->load();
    const auto width = [&](unsigned int character) { return 20 * font->getGlyphAspectRatio(character); };
    const float space = 5 * 320.0f / 240;
    for (const auto& [text, size] : {
             std::pair{"", BASE::Vector2(0, 20)},
             {"W W", {2 * width('W') + space, 20}},
             {"W\ni", {width('\n') + width('i'), 40}},
             {"WWW\r\ni", {3 * width('W'), 60}},
             {"90°", {width('9') + width('0') + width(0xb0), 20}},
         })
        EXPECT_THAT(queries.getTextSize(text, "Arial", 20), IsNear(size, 0.01f)) << text;
    EXPECT_NE(width(0xb0), 20) << "no sign for degrees";
    EXPECT_EQ(queries.getTextSize("W", "no such font", 20), BASE::Vector2(-1, -1));
}

TEST_F(ViewQueries, LeadsBetweenTheSceneAndItsNodes) {
    const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    plane->setGeometry(square(material()));
    plane->setTranslation({10, 20, 30});
    plane->setRotation({E_AO_XYZ, 0, 90, 0});
    plane->setScaling({2, 1, 1});
    ASSERT_TRUE(mapping.mapAndAddNode(plane.get(), node("floorplan_SceneNode"), plane));
    const std::string name = plane->getObjectId();

    BASE::Vector3 point(50, 0, 0);
    const BASE::Vector3 inScene(10, 20, -70);
    EXPECT_THAT(queries.transformByNodeInformation(name, point), IsNear(inScene, 1e-3f));
    queries.transformSceneVectorToWorld(point, name);
    EXPECT_THAT(point, IsNear(inScene, 1e-3f));
    queries.transformWorldVectorToScene(point, name);
    EXPECT_THAT(point, IsNear(BASE::Vector3(50, 0, 0), 1e-3f));

    double x = 0.1, y = 0, z = 0;
    queries.transformSceneCoordinatesToWorld(x, y, z, "nobody");
    EXPECT_EQ(x, 0.1);
    BASE::Matrix4x4 matrix;
    EXPECT_FALSE(queries.getFullTransMatrix("nobody", matrix));
    ASSERT_TRUE(queries.getFullTransMatrix(name, matrix));
    EXPECT_THAT(matrix * BASE::Vector3(50, 0, 0), IsNear(inScene, 1e-3f));

    EXPECT_THAT(
        queries.getObjectPoints("FULL" + name),
        ElementsAre(IsNear(BASE::Vector3(-40, 20, 130), 1e-3f), IsNear(BASE::Vector3(60, 20, 130), 1e-3f),
                    IsNear(BASE::Vector3(60, 20, -70), 1e-3f), IsNear(BASE::Vector3(-40, 20, -70), 1e-3f)));
    EXPECT_THAT(queries.getObjectPoints("nobody"), IsEmpty());
}

TEST_F(ViewQueries, RotationsTurnLikeTheMatrixOrTowardsTheVector) {
    for (const BASE::Rotation& rotation :
         {BASE::Rotation(E_AO_XYZ, 30, 0, 0), BASE::Rotation(E_AO_XYZ, 0, -80, 0),
          BASE::Rotation(E_AO_XYZ, 0, 0, 45)})
        EXPECT_EQ(queries.getRotationFromMatrix(BASE::Quaternion(rotation).toMatrix4x4()), rotation);
    for (const BASE::Vector3& vector : {BASE::Vector3(0, 0, 1), {0, 5, 0}, {1, 2, -3}, {-3, -1, 2}}) {
        const BASE::Matrix4x4 turn = BASE::Quaternion(queries.getRotationFromVector(vector)).toMatrix4x4();
        EXPECT_THAT(turn * BASE::Vector3(0, 0, -1), IsNear(vector * (1 / vector.length()), 1e-5f));
    }
}

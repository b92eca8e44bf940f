#include "navigation/NavigationHandler.h"
#include "navigation/FlightNavigation.h"
#include "tests/support/OgreScene.h"
#include "tests/support/RecordedLog.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::NAVIGATION;
using testing::ElementsAre;

namespace {

class NavigationHandlerTest : public testing::Test {
protected:
    NavigationHandlerTest() {
        QObject::connect(
            &handler, &NavigationHandler::cameraPositionChanged,
            [this](const QVector3D&, E_NavigationMetapher metapher) { senders.push_back(metapher); });
    }

    double cameraHeight() { return handler.getCurrentNavigation()->getCameraPosition().y(); }

    TESTS::OgreScene ogre;
    TESTS::RecordedLog log;
    NavigationHandler& handler = *NavigationHandler::getInstance();
    std::vector<int> senders;
};

} // namespace

TEST_F(NavigationHandlerTest, EachNavigationFindsItsCameraWhereItWasLeft) {
    handler.setMetapherActive(E_NM_FLIGHT);
    EXPECT_NEAR(cameraHeight(), 550, 1e-3);
    EXPECT_TRUE(ogre.window.getViewport(0)->getSkiesEnabled());
    handler.getCurrentNavigation()->stepUp(true);
    handler.setMetapherActive(E_NM_SATELLITE);
    EXPECT_FALSE(ogre.window.getViewport(0)->getSkiesEnabled());
    EXPECT_EQ(ogre.camera.getProjectionType(), Ogre::PT_ORTHOGRAPHIC);
    EXPECT_NEAR(handler.getAdjustment(E_NM_SATELLITE).orthographicHeight, 1100, 0.01);
    EXPECT_THAT(senders, ElementsAre(0, 1, 1, 1, 3)) << "a reset still counts for the navigation before";

    handler.setMetapherActive(E_NM_FLIGHT);
    EXPECT_NEAR(cameraHeight(), 555, 0.1);
    EXPECT_NEAR(handler.getAdjustment(E_NM_FLIGHT).yaw, 135, 1e-3);
    handler.setMetapherActive(E_NM_NONE);
    EXPECT_EQ(handler.getCurrentNavigationMetapher(), E_NM_FLIGHT);
    EXPECT_THAT(log.takeTexts(), ElementsAre());
}

TEST_F(NavigationHandlerTest, AnAdjustmentCountsFromTheNextActivation) {
    AdjustmentSettings high;
    high.y = 1234;
    handler.setMetapherActive(E_NM_FLIGHT);
    EXPECT_TRUE(handler.setAdjustment(high, E_NM_WALK));
    EXPECT_FALSE(handler.setAdjustment(high, E_NM_NONE));
    EXPECT_NEAR(cameraHeight(), 550, 1e-3);
    handler.setMetapherActive(E_NM_WALK);
    EXPECT_NEAR(cameraHeight(), 1234, 1e-3);

    handler.setAdjustment(high, E_NM_FLIGHT);
    handler.resetAll();
    EXPECT_NEAR(cameraHeight(), 170, 1e-3);
    EXPECT_EQ(handler.getAdjustment(E_NM_FLIGHT).y, 550);
}

TEST_F(NavigationHandlerTest, SaysWhatItCannotDoWithoutANavigation) {
    EXPECT_EQ(handler.getCurrentNavigationMetapher(), E_NM_NONE);
    handler.resetCamera();
    handler.resetCamera(E_NM_NONE);
    handler.centerCameraToPoint(0, 0, 0);
    handler.initNavigation();
    EXPECT_EQ(handler.getAdjustment(E_NM_WALK).y, 170);
    EXPECT_THAT(log.takeTexts(),
                ElementsAre("Could not return a right metapher, because there is no navigation active.",
                            "Could not reset camera, because there is no navigation active",
                            "Could not reset camera, because it's null",
                            "Could not center the camera to the given coordinates, because there is no "
                            "navigation active.",
                            "Could not save the current navigation status, because there is no navigation "
                            "active."));
}

#include "globals/progress/StateHandler.h"
#include "navigation/FlightNavigation.h"
#include "navigation/SatelliteNavigation.h"
#include "navigation/WalkNavigation.h"
#include "tests/support/OgreScene.h"

#include <OgreOverlayManager.h>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QThread>
#include <cmath>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::NAVIGATION;
using testing::ElementsAre;

namespace {

MATCHER_P3(IsAt, x, y, z, "") {
    return (arg - QVector3D(float(x), float(y), float(z))).length() < 0.01f;
}

class NavigationTest : public testing::Test {
protected:
    NavigationTest() {
        for (Navigation* const navigation : std::initializer_list<Navigation*>{&flight, &walk, &satellite})
            navigation->setNavigationCube(-1000, 7, -1000, 1000, 1000, 1000);
        satellite.setMinMaxOrthoDimension(10, 10000, 10, 10000);
        QObject::connect(&flight, &Navigation::interactionEvent, [this] { ++numInteractions; });
        flight.resetCamera(at(0, 100, 0));
    }

    static AdjustmentSettings at(double x, double y, double z) {
        AdjustmentSettings adjustment;
        adjustment.x = x;
        adjustment.y = y;
        adjustment.z = z;
        return adjustment;
    }
    static S_NavigationSettings satelliteSettings() {
        S_NavigationSettings settings;
        settings.magnifyWheelStep = 0.25;
        settings.magnifyKeyStep = 0.5;
        settings.magnifyWheelRapidFactor = 2;
        return settings;
    }

    static bool press(Navigation& navigation, int key, Qt::KeyboardModifiers modifiers = {},
                      bool autoRepeat = false) {
        QKeyEvent event(QEvent::KeyPress, key, modifiers, {}, autoRepeat);
        return navigation.onKeyPress(&event);
    }
    static bool release(Navigation& navigation, int key, qint64 millisecondsAfterPress = 0) {
        QKeyEvent event(QEvent::KeyRelease, key, Qt::NoModifier);
        event.setTimestamp(ulong(millisecondsAfterPress));
        return navigation.onKeyRelease(&event);
    }
    static bool roll(Navigation& navigation, QPoint angle, Qt::KeyboardModifiers modifiers = {},
                     const QPointF& position = {}) {
        QWheelEvent event(position, {}, {}, angle, Qt::NoButton, modifiers, Qt::NoScrollPhase, false);
        return navigation.onWheel(&event);
    }
    /// A movement with the right button held.
    static bool drag(Navigation& navigation, const QPoint& position) {
        QMouseEvent event(QEvent::MouseMove, position, position, position, Qt::NoButton, Qt::RightButton,
                          Qt::NoModifier);
        return navigation.onMouseMove(&event);
    }
    static bool usePress(Navigation& navigation, const QPoint& position) {
        QMouseEvent event(QEvent::MouseButtonPress, position, position, position, Qt::RightButton,
                          Qt::RightButton, Qt::NoModifier);
        return navigation.onMousePress(&event);
    }

    TESTS::OgreScene ogre;
    FlightNavigation flight{S_NavigationSettings()};
    WalkNavigation walk{S_NavigationSettings()};
    SatelliteNavigation satellite{satelliteSettings()};
    int numInteractions = 0;
};

} // namespace

TEST_F(NavigationTest, AHeldKeyMovesAsLongAsItIsHeldAlsoWhileTheProgramIsBusy) {
    std::vector<float> places;
    QObject::connect(&flight, &Navigation::cameraPositionChanged,
                     [&](const QVector3D& place) { places.push_back(-place.z()); });
    QElapsedTimer clock;
    clock.start();
    EXPECT_TRUE(press(flight, Qt::Key_W));
    EXPECT_FALSE(press(flight, Qt::Key_W, {}, true));
    while (places.size() < 4)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_GT(places.back(), 0);
    const qint64 held = clock.elapsed();
    QThread::msleep(300);              // a slow frame
    QCoreApplication::processEvents(); // the timers come first
    EXPECT_EQ(numInteractions, 1);
    EXPECT_TRUE(release(flight, Qt::Key_W, held));
    EXPECT_EQ(numInteractions, 2);
    EXPECT_NEAR(places.back(), 0.2 * held, 0.01);
    EXPECT_TRUE(std::is_sorted(places.begin(), places.end())) << "it never goes back";
}

TEST_F(NavigationTest, KeysMoveUntilTheyAreReleased) {
    const auto moves = [this](int key, Qt::KeyboardModifiers modifiers) {
        flight.resetCamera(at(0, 100, 0));
        const bool used = press(flight, key, modifiers);
        release(flight, key, 25);
        const AdjustmentSettings camera = flight.getAdjustmentSettings();
        EXPECT_EQ(used,
                  std::abs(camera.x) + std::abs(camera.y - 100) + std::abs(camera.z) + std::abs(camera.yaw) >
                      0);
        return std::vector<int>{int(std::lround(camera.x)), int(std::lround(camera.y)) - 100,
                                int(std::lround(camera.z)), int(std::lround(camera.yaw))};
    };
    const Qt::KeyboardModifiers control = Qt::ControlModifier;
    EXPECT_THAT(moves(Qt::Key_Up, {}), ElementsAre(0, 0, -5, 0));
    EXPECT_THAT(moves(Qt::Key_W, control), ElementsAre(0, 0, 0, 0));
    EXPECT_THAT(moves(Qt::Key_S, {}), ElementsAre(0, 0, 5, 0));
    EXPECT_THAT(moves(Qt::Key_A, {}), ElementsAre(-5, 0, 0, 0));
    EXPECT_THAT(moves(Qt::Key_A, control), ElementsAre(0, 0, 0, -1));
    EXPECT_THAT(moves(Qt::Key_Right, {}), ElementsAre(0, 0, 0, 1));
    EXPECT_THAT(moves(Qt::Key_Right, control), ElementsAre(5, 0, 0, 0));
    EXPECT_THAT(moves(Qt::Key_Semicolon, Qt::ShiftModifier), ElementsAre(0, 10, 0, 0));
    EXPECT_THAT(moves(Qt::Key_PageDown, {}), ElementsAre(0, -5, 0, 0));
}

TEST_F(NavigationTest, WhatEndsUnseenGoesOnNoLonger) {
    press(flight, Qt::Key_W, Qt::ShiftModifier);
    press(flight, Qt::Key_D, Qt::ShiftModifier);
    usePress(flight, {10, 10});
    numInteractions = 0;
    QFocusEvent leaving(QEvent::FocusOut);
    flight.onFocusEvent(&leaving);
    EXPECT_EQ(numInteractions, 2);

    release(flight, Qt::Key_Shift); // pressed in another window
    flight.stepRight(true);
    EXPECT_THAT(flight.getCameraPosition(), IsAt(5, 100, 0));
    usePress(flight, {200, 200});
    drag(flight, {210, 200});
    EXPECT_NEAR(flight.getAdjustmentSettings().yaw, 1, 1e-3);
}

TEST_F(NavigationTest, ALockedCameraStaysUntilItIsUnlocked) {
    EXPECT_TRUE(press(flight, Qt::Key_X));
    press(flight, Qt::Key_X, {}, true);
    EXPECT_TRUE(flight.isLocked());
    EXPECT_FALSE(press(flight, Qt::Key_W));
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(),
              "Die aktuelle Navigation ist gesperrt.::x - zum Entsperren der Navigation");
    EXPECT_FALSE(usePress(flight, {}));
    EXPECT_FALSE(drag(flight, {10, 10}));
    EXPECT_FALSE(roll(flight, {0, 120}));
    EXPECT_EQ(numInteractions, 0);
    EXPECT_TRUE(press(flight, Qt::Key_X));
    EXPECT_TRUE(press(flight, Qt::Key_W));

    flight.setDisabled();
    EXPECT_FALSE(press(flight, Qt::Key_X));
    EXPECT_TRUE(release(flight, Qt::Key_W));
}

TEST_F(NavigationTest, FlyingFollowsTheViewAndWalkingStaysLevel) {
    AdjustmentSettings down = at(0, 100, 0);
    down.pitch = 30;
    down.yaw = 90;
    flight.resetCamera(down);
    flight.stepForward(true);
    EXPECT_THAT(flight.getCameraPosition(), IsAt(5 * std::cos(M_PI / 6), 97.5, 0));
    walk.resetCamera(down);
    walk.stepForward(true);
    EXPECT_THAT(walk.getCameraPosition(), IsAt(5, 100, 0));
    EXPECT_THAT(walk.getCameraDirection(), IsAt(std::cos(M_PI / 6), -0.5, 0));
    EXPECT_THAT(walk.getCameraUp(), IsAt(0.5, std::cos(M_PI / 6), 0));
}

TEST_F(NavigationTest, ACameraComesBackAsItWasLeft) {
    for (const double pitch : {5.0, 90.0, -90.0})
        for (Navigation* const navigation : std::initializer_list<Navigation*>{&flight, &walk, &satellite}) {
            AdjustmentSettings given = at(10, 20, 30);
            given.pitch = navigation == &satellite ? 0 : pitch;
            given.yaw = 135;
            given.locked = true;
            given.fieldOfView = 60;
            navigation->resetCamera(given);
            const AdjustmentSettings result = navigation->getAdjustmentSettings();
            EXPECT_THAT(QVector3D(float(result.x), float(result.y), float(result.z)), IsAt(10, 20, 30));
            EXPECT_NEAR(result.yaw, 135, 0.01) << pitch;
            EXPECT_NEAR(result.pitch, given.pitch, 0.01);
            EXPECT_TRUE(result.locked);
            EXPECT_NEAR(result.fieldOfView, 60, 0.01);
        }
}

TEST_F(NavigationTest, NeverLeavesItsCubeNorTurnsOver) {
    flight.resetCamera(at(990, 9, 0));
    flight.stepDown(true);
    for (int i = 0; i < 3; ++i)
        flight.stepRight(true);
    EXPECT_THAT(flight.getCameraPosition(), IsAt(1000, 7, 0));
    usePress(flight, {0, 0});
    drag(flight, {0, 5000});
    EXPECT_EQ(flight.getAdjustmentSettings().pitch, 90);
    drag(flight, {0, -5000});
    EXPECT_EQ(flight.getAdjustmentSettings().pitch, -90);
}

TEST_F(NavigationTest, TurnsToAPoint) {
    for (const QVector3D& point : {QVector3D(50, 60, 70), QVector3D(-10, 200, -20), QVector3D(-30, 100, 30)})
        for (Navigation* const navigation : std::initializer_list<Navigation*>{&flight, &walk}) {
            AdjustmentSettings start = at(0, 100, 0);
            start.yaw = 70;
            start.pitch = 40;
            navigation->resetCamera(start);
            navigation->centerViewToPoint(point.x(), point.y(), point.z());
            const QVector3D way = (point - QVector3D(0, 100, 0)).normalized();
            EXPECT_THAT(navigation->getCameraDirection(), IsAt(way.x(), way.y(), way.z()));
        }
    flight.resetCamera(at(0, 100, 0));
    flight.centerViewToPoint(0, 0, 0);
    EXPECT_THAT(flight.getCameraDirection(), IsAt(0, -1, 0));
    EXPECT_NEAR(flight.getAdjustmentSettings().yaw, 0, 1e-3);
}

TEST_F(NavigationTest, TheWheelStepsAndKeepsWhatIsLeft) {
    roll(flight, {0, 120});
    EXPECT_THAT(flight.getCameraPosition(), IsAt(0, 100, -10));
    roll(flight, {0, 120}); // with the rest of the first
    EXPECT_THAT(flight.getCameraPosition(), IsAt(0, 100, -30));
    roll(flight, {0, -80});
    EXPECT_THAT(flight.getCameraPosition(), IsAt(0, 100, -25));

    walk.resetCamera(at(0, 100, 0));
    roll(walk, {0, -80});
    EXPECT_THAT(walk.getCameraPosition(), IsAt(0, 100, 10));
    roll(walk, {80, 0});
    EXPECT_THAT(walk.getCameraPosition(), IsAt(-5, 100, 10));
    for (const QPoint& angle : {QPoint(0, 80), QPoint(80, 0)}) // X11 turns it aside with Alt
        roll(walk, angle, Qt::AltModifier);
    EXPECT_THAT(walk.getCameraPosition(), IsAt(-5, 110, 10));
}

TEST_F(NavigationTest, ControlAndAltMakeTheWheelALens) {
    const Qt::KeyboardModifiers lens = Qt::ControlModifier | Qt::AltModifier;
    for (const auto& [turn, fov] :
         {std::pair{60, 45}, {-240, 47}, {120, 46}, {-120 * 100, 120}, {120 * 200, 20}}) {
        EXPECT_TRUE(roll(flight, {turn, 0}, lens));
        EXPECT_NEAR(flight.getCameraFov(), fov, 1e-3);
    }
    EXPECT_FALSE(roll(satellite, {0, 120}, lens));
}

// The view has 320 x 240 pixels.
TEST_F(NavigationTest, ThePlanFollowsTheMouse) {
    AdjustmentSettings plan = at(0, 500, 0);
    satellite.resetCamera(plan);
    EXPECT_NEAR(satellite.getCameraOrthoSize().y(), 1100, 0.01) << "without a size of its own";
    plan.orthographicHeight = 480;
    plan.yaw = 90;
    satellite.resetCamera(plan);
    EXPECT_NEAR(satellite.getCameraOrthoSize().x(), 640, 0.01);
    usePress(satellite, {100, 100});
    drag(satellite, {110, 100});
    EXPECT_THAT(satellite.getCameraPosition(), IsAt(0, 500, -20)); // to the left, which is north now
}

TEST_F(NavigationTest, ThePlanGrowsAroundTheMouse) {
    AdjustmentSettings plan = at(0, 500, 0);
    plan.orthographicHeight = 480;
    plan.yaw = 90;
    satellite.resetCamera(plan);
    QMouseEvent move(QEvent::MouseMove, QPointF(240, 120), Qt::NoButton, Qt::NoButton, Qt::NoModifier);
    satellite.onMouseMove(&move);
    satellite.stepDown(true);
    EXPECT_THAT(satellite.getCameraPosition(), IsAt(0, 500, 0)) << "the mouse is elsewhere";
    EXPECT_NEAR(satellite.getCameraOrthoSize().x(), 512, 0.01);

    satellite.resetCamera(plan);
    QEvent entering(QEvent::Enter);
    satellite.onEnterLeaveEvent(&entering);
    satellite.stepDown(true);
    EXPECT_THAT(satellite.getCameraPosition(), IsAt(0, 500, 40)) << "right on the screen is south";

    satellite.resetCamera(plan);
    roll(satellite, {0, 80}, {}, {80, 120}); // where it was moved by a gesture
    EXPECT_THAT(satellite.getCameraPosition(), IsAt(0, 500, -72));
}

TEST_F(NavigationTest, OnAFineScreenTheMouseMakesLargerSteps) {
    Ogre::OverlayManager::getSingleton().setPixelRatio(2);
    AdjustmentSettings plan = at(0, 500, 0);
    plan.orthographicHeight = 480;
    satellite.resetCamera(plan);
    usePress(satellite, {50, 50});
    drag(satellite, {55, 50});
    EXPECT_THAT(satellite.getCameraPosition(), IsAt(-20, 500, 0));

    satellite.resetCamera(plan);
    QEvent entering(QEvent::Enter);
    satellite.onEnterLeaveEvent(&entering);
    roll(satellite, {0, 80}, {}, {120, 60});
    EXPECT_THAT(satellite.getCameraPosition(), IsAt(72, 500, 0));
}

TEST_F(NavigationTest, ThePlanHasASmallestAndALargestSize) {
    int numSizes = 0;
    QObject::connect(&satellite, &Navigation::cameraOrthographicSizeChanged, [&] { ++numSizes; });
    AdjustmentSettings plan = at(0, 500, 0);
    plan.orthographicHeight = 7499;
    satellite.resetCamera(plan);
    satellite.stepUp(true);
    EXPECT_NEAR(satellite.getCameraOrthoSize().x(), 10000, 0.01);
    satellite.stepUp(true);
    EXPECT_EQ(numSizes, 2);

    plan.orthographicHeight = 9000; // a large plan that was made to fit
    satellite.resetCamera(plan);
    satellite.stepUp(true);
    EXPECT_NEAR(satellite.getCameraOrthoSize().x(), 12000, 0.01);

    plan.orthographicHeight = 7500;
    satellite.resetCamera(plan);
    press(satellite, Qt::Key_Period);
    release(satellite, Qt::Key_Period, 2000);
    EXPECT_NEAR(satellite.getCameraOrthoSize().x(), 5000, 0.01);
}

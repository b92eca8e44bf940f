#include "tests/support/Workbench.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/StaticNames.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QKeyEvent>
#include <QSignalSpy>
#include <QTest>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;
using BASE::Vector3;
using WRAPPER::SceneRenderingManager;

namespace {

constexpr int QUIET_MS = 20;

struct StillAndMoving : testing::Test, TESTS::Workbench {
    StillAndMoving() {
        workSpace.setGraphicOptions({{E_GO_RENDER_TIME, QUIET_MS}});
        workSpace.enableAutomaticSceneStateSwitch(true);
        workSpace.setSceneState(STILL_STATE);
    }
    void send(QEvent&& event) { workSpace.handleInteraction(&event); }
    void send(QEvent::Type type, Qt::MouseButton button) { send(QMouseEvent(type, {}, button, {}, {})); }
    E_SceneState stateAfterAWhile() {
        QTest::qWait(5 * QUIET_MS);
        return workSpace.getSceneState();
    }
};

/// On a machine that can't draw it fast enough.
struct Furniture : StillAndMoving {
    Furniture() {
        workSpace.setGraphicOptions({{E_GO_RENDER_TIME, 60000}}); // the first still picture is yet to come
        workSpace.setSceneState(MOVE_STATE);
        buildRoom();
        const ObjectPtr blank = new MODEL::Object;
        blank->setLodGeometry(LOD_MIN_CUBE, new BASE::Geometry);
        sofa = putOnFloor(box({200, 80, 90}, blank), {0, 0});
        workSpace.getModelRegistry()->setObjectPriority(sofa, ModelRegistry::LOWEST_PRIORITY,
                                                        ModelRegistry::LOWEST_PRIORITY, FULL);
        Q_EMIT renderer.requestHardwarePerformanceChange(true);
    }

    SceneRenderingManager& renderer = *SceneRenderingManager::getInstance();
    ObjectPtr sofa;
};

struct FixedScene : testing::Test, TESTS::Workbench {};

} // namespace

TEST_F(StillAndMoving, TheSceneMovesWhileInputIsHeld) {
    send(QEvent::MouseButtonPress, Qt::LeftButton);
    send(QEvent(QEvent::KeyRelease)); // of a key that was pressed in another window
    EXPECT_EQ(workSpace.getSceneState(), STILL_STATE);

    send(QEvent(QEvent::KeyPress));
    send(QEvent::MouseButtonPress, Qt::RightButton);
    send(QEvent(QEvent::KeyRelease));
    EXPECT_EQ(stateAfterAWhile(), MOVE_STATE);
    send(QEvent::MouseButtonRelease, Qt::RightButton);
    EXPECT_EQ(stateAfterAWhile(), STILL_STATE);

    send(QEvent(QEvent::KeyPress));
    send(QEvent(QEvent::FocusOut));
    EXPECT_EQ(SceneRenderingManager::getInstance()->getSceneState(), MOVE_STATE);
    EXPECT_EQ(stateAfterAWhile(), STILL_STATE);
}

TEST_F(StillAndMoving, TheQuietBeginsWithTheReleaseAndNotWithThePress) {
    constexpr int INTERVAL = 100;
    workSpace.setGraphicOptions({{E_GO_RENDER_TIME, INTERVAL}});
    send(QEvent(QEvent::KeyPress));
    QTest::qWait(INTERVAL / 2);
    QElapsedTimer sinceRelease;
    sinceRelease.start();
    send(QEvent(QEvent::KeyRelease));
    EXPECT_TRUE(QTest::qWaitFor([this] { return workSpace.getSceneState() == STILL_STATE; }));
    EXPECT_GE(sinceRelease.elapsed(), INTERVAL * 9 / 10); // the timer may be early by a twentieth
}

TEST_F(StillAndMoving, ItComesToRestByItselfOnlyWhenThatIsWanted) {
    workSpace.setGraphicOptions({{E_GO_AUTO_RENDER, false}});
    send(QEvent::MouseMove, Qt::NoButton);
    EXPECT_EQ(stateAfterAWhile(), MOVE_STATE);
    EXPECT_EQ(workSpace.getGraphicOptions()[E_GO_AUTO_RENDER], false);
    EXPECT_EQ(workSpace.getGraphicOptions()[E_GO_RENDER_TIME], QUIET_MS);

    workSpace.enableAutomaticRerendering(true);
    workSpace.enableAutomaticSceneStateSwitch(true);
    EXPECT_EQ(stateAfterAWhile(), STILL_STATE);

    workSpace.triggerRendering(); // starts no timer
    EXPECT_EQ(stateAfterAWhile(), MOVE_STATE);
    workSpace.quitMoveState();
    EXPECT_EQ(workSpace.getSceneState(), STILL_STATE);
}

TEST_F(StillAndMoving, InputLeavesTheSpecialViewsAlone) {
    workSpace.enablePolygonMode(true);
    workSpace.enableWallConstructionMode(true);
    workSpace.enablePolygonMode(false);
    workSpace.setSceneState(E_SceneState(7));
    send(QEvent::MouseMove, Qt::NoButton);
    EXPECT_EQ(stateAfterAWhile(), WALL_CONSTRUCTION_STATE);
    workSpace.enableWallConstructionMode(false);
    workSpace.handleManipulation(true);
    workSpace.resetAllSelectedObjects();
    EXPECT_EQ(stateAfterAWhile(), POLYGON_VIEW_STATE);
}

TEST_F(StillAndMoving, TheFirstStillPictureTakesThreeFrames) {
    std::vector<E_SceneState> frames;
    const QObject counter;
    QObject::connect(SceneRenderingManager::getInstance(), &SceneRenderingManager::renderingFinished,
                     &counter, [&frames](E_SceneState state) { frames.push_back(state); });
    const Ogre::Vector3 eye = ogre.camera.getDerivedPosition();
    for (int i = 0; i < 2; ++i) {
        QTest::qWait(50); // or the renderer would drop the frame
        workSpace.forceViewportUpdate();
        workSpace.renderFrame();
    }
    EXPECT_THAT(frames, testing::ElementsAre(STILL_STATE, MOVE_STATE, STILL_STATE, STILL_STATE));
    EXPECT_EQ(ogre.camera.getDerivedPosition(), eye);
    EXPECT_FALSE(workSpace.getScreenShot(true).isNull());
    EXPECT_TRUE(workSpace.getScreenShot(PHOTO_STATE).isNull());
}

TEST_F(Furniture, IsBoxesOnlyWhileTheCameraMoves) {
    workSpace.triggerRendering();
    EXPECT_EQ(sofa->getLod(), FULL) << "a step";
    send(QEvent(QEvent::Wheel));
    EXPECT_EQ(sofa->getLod(), FULL) << "one frame";

    send(QEvent(QEvent::KeyPress));
    EXPECT_TRUE(QTest::qWaitFor([this] { return sofa->getLod() == LOD_MIN_CUBE; }));
    send(QEvent(QEvent::KeyRelease));
    EXPECT_TRUE(QTest::qWaitFor([this] { return sofa->getLod() == FULL; }));
    EXPECT_EQ(workSpace.getSceneState(), MOVE_STATE);
}

TEST_F(Furniture, IsNoBoxesInTheFirstStillPictureOfASlowMachine) {
    int numMoving = 0;
    QObject::connect(&renderer, &SceneRenderingManager::renderingFinished, &workSpace, [&](auto state) {
        if (state != MOVE_STATE) return;
        ++numMoving;
        Q_EMIT renderer.requestHardwarePerformanceChange(true);
    });
    workSpace.setSceneState(STILL_STATE);
    workSpace.renderFrame();
    EXPECT_EQ(numMoving, 1);
    EXPECT_EQ(sofa->getLod(), FULL);
}

TEST_F(StillAndMoving, TheThresholdOfDetailStaysWithinThePriorities) {
    for (const auto& [decrease, limit] : {std::pair{true, 0}, {false, 7}}) {
        for (int i = 0; i < 9; ++i)
            Q_EMIT SceneRenderingManager::getInstance()->requestHardwarePerformanceChange(decrease);
        EXPECT_EQ(workSpace.getObjectPriority(), limit);
    }
}

TEST_F(FixedScene, OutlivesEveryProjectUnderItsNames) {
    buildRoom();
    workSpace.clear(true, 0);
    const BASE::BaseRegistry& registry = *BASE::BaseRegistry::getInstance();
    for (const char* name :
         {STATIC_CONSTRUCTION_AREA, "STATIC_CONSTRUCTION_LIGHT", DEFAULT_FLOOR_MATERIAL,
          "DEFAULT_OUTER_WALL_NORMAL_TEXTURE", "STATIC_OMNI_LIGHT_WIDGET", "STATIC_SPOT_LIGHT_WIDGET"})
        EXPECT_TRUE(registry.getObjectByName(name)) << name;
    for (const char* name : {STATIC_PERF_0_CUBE, STATIC_PREVIEW_CUBE}) {
        auto* cube = dynamic_cast<BASE::Geometry*>(registry.getObjectByName(name).get());
        ASSERT_TRUE(cube) << name;
        EXPECT_LT(cube->getMin().distance({-0.5f, -0.5f, -0.5f}), 1e-5);
        EXPECT_LT(cube->getMax().distance({0.5f, 0.5f, 0.5f}), 1e-5);
    }
    EXPECT_FALSE(workSpace.checkRemainingObjects({}));

    std::vector<BASE::BaseObjectPtr> leaked(153);
    std::generate(leaked.begin(), leaked.end(), [] { return new MODEL::Object; });
    EXPECT_TRUE(workSpace.checkRemainingObjects({}));
    EXPECT_FALSE(workSpace.checkRemainingObjects(leaked));
}

TEST_F(FixedScene, ForgetsTheTracedImageButNotItsSize) {
    const COMMANDS::GroundPlot plot;
    ASSERT_TRUE(plot.write({"grid1sqrmeter.png", {1, 2}, {3, 4}, 0.5}));
    workSpace.clearGroundPlot();
    EXPECT_EQ(plot.read().fileName, "");
    EXPECT_EQ(plot.read().scale, BASE::Vector2(0, 0));
    EXPECT_EQ(plot.getAreaSize(), BASE::Vector2(3000, 3000));
}

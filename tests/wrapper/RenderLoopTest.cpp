#include "base/views/Camera.h"
#include "tests/wrapper/Rendering.h"
#include "wrapper/rendering/RenderingPause.h"

#include <QThread>

using namespace Brenlix;
using WRAPPER::SceneRenderingManager;

namespace {

constexpr int LONGER_THAN_A_FRAME = 31; // milliseconds

struct RenderLoop : TESTS::Rendering, Ogre::FrameListener {
    RenderLoop() { Ogre::Root::getSingleton().addFrameListener(this); }
    ~RenderLoop() override { Ogre::Root::getSingleton().removeFrameListener(this); }

    bool frameStarted(const Ogre::FrameEvent&) override {
        ++frames;
        return true;
    }

    int framesAfter(bool force, int pause = LONGER_THAN_A_FRAME) {
        frames = 0;
        QThread::msleep(static_cast<unsigned long>(pause));
        manager.renderFrame(force);
        return frames;
    }

    int frames = 0;
};

} // namespace

TEST_F(RenderLoop, DrawsOnDemandOncePerRequest) {
    manager.setRenderContinuous(false);
    EXPECT_EQ(framesAfter(false), 1);
    EXPECT_EQ(framesAfter(false), 0);
    EXPECT_EQ(framesAfter(true, 0), 1) << "forced";

    manager.triggerOneFrame();
    {
        const WRAPPER::RenderingPause pause;
        { const WRAPPER::RenderingPause within; }
        EXPECT_EQ(framesAfter(true), 0);
    }
    EXPECT_EQ(framesAfter(false), 1) << "the request was kept";
}

TEST_F(RenderLoop, DrawsAtMostEvery30MillisecondsWhenContinuous) {
    manager.setRenderContinuous(true);
    manager.renderFrame(true); // the first one is slow
    frames = 0;
    QElapsedTimer clock;
    clock.start();
    while (frames < 5 && clock.elapsed() < 10000) // a busy machine takes long for each
        manager.renderFrame(false);
    EXPECT_EQ(frames, 5);
    EXPECT_LE(frames, clock.elapsed() / 30 + 1);
}

TEST_F(RenderLoop, TakesNoSecondFrameWhileOneIsDrawn) {
    QObject::connect(&manager, &SceneRenderingManager::renderingStarted,
                     [this] { manager.renderFrame(true); });
    EXPECT_EQ(framesAfter(true), 1);
}

TEST_F(RenderLoop, GoesOnAfterAFrameThatFails) {
    int finished = 0;
    QObject::connect(&manager, &SceneRenderingManager::shaderedRenderingFinished, [&] { ++finished; });
    manager.setRenderContinuous(false);
    {
        const TESTS::BrokenScene broken(ogre.scene);
        EXPECT_EQ(framesAfter(false), 1);
    }
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(framesAfter(false), 0) << "the request counts as done";
    EXPECT_EQ(framesAfter(true), 1);
}

TEST_F(RenderLoop, KeepsTheLastPicturesOfSceneAndConstruction) {
    Ogre::Viewport& view = *ogre.window.getViewport(0);
    const auto draw = [&](const Ogre::ColourValue& background) {
        view.setBackgroundColour(background);
        manager.renderFrame(true);
    };
    draw(Ogre::ColourValue::Red);
    EXPECT_TRUE(manager.getLastSceneImage().isNull()) << "the window has no size yet";

    manager.renderWindowResized(320, 240);
    draw(Ogre::ColourValue::Red);
    manager.setSceneState(WALL_CONSTRUCTION_STATE);
    draw(Ogre::ColourValue::Green);
    manager.setSceneState(PHOTO_STATE);
    draw(Ogre::ColourValue::Blue);
    EXPECT_EQ(manager.getLastSceneImage().pixelColor(10, 10), QColor(Qt::red));
    EXPECT_EQ(manager.getLastConstrucionImage().pixelColor(10, 10), QColor(Qt::green));

    manager.setSceneState(MOVE_STATE);
    view.setBackgroundColour(Ogre::ColourValue::White);
    manager.updateRenderImages(true);
    EXPECT_EQ(manager.getLastSceneImage().pixelColor(10, 10), QColor(Qt::white)) << "without a frame";
    manager.clearRenderImages();
    EXPECT_TRUE(manager.getLastSceneImage().isNull());
}

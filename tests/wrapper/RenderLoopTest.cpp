#include "base/views/Camera.h"
#include "tests/wrapper/Rendering.h"
#include "wrapper/mapping/UpdateMapping.h"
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

TEST_F(RenderLoop, DrawsTheLastViewsOfSceneAndConstructionAgainWhenAsked) {
    const auto addCube = [this](float z, const Ogre::ColourValue& color) {
        const Ogre::MaterialPtr material =
            Ogre::MaterialManager::getSingleton().create(std::to_string(z), Ogre::RGN_DEFAULT);
        material->setAmbient(Ogre::ColourValue::Black);
        material->setDiffuse(Ogre::ColourValue::Black);
        material->setSelfIllumination(color);
        Ogre::Entity* const cube = ogre.scene.createEntity(Ogre::SceneManager::PT_CUBE);
        cube->setMaterial(material);
        ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(0, 0, z))->attachObject(cube);
    };
    addCube(-200, Ogre::ColourValue::Red);
    addCube(200, Ogre::ColourValue::Green);
    const auto show = [this](E_SceneState state, float direction) {
        WRAPPER::UpdateMapping::getInstance()->changeSceneState(state);
        ogre.cameraNode.setDirection({0, 0, direction}, Ogre::Node::TS_WORLD);
        manager.renderFrame(true);
    };
    const auto middle = [](const QImage& picture) { return picture.pixelColor(picture.rect().center()); };

    show(STILL_STATE, -1);
    EXPECT_TRUE(manager.getLastSceneImage().isNull()) << "the window has no size yet";
    manager.renderWindowResized(320, 240);
    show(MOVE_STATE, -1);
    EXPECT_TRUE(manager.getLastConstrucionImage().isNull());
    show(WALL_CONSTRUCTION_STATE, 1);
    show(PHOTO_STATE, 1);

    EXPECT_EQ(middle(manager.getLastSceneImage()), QColor(Qt::red));
    EXPECT_EQ(middle(manager.getLastConstrucionImage()), QColor(Qt::green));
    EXPECT_EQ(manager.getSceneState(), PHOTO_STATE);
    EXPECT_EQ(ogre.camera.getDerivedDirection(), Ogre::Vector3(0, 0, 1));
    manager.clearRenderImages();
    EXPECT_TRUE(manager.getLastSceneImage().isNull());
}

TEST_F(RenderLoop, DrawsNothingForPicturesThatNobodyAsksFor) {
    manager.renderWindowResized(320, 240);
    WRAPPER::UpdateMapping::getInstance()->changeSceneState(WALL_CONSTRUCTION_STATE);
    manager.renderFrame(true);
    frames = 0;
    QThread::msleep(LONGER_THAN_A_FRAME);
    WRAPPER::UpdateMapping::getInstance()->changeSceneState(MOVE_STATE);
    EXPECT_EQ(frames, 0);
}

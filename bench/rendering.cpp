// What a frame and a picture of the scene cost beside what the renderer alone needs for them.

#include "globals/Constants.h"
#include "tests/support/OgreScene.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;
using WRAPPER::SceneRenderingManager;

namespace {

/// A crowd of spheres before the camera.
struct Crowd {
    Crowd() {
        manager.initialize();
        manager.renderWindowResized(320, 240);
        if (ogre.scene.hasSceneNode("crowd")) return;
        Ogre::SceneNode* const crowd = ogre.scene.getRootSceneNode()->createChildSceneNode("crowd");
        for (int i = 0; i < 300; ++i)
            crowd
                ->createChildSceneNode(
                    Ogre::Vector3(float(i % 20 - 10) * 110, float(i / 20 - 7) * 110, -1500))
                ->attachObject(ogre.scene.createEntity(Ogre::SceneManager::PT_SPHERE));
        for (int i = 0; i < 50; ++i) // the first ones are slow
            Ogre::Root::getSingleton().renderOneFrame();
    }

    TESTS::OgreScene ogre;
    SceneRenderingManager& manager = *SceneRenderingManager::getInstance();
};

void bareFrame(benchmark::State& state) {
    const Crowd crowd;
    for (auto _ : state)
        Ogre::Root::getSingleton().renderOneFrame();
}
BENCHMARK(bareFrame)->Unit(benchmark::kMillisecond);

void frame(benchmark::State& state) {
    Crowd crowd;
    const auto sceneState = static_cast<E_SceneState>(state.range(0));
    crowd.manager.setSceneState(sceneState);
    crowd.manager.setRenderContinuous(sceneState == MOVE_STATE);
    for (auto _ : state)
        crowd.manager.renderFrame(true);
    state.SetLabel(E_SceneStateNames[sceneState - 1]);
}
BENCHMARK(frame)->Arg(MOVE_STATE)->Arg(STILL_STATE)->Unit(benchmark::kMillisecond);

/// The size of a side in pixels, and whether with the effects of the still picture.
void image(benchmark::State& state) {
    Crowd crowd;
    const auto side = static_cast<unsigned int>(state.range(0));
    for (auto _ : state)
        if (crowd.manager.getImageRenderer()
                ->getCameraImage(&crowd.ogre.camera, side, side, E_OI_COLOR,
                                 {{E_OV_STILL_QUALITY, state.range(1) == 1}})
                .isNull())
            state.SkipWithError("no image");
}
BENCHMARK(image)->ArgsProduct({{600, 2048}, {0, 1}})->Unit(benchmark::kMillisecond);

void bareImage(benchmark::State& state) {
    const Crowd crowd;
    const auto side = static_cast<unsigned int>(state.range(0));
    const Ogre::TexturePtr texture = Ogre::TextureManager::getSingleton().createManual(
        "bare", Ogre::RGN_DEFAULT, Ogre::TEX_TYPE_2D, side, side, 0, Ogre::PF_R8G8B8, Ogre::TU_RENDERTARGET);
    Ogre::RenderTarget& target = *texture->getBuffer()->getRenderTarget();
    target.addViewport(&crowd.ogre.camera)->setBackgroundColour(Ogre::ColourValue::White);
    QImage picture({int(side), int(side)}, QImage::Format_RGB32);
    const Ogre::Box all(0, 0, side, side);
    for (auto _ : state) {
        target.update();
        target.copyContentsToMemory(all, Ogre::PixelBox(all, Ogre::PF_X8R8G8B8, picture.bits()));
    }
    target.removeAllViewports();
    crowd.ogre.camera._notifyViewport(crowd.ogre.window.getViewport(0));
    Ogre::TextureManager::getSingleton().remove(texture);
}
BENCHMARK(bareImage)->Arg(600)->Arg(2048)->Unit(benchmark::kMillisecond);

} // namespace

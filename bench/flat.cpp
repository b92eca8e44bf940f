// What a frame of the furnished flat costs, beside the same meshes and materials put into OGRE by hand and
// drawn by OGRE alone. Both have the same lights, with their shadow cameras, and the same mirror.

#include "tests/support/flat/Flat.h"
#include "tests/support/OgreScene.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/ShadowTargetListener.h"

#include <QElapsedTimer>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using WRAPPER::SceneRenderingManager;

namespace {

/// The living room, seen from its door.
struct View {
    explicit View(E_SceneState state) {
        manager.initialize();
        ogre.resize(640, 480);
        manager.renderWindowResized(640, 480);
        flat.emplace();
        flat->beSeenFrom({30, 160, 10});
        ogre.cameraNode.setFixedYawAxis(true);
        ogre.cameraNode.setPosition(30, 160, 10);
        ogre.cameraNode.lookAt({-300, 100, -220}, Ogre::Node::TS_WORLD);
        WRAPPER::UpdateMapping::getInstance()->changeSceneState(state);
        manager.renderFrame(true); // compiles the programs
    }

    TESTS::OgreScene ogre;
    SceneRenderingManager& manager = *SceneRenderingManager::getInstance();
    std::optional<TESTS::Flat> flat;
};

/// While it lives, a node for each entity stands in the scene in place of the mapped building.
class SceneByHand : Ogre::SceneManager::Listener {
public:
    SceneByHand(Ogre::SceneManager& scene, WRAPPER::ShadowTargetListener& hiddenWalls)
        : m_scene(scene), m_hiddenWalls(hiddenWalls) {
        std::map<const Ogre::MovableObject*, bool> isSeen;
        for (const auto& [name, entity] : scene.getMovableObjects("Entity"))
            if (entity->isInScene()) isSeen[entity] = entity->getVisible();
        hiddenWalls.shadowTextureCasterPreViewProj(nullptr, nullptr, 0);
        for (const auto& [entity, isVisible] : isSeen)
            if (entity->getVisible()) copy(static_cast<const Ogre::Entity&>(*entity), isVisible);
        hiddenWalls.shadowTexturesUpdated(0);

        scene.getRootSceneNode()->removeChild(&m_mapped);
        scene.removeListener(&hiddenWalls);
        scene.addListener(this);
    }
    ~SceneByHand() override {
        m_scene.removeListener(this);
        m_scene.addListener(&m_hiddenWalls);
        m_scene.getRootSceneNode()->addChild(&m_mapped);
        for (Ogre::Entity* const entity : m_copies) {
            m_scene.destroySceneNode(entity->getParentSceneNode());
            m_scene.destroyEntity(entity);
        }
    }

private:
    void copy(const Ogre::Entity& original, bool isVisible) {
        const Ogre::Node& place = *original.getParentNode();
        Ogre::SceneNode& node = *m_scene.getRootSceneNode()->createChildSceneNode(
            place._getDerivedPosition(), place._getDerivedOrientation());
        node.setScale(place._getDerivedScale());
        Ogre::Entity& entity = *m_copies.emplace_back(m_scene.createEntity(original.getMesh()));
        entity.setCastShadows(original.getCastShadows());
        entity.setVisible(isVisible);
        node.attachObject(&entity);
        if (!isVisible) m_onlyForShadows.push_back(&entity);
    }
    void showForShadows(bool show) {
        for (Ogre::Entity* const entity : m_onlyForShadows)
            entity->setVisible(show);
    }
    void shadowTextureCasterPreViewProj(Ogre::Light*, Ogre::Camera*, size_t) override {
        showForShadows(true);
    }
    void shadowTexturesUpdated(size_t) override { showForShadows(false); }

    Ogre::SceneManager& m_scene;
    WRAPPER::ShadowTargetListener& m_hiddenWalls;
    Ogre::SceneNode& m_mapped = *m_scene.getSceneNode(WRAPPER::ROOT_NODE);
    std::vector<Ogre::Entity*> m_copies, m_onlyForShadows;
};

/// In milliseconds, by the clock on the wall: the driver draws on threads of its own.
template<typename Draw>
double timeOfFrame(int numFrames, Draw draw) {
    QElapsedTimer time;
    time.start();
    for (int i = 0; i < numFrames; ++i)
        draw();
    return double(time.nsecsElapsed()) / 1e6 / numFrames;
}

/// Both take short turns, for the speed of a machine drifts by more than they differ.
void frame(benchmark::State& state, E_SceneState sceneState, int framesInTurn) {
    const View view(sceneState);
    const auto numBatches = [&view] { return view.ogre.window.getStatistics().batchCount; };
    double byHand = 0;
    for (auto _ : state) {
        state.SetIterationTime(timeOfFrame(framesInTurn, [&view] { view.manager.renderFrame(true); }) / 1000);
        const size_t numOurBatches = numBatches();
        const SceneByHand scene(view.ogre.scene, *view.manager.getShadowTargetListener());
        byHand += timeOfFrame(framesInTurn, [] { Ogre::Root::getSingleton().renderOneFrame(); });
        if (numBatches() != numOurBatches) state.SkipWithError("the two scenes differ");
    }
    state.counters["beside"] = {byHand, benchmark::Counter::kAvgIterations};
}
BENCHMARK_CAPTURE(frame, moving, MOVE_STATE, 5)
    ->Iterations(20)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frame, still, STILL_STATE, 1)
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

/// Of a frame at rest, this is the part that no graphics card makes faster.
void showHiddenWallsToLights(benchmark::State& state) {
    const View view(MOVE_STATE);
    for (auto _ : state) {
        view.manager.getShadowTargetListener()->shadowTextureCasterPreViewProj(nullptr, nullptr, 0);
        view.manager.getShadowTargetListener()->shadowTexturesUpdated(0);
    }
}
BENCHMARK(showHiddenWallsToLights)->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace

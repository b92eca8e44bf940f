// What the shadows of the sun and of lamps cost in each frame.

#include "base/scene/Light.h"
#include "model/Breakthrough.h"
#include "model/Door.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "tests/support/OgreScene.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/DirectionalShadowCameraSetup.h"
#include "wrapper/shadows/ShadowTargetListener.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;

namespace {

SmartPtr<MODEL::Plane> plane(MODEL::E_PlaneType type, const BASE::Vector3& max, const BASE::Vector3& normal) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    geometry->getVertexDataRef() << BASE::Vertex({0, 0, 0}, normal) << BASE::Vertex(max, normal);
    const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(nullptr, type);
    plane->setGeometry(geometry);
    return plane;
}

/// Where the sun's shadow is seen from, by the number of doors and windows.
void sunShadowCamera(benchmark::State& state) {
    const TESTS::OgreScene ogre;
    std::vector<SmartPtr<MODEL::Room>> rooms;
    for (int64_t i = 0; i < state.range(0); ++i) {
        if (i % 10 == 0) rooms.push_back(new MODEL::Room);
        const SmartPtr<MODEL::Wall> wall = new MODEL::Wall;
        const SmartPtr<MODEL::Door> door = new MODEL::Door(wall);
        const SmartPtr<MODEL::Breakthrough> opening = new MODEL::Breakthrough(
            door.get(), plane(MODEL::E_PLANE_INNERWALL, {100, 200, 0}, {0, 0, 1}), nullptr);
        for (int side = 0; side < 4; ++side)
            opening->addFillPlane(plane(MODEL::E_PLANE_INNERSIDEEXT, {100, 200, 10}, {1, 0, 0}));
        door->addBreakthrough(opening);
        wall->addBreakthroughObject(door);
        rooms.back()->addWall(wall);
    }
    const SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    ground->addPlane(plane(MODEL::E_PLANE_GROUND, {500, 0, 500}, {0, 1, 0}));

    Ogre::Light& sun = *ogre.scene.createLight();
    sun.setType(Ogre::Light::LT_DIRECTIONAL);
    Ogre::SceneNode& node = *ogre.scene.getRootSceneNode()->createChildSceneNode();
    node.attachObject(&sun);
    node.setDirection(0, -1, 1, Ogre::Node::TS_WORLD);
    node._update(true, false);
    Ogre::Camera& camera = *ogre.scene.createCamera("shadows");
    ogre.scene.getRootSceneNode()->createChildSceneNode()->attachObject(&camera);
    const WRAPPER::DirectionalShadowCameraSetup setup;
    for (auto _ : state)
        setup.getShadowCamera(&ogre.scene, &ogre.camera, nullptr, &sun, &camera, 0);
    ogre.scene.destroyCamera(&camera);
    ogre.scene.destroyLight(&sun);
}
BENCHMARK(sunShadowCamera)->Arg(500)->Arg(1000)->Arg(2000)->Unit(benchmark::kMicrosecond);

/// Of 5000 walls, by the per cent that are hidden. None of them is in the scene.
void hiddenWalls(benchmark::State& state) {
    const TESTS::OgreScene ogre;
    WRAPPER::SceneRenderingManager::getInstance();
    WRAPPER::ShadowTargetListener listener;
    for (int i = 0; i < 5000; ++i) {
        const SmartPtr<MODEL::Plane> wall = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL);
        wall->setVisibility(i % 100 >= state.range(0));
        listener.addPlane(wall);
    }
    for (auto _ : state) {
        listener.shadowTextureCasterPreViewProj(nullptr, nullptr, 0);
        listener.shadowTexturesUpdated(1);
    }
}
BENCHMARK(hiddenWalls)->Arg(0)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

/// A frame of 100 boxes, by the number of lamps. A lamp takes 24 MiB for its shadows.
void frameWithLamps(benchmark::State& state) {
    const TESTS::OgreScene ogre;
    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
    manager.initialize();
    manager.setSceneState(STILL_STATE);
    ogre.window.getViewport(0)->setShadowsEnabled(true);
    Ogre::SceneNode& top = *ogre.scene.getRootSceneNode()->createChildSceneNode();
    for (int i = 0; i < 100; ++i)
        top.createChildSceneNode(Ogre::Vector3(float(i % 10 - 5) * 150, float(i / 10 - 5) * 150, -1500))
            ->attachObject(ogre.scene.createEntity(Ogre::SceneManager::PT_CUBE));
    std::vector<SmartPtr<BASE::Light>> lamps;
    for (int64_t i = 0; i < state.range(0); ++i) {
        lamps.push_back(new BASE::Light);
        Ogre::Light* const light =
            ogre.scene.createLight(WRAPPER::sceneLightName(lamps.back()->getObjectId()));
        top.createChildSceneNode(Ogre::Vector3(float(i) * 50, 0, -1000))->attachObject(light);
        manager.addLight(light);
    }
    for (auto _ : state)
        manager.renderFrame(true);
    manager.removeAllLight();
    manager.prepareShadows();
    top.removeAndDestroyAllChildren();
    ogre.scene.destroyAllLights();
}
BENCHMARK(frameWithLamps)->Arg(0)->Arg(1)->Arg(8)->Arg(32)->Unit(benchmark::kMillisecond);

} // namespace

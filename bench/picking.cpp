// What it costs to find the object under a pixel in a large room full of furniture, beside the bare query of
// OGRE, which only knows the boxes around the objects. Each piece of furniture has 5000 triangles.

#include "base/scene/Geometry.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "tests/support/OgreScene.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

using namespace Brenlix;

namespace {

constexpr unsigned int NUM_PICKS = 1000;
constexpr float SIZE = 2000; ///< of the room, in both directions

/// A ball with as many columns as rows.
SmartPtr<BASE::Geometry> ball(const SmartPtr<BASE::Material>& material) {
    constexpr unsigned int NUM_ROWS = 50;
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    std::vector<BASE::Vertex> vertices;
    std::vector<BASE::Triangle> triangles;
    for (unsigned int i = 0; i < NUM_ROWS * (NUM_ROWS + 1); ++i) {
        const double height = M_PI * (i / NUM_ROWS) / NUM_ROWS, turn = 2 * M_PI * (i % NUM_ROWS) / NUM_ROWS;
        const BASE::Vector3 normal{float(std::sin(height) * std::cos(turn)), float(std::cos(height)),
                                   float(std::sin(height) * std::sin(turn))};
        vertices.emplace_back(normal * 40.0f, normal);
        if (i < NUM_ROWS) continue;
        const unsigned int next = i % NUM_ROWS + 1 == NUM_ROWS ? i + 1 - NUM_ROWS : i + 1;
        triangles.emplace_back(i, i - NUM_ROWS, next - NUM_ROWS);
        triangles.emplace_back(i, next - NUM_ROWS, next);
    }
    geometry->getVertexDataRef().setVertices(vertices);
    geometry->getTriangleDataRef().setTriangles(triangles);
    geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
    return geometry;
}

SmartPtr<BASE::Geometry> floorOf(const SmartPtr<BASE::Material>& material) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    for (const auto& [x, z] : {std::pair{0.0f, 0.0f}, {0.0f, SIZE}, {SIZE, SIZE}, {SIZE, 0.0f}})
        geometry->getVertexDataRef() << BASE::Vertex({x, 0, z}, {0, 1, 0});
    geometry->getTriangleDataRef() << BASE::Triangle(0, 1, 2) << BASE::Triangle(0, 2, 3);
    geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
    return geometry;
}

/// The room, seen from a corner below its ceiling.
struct Room {
    explicit Room(int64_t numObjects) {
        WRAPPER::SceneRenderingManager::getInstance();
        WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
        const SmartPtr<BASE::Material> material = new BASE::Material;
        floor->setGeometry(floorOf(material));
        const SmartPtr<MODEL::Plane> building = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
        root = ogre.scene.getRootSceneNode()->createChildSceneNode(building->getObjectId());
        std::uniform_real_distribution<double> place(0, SIZE);
        for (int64_t i = 0; i < numObjects; ++i) {
            const SmartPtr<MODEL::Object> object = new MODEL::Object(floor);
            object->setGeometry(ball(material));
            object->setTranslation({place(random), 40, place(random)});
            floor->addObject(object);
        }
        mapping.mapAndAddPlane(floor, building);
        ogre.cameraNode.setPosition(0, 400, 0);
        ogre.cameraNode.lookAt({SIZE / 2, 0, SIZE / 2}, Ogre::Node::TS_WORLD);
        ogre.picture();
        for (auto& [x, y] : pixels)
            x = random() % 320, y = random() % 240;
    }
    ~Room() {
        WRAPPER::ForwardMapping::getInstance()->removePlane(floor);
        ogre.scene.destroySceneNode(root);
    }

    std::mt19937 random{42};
    TESTS::OgreScene ogre;
    const SmartPtr<MODEL::Plane> floor = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    Ogre::SceneNode* root;
    std::vector<std::pair<unsigned int, unsigned int>> pixels{NUM_PICKS};
};

void query(benchmark::State& state) {
    Room room(state.range(0));
    while (state.KeepRunningBatch(NUM_PICKS))
        for (const auto& [x, y] : room.pixels) {
            Ogre::RaySceneQuery* const bare = room.ogre.scene.createRayQuery(
                room.ogre.camera.getCameraToViewportRay(x / 320.0f, y / 240.0f));
            bare->setSortByDistance(true);
            benchmark::DoNotOptimize(bare->execute());
            room.ogre.scene.destroyQuery(bare);
        }
}

void pick(benchmark::State& state, bool exact) {
    const Room room(state.range(0));
    WRAPPER::BackwardMapping& mapping = *WRAPPER::BackwardMapping::getInstance();
    for (const auto& [x, y] : room.pixels) // see `firstPick`
        mapping.performRayCastFromScreen(x, y, {}, exact, nullptr);
    double numHits = 0;
    while (state.KeepRunningBatch(NUM_PICKS))
        for (const auto& [x, y] : room.pixels)
            numHits += mapping.performRayCastFromScreen(x, y, {}, exact, nullptr).hit;
    state.counters["hits"] = {numHits, benchmark::Counter::kAvgIterations};
}

/// The first exact one on a piece of furniture fetches its triangles and sorts them.
void firstPick(benchmark::State& state) {
    const Room room(1);
    const BASE::Vector3 above =
        room.floor->getObjects().front()->getTranslation().toVector3() + BASE::Vector3(1, 100, 2);
    for (auto _ : state)
        WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(above, {0, -1, 0}, true, {}, true,
                                                                         nullptr);
}

/// As while one piece is dragged: it has moved before each pick.
void pickWhileMoving(benchmark::State& state) {
    const Room room(state.range(0));
    Ogre::SceneNode& moved = *room.ogre.scene.getSceneNode(room.floor->getObjects().front()->getObjectId());
    while (state.KeepRunningBatch(NUM_PICKS))
        for (const auto& [x, y] : room.pixels) {
            moved.setPosition(float(x), 40, float(y));
            WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(x, y, {}, false, nullptr);
        }
}

BENCHMARK(firstPick)->Iterations(1)->Unit(benchmark::kMicrosecond);
BENCHMARK(pickWhileMoving)->Arg(50)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK(query)->Arg(50)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(pick, fast, false)->Arg(50)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(pick, exact, true)->Arg(50)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace

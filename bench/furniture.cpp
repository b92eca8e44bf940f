// What it costs to register furniture in a hall of 20 x 20 m, and to move one piece of it against floor and
// walls. The bare loop tests the eight corners of a box against the triangles of the same floor.

#include "model/Ground.h"
#include "model/Object.h"
#include "tests/support/ReferenceRoom.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/TriangleCoordinates.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;
using namespace Brenlix::BASE;
using TOOLBOX::CollisionHandler;

namespace {

const Vector3 SIZE(100, 80, 60);

struct Hall : TESTS::ReferenceRoom {
    explicit Hall(benchmark::State& state) : ReferenceRoom({{0, 0}, {2000, 0}, {2000, 2000}, {0, 2000}}) {
        const SmartPtr<Geometry> box = new Geometry;
        box->getVertexDataRef() << Vertex(SIZE * -0.5f) << Vertex(SIZE * 0.5f);
        for (int i = 0; i < state.range(0); ++i) {
            const SmartPtr<MODEL::Object> object = new MODEL::Object(ground.get());
            object->setGeometry(box->createCopy());
            object->setTranslation(Translation(100 + 18 * (i % 100), 40, 100 + 18 * (i / 100 % 100)));
            ground->addObject(object);
        }
    }

    SmartPtr<MODEL::Plane> ground = room->getGround()->getPlanes().front();
};

void registerFurniture(benchmark::State& state) {
    Hall hall(state);
    for (auto _ : state) {
        CollisionHandler handler;
        benchmark::DoNotOptimize(handler.addFloorplan(hall.floorplan));
    }
}

/// Each time another object, into a wall and 2 cm into the floor, and back.
void moveFurniture(benchmark::State& state) {
    Hall hall(state);
    CollisionHandler handler;
    handler.addFloorplan(hall.floorplan);
    const auto& objects = hall.ground->getObjects();
    size_t next = 0;
    for (auto _ : state) {
        const SmartPtr<MODEL::Object>& object = objects[next++ % objects.size()];
        const Translation place = object->getTranslation();
        for (const Translation& target : {Translation(40, 38, place.zTrans()), place}) {
            object->setTranslation(target);
            Vector3 correction;
            handler.updateObject(object);
            benchmark::DoNotOptimize(handler.collidesObjectPlanes(object, correction));
        }
        handler.getCollidingObjectIds();
        handler.getCollidingPlaneIds();
        handler.getUnCollidingObjectIds();
        handler.getUnCollidingPlaneIds();
    }
}

void bareLoop(benchmark::State& state) {
    Hall hall(state);
    std::vector<TOOLBOX::TriangleCorners> triangles;
    const SmartPtr<Geometry> floor = hall.ground->getGeometry();
    for (const Triangle& triangle : floor->getTriangleDataRef().getTriangles())
        triangles.push_back(TOOLBOX::cornersOf(floor->getVertexDataRef(), triangle));
    for (auto _ : state) {
        for (int corner = 0; corner < 8; ++corner) {
            const Vector3 point(corner & 1 ? 50 : -50, 0, corner & 2 ? 30 : -30);
            for (const TOOLBOX::TriangleCorners& triangle : triangles) {
                const TOOLBOX::TriangleCoordinates place(triangle, point);
                benchmark::DoNotOptimize(place.toThird >= 0 && place.toSecond >= 0 &&
                                         place.toThird + place.toSecond < 1);
            }
        }
    }
}

BENCHMARK(registerFurniture)->Unit(benchmark::kMillisecond)->Arg(100)->Arg(1000)->Arg(5000);
BENCHMARK(moveFurniture)->Unit(benchmark::kMicrosecond)->Arg(10)->Arg(1000)->Arg(5000);
BENCHMARK(bareLoop)->Unit(benchmark::kMicrosecond)->Arg(0);

} // namespace

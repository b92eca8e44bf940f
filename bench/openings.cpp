// Cutting one more window into a wall 40 m long that has a number of them already.

#include "model/Room.h"
#include "model/Window.h"
#include "tests/support/ReferenceRoom.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/BuildBreakthroughHelper.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;

namespace {

void cutLastWindow(benchmark::State& state) {
    const TESTS::ReferenceRoom room({{0, 0}, {4000, 0}, {4000, 300}, {0, 300}});
    const SmartPtr<MODEL::Wall> wall = room.wall(0);
    const SmartPtr<MODEL::Ground> ground = room.room->getGround();
    auto* const registry = TOOLBOX::BreakthroughCollisionHandler::getInstance();
    registry->clear();

    SmartPtr<MODEL::Window> window;
    const auto cut = [&] {
        TOOLBOX::BuildBreakthroughHelper helper(window);
        if (!helper.validate(ground) || !helper.calculate() || !helper.processMaterials())
            state.SkipWithError("no opening");
        return helper.getBreakthrough();
    };
    for (int i = 1; i <= state.range(0); ++i) {
        if (window) window->addBreakthrough(cut());
        window = new MODEL::Window(wall);
        window->setGeometry(new BASE::Geometry);
        window->getGeometry()->getVertexDataRef()
            << BASE::Vertex({-30, -50, -5}) << BASE::Vertex({30, 50, 5}) << BASE::DataArrayRef::end;
        window->setTranslation({i * 95.0, 120, 0});
        wall->addBreakthroughObject(window);
    }
    for (auto _ : state)
        registry->removeBreakthrough(cut(), ground);
}
BENCHMARK(cutLastWindow)->Arg(5)->Arg(10)->Arg(20)->Arg(40)->Unit(benchmark::kMillisecond);

} // namespace

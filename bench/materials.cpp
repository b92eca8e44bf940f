// What the materials of surfaces cost: a new one, which has to stay the same however many there are, one that
// another surface wears already, and a change.

#include "base/materials/Material.h"
#include "tests/support/OgreScene.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <benchmark/benchmark.h>
#include <chrono>

using namespace Brenlix;
using WRAPPER::MaterialGenerator;

namespace {

/// Beside `number` materials that are there already.
struct Materials {
    explicit Materials(int64_t number) {
        WRAPPER::SceneRenderingManager::getInstance()->initialize();
        for (int64_t i = 0; i < number; ++i) {
            sources.push_back(new BASE::Material);
            worn.push_back(MaterialGenerator(sources.back(), false).createMaterial(false));
        }
    }
    ~Materials() {
        for (const Ogre::MaterialPtr& material : worn)
            Ogre::MaterialManager::getSingleton().remove(material);
    }

    TESTS::OgreScene ogre;
    std::vector<SmartPtr<BASE::Material>> sources;
    std::vector<Ogre::MaterialPtr> worn;
};

void create(benchmark::State& state) {
    const Materials first(1); // starts the renderer and loads the programs
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        const Materials materials(state.range(0));
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(time.count() / double(state.range(0)));
    }
}

void share(benchmark::State& state) {
    const Materials materials(state.range(0));
    for (auto _ : state)
        if (MaterialGenerator(materials.sources.front(), false).createMaterial(false) !=
            materials.worn.front())
            state.SkipWithError("not shared");
}

void change(benchmark::State& state) {
    const Materials materials(state.range(0));
    for (auto _ : state)
        MaterialGenerator(materials.sources.front(), false).updateMaterial();
}

BENCHMARK(create)->Arg(200)->Arg(2000)->Arg(8000)->Iterations(3)->UseManualTime()->Unit(
    benchmark::kMicrosecond);
BENCHMARK(share)->Arg(200)->Arg(2000)->Arg(8000)->Unit(benchmark::kMicrosecond);
BENCHMARK(change)->Arg(200)->Arg(2000)->Arg(8000)->Unit(benchmark::kMicrosecond);

} // namespace

// What it costs to load the objects of a project, to draw many of them as boxes and in full again, and to
// make the map of a 360-degree view.

#include "workbench/project/Project.h"
#include "globals/settings/ConfigManager.h"
#include "tests/conversion/Files3ds.h"
#include "tests/support/Workbench.h"
#include "workbench/projectfile/ModelLoadData.h"
#include "workbench/projectfile/ObjectLoader.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/showroom/JsonIdMapGenerator.h"
#include "workbench/showroom/SceneImageGenerator.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <QDir>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using ObjectPtr = SmartPtr<MODEL::Object>;

namespace {

constexpr int NUM_MODELS = 10;

/// A wavy sheet of 50,000 triangles.
std::string writeModel(int number) {
    constexpr quint16 COLUMNS = 201, ROWS = 126;
    TESTS::FILES_3DS::Mesh mesh{"sheet", {}, {}};
    for (quint16 i = 0; i < COLUMNS * ROWS; ++i) {
        mesh.points.emplace_back(float(i % COLUMNS), float(i / COLUMNS), float(std::sin(i * 0.1 + number)));
        if (i < COLUMNS || i % COLUMNS == 0) continue;
        const quint16 left = i - 1, below = i - COLUMNS, across = below - 1;
        mesh.faces.push_back({{i, left, across}, 1});
        mesh.faces.push_back({{i, across, below}, 1});
    }
    const QString name = QDir::current().filePath(QString("model%1.3ds").arg(number));
    ConfigManager::writeDataToFile(name, TESTS::FILES_3DS::file(mesh.bytes()), false);
    return name.toStdString();
}

/// So many objects of ten models.
void loadObjects(benchmark::State& state) {
    const TESTS::Workbench workbench;
    std::vector<std::string> files;
    for (int i = 0; i < NUM_MODELS; ++i)
        files.push_back(writeModel(i));

    std::vector<ModelLoadData> entries;
    std::vector<ModelLoadData*> list;
    for (auto _ : state) {
        state.PauseTiming();
        entries.clear();
        list.clear();
        for (int64_t i = 0; i < state.range(0); ++i) {
            entries.emplace_back(new MODEL::Object, nullptr);
            entries.back().getObject()->setFilename(files[i % NUM_MODELS]);
        }
        for (ModelLoadData& entry : entries)
            list.push_back(&entry);
        state.ResumeTiming();
        if (!ObjectLoader().loadObjects(list)) state.SkipWithError("The models can't be read.");
    }
}
BENCHMARK(loadObjects)->Arg(10)->Arg(500)->Arg(1000)->UseRealTime()->Unit(benchmark::kMillisecond);

/// A room with 2,000 boxes that may all be coarsened.
struct Crowd : TESTS::Workbench {
    Crowd() {
        buildRoom();
        for (int i = 0; i < 2000; ++i) {
            const ObjectPtr object = objects.emplace_back(box({5, 5, 5}, new MODEL::Object(floor())));
            object->setLodGeometry(LOD_MIN_CUBE, object->getGeometry()->createCopy());
            object->setLod(FULL);
            object->setTranslation({6.0 * (i % 50), 2.5, 6.0 * (i / 50)});
            floor()->addObject(object);
            registry.setObjectPriority(object, ModelRegistry::LOWEST_PRIORITY, ModelRegistry::LOWEST_PRIORITY,
                                       FULL);
        }
        WRAPPER::UpdateMapping::getInstance()->updatePlane(floor(), true);
    }

    ModelRegistry& registry = *workSpace.getModelRegistry();
    std::vector<ObjectPtr> objects;
};

void switchDetail(benchmark::State& state) {
    const Crowd crowd;
    for (auto _ : state) {
        crowd.registry.restoreAllObjectPriorities(0, FULL);
        crowd.registry.forceAllObjectsPriority(0);
    }
}
BENCHMARK(switchDetail)->Unit(benchmark::kMillisecond);

void switchDetailByUpdatingObjects(benchmark::State& state) {
    const Crowd crowd;
    for (auto _ : state)
        for (const E_Lod level : {LOD_MIN_CUBE, FULL})
            for (const ObjectPtr& object : crowd.objects) {
                object->setLod(level);
                WRAPPER::UpdateMapping::getInstance()->updateObject(object, false);
            }
}
BENCHMARK(switchDetailByUpdatingObjects)->Unit(benchmark::kMillisecond);

/// Twelve articles of the catalog around the middle of a room.
struct Showroom : TESTS::Workbench {
    Showroom() {
        buildRoom();
        for (unsigned int i = 0; i < 12; ++i)
            putOnFloor(catalogObject(1001 + i % 6),
                       {100.0f * float(i % 4) - 150, 100.0f * float(i / 4) - 100});
    }

    QVector<QImage> renderIndexImages() const {
        return SceneImageGenerator(&project()).getCameraCubeMapImagesFromRoomCenter(512, E_OI_ID, {});
    }
};

void renderIndexImages(benchmark::State& state) {
    const Showroom showroom;
    showroom.renderIndexImages(); // the first time compiles shaders
    for (auto _ : state)
        benchmark::DoNotOptimize(showroom.renderIndexImages());
}
BENCHMARK(renderIndexImages)->UseRealTime()->Unit(benchmark::kMillisecond);

void makeObjectMap(benchmark::State& state) {
    const Showroom showroom;
    const QVector<QImage> images = showroom.renderIndexImages();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            JsonIdMapGenerator(&showroom.workSpace, {}, images, false).getBaseObjectIDMap());
}
BENCHMARK(makeObjectMap)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace

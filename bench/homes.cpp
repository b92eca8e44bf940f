// What it costs to open, autosave and close a home with hundreds of things in it, in the whole program.

#include "app/project/WorkSpaceManager.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Room.h"
#include "rozozodozeri/ModelHandler.h"
#include "tests/app/Program.h"
#include "tests/support/Workbench.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/projectfile/ModelLoadData.h"
#include "workbench/projectfile/ObjectLoader.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QDomDocument>
#include <QElapsedTimer>
#include <QTest>
#include <benchmark/benchmark.h>

#include <fstream>
#include <unistd.h>

using namespace Brenlix;
using WORKBENCH::WorkSpace;

namespace {

constexpr int ARTICLES[] = {1002, 1003, 1004, 1005, 1006, 1008, 1010, 1011, 1018, 1019};

/// In milliseconds, by the clock on the wall: models are read and frames drawn on several threads.
template<typename Action>
double timeOf(Action action) {
    QElapsedTimer time;
    time.start();
    action();
    return double(time.nsecsElapsed()) / 1e6;
}

/// A process has only one program, which ends with the application.
class Homes : public TESTS::Program {
public:
    static Homes& get() {
        static Homes* homes = nullptr;
        if (!homes) {
            homes = new Homes;
            qAddPostRoutine([] { delete homes; });
        }
        return *homes;
    }

    void open(int numObjects) {
        if (!project().loadModel(m_documents.at(numObjects), false, 0, false).first ||
            !workSpace().setWorkingMode(WorkSpace::E_WM_OBJECTS))
            throw std::runtime_error("The home can't be opened.");
    }
    void close() { projects().startEmptyProject(); }

    static void drawFrame() { WRAPPER::SceneRenderingManager::getInstance()->renderFrame(true); }

    void parse(int numObjects) const { QDomDocument().setContent(m_documents.at(numObjects), true); }

    static void readEachModelOnce() {
        std::vector<WORKBENCH::ModelLoadData> models;
        std::vector<WORKBENCH::ModelLoadData*> list;
        for (const int article : ARTICLES) {
            auto* const metaData = ROZOZODOZERI::ModelHandler().getModelMetaData(QString::number(article));
            models.emplace_back(new MODEL::Object, metaData);
            models.back().getObject()->setFilename(metaData->getLocalPath().toStdString());
        }
        for (auto& model : models)
            list.push_back(&model);
        WORKBENCH::ObjectLoader().loadObjects(list);
    }

private:
    Homes() {
        buildRoom();
        for (const int numObjects : {50, 500, 1000}) {
            furnish(numObjects);
            m_documents[numObjects] = project().createModelData("Haus", 0, true).projectXml;
        }
        close();
    }

    void furnish(int numObjects) {
        const SmartPtr<MODEL::Plane> floor =
            project().getFloorplan(0)->getRooms()[0]->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND)[0];
        const BASE::Vector3 min = floor->getGeometry()->getMin(), size = floor->getGeometry()->getMax() - min;
        for (size_t i = floor->getObjects().size(); i < size_t(numObjects); ++i) {
            const auto object = TESTS::Workbench::catalogObject(ARTICLES[i % std::size(ARTICLES)]);
            object->setParent(floor.get());
            object->setRotation(WORKBENCH::ManipulationHelper::getOriginalRotation(object->getObjectId()));
            object->setTranslation(
                {min.x() + size.x() * float(i % 32) / 32, 40, min.z() + size.z() * float(i / 32) / 32});
            COMMANDS::LoadObjectCmd(object, floor).redo();
        }
    }

    std::map<int, QByteArray> m_documents;
};

void open(benchmark::State& state) {
    Homes& homes = Homes::get();
    const int numObjects = int(state.range(0));
    double beside = 0;
    for (auto _ : state) {
        homes.close();
        beside += timeOf([&] {
            homes.parse(numObjects);
            Homes::readEachModelOnce();
        });
        state.SetIterationTime(timeOf([&] {
                                   homes.open(numObjects);
                                   Homes::drawFrame();
                               }) /
                               1000);
        beside += timeOf(Homes::drawFrame);
    }
    state.counters["beside"] = {beside, benchmark::Counter::kAvgIterations};
}
BENCHMARK(open)->Arg(500)->Arg(1000)->Iterations(2)->UseManualTime()->Unit(benchmark::kMillisecond);

void autosave(benchmark::State& state) {
    Homes& homes = Homes::get();
    homes.close();
    homes.open(500);
    double beside = 0;
    for (auto _ : state) {
        Homes::project().setDirty(true);
        state.SetIterationTime(timeOf([&] { homes.projects().autosave(); }) / 1000);
        if (Homes::project().isDirty(true)) state.SkipWithError("nothing was written");
        homes.projects().finishAutosave();
        beside += timeOf(Homes::drawFrame);
    }
    state.counters["beside"] = {beside, benchmark::Counter::kAvgIterations};
}
BENCHMARK(autosave)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

/// Of resident memory; in the place of milliseconds, which the table of goals compares.
double megabytes() {
    long size = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> size >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// The memory after opening and closing a home 50 times, beside that after 5 times.
void memoryAfterReopening(benchmark::State& state) {
    Homes& homes = Homes::get();
    const auto reopen = [&homes](int times) {
        for (int i = 0; i < times; ++i) {
            homes.open(50);
            Homes::drawFrame();
            homes.close();
            QTest::qWait(1); // what Qt deletes later goes once events run
        }
        return megabytes();
    };
    homes.close();
    double beside = 0;
    for (auto _ : state) {
        beside += reopen(5);
        state.SetIterationTime(reopen(45) / 1000);
    }
    state.counters["beside"] = {beside, benchmark::Counter::kAvgIterations};
}
BENCHMARK(memoryAfterReopening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace

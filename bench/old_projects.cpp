// Reading and converting the projects of old versions, beside Qt's bare parser and the toolbox.

#include "tests/support/TodaysRoom.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"
#include "workbench/projectfile/converters/ModelConverter_1_3_1_To_1_4.h"
#include "workbench/projectfile/converters/ModelConverter_1_3_To_1_3_1.h"
#include "workbench/projectfile/converters/ModelConverter_1_4_To_1_4_3.h"
#include "workbench/projectfile/legacy/ModelReaderTo1_2.h"

#include <QDomDocument>
#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using TESTS::OldHome;

namespace {

/// Joins freed memory at once. Otherwise each read gets the scattered pieces of the document before it, which
/// costs it more than the reading.
const bool joinsMemory = mallopt(M_MXFAST, 0);

constexpr const char* VERSION = "1.1.0.0";

/// Without a server: its materials are written out.
QByteArray toProject(const OldHome& home) {
    const QByteArray project = home.toProject(VERSION);
    return project.left(project.indexOf("<Environment>")).replace(" from-file=\"true\"", "") + "</Project>";
}

/// A zigzag corridor, so that its floor grows with the walls; each has a door. No two are of one size, for
/// the mesher remembers what it has made.
OldHome corridor(int64_t numWalls) {
    static float stretch = 0;
    stretch += 0.05f;
    OldHome home;
    for (int i = 0; i < numWalls / 2; ++i)
        home.walls.push_back({{float(i) * (200 + stretch), float(i % 2 * 100)}});
    for (size_t i = home.walls.size(); i-- > 0;)
        home.walls.push_back({home.walls[i].start + QVector2D(0, 400 + stretch)});
    for (size_t i = 0; i < home.walls.size(); ++i)
        home.openings.push_back({{"Tür" + QByteArray::number(int(i)), {90, 200, 10}}, i, 110});
    return home;
}

const QByteArray& projectWithManyVertices() {
    static const QByteArray project = [] {
        constexpr int VERTICES = 40000, OF_ONE_BOX = 24, BOXES = 10;
        OldHome home{{{{0, 0}}, {{400, 0}}, {{400, 300}}, {{0, 300}}}, {}, {}};
        for (int i = 0; i < BOXES; ++i)
            home.things.push_back({{"Kiste" + QByteArray::number(i), {10, 10, 10}}, OldHome::FLOOR, 0, {}});
        QByteArray text = toProject(home);
        for (const QByteArray tag : {"Vertices", "Faces"}) {
            const int start = text.indexOf('<' + tag + '>', text.indexOf("Kiste0")) + tag.size() + 2;
            const QByteArray one = text.mid(start, text.indexOf("</" + tag, start) - start);
            text.replace(one, one.repeated(VERTICES / OF_ONE_BOX / BOXES));
        }
        return text;
    }();
    return project;
}

/// A floor plan for one round.
struct Plan {
    ~Plan() { floorplan->clear(); }

    bool read(const QByteArray& project) {
        ModelReaderBase header(project, true);
        return header.read(false, floorplan, nullptr) &&
               ModelReaderTo1_2(header).read(false, floorplan, nullptr);
    }
    bool convert() {
        return ModelConverter_1_1_To_1_3().execute(VERSION, VERSION, floorplan) &&
               ModelConverter_1_3_To_1_3_1().execute("1.3.0", VERSION, floorplan) &&
               ModelConverter_1_3_1_To_1_4().execute("1.3.1", VERSION, floorplan) &&
               ModelConverter_1_4_To_1_4_3().execute("1.4.0", VERSION, floorplan);
    }

    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
};

void readVertices(benchmark::State& state) {
    const QByteArray& project = projectWithManyVertices();
    Plan().read(project); // the first read of a process also starts its services
    for (auto _ : state)
        if (!Plan().read(project)) state.SkipWithError("not read");
    state.SetBytesProcessed(state.iterations() * project.size());
}

void bareParser(benchmark::State& state) {
    const QByteArray& project = projectWithManyVertices();
    for (auto _ : state)
        benchmark::DoNotOptimize(QDomDocument().setContent(project, true));
}

void load(benchmark::State& state, bool readingCounts) {
    for (auto _ : state) {
        state.PauseTiming();
        const QByteArray project = toProject(corridor(state.range(0)));
        Plan plan;
        if (readingCounts) state.ResumeTiming();
        const bool wasRead = plan.read(project);
        if (!readingCounts) state.ResumeTiming();
        if (!wasRead || !plan.convert()) state.SkipWithError("not converted");
    }
}

void readAndConvert(benchmark::State& state) {
    load(state, true);
}

void convertOnly(benchmark::State& state) {
    load(state, false);
}

void buildWithToolbox(benchmark::State& state) {
    for (auto _ : state)
        TESTS::TodaysRoom{corridor(state.range(0))};
}

} // namespace

BENCHMARK(readVertices)->Unit(benchmark::kMillisecond);
BENCHMARK(bareParser)->Unit(benchmark::kMillisecond);
BENCHMARK(readAndConvert)->Arg(20)->Arg(40)->Unit(benchmark::kMillisecond);
BENCHMARK(convertOnly)->Arg(20)->Unit(benchmark::kMillisecond);
BENCHMARK(buildWithToolbox)->Arg(20)->Unit(benchmark::kMillisecond);

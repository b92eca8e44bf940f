// Reading and writing projects, beside Qt's bare parser.

#include "tests/support/ReferenceRoom.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/DocumentWriter.h"
#include "workbench/projectfile/ModelReaderCur.h"

#include <QDomDocument>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;

namespace {

QByteArray write(const SmartPtr<MODEL::Floorplan>& floorplan) {
    return DocumentWriter(floorplan).write({"Haus", "1", 1, {}}, nullptr);
}

/// A corridor with that many walls, so that its floor grows with them. Each face has a material of its own.
const QByteArray& documentWith(int64_t numWalls) {
    static std::map<int64_t, QByteArray> documents;
    QByteArray& document = documents[numWalls];
    if (!document.isEmpty()) return document;

    std::vector<BASE::Vector2> corners;
    for (int i = 0; i < numWalls / 2; ++i)
        corners.emplace_back(200 * i, i % 2 * 100);
    for (size_t i = corners.size(); i-- > 0;)
        corners.push_back(corners[i] + BASE::Vector2(0, 400));
    const TESTS::ReferenceRoom room(corners);
    for (const SmartPtr<MODEL::Wall>& wall : room.floorplan->getWalls())
        for (const SmartPtr<MODEL::Plane>& plane : wall->getPlanes())
            plane->getGeometry()->addMaterialLayer(new BASE::MaterialLayer(new BASE::Material, 0));
    return document = write(room.floorplan);
}

bool read(const QByteArray& document, const SmartPtr<MODEL::Floorplan>& floorplan) {
    ModelReaderBase header(document, true);
    return header.read(false, floorplan, nullptr) && ModelReaderCur(header).read(false, floorplan, nullptr);
}

void readPlan(benchmark::State& state) {
    const QByteArray& document = documentWith(state.range(0));
    for (auto _ : state) {
        const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
        if (!read(document, floorplan)) state.SkipWithError("not read");
        state.PauseTiming();
        floorplan->clear();
        state.ResumeTiming();
    }
    state.SetBytesProcessed(state.iterations() * document.size());
}

void bareParser(benchmark::State& state) {
    const QByteArray& document = documentWith(state.range(0));
    for (auto _ : state)
        benchmark::DoNotOptimize(QDomDocument().setContent(document, true));
}

void writePlan(benchmark::State& state) {
    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    if (!read(documentWith(state.range(0)), floorplan)) state.SkipWithError("not read");
    for (auto _ : state)
        benchmark::DoNotOptimize(write(floorplan));
    floorplan->clear();
}

} // namespace

BENCHMARK(readPlan)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);
BENCHMARK(bareParser)->Arg(200)->Unit(benchmark::kMillisecond);
BENCHMARK(writePlan)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);

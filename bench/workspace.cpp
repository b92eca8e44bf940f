// What the workspace adds to the work of its parts: turning one object in a full room, and building a room.

#include "model/Floor.h"
#include "model/Level.h"
#include "model/ModelParser.h"
#include "model/WallPoint.h"
#include "tests/support/Workbench.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/RoomBuilder.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "wrapper/mapping/ForwardMapping.h"

#include <QElapsedTimer>
#include <QtMath>
#include <benchmark/benchmark.h>

using namespace Brenlix;
using TESTS::Workbench;

namespace {

/// One step of the panel's dial, for an object that is selected.
void turnAmong(benchmark::State& state) {
    Workbench bench;
    bench.buildRoom({{-600, -600}, {600, -600}, {600, 600}, {-600, 600}});
    for (int i = 1; i < state.range(0); ++i)
        bench.putOnFloor(Workbench::box({10, 10, 10}), {float(i % 50) * 20 - 500, float(i / 50) * 20 - 500});
    const std::string id = bench.putOnFloor(Workbench::box({50, 90, 50}), {0, 500})->getObjectId();
    bench.workSpace.select(id);
    int step = 0;
    for (auto _ : state)
        if (!bench.workSpace.rotateObject(id, ++step % 360, 0, 0, true, false))
            state.SkipWithError("refused");
}
BENCHMARK(turnAmong)->Arg(100)->Arg(2000)->Iterations(2000)->Unit(benchmark::kMicrosecond);

Workbench::Corners roundRoom(int numCorners) {
    Workbench::Corners corners;
    for (int i = 0; i < numCorners; ++i) {
        const float angle = qDegreesToRadians(360.0f * float(i) / float(numCorners));
        corners.push_back(BASE::Vector2(std::cos(angle), std::sin(angle)) * 1000);
    }
    return corners;
}

/// A round room that is built over and over, each time from nothing but its walls. Times are milliseconds.
class Site {
public:
    explicit Site(int numWalls) {
        m_bench.buildRoom(roundRoom(numWalls));
        for (const SmartPtr<MODEL::WallPoint>& point : m_bench.floorplan()->getWallPoints())
            m_corners.push_back(point->getPos());
        MODEL::ModelParser found(m_bench.floorplan());
        for (const SmartPtr<MODEL::Plane>& plane : found.parse().getFoundPlanes())
            m_looks[plane->getPlaneType()] = {plane->getGeometry()->getMaterial(0), plane->getVisibility()};
    }

    double timeOfWorkSpace() {
        m_bench.workSpace.clear(false, 0);
        m_construct.setDirty(true);
        return timeOf([this] { m_bench.workSpace.buildRoom(); });
    }

    double timeOfBuilder() {
        layOutWalls();
        return timeOf([this] {
            WORKBENCH::RoomBuilder(half(), half(), m_construct.getBaseBoardHeight(),
                                   m_construct.getBaseBoardThickness())
                .buildRoom(m_bench.floorplan());
        });
    }

    double timeOfToolboxAndMapping() {
        layOutWalls();
        const SmartPtr<MODEL::Floorplan> floorplan = m_bench.floorplan();
        return timeOf([&] {
            buildSolids(*floorplan);
            MODEL::ModelParser found(floorplan);
            for (const SmartPtr<MODEL::Plane>& plane : found.parse().getFoundPlanes()) {
                const auto& [material, isShown] = m_looks.at(plane->getPlaneType());
                plane->setVisibility(isShown);
                plane->getGeometry()->addMaterialLayer(new BASE::MaterialLayer(material->createCopy(), 0));
                TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(plane->getGeometry(),
                                                                                         material);
            }
            TOOLBOX::CollisionHandler::getInstance()->addFloorplan(floorplan);
            WRAPPER::ForwardMapping::getInstance()->mapAndAddFloorplan(floorplan);
        });
    }

private:
    double half() const { return m_construct.getWallThickness() / 2; }

    double timeOf(const std::function<void()>& build) const {
        QElapsedTimer time;
        time.start();
        build();
        if (m_bench.project().getNumRooms() != 1) throw std::runtime_error("There is no room.");
        return double(time.nsecsElapsed()) / 1e6;
    }

    void layOutWalls() {
        m_bench.workSpace.clear(false, 0);
        m_space.getTopLevel()->setHeight(m_construct.getRoomHeight());
        const auto points = m_construct.getWallPoints();
        for (size_t i = 0; i < points.size(); ++i) {
            points[i]->setPos(m_corners[i]);
            m_bench.floorplan()->addWallPoint(points[i]);
            m_bench.floorplan()->addWall(new MODEL::Wall(points[i], points[(i + 1) % points.size()],
                                                         m_space.getBottomLevel(), m_space.getTopLevel(),
                                                         half(), half(), 0, 0));
        }
    }

    void buildSolids(MODEL::Floorplan& floorplan) {
        TOOLBOX::FloorHandler solids;
        const SmartPtr<MODEL::Floor> floor = solids.createFloor();
        floorplan.addFloor(floor);
        for (const SmartPtr<MODEL::Wall>& wall : floorplan.getWalls())
            solids.addWallToTempList(wall);
        for (const SmartPtr<MODEL::Wall>& wall : floorplan.getWalls()) {
            solids.createOccWall(floor, wall);
            solids.addWall(floor, wall);
        }
        floorplan.addRoom(
            solids.createRoomByGivenWalls(m_space.getBottomLevel(), m_space.getTopLevel(), 0, 0, 0, 0));
        for (const SmartPtr<MODEL::Wall>& wall : floorplan.getWalls())
            TOOLBOX::BreakthroughCollisionHandler::getInstance()->addEndStrip(
                TOOLBOX::EndstripHelper::getInstance()->createAndAddEndstrip(
                    wall, m_construct.getBaseBoardHeight(), m_construct.getBaseBoardThickness(), nullptr));
    }

    Workbench m_bench;
    WORKBENCH::ConstructionSpace& m_space = *WORKBENCH::ConstructionSpace::getInstance();
    FLOORCONSTRUCT::FloorConstruct& m_construct = m_bench.construct();
    Workbench::Corners m_corners;
    std::map<MODEL::E_PlaneType, std::pair<SmartPtr<BASE::Material>, bool>>
        m_looks; ///< and whether it is shown
};

using Way = double (Site::*)();

void build(benchmark::State& state, Way measured, Way beside) {
    Site site(80);
    double timeBeside = 0;
    for (auto _ : state) {
        state.SetIterationTime((site.*measured)() / 1000);
        timeBeside += (site.*beside)();
    }
    state.counters["beside"] = {timeBeside, benchmark::Counter::kAvgIterations};
}
BENCHMARK_CAPTURE(build, workspace, &Site::timeOfWorkSpace, &Site::timeOfBuilder)
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(build, builder, &Site::timeOfBuilder, &Site::timeOfToolboxAndMapping)
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

} // namespace

#include "workbench/RoomBuilder.h"

#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Ceiling.h"
#include "model/Floor.h"
#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/Room.h"
#include "model/WallPoint.h"
#include "model/planeKinds.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/progressSteps.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/mapping/ForwardMapping.h"

#include <Standard_Failure.hxx>

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

constexpr int MESSAGE_TIME_MS = 5000;

void assignRoom(const RoomStructure& structure, const SmartPtr<Room>& room) {
    for (const SmartPtr<Plane>& plane : structure.getPlanes())
        plane->setRoom(room);
}

void beginSceneStep() {
    StateHandler* progress = StateHandler::getInstance();
    if (ProgressStep* step = progress->getActiveStep()) {
        step->setProgressStepDescription({});
        step->setProgressStepText(RoomBuilder::tr("Abgeschlossen"));
        step->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    }
    progress->setProgressStepState(CREATE_SCENE_STEP, ProgressStep::E_PGS_ACTIVE);
}

} // namespace

RoomBuilder::RoomBuilder(double, double, double baseBoardHeight, double baseBoardThickness)
    : m_baseBoardHeight(baseBoardHeight), m_baseBoardThickness(baseBoardThickness) {}

RoomBuilder::~RoomBuilder() = default;

bool RoomBuilder::buildRoom(SmartPtr<Floorplan> floorplan) {
    m_floorplan = floorplan;
    const SmartPtr<WorkSpace> workSpace = WorkSpace::getActiveWorkspace();
    if (!workSpace) return false;
    WorkSpaceLock lock = WorkSpaceLock::take(*workSpace);
    if (!lock || !floorplan) return false;
    // Two walls enclose nothing either, but whoever tries that is told.
    if (!m_room && floorplan->getWalls().size() < 2) return false;

    lock.markDirty();
    removeFromCollision();
    if (!(m_room ? restoreRoom() : createRoom())) return false;
    addToCollision();
    lock.release();
    workSpace->getScene().states.forceViewportUpdate();
    return true;
}

bool RoomBuilder::createRoom() {
    cleanUpOcc();
    prepareLevels();
    m_room = buildSolids();
    if (!m_room) {
        StateHandler::getInstance()->newStatusMessage(
            tr("Es ist ein Fehler aufgetreten.::Passen Sie den Grundriss an. Vermeiden Sie spitze Winkel, "
               "die zu dicht an anderen Wänden liegen."),
            E_ST_ERROR, MESSAGE_TIME_MS);
        return false;
    }
    m_floorplan->addRoom(m_room);
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls())
        assignRoom(*wall, m_room);
    addBaseBoards();
    assignRoom(*m_room->getGround(), m_room);
    assignRoom(*m_room->getCeiling(), m_room);

    const Planes planes = getRoomPlanes(*m_floorplan);
    assignStdMaterialsToPlanes(planes);
    assignVisiblityToPlanes(planes);
    addToMeasurement(planes);

    beginSceneStep();
    const SmartPtr<WorkSpace> workSpace = WorkSpace::getActiveWorkspace();
    workSpace->getProject()->applyVisibilityBeforeMapping();
    WRAPPER::ForwardMapping::getInstance()->mapAndAddFloorplan(m_floorplan);
    ModelRegistry& registry = workSpace->getScene().registry;
    for (const SmartPtr<Plane>& plane : planes) {
        registry.registerPlane(plane);
        registry.registerPlaneMaterial(plane);
    }
    return true;
}

void RoomBuilder::prepareLevels() {
    ConstructionSpace* space = ConstructionSpace::getInstance();
    const SmartPtr<Level> bottom = space->getBottomLevel(), top = space->getTopLevel();
    space->placeLevels();
    if (m_floorplan->addLevel(bottom)) m_floorplan->setCurBaseLevel(bottom);
    m_floorplan->addLevel(top);
}

SmartPtr<Floor> RoomBuilder::prepareFloor() {
    ConstructionSpace* space = ConstructionSpace::getInstance();
    if (m_floorplan->getFloors().empty()) m_floorplan->addFloor(m_floorHandler.createFloor());
    const SmartPtr<Floor> floor = m_floorplan->getFloors().front();
    if (!floor->getBottomLevel()) floor->setBottomLevel(space->getBottomLevel());
    if (!floor->getTopLevel()) floor->setTopLevel(space->getTopLevel());
    return floor;
}

SmartPtr<Room> RoomBuilder::buildSolids() {
    const SmartPtr<Floor> floor = prepareFloor();
    const std::vector<SmartPtr<Wall>>& walls = m_floorplan->getWalls();
    m_wallPoints = m_floorplan->getWallPoints();
    for (const SmartPtr<WallPoint>& point : m_wallPoints)
        m_floorHandler.addWallPointToTempList(point);
    for (const SmartPtr<Wall>& wall : walls)
        m_floorHandler.addWallToTempList(wall);

    describeStep(tr("Berechne Geometrie."));
    try {
        for (size_t i = 0; i < walls.size(); ++i) {
            countStep(tr("Wand %1/%2"), i, walls.size());
            m_floorHandler.createOccWall(floor, walls[i]);
            m_floorHandler.addWall(floor, walls[i]);
        }
        ConstructionSpace* space = ConstructionSpace::getInstance();
        return m_floorHandler.createRoomByGivenWalls(space->getBottomLevel(), space->getTopLevel(),
                                                     m_baseBoardHeight, m_baseBoardThickness, 0, 0);
    } catch (const Standard_Failure& failure) {
        logError(std::string("The walls could not be built: ") + failure.GetMessageString());
        return nullptr;
    }
}

void RoomBuilder::addBaseBoards() {
    std::vector<SmartPtr<EndStrip>> boards;
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls()) {
        const SmartPtr<EndStrip> board = TOOLBOX::EndstripHelper::getInstance()->createAndAddEndstrip(
            wall, m_baseBoardHeight, m_baseBoardThickness, nullptr);
        if (!board) continue;
        boards.push_back(board);
        TOOLBOX::BreakthroughCollisionHandler::getInstance()->addEndStrip(board);
    }
    m_room->getGround()->setEndStrips(boards);
}

RoomBuilder::Planes RoomBuilder::getRoomPlanes(const Floorplan& floorplan) {
    Planes planes;
    const auto collect = [&planes](const RoomStructure& structure) {
        planes.insert(planes.end(), structure.getPlanes().begin(), structure.getPlanes().end());
    };
    const std::vector<SmartPtr<Wall>>& walls = floorplan.getWalls();
    for (size_t i = 0; i < walls.size(); ++i) {
        countStep(tr("Wand %1/%2"), i, walls.size());
        collect(*walls[i]);
    }
    const std::vector<SmartPtr<Room>>& rooms = floorplan.getRooms();
    for (size_t i = 0; i < rooms.size(); ++i) {
        if (const SmartPtr<Ceiling> ceiling = rooms[i]->getCeiling()) {
            countStep(tr("Decke %1/%2"), i, rooms.size());
            collect(*ceiling);
        }
        if (const SmartPtr<Ground> ground = rooms[i]->getGround()) {
            countStep(tr("Boden %1/%2"), i, rooms.size());
            collect(*ground);
            for (const SmartPtr<EndStrip>& board : ground->getEndStrips())
                collect(*board);
        }
    }
    return planes;
}

void RoomBuilder::assignVisiblityToPlanes(const Planes& planes) {
    for (const SmartPtr<Plane>& plane : planes)
        plane->setVisibility(kindOf(plane->getPlaneType()).isSeenInRoom);
}

void RoomBuilder::addToMeasurement(const Planes& planes) {
    for (const SmartPtr<Plane>& plane : planes)
        if (plane->getPlaneType() == E_PLANE_INNERWALL)
            TOOLBOX::MeasurementHandler::getInstance()->addPlane(plane);
}

void RoomBuilder::addToCollision() {
    if (m_room) TOOLBOX::CollisionHandler::getInstance()->addFloorplan(m_floorplan);
}

void RoomBuilder::removeFromCollision() {
    TOOLBOX::CollisionHandler::getInstance()->clear();
}

void RoomBuilder::emptyFloorplan() {
    for (const SmartPtr<Wall>& wall : std::vector(m_floorplan->getWalls())) {
        wall->clear();
        m_floorplan->removeWall(wall);
    }
    for (const SmartPtr<BASE::Light>& light : std::vector(m_floorplan->getLights())) {
        WRAPPER::ForwardMapping::getInstance()->removeLight(light->getObjectId());
        m_floorplan->removeLight(light);
    }
}

bool RoomBuilder::restoreRoom() {
    emptyFloorplan();
    for (const SmartPtr<WallPoint>& point : m_wallPoints)
        m_floorplan->addWallPoint(point);
    m_floorplan->addRoom(m_room);
    for (const SmartPtr<Wall>& wall : m_room->getWalls())
        m_floorplan->addWall(wall);
    WRAPPER::ForwardMapping::getInstance()->mapAndAddFloorplan(m_floorplan);
    return true;
}

void RoomBuilder::removeWidgets() {
    WidgetManager::getInstance()->removeAllWidgetsByType(WIDGETS::E_WT_WALL_POINT);
    WidgetManager::getInstance()->removeAllWidgetsByType(WIDGETS::E_WT_WALL);
}

void RoomBuilder::updateWidgets() {
    for (const SmartPtr<WIDGETS::Widget>& widget : std::exchange(m_widgetsToUpdate, {}))
        WidgetManager::getInstance()->updateWidget(widget, true);
}

void RoomBuilder::describeStep(const QString& description) {
    ProgressStep* step = StateHandler::getInstance()->getActiveStep();
    if (!step) return;
    step->setProgressStepText({});
    step->setProgressStepDescription(description);
}

void RoomBuilder::countStep(const QString& pattern, size_t index, size_t count) {
    if (ProgressStep* step = StateHandler::getInstance()->getActiveStep())
        step->setProgressStepText(pattern.arg(index + 1).arg(count));
}

} // namespace Brenlix::WORKBENCH

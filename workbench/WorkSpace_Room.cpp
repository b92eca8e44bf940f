#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/ModelHelper.h"
#include "widgets/AngleOverlayWidget.h"
#include "widgets/AreaOverlayWidget.h"
#include "widgets/BaseBoardWidget.h"
#include "widgets/LineWidget.h"
#include "widgets/RoomWidget.h"
#include "widgets/SnapLineWidget.h"
#include "widgets/WallLengthOverlayWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"
#include "workbench/ProgressProcess.h"
#include "workbench/RoomBuilder.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/progressSteps.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/undo/RedoUndoManager.h"

namespace Brenlix::WORKBENCH {

using FLOORCONSTRUCT::FloorConstruct;
using MODEL::Floorplan;

namespace {

/// At most: what the program makes at its start and keeps. Tests tell when it has become more.
constexpr int OBJECTS_OF_FIXED_SCENE = 152;

void removeGuides(bool keepsDrawing) {
    using namespace WIDGETS;
    std::set<const BASE::ClassRecord*> kept;
    if (keepsDrawing)
        kept = {BaseBoardWidget::getRTTIst(),
                LineWidget::getRTTIst(),
                RoomWidget::getRTTIst(),
                SnapLineWidget::getRTTIst(),
                WallPointWidget::getRTTIst(),
                WallWidget::getRTTIst(),
                AngleOverlayWidget::getRTTIst(),
                AreaOverlayWidget::getRTTIst(),
                WallLengthOverlayWidget::getRTTIst()};
    WidgetManager::getInstance()->removeAllWidgets(kept);
    OverlayWidgetManager::getInstance()->clear(false, kept);
    OverlayWidgetManager::getInstance()->showOverlayWidget(OverlayWidgetManager::AREA_LABEL, false);
}

/// Where the centre lines of the walls meet, counter-clockwise.
std::vector<BASE::Vector2> cornersOf(const SmartPtr<FloorConstruct>& construct) {
    FLOORCONSTRUCT::ShapeGenerator shapes(construct, 0);
    shapes.generateShapes(true);
    std::vector<BASE::Vector2> corners = shapes.getWallPoints();
    if (!TOOLBOX::MeasurementHandler::getInstance()->getPathWinding(corners))
        std::reverse(corners.begin(), corners.end());
    return corners;
}

/// Gives an empty floor plan walls of its own, so that it stays whole when the drawing is changed.
void fillFloorplan(Floorplan& floorplan, ConstructionSpace& space) {
    const SmartPtr<FloorConstruct> construct = space.getFloorConstruct();
    const SmartPtr<MODEL::Level> bottom = space.getBottomLevel(), top = space.getTopLevel();

    for (const BASE::Vector2& corner : cornersOf(construct)) {
        const SmartPtr<MODEL::WallPoint> point = new MODEL::WallPoint;
        point->setPos(corner);
        point->setLevels({bottom, top});
        floorplan.addWallPoint(point);
    }
    const std::vector<SmartPtr<MODEL::WallPoint>> points = floorplan.getWallPoints();
    const double half = construct->getWallThickness() * 0.5;
    for (size_t i = 0; i < points.size(); ++i)
        floorplan.addWall(
            new MODEL::Wall(points[i], points[(i + 1) % points.size()], bottom, top, half, half, 0, 0));
}

/// The lamps of a floor plan that is about to be replaced.
class KeptLamps {
public:
    explicit KeptLamps(const SmartPtr<Floorplan>& floorplan) {
        std::vector<BASE::Vector2> corners;
        for (const SmartPtr<MODEL::WallPoint>& corner : floorplan->getWallPoints())
            corners.push_back(corner->getPos());
        const BASE::Vector3 middle =
            ConstructionSpace::getRoomCenter(corners, ManipulationHelper::getRoomHeight(floorplan));
        for (const SmartPtr<BASE::Light>& light : floorplan->getLights())
            m_lamps.push_back({light, isInside(floorplan, light->getPosition()),
                               light->getPosition().distance(middle) < TOLERANCE});
    }

    bool empty() const { return m_lamps.empty(); }

    /// One in the middle of the room stays there. So does one anywhere in it, although a wall may have passed
    /// it or the ceiling have come down.
    void putInto(Project& project) const {
        const SmartPtr<Floorplan> floorplan = project.getFloorplan(0);
        const BASE::Vector3 middle = ConstructionSpace::getInstance()->getRoomCenter();
        for (const Lamp& lamp : m_lamps) {
            const BASE::Vector3 place = lamp.light->getPosition(), lower(place.x(), middle.y(), place.z());
            if (lamp.wasInMiddle || (lamp.wasInside && !isInside(floorplan, place)))
                lamp.light->setPosition(!lamp.wasInMiddle && isInside(floorplan, lower) ? lower : middle);
            project.addLight(lamp.light);
        }
    }

private:
    static constexpr float TOLERANCE = 0.1f; ///< centimetres

    struct Lamp {
        SmartPtr<BASE::Light> light;
        bool wasInside;
        bool wasInMiddle;
    };

    static bool isInside(const SmartPtr<Floorplan>& floorplan, const BASE::Vector3& place) {
        return TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan, place);
    }

    std::vector<Lamp> m_lamps;
};

} // namespace

bool WorkSpace::clear(bool full, unsigned int token) {
    if (!acceptsToken(token)) return false;
    removeGuides(!full);
    selection().forget();
    m_redoUndoManager->clear();
    selection().updateSymbols(false);

    getProject()->clear(token);
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->clear();
    TOOLBOX::MeasurementHandler::getInstance()->clear();
    if (full) m_constructionSpace->clear();
    forceViewportUpdate();

    initializeProject();
    if (full) m_scene.environment->reset();
    m_scene.registry.clear();
    m_scene.states.resetObjectPriority();
    if (!setWorkingMode(E_WM_FLOORPLAN) && full) showConstructionOverlays(true);
    m_scene.lastNavigation = NAVIGATION::E_NM_FLIGHT;
    m_hasRoom = false;
    m_project->setDirty(false);
    return true;
}

bool WorkSpace::checkRemainingObjects(const std::vector<BASE::BaseObjectPtr>& kept) {
    int expected = static_cast<int>(kept.size());
    if (const SmartPtr<Floorplan> floorplan = getProject()->getFloorplan(m_lockToken))
        expected += 1 + static_cast<int>(floorplan->getFloors().size());
    if (BASE::BaseRegistry::getInstance()->getNumOfPooledObjects() - expected <= OBJECTS_OF_FIXED_SCENE)
        return false;
    logWarning("There are still objects remaining in the pool after clearing the workspace.");
    return true;
}

bool WorkSpace::buildRoom() {
    if (!getProject()->hasFloorplan()) return true;
    WorkSpaceLock lock = WorkSpaceLock::take(*this);
    if (!lock) return false;

    const SmartPtr<FloorConstruct> construct = m_constructionSpace->getFloorConstruct();
    const SmartPtr<MODEL::Level> top = m_constructionSpace->getTopLevel();
    const double formerHeight = top->getHeight();
    if (construct->getNumConstructEdges() == 0 || !construct->isDirty()) return true;

    FLOORCONSTRUCT::SelectionEditor(construct).unselectAll();
    m_constructionSpace->getGuiStateDelegate()->constructVoidSelection();
    const bool isFirst = m_project->getNumRooms() == 0;
    const KeptLamps lamps(m_project->getFloorplan(lock.token()));
    clearKeepingIdentity(lock.token());
    const bool isBuilt = createRoom(std::move(lock));
    clearUndoStack(m_lockToken);
    lamps.putInto(*m_project);
    if (isBuilt && isFirst && lamps.empty()) m_project->addLightToRoomCenter(POINT);
    if (!isBuilt) {
        top->setHeight(formerHeight);
        return false;
    }

    m_project->setDirty(true);
    construct->setDirty(false);
    m_scene.environment->setEnvironmentVisible(false);
    m_hasRoom = true;
    return true;
}

void WorkSpace::clearKeepingIdentity(unsigned int token) {
    const std::string id = m_project->getProjectId();
    const QByteArrayList knownStates = m_project->getKnownStates();
    const QString fileName = m_project->getProjectFileName();
    const QDate creationDate = m_project->getProjectCreationDate();
    const unsigned int version = m_project->getProjectVersion();
    const bool hasFile = m_project->hasFile();
    clear(false, token);
    m_project->setProjectId(id);
    m_project->setKnownStates(knownStates);
    m_project->setProjectFileName(fileName, false);
    m_project->setProjectCreationDate(creationDate);
    m_project->setProjectVersion(version);
    m_project->setFile(hasFile);
}

bool WorkSpace::createRoom(WorkSpaceLock lock) {
    ProgressProcess progress(tr("Grundriss erstellen"), true, false);
    const QPointer<ProgressStep> step =
        progress.addStep("step_create_floorplan", ProgressStep::E_PGT_TEXT, tr("Berechne Geometrie"));
    progress.addStep(CREATE_SCENE_STEP, ProgressStep::E_PGT_STEPS, tr("Erstelle 3D-Szene"));
    step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    for (const QString& description : {tr("Grundrissstruktur prüfen."), tr("Datenstruktur vorbereiten.")})
        if (step) step->setProgressStepDescription(description);

    const SmartPtr<Floorplan> floorplan = m_project->getFloorplan(lock.token());
    fillFloorplan(*floorplan, *m_constructionSpace);
    lock.markDirty();
    lock.release(); // the builder takes its own

    const SmartPtr<FloorConstruct> construct = m_constructionSpace->getFloorConstruct();
    const double half = construct->getWallThickness() * 0.5;
    const double boardHeight = construct->getBaseBoardHeight();
    const double boardThickness = construct->getBaseBoardThickness();
    TOOLBOX::EndstripHelper::getInstance()->setEndstripHeight(boardHeight);
    TOOLBOX::EndstripHelper::getInstance()->setEndstripStrength(boardThickness);
    m_project->setEndStripVisibility(construct->getBaseBoardsEnabled());
    const bool isBuilt = RoomBuilder(half, half, boardHeight, boardThickness).buildRoom(floorplan);

    if (isBuilt) TOOLBOX::MeasurementHandler::getInstance()->addFloorplan(floorplan);
    if (ProgressStep* last = StateHandler::getInstance()->getActiveStep())
        last->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    return isBuilt;
}

} // namespace Brenlix::WORKBENCH

#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/Object.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/MeasurementHandler.h"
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
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/undo/RedoUndoManager.h"

namespace Brenlix::WORKBENCH {

using FLOORCONSTRUCT::FloorConstruct;
using MODEL::Floorplan;

namespace {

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
    bottom->setHeight(0);
    top->setHeight(construct->getRoomHeight());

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

} // namespace

bool WorkSpace::clear(bool full, unsigned int token) {
    if (!acceptsToken(token)) return false;
    removeGuides(!full);
    _selectedObjects.clear();
    _selectedLight = nullptr;
    announceSelection();
    _redoUndoManager->clear();
    updateOverlayWidgets(false);

    getProject()->clear(token);
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->clear();
    TOOLBOX::MeasurementHandler::getInstance()->clear();
    if (full) _constructionSpace->clear();
    forceViewportUpdate();

    initializeProject();
    _environment->reset();
    _modelRegistry->clear();
    _objectPriority = ModelRegistry::LOWEST_PRIORITY;
    _objectLod = FULL;
    if (!setWorkingMode(E_WM_FLOORPLAN) && full) showConstructionOverlays(true);
    _lastActiveNavigation = NAVIGATION::E_NM_FLIGHT;
    _hasRoom = false;
    _project->setDirty(false);
    return true;
}

bool WorkSpace::checkRemainingObjects(const std::vector<BASE::BaseObjectPtr>& kept) {
    int expected = static_cast<int>(kept.size());
    if (const SmartPtr<Floorplan> floorplan = getProject()->getFloorplan(_lockToken))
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

    const SmartPtr<FloorConstruct> construct = _constructionSpace->getFloorConstruct();
    const SmartPtr<MODEL::Level> top = _constructionSpace->getTopLevel();
    const double formerHeight = top->getHeight();
    top->setHeight(_constructionSpace->getBottomLevel()->getHeight() + construct->getRoomHeight());
    if (construct->getNumConstructPoints() < 2 || !construct->isDirty()) return true;

    FLOORCONSTRUCT::SelectionEditor(construct).unselectAll();
    _constructionSpace->getGuiStateDelegate()->constructVoidSelection();
    clearKeepingIdentity(lock.token());
    const bool isBuilt = createRoom(std::move(lock));
    clearUndoStack(_lockToken);
    if (!isBuilt) {
        top->setHeight(formerHeight);
        return false;
    }

    _project->addLightToRoomCenter(POINT);
    _project->setDirty(true);
    construct->setDirty(false);
    _environment->reset();
    _environment->setEnvironmentVisible(false);
    _hasRoom = true;
    return true;
}

void WorkSpace::clearKeepingIdentity(unsigned int token) {
    const std::string id = _project->getProjectId();
    const QString fileName = _project->getProjectFileName();
    const QDate creationDate = _project->getProjectCreationDate();
    const unsigned int version = _project->getProjectVersion();
    const bool hasFile = _project->hasFile();
    clear(false, token);
    _project->setProjectId(id);
    _project->setProjectFileName(fileName, false);
    _project->setProjectCreationDate(creationDate);
    _project->setProjectVersion(version);
    _project->setFile(hasFile);
}

bool WorkSpace::createRoom(WorkSpaceLock lock) {
    ProgressProcess progress(tr("Grundriss erstellen"), true, false);
    const QPointer<ProgressStep> step =
        progress.addStep("step_create_floorplan", ProgressStep::E_PGT_TEXT, tr("Berechne Geometrie"));
    progress.addStep(RoomBuilder::SCENE_STEP, ProgressStep::E_PGT_STEPS, tr("Erstelle 3D-Szene"));
    step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    for (const QString& description : {tr("Grundrissstruktur prüfen."), tr("Datenstruktur vorbereiten.")})
        if (step) step->setProgressStepDescription(description);

    const SmartPtr<Floorplan> floorplan = _project->getFloorplan(lock.token());
    fillFloorplan(*floorplan, *_constructionSpace);
    lock.markDirty();
    lock.release(); // the builder takes its own

    const SmartPtr<FloorConstruct> construct = _constructionSpace->getFloorConstruct();
    const double half = construct->getWallThickness() * 0.5;
    const double boardHeight = construct->getBaseBoardHeight();
    const double boardThickness = construct->getBaseBoardThickness();
    TOOLBOX::EndstripHelper::getInstance()->setEndstripHeight(boardHeight);
    TOOLBOX::EndstripHelper::getInstance()->setEndstripStrength(boardThickness);
    _project->setEndStripVisibility(construct->getBaseBoardsEnabled());
    const bool isBuilt = RoomBuilder(half, half, boardHeight, boardThickness).buildRoom(floorplan);

    if (isBuilt) TOOLBOX::MeasurementHandler::getInstance()->addFloorplan(floorplan);
    if (ProgressStep* last = StateHandler::getInstance()->getActiveStep())
        last->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    return isBuilt;
}

} // namespace Brenlix::WORKBENCH

#include "base/scene/Light.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/settings/ConfigManager.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "toolbox/ModelHelper.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/OverlayWidgetEditor.h"
#include "workbench/floorconstruct/wallChain.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/scene/standardMaterials.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/rendering/RenderingPause.h"

#include <QMessageBox>
#include <QScopedValueRollback>

namespace Brenlix::WORKBENCH {

using namespace FLOORCONSTRUCT;

namespace {

constexpr const char* LAST_TOOLS_GROUP = "LAST_WORKING_TOOLS";

void tellIncomplete(const QString& consequence) {
    QMessageBox::information(
        nullptr, WorkSpace::tr("Unvollständiger Grundriss"),
        WorkSpace::tr("Der Grundriss ist noch nicht vollständig. \nBitte erstellen Sie mindestens 3 "
                      "Wandpunkte um zum 3D-Modus zu wechseln.") +
            consequence);
}

bool wantsChainClosed() {
    return QMessageBox::Yes ==
           QMessageBox::question(
               nullptr, WorkSpace::tr("Raum erstellen und Grundrissmodus verlassen?"),
               WorkSpace::tr("Sie wechseln vom Grundrissmodus in den Objektmodus. Die Grundrissplanung ist "
                             "damit abgeschlossen.\nNachträgliche Änderungen am Grundriss führen zum Verlust "
                             "des aktuellen Planungsstandes. (Einrichtung, Möbel, Dekoration, usw.)"),
               QMessageBox::Yes | QMessageBox::No, QMessageBox::Yes);
}

/// To either of the next two questions. Any answer but yes and no means "not now".
QString whatTheAnswersDo() {
    return "\n\n" +
           WorkSpace::tr("Ja: Der Raum wird neu gebaut und verliert seine Einrichtung.\n"
                         "Nein: Die Einrichtung bleibt, die Änderungen am Grundriss werden verworfen.\n"
                         "Abbrechen: Beides bleibt, wie es ist.");
}

QMessageBox::StandardButton askWhetherToChangeRoom() {
    return QMessageBox::question(
        nullptr, WorkSpace::tr("Änderungen am Raum?"),
        WorkSpace::tr("Sie haben Wände oder Wandpunkte geändert. Soll das auf den Raum übertragen werden?") +
            "\n" + WorkSpace::tr("Dazu zählen auch Raumhöhe und Sockelleisten.") + whatTheAnswersDo(),
        QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel, QMessageBox::No);
}

QMessageBox::StandardButton askWhetherToGiveUpFurniture() {
    return QMessageBox::information(
        nullptr, WorkSpace::tr("Baue neuen Raum"),
        WorkSpace::tr("Wollen Sie den Grundriss des Raumes wirklich ändern?\nDie aktuelle Einrichtung "
                      "und dazugehörige Einstellungen gehen dadurch verloren!") +
            whatTheAnswersDo(),
        QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel, QMessageBox::No);
}

/// Without furniture or paint: a new one is as good.
bool isEmpty(const SmartPtr<MODEL::Floorplan>& floorplan) {
    MODEL::ModelParser found(floorplan);
    found.parse();
    const auto& surfaces = found.getFoundPlanes();
    return found.getFoundObjects().empty() &&
           std::all_of(surfaces.begin(), surfaces.end(), [](const SmartPtr<MODEL::Plane>& surface) {
               return surface->getTextureAreas().empty() && looksAsBuilt(*surface);
           });
}

Selection::Symbol symbolOf(WorkSpace::E_InputUsage tool) {
    switch (tool) {
    case WorkSpace::E_IU_MOVE_OBJECT:
        return Selection::Symbol::MOVE;
    case WorkSpace::E_IU_ROTATE_OBJECT:
        return Selection::Symbol::ROTATE;
    case WorkSpace::E_IU_SCALE_OBJECT:
        return Selection::Symbol::SCALE;
    default:
        return Selection::Symbol::NONE;
    }
}

} // namespace

bool WorkSpace::setWorkingMode(E_WorkingMode mode, const QString& consequence) {
    if (mode < E_WM_FLOORPLAN || mode > E_WM_OBJECTS || mode == m_workingMode) return false;
    const PECScopedPusher changing(E_PEC_CHANGE_WORKING_MODE);
    const QScopedValueRollback<bool> switching(m_isSwitching, true);
    const SmartPtr<FloorConstruct> construct = m_constructionSpace->getFloorConstruct();
    const bool isComplete = construct->getNumConstructPoints() >= FloorConstruct::FEWEST_CORNERS;
    if (m_workingMode == E_WM_FLOORPLAN && !isComplete) {
        tellIncomplete(consequence);
        return false;
    }
    adaptSelectionTo(mode);

    const bool draws = mode == E_WM_FLOORPLAN;
    bool succeeded = true;
    if (draws)
        initializeProject();
    else if (isComplete && construct->isDirty())
        succeeded = leaveChangedFloorPlan(consequence);
    showConstructionOverlays(draws || !succeeded);
    if (!succeeded) return false;

    if (draws || m_workingMode == E_WM_FLOORPLAN) m_redoUndoManager->setInPlan(draws);
    const WRAPPER::RenderingPause untilAllHaveSwitched; // or the drawing would show in the room's view
    m_previousWorkingMode = std::exchange(m_workingMode, mode);
    Q_EMIT workingModeChanged(mode);
    enableAutomaticSceneStateSwitch(!draws);
    setSceneState(draws ? WALL_CONSTRUCTION_STATE : MOVE_STATE);
    return true;
}

/// Furniture is selected only while furnishing; doors and windows stay selected in every mode.
void WorkSpace::adaptSelectionTo(E_WorkingMode mode) {
    for (const BASE::BaseObjectPtr& object : getAllSelected()) {
        if (!object->isExactlyClass(MODEL::Object::getRTTIst())) continue;
        if (mode == E_WM_OBJECTS)
            select(object);
        else
            deselect(object);
    }
    if (mode == E_WM_WALLS_AND_FLOORS)
        selection().setSymbol(symbolOf(m_inputUsageHint));
    else
        selection().updateSymbols(false);
}

bool WorkSpace::leaveChangedFloorPlan(const QString& consequence) {
    if (m_locked) return false;
    const SmartPtr<FloorConstruct> construct = m_constructionSpace->getFloorConstruct();
    Validator validator(construct);
    bool isClosed = true;
    if (construct->isSketch())
        isClosed = wantsChainClosed() && closeChain(validator);
    else
        construct->setValid(validator.validate());

    if (!isClosed || !construct->isValid()) {
        validator.printLastErrorMessage(consequence);
        return false;
    }
    return m_project->getNumRooms() == 0 ? buildRoom() : rebuildRoomOrDropEdits();
}

bool WorkSpace::closeChain(Validator& validator) {
    if (!closeWallChain(*this, validator)) return false;
    renderFrame();
    return true;
}

/// Who wants the changes but not their price leaves the floor plan without them. Who doesn't want them at
/// all stays in it, and so does who gives no answer: then with the changes.
bool WorkSpace::rebuildRoomOrDropEdits() {
    if (isEmpty(m_project->getFloorplan(m_lockToken))) return buildRoom();
    const auto wanted = askWhetherToChangeRoom();
    const auto answer = wanted == QMessageBox::Yes ? askWhetherToGiveUpFurniture() : wanted;
    if (answer == QMessageBox::Yes) return buildRoom();
    return answer == QMessageBox::No && dropFloorPlanEdits() && wanted == QMessageBox::Yes;
}

bool WorkSpace::dropFloorPlanEdits() {
    if (m_locked) return false;
    if (!m_redoUndoManager->takeBackPlan()) m_project->setDirty(true); // the file has them
    return true;
}

void WorkSpace::showConstructionOverlays(bool show) {
    OverlayWidgetEditor overlays(m_constructionSpace->getFloorConstruct());
    overlays.showLengthOverlays(show);
    overlays.showAngleOverlays(show);
    overlays.showAreaOverlay(show);
    overlays.showMeasurementOverlay(show);
    forceViewportUpdate();
}

void WorkSpace::setInputUsageHint(E_InputUsage hint) {
    if (hint <= E_IU_NONE || hint > E_IU_MOVE_LIGHT || hint == m_inputUsageHint) return;
    const PECScopedPusher changing(E_PEC_CHANGE_INPUT_USAGE);
    const QScopedValueRollback<bool> switching(m_isSwitching, true);
    m_inputUsageHint = hint;
    setLastInputUsageHint(m_workingMode, hint);
    if (hint >= E_IU_CREATE_WALL_POINT && hint <= E_IU_DELETE_WALL_POINT) initializeProject();
    selection().setSymbol(symbolOf(hint));
    showLightWidgets(hint == E_IU_MOVE_LIGHT);
    Q_EMIT inputUsageHintChanged(hint);
}

void WorkSpace::showLightWidgets(bool show) {
    m_scene.showsLightMarkers = show;
    WidgetManager* widgets = WidgetManager::getInstance();
    const SmartPtr<MODEL::Floorplan> floorplan = getProject()->getFloorplan(m_lockToken);
    bool needsFrame = show;
    if (floorplan && show) {
        deselectAll();
        widgets->createLightWidgets(floorplan->getLights());
        selection().updateLightMarker();
    } else if (floorplan) {
        for (const SmartPtr<BASE::Light>& light : floorplan->getLights())
            if (widgets->removeLightWidget(light)) needsFrame = true;
    }
    if (needsFrame) forceViewportUpdate();
}

WorkSpace::E_InputUsage WorkSpace::getLastInputUsageHint(E_WorkingMode mode) const {
    return E_InputUsage(
        ConfigManager::getInstance()->getSetting(LAST_TOOLS_GROUP, QString::number(mode)).toInt());
}

void WorkSpace::setLastInputUsageHint(E_WorkingMode mode, E_InputUsage hint) {
    if (hint == E_IU_NONE)
        ConfigManager::getInstance()->removeSetting(LAST_TOOLS_GROUP, QString::number(mode));
    else
        ConfigManager::getInstance()->setSetting(LAST_TOOLS_GROUP, QString::number(mode),
                                                 QString::number(hint));
}

bool WorkSpace::isCameraInsideRoom() {
    const NAVIGATION::Navigation* navigation =
        NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation();
    const SmartPtr<MODEL::Floorplan> floorplan = getProject()->getFloorplan(0);
    if (!navigation || !floorplan) return false;
    const QVector3D position = navigation->getCameraPosition();
    return TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan,
                                                         {position.x(), position.y(), position.z()});
}

} // namespace Brenlix::WORKBENCH

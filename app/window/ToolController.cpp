#include "app/window/ToolController.h"

#include "app/JobQueue.h"
#include "gui/DockContainerWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/TitledToolBar.h"
#include "gui/WindowManager.h"
#include "gui/controls/PushButton.h"
#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "manipulation/refusals.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/RedoUndoManager.h"
#include "workbench/undo/RedoUndoProxy.h"

namespace Brenlix {

using GUI::WindowManager;
using namespace WORKBENCH;

namespace {

constexpr WorkSpace::E_WorkingMode PLAN = WorkSpace::E_WM_FLOORPLAN;
constexpr WorkSpace::E_WorkingMode SURFACES = WorkSpace::E_WM_WALLS_AND_FLOORS;
constexpr WorkSpace::E_WorkingMode OBJECTS = WorkSpace::E_WM_OBJECTS;

constexpr std::pair<WorkSpace::E_WorkingMode, const char*> MODES[] = {
    {PLAN, QT_TRANSLATE_NOOP("Brenlix::ToolController", "Grundriss")},
    {SURFACES, QT_TRANSLATE_NOOP("Brenlix::ToolController", "Wände && Böden")},
    {OBJECTS, QT_TRANSLATE_NOOP("Brenlix::ToolController", "Einrichten")},
};

const std::map<WorkSpace::E_InputUsage, Actions::Id> TOOLS = {
    {WorkSpace::E_IU_CREATE_WALL_POINT, Actions::DRAW_WALLS},
    {WorkSpace::E_IU_SELECT_WALL_POINT, Actions::SELECT_WALL_POINT},
    {WorkSpace::E_IU_DELETE_WALL_POINT, Actions::DELETE_WALL_POINT},
    {WorkSpace::E_IU_MOVE_GROUND_PLOT, Actions::MOVE_IMAGE},
    {WorkSpace::E_IU_SCALE_GROUND_PLOT, Actions::SCALE_IMAGE},
    {WorkSpace::E_IU_SELECT_TEXTURE_AREA, Actions::SELECT_SURFACE},
    {WorkSpace::E_IU_REMOVE_TEXTURE, Actions::REMOVE_MATERIAL},
    {WorkSpace::E_IU_MOVE_LIGHT, Actions::MOVE_LIGHT},
    {WorkSpace::E_IU_SELECT_OBJECT, Actions::SELECT_OBJECT},
    {WorkSpace::E_IU_MOVE_OBJECT, Actions::MOVE_OBJECT},
    {WorkSpace::E_IU_ROTATE_OBJECT, Actions::ROTATE_OBJECT},
    {WorkSpace::E_IU_SCALE_OBJECT, Actions::SCALE_OBJECT},
    {WorkSpace::E_IU_DELETE_OBJECT, Actions::DELETE_OBJECT},
};

const struct ToolBarContent {
    const char* name;
    WorkSpace::E_WorkingMode mode;
    const char* title;
    QList<Actions::Id> actions;
} TOOL_BARS[] = {
    {"toolbar-walls",
     PLAN,
     QT_TRANSLATE_NOOP("Brenlix::ToolController", "Wände"),
     {Actions::DRAW_WALLS, Actions::SELECT_WALL_POINT, Actions::DELETE_WALL_POINT, Actions::CHAIN,
      Actions::SNAPPING}},
    {"toolbar-image",
     PLAN,
     QT_TRANSLATE_NOOP("Brenlix::ToolController", "Hintergrundbild"),
     {Actions::LOAD_IMAGE, Actions::REMOVE_IMAGE, Actions::MOVE_IMAGE, Actions::SCALE_IMAGE,
      Actions::TURN_IMAGE_LEFT, Actions::TURN_IMAGE_RIGHT}},
    {"toolbar-surfaces",
     SURFACES,
     QT_TRANSLATE_NOOP("Brenlix::ToolController", "Flächen"),
     {Actions::SELECT_SURFACE, Actions::REMOVE_MATERIAL, Actions::MOVE_LIGHT}},
    {"toolbar-objects",
     OBJECTS,
     QT_TRANSLATE_NOOP("Brenlix::ToolController", "Objekte"),
     {Actions::SELECT_OBJECT, Actions::MOVE_OBJECT, Actions::ROTATE_OBJECT, Actions::SCALE_OBJECT,
      Actions::DELETE_OBJECT, Actions::MOVE_LIGHT}},
    {"toolbar-selection",
     OBJECTS,
     QT_TRANSLATE_NOOP("Brenlix::ToolController", "Auswahl"),
     {Actions::RESET_SELECTION, Actions::DELETE_SELECTION}},
    {"toolbar-placement",
     OBJECTS,
     QT_TRANSLATE_NOOP("Brenlix::ToolController", "Platzieren"),
     {Actions::COLLISIONS, Actions::RELOCATION}},
};

bool belongsTo(WorkSpace::E_WorkingMode mode, WorkSpace::E_InputUsage tool) {
    return TOOLS.count(tool) && std::any_of(std::begin(TOOL_BARS), std::end(TOOL_BARS), [&](const auto& bar) {
               return bar.mode == mode && bar.actions.contains(TOOLS.at(tool));
           });
}

/// Whether the floor plan has something for the tool to work on.
bool hasWorkFor(WorkSpace::E_InputUsage tool) {
    if (tool == WorkSpace::E_IU_MOVE_GROUND_PLOT || tool == WorkSpace::E_IU_SCALE_GROUND_PLOT)
        return !COMMANDS::GroundPlot().read().fileName.empty();
    if (tool == WorkSpace::E_IU_SELECT_WALL_POINT || tool == WorkSpace::E_IU_DELETE_WALL_POINT)
        return ConstructionSpace::getInstance()->getFloorConstruct()->getNumConstructPoints() > 0;
    return true;
}

} // namespace

void ToolController::initGui() {
    createModeTabs();
    createToolBars();
    connectTools();
    connectUndoAndRedo();

    connect(&windowManager(), &WindowManager::displayStateChanged, this, &ToolController::showMode);
    connect(&workSpace(), &WorkSpace::workingModeChanged, this, &ToolController::followMode);
    connect(&workSpace(), &WorkSpace::lockLocked, this, &ToolController::handleLocked);
    connect(&workSpace(), &WorkSpace::lockReleased, this, &ToolController::handleReleased);
}

void ToolController::createModeTabs() {
    for (const auto& [mode, title] : MODES) {
        m_tabs[mode] = windowManager().addMode(tr(title));
        connect(m_tabs[mode], &GUI::PushButton::clicked, this, [this, mode = mode] { chooseMode(mode); });
    }
}

void ToolController::createToolBars() {
    for (const ToolBarContent& content : TOOL_BARS) {
        GUI::TitledToolBar* const bar = m_toolBars.emplace_back(GUI::GuiElementFactory::generateTitledToolBar(
            windowManager().getMainWidget(), Qt::TopToolBarArea, content.name));
        for (const Actions::Id id : content.actions)
            bar->addAction(action(id));
        windowManager().addWidget(content.name, bar, WindowManager::E_DS_RENDERVIEW,
                                  WindowManager::E_DA_TOP_TOOLBAR, false, false);
    }
}

void ToolController::connectTools() {
    WorkSpace* const space = &workSpace();
    for (const auto& [tool, id] : TOOLS)
        connectJob(id, [space, tool = tool] { space->setInputUsageHint(tool); });
    connect(space, &WorkSpace::inputUsageHintChanged, this, &ToolController::showTool);

    connectSelection();

    connect(action(Actions::COLLISIONS), &QAction::triggered, space, &WorkSpace::setCheckCollisionsState);
    connect(action(Actions::RELOCATION), &QAction::triggered, space, &WorkSpace::setObjectRelocation);
    connect(space, &WorkSpace::collisionStateChanged, this, &ToolController::showSwitches);
    connect(space, &WorkSpace::relocationStateChanged, this, &ToolController::showSwitches);
    showSwitches();
}

void ToolController::connectSelection() {
    WorkSpace* const space = &workSpace();
    connectJob(Actions::RESET_SELECTION, [space] { space->resetAllSelectedObjects(); });
    connectJob(Actions::DELETE_SELECTION, [space] { space->deleteAllSelectedObjects(); });
    connect(space, &WorkSpace::selectionChanged, this, [](int count) {
        action(Actions::RESET_SELECTION)->setEnabled(count > 0);
        enableDeletion();
    });
    connect(space, &WorkSpace::workspaceSetOption, this,
            [space](E_LightOption option, const QString& id, const QVariant& value) {
                if (option != E_LO_SELECTED || !space->isLightSelected(id.toStdString())) return;
                enableDeletion(value.toBool()); // it counts as selected until this is over
            });
    connect(space, &WorkSpace::inputUsageHintChanged, this, [] { enableDeletion(); });
    rightDock()->getWidget(GUI::LIGHT_PAGE)->installEventFilter(this);
}

bool ToolController::eventFilter(QObject* /*lightPage*/, QEvent* event) {
    if (event->type() == QEvent::Show || event->type() == QEvent::Hide) enableDeletion();
    return false;
}

void ToolController::enableDeletion() {
    enableDeletion(!workSpace().getSelectedLight().empty());
}

/// A selected light is seen in its panel, or by its marker. A door or window stays selected in every mode.
void ToolController::enableDeletion(bool hasLight) {
    const bool showsLight = workSpace().getInputUsageHint() == WorkSpace::E_IU_MOVE_LIGHT ||
                            rightDock()->getWidget(GUI::LIGHT_PAGE)->isVisible();
    const bool hasFurniture = workSpace().getWorkingMode() == OBJECTS && workSpace().getNumAllSelected() > 0;
    action(Actions::DELETE_SELECTION)->setEnabled(hasFurniture || (hasLight && showsLight));
}

void ToolController::connectUndoAndRedo() {
    const RedoUndoManager& steps = *workSpace().getRedoUndoManager();
    steps.getUndoAction()->setObjectName("action-undo");
    steps.getRedoAction()->setObjectName("action-redo");
    steps.getUndoAction()->setShortcut(Qt::CTRL + Qt::Key_Z);
    steps.getRedoAction()->setShortcut(Qt::CTRL + Qt::Key_Y);

    // The manager has connected itself first, so the step is done by then.
    for (const QAction* const each : {steps.getUndoAction(), steps.getRedoAction()})
        connect(each, &QAction::triggered, this, [] {
            tellAll(&BaseController::undoRedoDone);
            ConstructionSpace::getInstance()->getUpdateEventHandler()->undoRedoTriggered();
            showChange();
        });
    connect(steps.getProxy(), &RedoUndoProxy::redoTextChanged, this, &ToolController::describeUndoAndRedo);
}

void ToolController::updateLanguage() {
    for (const auto& [mode, title] : MODES)
        m_tabs.at(mode)->setText(tr(title));
    for (size_t index = 0; index < m_toolBars.size(); ++index)
        m_toolBars[index]->setWindowTitle(tr(TOOL_BARS[index].title));
    describeUndoAndRedo();
    showTool();
}

// Modes and tools

void ToolController::chooseMode(Mode mode) {
    if (windowManager().getCurrentState() != WindowManager::E_DS_RENDERVIEW) return;
    JobQueue::getInstance()->add([this, mode] {
        workSpace().setWorkingMode(mode);
        showMode();
    });
}

void ToolController::followMode() {
    MANIPULATION::withdrawLastRefusal();
    workSpace().setInputUsageHint(firstToolOf(workSpace().getWorkingMode()));
    enableDeletion();
    showTool();
    showMode();
}

ToolController::Tool ToolController::firstToolOf(Mode mode) {
    const Tool last = workSpace().getLastInputUsageHint(mode);
    if (belongsTo(mode, last) && hasWorkFor(last)) return last;
    return mode == PLAN       ? WorkSpace::E_IU_CREATE_WALL_POINT
           : mode == SURFACES ? WorkSpace::E_IU_SELECT_TEXTURE_AREA
                              : WorkSpace::E_IU_SELECT_OBJECT;
}

void ToolController::showMode() {
    if (windowManager().getCurrentState() != WindowManager::E_DS_RENDERVIEW) return;
    const Mode mode = workSpace().getWorkingMode();
    m_tabs.at(mode)->setChecked(true);
    for (size_t index = 0; index < m_toolBars.size(); ++index)
        m_toolBars[index]->setVisible(TOOL_BARS[index].mode == mode);
    workSpace().forceViewportUpdate();
}

void ToolController::showTool() {
    const auto found = TOOLS.find(workSpace().getInputUsageHint());
    if (found == TOOLS.end()) return;
    action(found->second)->setChecked(true);
    windowManager().setPermanentStateMessage(E_ST_INFO, action(found->second)->whatsThis());
}

void ToolController::showSwitches() {
    action(Actions::COLLISIONS)->setChecked(workSpace().getCheckCollisionsState());
    action(Actions::RELOCATION)->setChecked(workSpace().getObjectRelocation());
}

void ToolController::describeUndoAndRedo() {
    const RedoUndoManager& steps = *workSpace().getRedoUndoManager();
    Actions::describe(steps.getUndoAction(), tr("Rückgängig"), steps.undoText());
    Actions::describe(steps.getRedoAction(), tr("Wiederholen"), steps.redoText());
}

// The lock. Who takes it with `wait` has the tools disabled until it is released.

void ToolController::handleLocked(bool, bool wait) {
    if (!wait) return;
    m_isWaiting = true;
    GUI::BrenlixWaitingWidget::getInstance()->beginWaiting();
    Actions::getInstance()->setEditingEnabled(false);
}

void ToolController::handleReleased() {
    if (std::exchange(m_isWaiting, false)) {
        Actions::getInstance()->setEditingEnabled(true);
        GUI::BrenlixWaitingWidget::getInstance()->endWaiting();
    }
    // An edit leaves the scene in the moving state, which is drawn over and over until the timer ends it.
    workSpace().handleManipulation(false);
}

} // namespace Brenlix

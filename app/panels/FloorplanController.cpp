#include "app/panels/FloorplanController.h"

#include "globals/settings/PresetManager.h"
#include "gui/panels/FloorplanPropertiesWidget.h"
#include "gui/panels/RoomPropertiesWidget.h"
#include "gui/widgetNames.h"
#include "manipulation/plan/ConstructEdgeGuiManipulator.h"
#include "manipulation/plan/ConstructPointGuiManipulator.h"
#include "manipulation/plan/FloorPlanGuiManipulator.h"
#include "manipulation/refusals.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/floorconstruct/wallChain.h"

#include <utility>

namespace Brenlix {

using FLOORCONSTRUCT::FloorConstruct;
using FLOORCONSTRUCT::GuiStateDelegate;
using Panel = GUI::FloorplanPropertiesWidget;

namespace {

WORKBENCH::ConstructionSpace& space() {
    return *WORKBENCH::ConstructionSpace::getInstance();
}

double preset(E_PresetValue value) {
    return PresetManager::getPreset(value).toDouble();
}

} // namespace

struct FloorplanController::Editors {
    /// Runs `work` with the editor that `option` belongs to.
    template<typename Work>
    void with(int option, Work work) {
        if (option >= E_FO_ROOM_HEIGHT && option <= E_FO_TOP_PLANES_ENABLED)
            work(room);
        else if (option == E_FO_WALL_POINT_POSITION || option == E_FO_CYCLE_WALL_POINT)
            work(wallPoint);
        else
            work(wall);
    }

    MANIPULATION::FloorPlanGuiManipulator room;
    MANIPULATION::ConstructEdgeGuiManipulator wall;
    MANIPULATION::ConstructPointGuiManipulator wallPoint;
};

FloorplanController::FloorplanController(QObject* parent) : BaseController(parent) {}

FloorplanController::~FloorplanController() = default;

void FloorplanController::initGui() {
    m_panel = new Panel(nullptr);
    GUI::RoomPropertiesWidget* const room = m_panel->getRoomPropertiesWidget();
    room->setRoomHeightBounds(preset(E_PV_MIN_ROOM_HEIGHT), preset(E_PV_MAX_ROOM_HEIGHT));
    room->setWallStrengthBounds(preset(E_PV_MIN_WALL_STRENGTH), preset(E_PV_MAX_WALL_STRENGTH));
    addPage(GUI::FLOORPLAN_PAGE, m_panel);

    connect(m_panel, &Panel::widgetStartOption, this, &FloorplanController::startOption);
    connect(m_panel, qOverload<const QVariant&>(&Panel::widgetSetOption), this,
            &FloorplanController::setValue);
    connect(m_panel, &Panel::widgetFinishedOption, this, &FloorplanController::finishOption);
    connect(m_panel, qOverload<int, const QString&, const QVariant&>(&Panel::widgetSetOption), this,
            &FloorplanController::setPlainOption);
    connect(space().getGuiStateDelegate(), &GuiStateDelegate::floorconstructSetOption, m_panel,
            [this](int option, const QString& id, const QVariant& value) {
                if (option == E_FO_IS_SKETCH) action(Actions::CHAIN)->setChecked(!value.toBool());
                m_panel->setOption(option, id, value);
            });

    connectJob(Actions::CHAIN, &FloorplanController::switchChain);
    connect(action(Actions::SNAPPING), &QAction::triggered, this,
            [](bool on) { space().enableSnapping(on); });
    // Leaving the floor plan may have taken the edits back.
    connect(&workSpace(), &WORKBENCH::WorkSpace::workingModeChanged, this, &FloorplanController::showValues);
}

void FloorplanController::initScene() {
    m_editors = std::make_unique<Editors>();
}

void FloorplanController::releaseScene() {
    m_panel->forceFinishEditing();
    m_editors.reset();
}

void FloorplanController::projectReplaced() {
    // The sections of what isn't selected keep their values, which are still the last project's.
    GuiStateDelegate& delegate = *space().getGuiStateDelegate();
    delegate.constructEdgeReferenceChanged(E_CER_CENTER);
    delegate.constructEdgeAngleChanged(0);
    delegate.constructEdgeLengthChanged(0);
    delegate.constructEdgePositionChanged({});
    delegate.constructPointPositionChanged({});
    space().getUpdateEventHandler()->undoRedoTriggered();
    action(Actions::SNAPPING)->setChecked(space().isSnappingEnabled());
    showValues();
}

void FloorplanController::showValues() {
    space().updateGuiData();
    space().updateRoomData();
}

// The panel's edits

void FloorplanController::startOption(int option, const QString& id) {
    if (!m_editors) return;
    m_openOption = option;
    m_editors->with(option, [&](auto& editor) { editor.startOption(option, id); });
}

void FloorplanController::setValue(const QVariant& value) {
    if (m_openOption) m_editors->with(*m_openOption, [&](auto& editor) { editor.setOption(value); });
}

void FloorplanController::finishOption() {
    const std::optional<int> option = std::exchange(m_openOption, std::nullopt);
    if (option) complete([&] { m_editors->with(*option, [](auto& editor) { editor.finishOption(); }); });
}

void FloorplanController::setPlainOption(int option, const QString& id, const QVariant& value) {
    if (!m_editors) return;
    if (option == E_FO_UPDATE) return showValues();
    complete([&] { m_editors->with(option, [&](auto& editor) { editor.setOption(option, id, value); }); });
}

void FloorplanController::complete(const std::function<void()>& edit) {
    {
        // Its commands deselect and select again, which would take the focus from the field in use.
        const QSignalBlocker quiet(space().getGuiStateDelegate());
        edit();
    }
    showValues(); // also in place of one that was refused
}

// The chain of walls

void FloorplanController::switchChain() {
    if (space().getFloorConstruct()->isSketch())
        closeChain();
    else
        FLOORCONSTRUCT::openWallChain(workSpace());
    showValues();
}

void FloorplanController::closeChain() {
    if (space().getFloorConstruct()->getNumConstructPoints() < FloorConstruct::FEWEST_CORNERS)
        return MANIPULATION::showRefusal(
            tr("Wandkette schließen::Ein Raum braucht mindestens 3 Wandpunkte."));

    FLOORCONSTRUCT::Validator validator(space().getFloorConstruct());
    if (closeWallChain(workSpace(), validator)) return;
    validator.printLastErrorMessage();
    validator.restoreErrorStates(); // no undo step knows of these marks
}

} // namespace Brenlix

#include "workbench/project/changedPlan.h"

#include "globals/settings/PresetManager.h"
#include "model/Floorplan.h"
#include "model/WallPoint.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/FloorConstructBuilder.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "workbench/projectfile/BaseXMLReader.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/undo/PrePostCmd.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QStringList>
#include <optional>

namespace Brenlix::WORKBENCH {

using FLOORCONSTRUCT::FloorConstruct;

namespace {

constexpr const char* NOTE = "Changed_Plan";
constexpr const char* CORNERS = "corners";
constexpr const char* CLOSED = "closed";

constexpr struct {
    const char* name;
    float (FloorConstruct::*get)() const;
    void (FloorConstruct::*set)(float);
    E_PresetValue least, most;
} MEASURES[] = {
    {"wall-thickness", &FloorConstruct::getWallThickness, &FloorConstruct::setWallThickness,
     E_PV_MIN_WALL_STRENGTH, E_PV_MAX_WALL_STRENGTH},
    {"base-board-thickness", &FloorConstruct::getBaseBoardThickness, &FloorConstruct::setBaseBoardThickness,
     E_PV_MIN_ENDSTRIP_STRENGTH, E_PV_MAX_ENDSTRIP_STRENGTH},
    {"base-board-height", &FloorConstruct::getBaseBoardHeight, &FloorConstruct::setBaseBoardHeight,
     E_PV_MIN_ENDSTRIP_HEIGHT, E_PV_MAX_ENDSTRIP_HEIGHT},
    {"room-height", &FloorConstruct::getRoomHeight, &FloorConstruct::setRoomHeight, E_PV_MIN_ROOM_HEIGHT,
     E_PV_MAX_ROOM_HEIGHT},
};
constexpr struct {
    const char* name;
    bool (FloorConstruct::*get)() const;
    void (FloorConstruct::*set)(bool);
} SWITCHES[] = {
    {"base-boards", &FloorConstruct::getBaseBoardsEnabled, &FloorConstruct::setBaseBoardsEnabled},
    {"top-planes", &FloorConstruct::getTopPlanesEnabled, &FloorConstruct::setTopPlanesEnabled},
};

SmartPtr<FloorConstruct> presentDrawing() {
    return ConstructionSpace::getInstance()->getFloorConstruct();
}

BASE::AttributeGroup describe(const FloorConstruct& drawing) {
    BASE::AttributeGroup note(NOTE);
    const auto add = [&note](const char* name, double value) {
        note.addAttribute(BASE::Attribute(name, value, true));
    };
    for (const auto& [name, get, set, least, most] : MEASURES)
        add(name, (drawing.*get)());
    for (const auto& [name, get, set] : SWITCHES)
        add(name, (drawing.*get)());
    add(CLOSED, !drawing.isSketch());

    QStringList numbers;
    for (const BASE::Vector2& corner : drawing.getPositions())
        numbers << QString::number(corner.x(), 'g', 9) << QString::number(corner.y(), 'g', 9);
    note.addAttribute(BASE::Attribute(CORNERS, numbers.join(' ').toStdString(), true));
    return note;
}

std::optional<BASE::AttributeGroup> takeNote(MODEL::Floorplan& floorplan) {
    if (!floorplan.existAttributeGroup(NOTE)) return std::nullopt;
    const BASE::AttributeGroup note = floorplan.getAttributeGroup(NOTE);
    floorplan.removeAttributeGroup(NOTE);
    return note;
}

bool isBetween(float value, E_PresetValue least, E_PresetValue most) {
    return value >= PresetManager::getPreset(least).toFloat() &&
           value <= PresetManager::getPreset(most).toFloat();
}

/// Gives a drawing that has its corners the rest.
void finishDrawing(const SmartPtr<FloorConstruct>& drawing, BASE::AttributeGroup& note) {
    for (const auto& [name, get, set, least, most] : MEASURES)
        if (const auto value = float(note[name].getNumValue()); isBetween(value, least, most))
            (drawing.get()->*set)(value);
    for (const auto& [name, get, set] : SWITCHES)
        (drawing.get()->*set)(note[name].getNumValue() != 0);

    FLOORCONSTRUCT::Validator validator(drawing);
    if (note[CLOSED].getNumValue() != 0) FLOORCONSTRUCT::CloseEditor(drawing, &validator).closeAgain();
    drawing->setDirty(true);
    ConstructionSpace::getInstance()->updateRoomData();
}

SmartPtr<MODEL::Floorplan> sketchOf(const std::string& corners) {
    const SmartPtr<MODEL::Floorplan> sketch = new MODEL::Floorplan;
    const QStringList numbers = QString::fromStdString(corners).split(' ', Qt::SkipEmptyParts);
    for (int i = 0; i + 1 < numbers.size(); i += 2) {
        const SmartPtr<MODEL::WallPoint> point = new MODEL::WallPoint;
        point->setPos({BaseXMLReader::toFloat(numbers[i]), BaseXMLReader::toFloat(numbers[i + 1])});
        sketch->addWallPoint(point);
    }
    return sketch;
}

/// What shows the drawing in the scene, and how that changes.
std::vector<T_AffectedObj> guidesOf(const FloorConstruct& drawing, E_UpdateOperationType change) {
    std::vector<T_AffectedObj> guides;
    for (const SmartPtr<FLOORCONSTRUCT::ConstructPoint>& point : drawing.getConstructPoints())
        guides.insert(guides.end(),
                      {{point->getWallPointWidget(), change}, {point->getAngleOverlay(), change}});
    for (const SmartPtr<FLOORCONSTRUCT::ConstructEdge>& edge : drawing.getConstructEdges())
        guides.insert(guides.end(), {{edge->getWallLineWidget(), change},
                                     {edge->getWallWidget(), change},
                                     {edge->getBaseBoardWidget(), change},
                                     {edge->getLengthOverlay(), change}});
    if (drawing.getRoomWidget()) guides.emplace_back(drawing.getRoomWidget(), change);
    return guides;
}

/// Puts another drawing into the place of the present one.
class ExchangeDrawingCmd : public MODELCOMMANDS::PrePostCmd {
public:
    explicit ExchangeDrawingCmd(const SmartPtr<FloorConstruct>& other) : m_other(other) {}

protected:
    void apply(MODELCOMMANDS::Side) override {
        const SmartPtr<FloorConstruct> drawing = presentDrawing();
        drawing->exchange(*m_other);
        FLOORCONSTRUCT::Editor(drawing, nullptr).updateAreaOverlay(drawing->getArea() > 0);
        ConstructionSpace::getInstance()->updateRoomData();
    }

private:
    const SmartPtr<FloorConstruct> m_other;
};

} // namespace

ChangedPlanNote::ChangedPlanNote(const SmartPtr<MODEL::Floorplan>& floorplan, bool isAutosave)
    : m_floorplan(floorplan) {
    if (!floorplan) return;
    // A program that doesn't know the note has saved it along with the room that it was made into.
    floorplan->removeAttributeGroup(NOTE);
    if (floorplan->getRooms().empty() || (isAutosave && presentDrawing()->isDirty()))
        floorplan->addAttributeGroup(describe(*presentDrawing()));
}

ChangedPlanNote::~ChangedPlanNote() {
    if (m_floorplan) m_floorplan->removeAttributeGroup(NOTE);
}

void finishSketch(MODEL::Floorplan& floorplan) {
    if (auto note = takeNote(floorplan)) finishDrawing(presentDrawing(), *note);
}

bool redrawChangedPlan(WorkSpace& workSpace) {
    auto note = takeNote(*workSpace.getProject()->getFloorplan(0));
    if (!note) return false;
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN); // the history of the plan begins there

    const SmartPtr<FloorConstruct> drawing = presentDrawing(), built = new FloorConstruct;
    std::vector<T_AffectedObj> guides = guidesOf(*drawing, E_UOT_REMOVE);
    for (const T_AffectedObj& guide : guides)
        UpdateHandler::getInstance()->updateObject(guide, false);
    built->exchange(*drawing);

    for (const auto& [name, get, set, least, most] : MEASURES)
        (drawing.get()->*set)((built.get()->*get)());
    const SmartPtr<MODEL::Floorplan> sketch = sketchOf((*note)[CORNERS].getTextValue());
    FLOORCONSTRUCT::FloorConstructBuilder(drawing, sketch, nullptr, true).build();
    sketch->setWallPoints({}); // they are the drawing's now
    finishDrawing(drawing, *note);

    for (const T_AffectedObj& guide : guidesOf(*drawing, E_UOT_ADD))
        guides.push_back(guide);
    RedoUndoManager& history = *workSpace.getRedoUndoManager();
    if (const auto step = history.createRedoUndoMacro(QObject::tr("Grundriss ändern"), 0))
        step->addCommand(new ExchangeDrawingCmd(built), guides);
    history.finishRedoUndoMacro();
    return true;
}

} // namespace Brenlix::WORKBENCH

#include "workbench/project/changedPlan.h"

#include "model/Floorplan.h"
#include "model/WallPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/FloorConstructBuilder.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"

#include <QStringList>
#include <cmath>

namespace Brenlix::WORKBENCH {

using FLOORCONSTRUCT::FloorConstruct;

namespace {

constexpr const char* NOTE = "Changed_Plan";
constexpr const char* CORNERS = "corners";
constexpr const char* CLOSED = "closed";

template<typename Number>
struct Setting {
    const char* name;
    Number (FloorConstruct::*get)() const;
    void (FloorConstruct::*set)(Number);
};
constexpr Setting<float> MEASURES[] = {
    {"wall-thickness", &FloorConstruct::getWallThickness, &FloorConstruct::setWallThickness},
    {"base-board-thickness", &FloorConstruct::getBaseBoardThickness, &FloorConstruct::setBaseBoardThickness},
    {"base-board-height", &FloorConstruct::getBaseBoardHeight, &FloorConstruct::setBaseBoardHeight},
    {"room-height", &FloorConstruct::getRoomHeight, &FloorConstruct::setRoomHeight},
};
constexpr Setting<bool> SWITCHES[] = {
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
    for (const auto& [name, get, set] : MEASURES)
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

SmartPtr<MODEL::Floorplan> sketchOf(const std::string& corners) {
    const SmartPtr<MODEL::Floorplan> sketch = new MODEL::Floorplan;
    const QStringList numbers = QString::fromStdString(corners).split(' ', Qt::SkipEmptyParts);
    for (int i = 0; i + 1 < numbers.size(); i += 2) {
        const SmartPtr<MODEL::WallPoint> point = new MODEL::WallPoint;
        point->setPos({numbers[i].toFloat(), numbers[i + 1].toFloat()});
        sketch->addWallPoint(point);
    }
    return sketch;
}

/// Without touching the room, whose levels the construction shares.
void clearDrawing(ConstructionSpace& space) {
    const SmartPtr<MODEL::Level> top = space.getTopLevel();
    const double height = top->getHeight();
    space.clear();
    top->setHeight(height);
    space.setTopLevel(top);
}

} // namespace

ChangedPlanNote::ChangedPlanNote(const SmartPtr<MODEL::Floorplan>& floorplan, bool isAutosave)
    : m_floorplan(floorplan) {
    if (floorplan && (floorplan->getRooms().empty() || (isAutosave && presentDrawing()->isDirty())))
        floorplan->addAttributeGroup(describe(*presentDrawing()));
}

ChangedPlanNote::~ChangedPlanNote() {
    if (m_floorplan) m_floorplan->removeAttributeGroup(NOTE);
}

bool redrawChangedPlan(MODEL::Floorplan& floorplan) {
    if (!floorplan.existAttributeGroup(NOTE)) return false;
    BASE::AttributeGroup note = floorplan.getAttributeGroup(NOTE);
    floorplan.removeAttributeGroup(NOTE);

    ConstructionSpace& space = *ConstructionSpace::getInstance();
    const SmartPtr<FloorConstruct> drawing = space.getFloorConstruct();
    const bool hasRoom = !floorplan.getRooms().empty(); // or else the corners have been drawn already
    if (hasRoom) clearDrawing(space);
    for (const auto& [name, get, set] : MEASURES)
        (drawing.get()->*set)(float(note[name].getNumValue()));
    for (const auto& [name, get, set] : SWITCHES)
        (drawing.get()->*set)(note[name].getNumValue() != 0);

    FLOORCONSTRUCT::Validator validator(drawing);
    if (hasRoom) {
        const SmartPtr<MODEL::Floorplan> sketch = sketchOf(note[CORNERS].getTextValue());
        FLOORCONSTRUCT::FloorConstructBuilder(drawing, sketch, &validator, true).build();
        sketch->setWallPoints({}); // they are the drawing's now
    }
    if (note[CLOSED].getNumValue() != 0)
        FLOORCONSTRUCT::CloseEditor(drawing, &validator).closeFloorConstruct();
    space.getGuiStateDelegate()->isSketchChanged(drawing->isSketch());
    drawing->setDirty(true);
    return true;
}

void redrawBuiltPlan(const SmartPtr<MODEL::Floorplan>& floorplan) {
    ConstructionSpace& space = *ConstructionSpace::getInstance();
    clearDrawing(space);
    FLOORCONSTRUCT::Validator validator(space.getFloorConstruct());
    FLOORCONSTRUCT::FloorConstructBuilder(space.getFloorConstruct(), floorplan, &validator, false).build();
    space.updateRoomData();
}

} // namespace Brenlix::WORKBENCH

#pragma once

#include "model/Floorplan.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/editors/Editor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Makes the drawing of a floor plan that was loaded, so that it can be edited like one that was just drawn.
class FloorConstructBuilder : public Editor {
public:
    /// The drawing has to be empty. `sketch` is for a floor plan without a room, whose wall points stand
    /// where the user has put them; those of a room lie on the centre lines of its walls.
    FloorConstructBuilder(SmartPtr<FloorConstruct> floorConstruct, SmartPtr<MODEL::Floorplan> floorplan,
                          Validator* validator, bool sketch);

    /// False, with nothing made, when the wall points don't suffice for the room.
    bool build();

private:
    void readSettings();
    void createPoints();
    void createEdges();
    void shapeRoom();
    void placeElements();
    void mapElements();

    SmartPtr<MODEL::Floorplan> m_floorplan;
    bool m_sketch;
};

} // namespace Brenlix::FLOORCONSTRUCT

#pragma once

#include "globals/SmartPtr.h"

namespace Brenlix::MODEL {
class Floorplan;
}

/// What has been drawn and not yet become a room is saved as attributes of the floor plan: always while there
/// is no room, and in an autosave also the changes since the room was built. The floor plan itself stays that
/// of the built room.
namespace Brenlix::WORKBENCH {

class WorkSpace;

/// Notes the drawing on the floor plan while it lives, if there are such changes. The floor plan may be null.
class ChangedPlanNote {
public:
    ChangedPlanNote(const SmartPtr<MODEL::Floorplan>& floorplan, bool isAutosave);
    ~ChangedPlanNote();
    ChangedPlanNote(const ChangedPlanNote&) = delete;
    ChangedPlanNote& operator=(const ChangedPlanNote&) = delete;

private:
    const SmartPtr<MODEL::Floorplan> m_floorplan;
};

// These two take the note from a floor plan that was loaded. What no panel would take is ignored.

/// For one without a room, whose corners are drawn already.
void finishSketch(MODEL::Floorplan& floorplan);

/// Goes over to the plan of a built room and draws the changes there, as one undo step. False, with nothing
/// done, when there are none.
bool redrawChangedPlan(WorkSpace& workSpace);

} // namespace Brenlix::WORKBENCH

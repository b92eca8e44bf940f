#pragma once

#include "globals/SmartPtr.h"

namespace Brenlix::MODEL {
class Floorplan;
}

/// What has been drawn and not yet become a room is saved as attributes of the floor plan: always while there
/// is no room, and in an autosave also the changes since the room was built. The floor plan itself stays that
/// of the built room.
namespace Brenlix::WORKBENCH {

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

/// Takes the note from a floor plan that was loaded, and draws the plan accordingly. False when there is
/// none.
bool redrawChangedPlan(MODEL::Floorplan& floorplan);

/// Draws the plan of a built room anew, without what has been changed since. Undo steps of the old drawing
/// are of no use afterwards.
void redrawBuiltPlan(const SmartPtr<MODEL::Floorplan>& floorplan);

} // namespace Brenlix::WORKBENCH

#pragma once

#include "globals/SmartPtr.h"

namespace Brenlix::MODEL {
class Floorplan;
}

/// An autosave also keeps what has been changed in the plan since the room was built, and not yet become a
/// room: as attributes of the floor plan, which itself stays that of the built room.
namespace Brenlix::WORKBENCH {

/// Notes the drawing on the floor plan while it lives, if there are such changes. The floor plan may be null.
class ChangedPlanNote {
public:
    explicit ChangedPlanNote(const SmartPtr<MODEL::Floorplan>& floorplan);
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

#pragma once

#include "widgets/RoomWidget.h"
#include "workbench/floorconstruct/editors/Editor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Closes a sketch into a room with thick walls, base boards and a floor, and opens it again.
class CloseEditor : public Editor {
public:
    using Editor::Editor;

    /// False, with nothing but red marks changed, below three corners, for corners in one place and for walls
    /// that fold back. Walls that cross give a room that is not valid.
    bool closeFloorConstruct();

    /// For a ring whose corners have been moved since it was closed: whatever the validator finds.
    void closeAgain();

    /// The points of the model stay where closing has put them.
    void openFloorConstruct();

private:
    void close(bool valid);
    void showWallLines(bool visible);
    void showWalls(const ShapeGenerator& shapes);
    void cutSharpEnds(); ///< their mitres would reach far across the plan
    SmartPtr<WIDGETS::RoomWidget> addRoomWidget(const std::vector<BASE::Vector2>& outline);
    void removeRoomWidget();
    /// Without a room widget the drawing is a sketch.
    void setRoom(SmartPtr<WIDGETS::RoomWidget> widget, bool valid, float area);
};

} // namespace Brenlix::FLOORCONSTRUCT

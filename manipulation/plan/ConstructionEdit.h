#pragma once

#include "globals/options/FloorplanOptions.h"
#include "manipulation/GestureGuard.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"

#include <functional>
#include <memory>

namespace Brenlix::FLOORCONSTRUCT {
class CmdPusher;
}

namespace Brenlix::MANIPULATION {

/// A corner or a wall of the drawing, its room, or nothing.
struct ConstructElement {
    static ConstructElement selected(); ///< a corner rather than a wall, a wall rather than the room

    bool isCorner() const { return type == E_FS_WALL_POINT; }
    bool isWall() const { return type == E_FS_WALL; }

    E_FloorplanSelectionType type = E_FS_NOTHING;
    unsigned int index = 0; ///< of a corner or a wall
};

/// One edit of the drawing, which becomes at most one undo step. It holds the workspace's lock and its error
/// code for as long as it lives, and keeps track of the selection, the panel and the red marks.
class ConstructionEdit {
public:
    using PushEditors = std::function<void(FLOORCONSTRUCT::CmdPusher&)>;

    /// Null while somebody else has the lock.
    static std::unique_ptr<ConstructionEdit> begin(E_PotentialErrorCode code = E_PEC_NONE);

    FLOORCONSTRUCT::FloorConstruct& construct() const { return *m_floorConstruct; }
    FLOORCONSTRUCT::Validator& validator() { return m_validator; }
    BASE::Vector2 cornerAt(unsigned int index, int steps) const; ///< that many further round the ring

    /// Deselects everything else, and tells the panel.
    void select(const ConstructElement& element);
    void showInPanel(const ConstructElement& element,
                     const FLOORCONSTRUCT::GuiStateEditor::Skipped& skipped = {});
    void restoreSelection(); ///< and the panel

    /// Makes the step of what the builder and the editors have recorded, which `pushEditors` hands over in
    /// the order in which they have worked, and of the selection.
    void commit(const QString& undoText, const PushEditors& pushEditors);
    /// The step for a selection alone; none when that is what it was.
    void commitSelection();

private:
    ConstructionEdit();

    GestureGuard m_guard;
    const SmartPtr<FLOORCONSTRUCT::FloorConstruct> m_floorConstruct;
    FLOORCONSTRUCT::Validator m_validator;
    FLOORCONSTRUCT::GuiStateEditor m_guiStateEditor;
    FLOORCONSTRUCT::SelectionEditor m_selectionEditor;
};

} // namespace Brenlix::MANIPULATION

#pragma once

#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/panel/GuiParams.h"

#include <QList>
#include <optional>

namespace Brenlix::FLOORCONSTRUCT {

/// A value that is not to be sent to the panel, because the user is typing it there.
enum E_GuiStateUpdateParams : int {
    E_GSU_POINT_POSITION = 1,
    E_GSU_EDGE_POSITION = 2,
    E_GSU_EDGE_LENGTH = 3,
    E_GSU_EDGE_ANGLE = 4,
    E_GSU_EDGE_REFERENCE = 5,
    E_GSU_BASE_BOARDS_ENABLED = 6,
    E_GSU_BASE_BOARD_HEIGHT = 7,
    E_GSU_BASE_BOARD_THICKNESS = 8,
    E_GSU_ROOM_HEIGHT = 9,
    E_GSU_WALL_THICKNESS = 10,
    E_GSU_TOP_PLANES_ENABLED = 11
};

/// Shows the selected corner, wall or room in the floor-plan panel, and remembers what the panel showed
/// before and after an edit, so that it follows when the edit is cancelled, undone or redone.
class GuiStateEditor {
public:
    using Skipped = QList<E_GuiStateUpdateParams>;

    explicit GuiStateEditor(SmartPtr<FloorConstruct> floorConstruct);
    GuiStateEditor(const GuiStateEditor&) = delete;
    GuiStateEditor& operator=(const GuiStateEditor&) = delete;

    void refresh(); ///< goes over to the construction space's present drawing

    void storePreState() { m_preState = getSelectedGuiParams(); }
    void storePostState() { m_postState = getSelectedGuiParams(); }
    /// Puts the panel back, and nothing else.
    void restore();
    void clear();
    void cancel() { clear(); }

    /// Sends what is selected: a corner rather than a wall, a wall rather than the room.
    void updateGuiParams();
    void updateConstructionPointGuiParam(unsigned int index, const Skipped& skipped = {});
    void updateConstructionEdgeGuiParam(unsigned int index, const Skipped& skipped = {});
    void updateConstructionRoomGuiParam(const Skipped& skipped = {});
    void updateConstructionVoidSelection();

    ConstructEdgeGuiParams getConstructEdgeGuiParams(unsigned int index) const;

protected:
    friend class CmdPusher;

    // Empty until they are stored.
    const std::optional<GuiParams>& getPreState() const { return m_preState; }
    const std::optional<GuiParams>& getPostState() const { return m_postState; }

private:
    GuiParams getSelectedGuiParams() const;
    ConstructPointGuiParams getConstructPointGuiParams(unsigned int index) const;
    ConstructRoomGuiParams getConstructRoomGuiParams() const;

    SmartPtr<FloorConstruct> m_floorConstruct;
    std::optional<GuiParams> m_preState;
    std::optional<GuiParams> m_postState;
};

} // namespace Brenlix::FLOORCONSTRUCT

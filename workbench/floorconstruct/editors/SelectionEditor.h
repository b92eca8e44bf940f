#pragma once

#include "widgets/RoomWidget.h"
#include "widgets/SceneTextWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"
#include "workbench/floorconstruct/ChangeLog.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/FloorConstruct.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Selects one corner, one wall or the room, and shows that in the scene.
///
/// It remembers what it has changed until `clear`: for `restore`, or for the command pusher.
class SelectionEditor {
public:
    explicit SelectionEditor(SmartPtr<FloorConstruct> floorConstruct);
    SelectionEditor(const SelectionEditor&) = delete;
    SelectionEditor& operator=(const SelectionEditor&) = delete;

    // Selecting deselects everything else.
    void selectConstructPoint(unsigned int index, bool select);
    void selectConstructEdge(unsigned int index, bool select);
    void selectConstructRoom(bool select); ///< a sketch has no room to select
    void unselectAll();

    bool hasSelectionChange() const;
    void restore();
    void clear() { m_changes = Changes(); }
    void cancel() { clear(); }
    void refresh() {} ///< nothing to do: the points are counted when they are needed

protected:
    friend class CmdPusher;

    struct Changes {
        ChangeLog<FloorConstruct> floorConstructSelect;
        ChangeLog<ConstructPoint> constructPointSelect;
        ChangeLog<ConstructEdge> constructEdgeSelect;
        ChangeLog<WIDGETS::WallPointWidget> wallPointWidgetSelect;
        ChangeLog<WIDGETS::WallWidget> wallWidgetSelect; ///< walls and wall lines
        ChangeLog<WIDGETS::SceneTextWidget> sceneTextWidgetSelect;
        ChangeLog<WIDGETS::SceneTextWidget> sceneTextWidgetVisibility;
        ChangeLog<WIDGETS::RoomWidget> roomWidgetSelect;
        ChangeLog<ConstructPoint> constructPointReference;
        ChangeLog<WIDGETS::WallPointWidget> wallPointWidgetReference;
        bool selectionMade = false;
        bool deselectionMade = false;
    };
    const Changes& getChanges() const { return m_changes; }

private:
    void beginChange(bool select);
    void selectLabel(const SmartPtr<WIDGETS::SceneTextWidget>& label, bool select, bool visible);

    SmartPtr<FloorConstruct> m_floorConstruct;
    Changes m_changes;
};

} // namespace Brenlix::FLOORCONSTRUCT

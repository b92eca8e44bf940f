#pragma once

#include "widgets/RoomWidget.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The settings and flags of the drawing before and after a change, and a point or an edge, or one of each,
/// that the change inserts or removes.
class FloorConstructCmd : public PrePostCmd {
public:
    /// With `inserts` a redo inserts the point and the edge, and an undo removes them; else the other way
    /// round.
    explicit FloorConstructCmd(SmartPtr<FLOORCONSTRUCT::FloorConstruct> construct, bool inserts = true);

    SmartPtr<FLOORCONSTRUCT::FloorConstruct> getFloorConstruct() const { return m_construct; }

    SmartPtr<FLOORCONSTRUCT::ConstructPoint> getConstructPoint() const { return m_point; }
    void setConstructPoint(SmartPtr<FLOORCONSTRUCT::ConstructPoint> point) { m_point = point; }
    void setConstructPointIndex(unsigned int index) { m_pointIndex = index; }
    SmartPtr<FLOORCONSTRUCT::ConstructEdge> getConstructEdge() const { return m_edge; }
    void setConstructEdge(SmartPtr<FLOORCONSTRUCT::ConstructEdge> edge) { m_edge = edge; }
    void setConstructEdgeIndex(unsigned int index) { m_edgeIndex = index; }

    void insert();
    void remove();

    /// Each undo and redo lets the ring run the other way.
    void setTurnsRound() { m_turnsRound = true; }

    void setPreIsSketch(bool sketch) { m_sketch.pre = sketch; }
    void setPostIsSketch(bool sketch) { m_sketch.post = sketch; }
    void setPreRoomWidget(SmartPtr<WIDGETS::RoomWidget> widget) { m_roomWidget.pre = widget; }
    void setPostRoomWidget(SmartPtr<WIDGETS::RoomWidget> widget) { m_roomWidget.post = widget; }
    void setPreValid(bool valid) { m_valid.pre = valid; }
    void setPostValid(bool valid) { m_valid.post = valid; }
    void setPreArea(float area) { m_area.pre = area; }
    void setPostArea(float area) { m_area.post = area; }
    void setPreWallThickness(float thickness) { m_wallThickness.pre = thickness; }
    void setPostWallThickness(float thickness) { m_wallThickness.post = thickness; }
    void setPreBaseboardThickness(float thickness) { m_baseBoardThickness.pre = thickness; }
    void setPostBaseboardThickness(float thickness) { m_baseBoardThickness.post = thickness; }
    void setPreBaseboardHeight(float height) { m_baseBoardHeight.pre = height; }
    void setPostBaseboardHeight(float height) { m_baseBoardHeight.post = height; }
    void setPreRoomHeight(float height) { m_roomHeight.pre = height; }
    void setPostRoomHeight(float height) { m_roomHeight.post = height; }
    void setPreBaseBoardEnable(bool enabled) { m_baseBoardsEnabled.pre = enabled; }
    void setPostBaseBoardEnable(bool enabled) { m_baseBoardsEnabled.post = enabled; }
    void setPreTopPlanesEnable(bool enabled) { m_topPlanesEnabled.pre = enabled; }
    void setPostTopPlanesEnable(bool enabled) { m_topPlanesEnabled.post = enabled; }
    void setPreDirty(bool dirty) { m_dirty.pre = dirty; }
    void setPostDirty(bool dirty) { m_dirty.post = dirty; }
    void setPreSelect(bool selected) { m_selected.pre = selected; }
    void setPostSelect(bool selected) { m_selected.post = selected; }

protected:
    void apply(Side side) override;

private:
    SmartPtr<FLOORCONSTRUCT::FloorConstruct> m_construct;
    bool m_inserts;
    SmartPtr<FLOORCONSTRUCT::ConstructPoint> m_point; ///< may be null, like the edge
    SmartPtr<FLOORCONSTRUCT::ConstructEdge> m_edge;
    unsigned int m_pointIndex = 0;
    unsigned int m_edgeIndex = 0;
    bool m_turnsRound = false;

    PrePost<bool> m_sketch;
    PrePost<SmartPtr<WIDGETS::RoomWidget>> m_roomWidget;
    PrePost<bool> m_valid;
    PrePost<float> m_area;
    PrePost<float> m_wallThickness;
    PrePost<float> m_baseBoardThickness;
    PrePost<float> m_baseBoardHeight;
    PrePost<float> m_roomHeight;
    PrePost<bool> m_baseBoardsEnabled;
    PrePost<bool> m_topPlanesEnabled;
    PrePost<bool> m_dirty;
    PrePost<bool> m_selected;
};

} // namespace Brenlix::MODELCOMMANDS

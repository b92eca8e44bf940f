#pragma once

#include "workbench/floorconstruct/CmdList.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

#include <vector>

namespace Brenlix::MODELCOMMANDS {
class AngleOverlayWidgetCmd;
class AreaOverlayWidgetCmd;
class BaseBoardWidgetCmd;
class ConstructEdgeCmd;
class ConstructPointCmd;
class FloorConstructCmd;
class QuadWidgetCmd;
class RoomWidgetCmd;
class WallLengthOverlayWidgetCmd;
class WallPointCmd;
class WallPointWidgetCmd;
class WallWidgetCmd;
} // namespace Brenlix::MODELCOMMANDS

namespace Brenlix::STATECOMMANDS {
class FloorConstructStateCmd;
}

namespace Brenlix::FLOORCONSTRUCT {

class FloorConstruct;
class ShapeGenerator;
class Validator;

/// Gives the widgets and labels of the drawing their places, shapes and values during one edit, and records
/// what it changes for the command pusher. The base of all editors.
///
/// `update` shows a change at once. `record` counts only for an editor that was made to record; what has no
/// such argument says whether it records. Indices have to be in range.
class Editor {
public:
    /// The validator stays the caller's. It may be null for an editor that only places things.
    Editor(SmartPtr<FloorConstruct> construct, Validator* validator, bool record);
    virtual ~Editor();
    Editor(const Editor&) = delete;
    Editor& operator=(const Editor&) = delete;

    /// The room has to be built anew. Always recorded.
    void setFloorConstructDirty();

    void setWallLineWidgetTransformation(unsigned int edgeIndex, bool update, bool record);
    void setWallLineWidgetTransformation(SmartPtr<ConstructEdge> edge, SmartPtr<ConstructPoint> start,
                                         SmartPtr<ConstructPoint> end, bool update, bool record);

    /// The length label, with the wall line of a sketch or with wall and base board of a closed room.
    void showEdgeElements(unsigned int edgeIndex, bool visible);

    /// After a corner of a closed room has come or gone: validates, and brings the edge, its two neighbours,
    /// the floor and the area up to date. Always recorded.
    void reshapeWallWidget(unsigned int edgeIndex);

    /// The label sits inside the smaller of the two angles. Without both neighbours it shows 0.
    void updateAngleOverlay(unsigned int pointIndex, bool update, bool record);
    void updateAngleOverlay(SmartPtr<ConstructPoint> point, SmartPtr<ConstructPoint> previous,
                            SmartPtr<ConstructPoint> next, bool update, bool record);
    /// The label sits to the left of the edge.
    void updateLengthOverlay(unsigned int edgeIndex, bool update, bool record);
    void updateLengthOverlay(SmartPtr<ConstructEdge> edge, SmartPtr<ConstructPoint> start,
                             SmartPtr<ConstructPoint> end, bool update, bool record);
    /// Without `show` the label says that there is no area. Always recorded.
    void updateAreaOverlay(bool show);

protected:
    friend class CmdPusher;

    // The drawing as it is now. Indices go round the ring: -1 is the last.
    unsigned int numPoints() const;
    unsigned int wrapped(int index) const;
    SmartPtr<ConstructPoint> pointAt(int index) const;
    SmartPtr<ConstructEdge> edgeAt(int index) const;

    float calculateArea() const; ///< in square centimetres
    /// Sets `m_counterClockwise`, from the corners of the drawing or else from the points of the model.
    void updateWinding(bool useConstructPoints);

    // These stretch a widget of length 1 along its edge, and show it at once.
    void setWallWidgetTransformation(unsigned int edgeIndex, bool record);
    void setWallWidgetTransformation(SmartPtr<ConstructEdge> edge, SmartPtr<ConstructPoint> start,
                                     SmartPtr<ConstructPoint> end, bool record);
    void setBaseBoardWidgetTransformation(unsigned int edgeIndex, bool record);
    void setBaseBoardWidgetTransformation(SmartPtr<ConstructEdge> edge, SmartPtr<ConstructPoint> start,
                                          SmartPtr<ConstructPoint> end, bool record);

    // Not recorded.
    void setWallPointWidgetTransformation(unsigned int pointIndex, const BASE::Vector2& position,
                                          bool update);
    void setWallPointWidgetTransformation(SmartPtr<ConstructPoint> point, const BASE::Vector2& position,
                                          bool update);

    // A plain rectangle that is stretched along the edge, so that it follows a drag without a new mesh. Not
    // recorded; `updateWinding` comes first.
    void openWallWidget(unsigned int edgeIndex);
    void openBaseBoardWidget(unsigned int edgeIndex);

    // Cuts one end of a mitred outline square, through the corner. Not recorded; `updateWinding` comes first.
    void openWallWidgetHalf(unsigned int edgeIndex, bool atEnd);
    void openBaseBoardWidgetHalf(unsigned int edgeIndex, bool atEnd);

    // Each changes and shows one thing, unless it is like that already. Recorded if the editor records.
    void showWidget(SmartPtr<WIDGETS::WallWidget> widget, bool visible);
    void showWidget(SmartPtr<WIDGETS::BaseBoardWidget> widget, bool visible);
    void showLengthOverlay(SmartPtr<WIDGETS::WallLengthOverlayWidget> overlay, bool visible);

    /// Validates, and tells the drawing the result. Always recorded.
    void updateValidity();
    /// All of them, in a closed room. They stay hidden while they are switched off.
    void showBaseBoards(bool show);

    /// Gives the widget of a new command a shape and a visibility, shows it, and stores both for the redo.
    static void setOutline(MODELCOMMANDS::QuadWidgetCmd& cmd, const BASE::BoundingBox2& shape, bool visible);

    /// Moves the points of the model, one for each corner. Those that move are always recorded.
    void setWallPoints(const std::vector<BASE::Vector2>& positions);

    /// The mesh of the floor; empty when the last validation has found that there can be none.
    SmartPtr<BASE::Geometry> createFloor(const std::vector<BASE::Vector2>& outline) const;
    /// Lets the ring of a closed room run counter-clockwise, as in the building: then the left end of a wall
    /// is left for somebody in the room, and its angles are those of the room. Gives the corners other
    /// indices. Always recorded.
    void orientRing();

    /// Gives the room widget a new floor, and shows the area unless the last validation has found that walls
    /// cross. Always recorded.
    void updateFloorAndArea(const std::vector<BASE::Vector2>& outline);

    Validator* getValidator() const { return m_validator; }

    CmdList<MODELCOMMANDS::FloorConstructCmd>& getFloorConstructCmds() { return m_floorConstructCmds; }
    CmdList<MODELCOMMANDS::ConstructPointCmd>& getConstructPointCmds() { return m_constructPointCmds; }
    CmdList<MODELCOMMANDS::ConstructEdgeCmd>& getConstructEdgeCmds() { return m_constructEdgeCmds; }
    CmdList<MODELCOMMANDS::WallPointCmd>& getWallPointCmds() { return m_wallPointCmds; }
    CmdList<STATECOMMANDS::FloorConstructStateCmd>& getFloorConstructStateCmds() { return m_stateCmds; }
    CmdList<MODELCOMMANDS::WallWidgetCmd>& getWallWidgetCmds() { return m_wallWidgetCmds; }
    CmdList<MODELCOMMANDS::WallPointWidgetCmd>& getWallPointWidgetCmds() { return m_wallPointWidgetCmds; }
    CmdList<MODELCOMMANDS::WallLengthOverlayWidgetCmd>& getWallLengthOverlayWidgetCmds() {
        return m_lengthCmds;
    }
    CmdList<MODELCOMMANDS::AngleOverlayWidgetCmd>& getAngleOverlayWidgetCmds() { return m_angleCmds; }
    CmdList<MODELCOMMANDS::RoomWidgetCmd>& getRoomWidgetCmds() { return m_roomWidgetCmds; }
    CmdList<MODELCOMMANDS::BaseBoardWidgetCmd>& getBaseBoardWidgetCmds() { return m_baseBoardWidgetCmds; }
    CmdList<MODELCOMMANDS::AreaOverlayWidgetCmd>& getAreaOverlayWidgetCmds() { return m_areaCmds; }

    SmartPtr<FloorConstruct> m_floorConstruct;
    bool m_counterClockwise = true;

    // Those of the open shapes; at first the drawing's.
    float m_wallThickness;
    float m_baseBoardThickness;

private:
    /// Where a wall or a base board lies across its edge; distances count outwards.
    struct Band {
        float inner, outer;
    };
    Band wallBand() const { return {0.0f, m_wallThickness}; }
    Band baseBoardBand() const { return {-m_baseBoardThickness, 0.0f}; }
    BASE::BoundingBox2 withSquareEnd(BASE::BoundingBox2 shape, Band band, unsigned int edgeIndex,
                                     bool atEnd) const;

    /// Null when nothing is to be recorded.
    template<typename Cmd>
    CmdList<Cmd>* recording(CmdList<Cmd>& list, bool record) const {
        return m_record && record ? &list : nullptr;
    }

    /// `startChanged` and `endChanged` tell at which of its corners the edge has a new neighbour.
    void reshapeEdge(unsigned int edgeIndex, const ShapeGenerator& shapes, bool startChanged,
                     bool endChanged);

    Validator* m_validator;
    bool m_record;

    CmdList<MODELCOMMANDS::FloorConstructCmd> m_floorConstructCmds;
    CmdList<MODELCOMMANDS::ConstructPointCmd> m_constructPointCmds;
    CmdList<MODELCOMMANDS::ConstructEdgeCmd> m_constructEdgeCmds;
    CmdList<MODELCOMMANDS::WallPointCmd> m_wallPointCmds;
    CmdList<STATECOMMANDS::FloorConstructStateCmd> m_stateCmds;
    CmdList<MODELCOMMANDS::WallWidgetCmd> m_wallWidgetCmds; ///< of walls and wall lines
    CmdList<MODELCOMMANDS::WallPointWidgetCmd> m_wallPointWidgetCmds;
    CmdList<MODELCOMMANDS::WallLengthOverlayWidgetCmd> m_lengthCmds;
    CmdList<MODELCOMMANDS::AngleOverlayWidgetCmd> m_angleCmds;
    CmdList<MODELCOMMANDS::RoomWidgetCmd> m_roomWidgetCmds;
    CmdList<MODELCOMMANDS::BaseBoardWidgetCmd> m_baseBoardWidgetCmds;
    CmdList<MODELCOMMANDS::AreaOverlayWidgetCmd> m_areaCmds;
};

} // namespace Brenlix::FLOORCONSTRUCT

#pragma once

#include "workbench/floorconstruct/CmdList.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

#include <tuple>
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

/// Gives the widgets and labels of the drawing their places, shapes and values during one edit, shows that at
/// once, and records what it changes for the command pusher. The base of all editors.
///
/// Every change is recorded unless its operation says otherwise. Indices have to be in range.
class Editor {
public:
    /// The validator stays the caller's. It may be null for an editor that only places things.
    Editor(SmartPtr<FloorConstruct> construct, Validator* validator);
    virtual ~Editor();
    Editor(const Editor&) = delete;
    Editor& operator=(const Editor&) = delete;

    /// The room has to be built anew.
    void setFloorConstructDirty();

    void setWallLineWidgetTransformation(unsigned int edgeIndex, bool recorded);

    /// The length label, with the wall line of a sketch or with wall and base board of a closed room.
    void showEdgeElements(unsigned int edgeIndex, bool visible);

    /// After a corner of a closed room has come or gone: validates, and brings the edge, its two neighbours,
    /// the floor and the area up to date.
    void reshapeWallWidget(unsigned int edgeIndex);

    /// The label sits inside the smaller of the two angles. Without both neighbours it shows 0.
    void updateAngleOverlay(unsigned int pointIndex, bool recorded);
    /// The label sits to the left of the edge.
    void updateLengthOverlay(unsigned int edgeIndex, bool recorded);
    /// Without `show` the label says that there is no area.
    void updateAreaOverlay(bool show);

    // The same for a preview, which is no part of the drawing. Not recorded.
    void setWallLineWidgetTransformation(SmartPtr<ConstructEdge> edge, SmartPtr<ConstructPoint> start,
                                         SmartPtr<ConstructPoint> end);
    void updateAngleOverlay(SmartPtr<ConstructPoint> point, SmartPtr<ConstructPoint> previous,
                            SmartPtr<ConstructPoint> next);
    void updateLengthOverlay(SmartPtr<ConstructEdge> edge, SmartPtr<ConstructPoint> start,
                             SmartPtr<ConstructPoint> end);
    /// Takes the angle's label to the other side of its corner where it covers the length of one of these.
    void uncoverLengths(SmartPtr<ConstructPoint> point, const std::vector<SmartPtr<ConstructEdge>>& edges);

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

    // These stretch a widget of length 1 along its edge. Not recorded.
    void setWallWidgetTransformation(unsigned int edgeIndex);
    void setBaseBoardWidgetTransformation(unsigned int edgeIndex);

    /// Not recorded.
    void setWallPointWidgetTransformation(unsigned int pointIndex, const BASE::Vector2& position);

    // A plain rectangle that is stretched along the edge, so that it follows a drag without a new mesh. Not
    // recorded; `updateWinding` comes first.
    void openWallWidget(unsigned int edgeIndex);
    void openBaseBoardWidget(unsigned int edgeIndex);

    // Cuts one end of a mitred outline square, through the corner. Not recorded; `updateWinding` comes first.
    void openWallWidgetHalf(unsigned int edgeIndex, bool atEnd);
    void openBaseBoardWidgetHalf(unsigned int edgeIndex, bool atEnd);

    // Each changes and shows one thing, unless it is like that already.
    void showWidget(SmartPtr<WIDGETS::WallWidget> widget, bool visible);
    void showWidget(SmartPtr<WIDGETS::BaseBoardWidget> widget, bool visible);
    void showLengthOverlay(SmartPtr<WIDGETS::WallLengthOverlayWidget> overlay, bool visible);

    /// Validates, and tells the drawing the result.
    void updateValidity();
    /// All of them, in a closed room. They stay hidden while they are switched off.
    void showBaseBoards(bool show);

    /// Gives the widget of a new command a shape and a visibility, shows it, and stores both for the redo.
    static void setOutline(MODELCOMMANDS::QuadWidgetCmd& cmd, const BASE::BoundingBox2& shape, bool visible);

    /// Moves the points of the model, one for each corner.
    void setWallPoints(const std::vector<BASE::Vector2>& positions);

    /// The mesh of the floor; empty when the last validation has found that there can be none.
    SmartPtr<BASE::Geometry> createFloor(const std::vector<BASE::Vector2>& outline) const;
    /// Lets the ring of a closed room run counter-clockwise, as in the building: then the left end of a wall
    /// is left for somebody in the room, and its angles are those of the room. Gives the corners other
    /// indices.
    void orientRing();

    /// Gives the room widget a new floor, and shows the area unless the last validation has found that walls
    /// cross.
    void updateFloorAndArea(const std::vector<BASE::Vector2>& outline);

    Validator* getValidator() const { return m_validator; }

    /// Records a command that holds the element as it is now, for the caller to complete. `kind` is what the
    /// scene has to do after an undo or a redo.
    template<typename Cmd, typename Element>
    Cmd& record(const Element& element, E_UpdateOperationType kind = E_UOT_NONE) {
        return std::get<CmdList<Cmd>>(m_cmds).record(element, kind);
    }

    SmartPtr<FloorConstruct> m_floorConstruct;
    bool m_counterClockwise = true;

    /// What is recorded. The undo step takes the kinds in this order.
    std::tuple<CmdList<MODELCOMMANDS::FloorConstructCmd>, CmdList<MODELCOMMANDS::ConstructPointCmd>,
               CmdList<MODELCOMMANDS::ConstructEdgeCmd>, CmdList<MODELCOMMANDS::WallPointCmd>,
               CmdList<STATECOMMANDS::FloorConstructStateCmd>, CmdList<MODELCOMMANDS::WallPointWidgetCmd>,
               CmdList<MODELCOMMANDS::WallWidgetCmd>, CmdList<MODELCOMMANDS::WallLengthOverlayWidgetCmd>,
               CmdList<MODELCOMMANDS::AngleOverlayWidgetCmd>, CmdList<MODELCOMMANDS::RoomWidgetCmd>,
               CmdList<MODELCOMMANDS::BaseBoardWidgetCmd>, CmdList<MODELCOMMANDS::AreaOverlayWidgetCmd>>
        m_cmds;

private:
    /// Where a wall or a base board lies across its edge; distances count outwards.
    struct Band {
        float inner, outer;
    };
    Band wallBand() const;
    Band baseBoardBand() const;
    BASE::BoundingBox2 withSquareEnd(BASE::BoundingBox2 shape, Band band, unsigned int edgeIndex,
                                     bool atEnd) const;

    /// `startChanged` and `endChanged` tell at which of its corners the edge has a new neighbour.
    void reshapeEdge(unsigned int edgeIndex, const ShapeGenerator& shapes, bool startChanged,
                     bool endChanged);

    Validator* m_validator;
};

} // namespace Brenlix::FLOORCONSTRUCT

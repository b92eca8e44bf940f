#pragma once

#include "globals/SmartPtr.h"
#include "workbench/floorconstruct/CmdList.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

namespace Brenlix::MODELCOMMANDS {
class FloorConstructCmd;
class WallCmd;
} // namespace Brenlix::MODELCOMMANDS

namespace Brenlix::FLOORCONSTRUCT {

class FloorConstruct;

/// Inserts points into the drawing and removes them, with the edges that come and go with them, and records
/// that for the command pusher. It touches no widget.
///
/// The chain stays well formed: two points have one edge; from three on it is a ring, whose edge k runs from
/// point k to the next, and so does its wall. Indices have to be in range.
class Builder {
public:
    explicit Builder(SmartPtr<FloorConstruct> construct);
    ~Builder();
    Builder(const Builder&) = delete;
    Builder& operator=(const Builder&) = delete;

    /// The first point needs no edge, the third one two, every other one `edge1`.
    void addPoint(unsigned int index, SmartPtr<ConstructPoint> point, SmartPtr<ConstructEdge> edge1,
                  SmartPtr<ConstructEdge> edge2);
    /// Two points in a row, which use up the edges in their order.
    void addEdge(unsigned int index, SmartPtr<ConstructPoint> point1, SmartPtr<ConstructPoint> point2,
                 SmartPtr<ConstructEdge> edge1, SmartPtr<ConstructEdge> edge2, SmartPtr<ConstructEdge> edge3);

    void removePoint(unsigned int index);
    void removeEdge(unsigned int index); ///< with both of its points

protected:
    friend class CmdPusher;

    CmdList<MODELCOMMANDS::FloorConstructCmd>& getFloorConstructCmds() { return m_floorConstructCmds; }
    CmdList<MODELCOMMANDS::WallCmd>& getWallCmds() { return m_wallCmds; }

private:
    /// What one command inserts or removes; either may be null.
    struct Elements {
        SmartPtr<ConstructPoint> point;
        unsigned int pointIndex = 0;
        SmartPtr<ConstructEdge> edge;
        unsigned int edgeIndex = 0;
    };

    void addThirdPoint(unsigned int index, const SmartPtr<ConstructPoint>& point,
                       const SmartPtr<ConstructEdge>& edge1, const SmartPtr<ConstructEdge>& edge2);
    void removeThirdPoint(unsigned int index);
    void swapLastTwoPoints();

    void insert(const Elements& elements, E_UpdateOperationType kind = E_UOT_ADD);
    void remove(const Elements& elements, E_UpdateOperationType kind = E_UOT_REMOVE);
    void change(const Elements& elements, bool inserts, E_UpdateOperationType kind);

    /// Lets the wall of the edge run between the points that the chain gives it now.
    void connectWall(unsigned int edgeIndex);
    void setWallEnds(const ConstructEdge& edge, SmartPtr<MODEL::WallPoint> start,
                     SmartPtr<MODEL::WallPoint> end);

    SmartPtr<FloorConstruct> m_construct;
    CmdList<MODELCOMMANDS::FloorConstructCmd> m_floorConstructCmds;
    CmdList<MODELCOMMANDS::WallCmd> m_wallCmds;
};

} // namespace Brenlix::FLOORCONSTRUCT

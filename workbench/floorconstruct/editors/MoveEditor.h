#pragma once

#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/editors/StateRestorer.h"

#include <vector>

namespace Brenlix::FLOORCONSTRUCT {

/// Moves one corner, or the two corners of one wall: a begin, any number of steps, then an end or `cancel`.
///
/// The steps only let the scene follow. The end leaves the commands for one undo step; marking the drawing
/// dirty is up to the caller. The base looks after markers, wall lines and labels.
class MoveEditor : public Editor, public StateRestorer {
public:
    MoveEditor(SmartPtr<FloorConstruct> floorConstruct, Validator* validator);
    ~MoveEditor() override;

    void beginMoveConstructPoint(unsigned int index) { beginMove(index, 1); }
    void moveConstructPoint(const BASE::Vector2& position);
    void endMovingPoint() { endMove(); }

    void beginMoveConstructEdge(unsigned int index) { beginMove(index, 2); }
    void moveConstructEdge(const BASE::Vector2& start, const BASE::Vector2& end);
    void moveConstructEdge(const BASE::Vector2& offset); ///< from where the last step has left it
    void endMovingEdge() { endMove(); }

    /// Puts back all that the move has changed, and the validator's marks.
    void cancel();

protected:
    using Indices = std::vector<unsigned int>;

    // What a subclass adds to the begin, to each step and to the end.
    virtual void prepare() {}
    virtual void follow() {}
    virtual void finish() {}

    /// Before the outlines of the edge's wall and base board change.
    void stageShapes(unsigned int edgeIndex);

    int m_firstPoint = 0;  ///< of those that move
    int m_lastPoint = 0;   ///< counted on from the first: it may lie beyond the end of the ring
    Indices m_movingEdges; ///< with a corner that moves

private:
    void beginMove(unsigned int firstPoint, int count);
    void setPosition(int pointIndex, const BASE::Vector2& position);
    void step();
    void endMove();
    void finalizeMoveCommands(); ///< completes the staged ones and hands them to the editor's lists

    /// From `first` to `last` round the ring, each once, without those from `limit` on.
    Indices range(int first, int last, unsigned int limit) const;

    Indices m_turningPoints; ///< whose angle changes

    struct StagedCmds;
    std::unique_ptr<StagedCmds> m_staged; ///< made before the change, completed at its end
};

} // namespace Brenlix::FLOORCONSTRUCT

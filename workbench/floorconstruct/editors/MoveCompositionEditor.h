#pragma once

#include "workbench/floorconstruct/editors/MoveEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

class ShapeGenerator;

/// Moves a corner or a wall of a closed room.
///
/// While they move, walls and base boards are plain rectangles that their nodes stretch. Mitres, validation,
/// wall points, floor and area follow once, at the end. What can't be built is kept and marked.
class MoveCompositionEditor : public MoveEditor {
public:
    using MoveEditor::MoveEditor;

private:
    void prepare() override;
    void follow() override;
    void finish() override;

    /// When the ring has turned over, every wall lies on the other side of its edge: all are reshaped then.
    void checkWindingChanged();
    void cutSquare(unsigned int edgeIndex, bool atEnd);
    void reshape(unsigned int edgeIndex, const ShapeGenerator& shapes);

    Indices m_reshapedEdges; ///< at first those that move, and their neighbours
};

} // namespace Brenlix::FLOORCONSTRUCT

#pragma once

#include "workbench/floorconstruct/editors/MoveEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Moves a corner or a wall of a sketch. Nothing is validated, and the model's wall points stay where they
/// are.
class MoveSketchEditor : public MoveEditor {
public:
    using MoveEditor::MoveEditor;
};

} // namespace Brenlix::FLOORCONSTRUCT

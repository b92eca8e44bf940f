#include "manipulation/plan/ConstructionMove.h"

#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/editors/MoveCompositionEditor.h"
#include "workbench/floorconstruct/editors/MoveSketchEditor.h"

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;
using BASE::Vector2;

ConstructionMove::ConstructionMove(std::unique_ptr<ConstructionEdit> edit, const ConstructElement& element)
    : m_edit(std::move(edit)), m_element(element), m_firstEnd(m_edit->cornerAt(element.index, 0)),
      m_secondEnd(m_edit->cornerAt(element.index, element.isWall() ? 1 : 0)), m_position(origin()) {
    m_edit->validator().clearWidgetErrorStates();
}

ConstructionMove::~ConstructionMove() {
    cancel();
}

/// Beginning takes the mitres off the walls, which a mere click must not do.
MoveEditor& ConstructionMove::begunEditor() {
    if (m_moveEditor) return *m_moveEditor;
    FloorConstruct* const construct = &m_edit->construct();
    if (construct->isSketch())
        m_moveEditor = std::make_unique<MoveSketchEditor>(construct, &m_edit->validator());
    else
        m_moveEditor = std::make_unique<MoveCompositionEditor>(construct, &m_edit->validator());

    if (m_element.isWall())
        m_moveEditor->beginMoveConstructEdge(m_element.index);
    else
        m_moveEditor->beginMoveConstructPoint(m_element.index);
    return *m_moveEditor;
}

void ConstructionMove::moveTo(const Vector2& position) {
    const Vector2 offset = position - origin();
    if (m_element.isWall())
        begunEditor().moveConstructEdge(m_firstEnd + offset, m_secondEnd + offset);
    else
        begunEditor().moveConstructPoint(position);
    m_position = position;
}

void ConstructionMove::moveEndsTo(const Vector2& start, const Vector2& end) {
    begunEditor().moveConstructEdge(start, end);
    m_position = (start + end) * 0.5f;
}

void ConstructionMove::commit(const QString& undoText) {
    if (m_element.isWall())
        m_moveEditor->endMovingEdge();
    else
        m_moveEditor->endMovingPoint();
    m_moveEditor->setFloorConstructDirty();
    m_edit->commit(undoText, [this](CmdPusher& pusher) { pusher.pushEditorCommands(m_moveEditor.get()); });
    m_moveEditor.reset();
}

void ConstructionMove::cancel() {
    if (m_moveEditor) m_moveEditor->cancel();
    m_moveEditor.reset();
    m_edit->validator().restoreErrorStates();
}

} // namespace Brenlix::MANIPULATION

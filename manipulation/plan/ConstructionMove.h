#pragma once

#include "manipulation/plan/ConstructionEdit.h"

#include <memory>

namespace Brenlix::FLOORCONSTRUCT {
class MoveEditor;
}

namespace Brenlix::MANIPULATION {

/// An edit that moves one corner or one wall, for the mouse, the keys and the panel alike. The drawing
/// follows each step. A move that has not been committed is taken back when it goes.
class ConstructionMove {
public:
    ConstructionMove(std::unique_ptr<ConstructionEdit> edit, const ConstructElement& element);
    ~ConstructionMove();

    ConstructionEdit& edit() const { return *m_edit; }
    const ConstructElement& element() const { return m_element; }

    // Of the corner, or of the middle of the wall.
    BASE::Vector2 origin() const { return (m_firstEnd + m_secondEnd) * 0.5f; }
    const BASE::Vector2& position() const { return m_position; }
    void moveTo(const BASE::Vector2& position);

    void moveEndsTo(const BASE::Vector2& start, const BASE::Vector2& end); ///< of the wall

    void commit(const QString& undoText); ///< after at least one step
    void cancel();                        ///< leaves the selection as it is

private:
    FLOORCONSTRUCT::MoveEditor& begunEditor();

    const std::unique_ptr<ConstructionEdit> m_edit;
    const ConstructElement m_element;
    const BASE::Vector2 m_firstEnd, m_secondEnd; ///< before the move; a corner is both
    BASE::Vector2 m_position;
    std::unique_ptr<FLOORCONSTRUCT::MoveEditor> m_moveEditor; ///< from the first step to the end
};

} // namespace Brenlix::MANIPULATION

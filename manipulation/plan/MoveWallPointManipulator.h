#pragma once

#include "manipulation/plan/BaseWallPointManipulator.h"
#include "manipulation/plan/ConstructionMove.h"
#include "widgets/LineWidget.h"
#include "workbench/floorconstruct/snapping/MoveSnapper.h"

#include <set>

class QKeyEvent;
class QMouseEvent;

namespace Brenlix::MANIPULATION {

/// The hand of the floor plan: selects corners, walls and the room, and moves corners and walls with the
/// mouse or the arrow keys. It never asks to be finished.
class MoveWallPointManipulator : public BaseWallPointManipulator {
public:
    MoveWallPointManipulator();

    QString getManipulationName() const override;

protected:
    bool initialiseManipulation(QEvent* event) override { return manipulate(event); }
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;
    using BaseWallPointManipulator::finishManipulation;
    void pauseManipulation() override { cancelManipulation(); }

private:
    bool isKeyMoving() const { return m_keyTimer.isActive(); }
    bool isDragging() const { return m_move && !isKeyMoving(); }

    // A move, by whatever means
    bool beginMove(const ConstructElement& element, E_PotentialErrorCode code, bool control);
    void moveTo(const BASE::Vector2& position);
    void endMove();
    void cancelManipulation();
    void dropMove();
    void showEdgeMoveHandle(bool visible);

    // The mouse
    void handleMousePress(const QMouseEvent& event);
    void handleMouseMove(const QMouseEvent& event);
    void hideUnchangedLengths();

    // The keys
    bool handleKeyPress(const QKeyEvent& event);
    bool handleKeyReleases(const QKeyEvent& event);
    void handleControlKey(bool down);
    void beginKeyMove(const ConstructElement& element, bool control);
    void handleKeyTimeOut();
    void updateKeyMoveDirs(bool control);
    void updateKeyMoveWidgets();

    // Null between moves.
    std::unique_ptr<ConstructionMove> m_move;
    std::unique_ptr<FLOORCONSTRUCT::MoveSnapper> m_moveSnapper;
    SmartPtr<WIDGETS::Widget> m_marker; ///< of the corner, or the handle in the middle of the wall

    bool m_moveStarted = false; ///< the drag is more than a press
    BASE::Vector2 m_grabOffset; ///< from the pointer to what it holds
    std::vector<SmartPtr<WIDGETS::OverlayWidget>> m_hiddenLengths;

    QTimer m_keyTimer; ///< runs as long as a move by keys does
    /// From the last release to the end of the move: some displays repeat a key by letting it go for a
    /// moment.
    QTimer m_keyPause;
    std::set<int> m_heldArrows;
    std::set<int> m_newArrows; ///< that haven't moved anything yet
    bool m_keyFast = false;
    BASE::Vector2 m_keyMoveUpDir, m_keyMoveRightDir;
    SmartPtr<WIDGETS::LineWidget> m_keyMoveUpLine, m_keyMoveRightLine; ///< show these; null between moves
};

} // namespace Brenlix::MANIPULATION

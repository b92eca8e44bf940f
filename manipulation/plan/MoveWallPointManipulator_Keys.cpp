#include "manipulation/plan/MoveWallPointManipulator.h"

#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/scene/WidgetManager.h"

#include <QKeyEvent>
#include <cmath>

namespace Brenlix::MANIPULATION {

using BASE::Vector2;
using WIDGETS::LineWidget;
using WORKBENCH::WidgetManager;

namespace {

// In centimetres.
constexpr float STEP = 2.0f;
constexpr float FAST_STEP = 4.0f;
constexpr float LINE_LENGTH = 100.0f;
constexpr float LINE_THICKNESS = 2.0f;
constexpr float LINE_HEIGHT = 3.0f;

const BASE::Color UP_COLOR(1.0f, 0.0f, 0.0f, 1.0f);
const BASE::Color RIGHT_COLOR(0.0f, 1.0f, 0.0f, 1.0f);

bool isArrow(int key) {
    return key == Qt::Key_Up || key == Qt::Key_Down || key == Qt::Key_Left || key == Qt::Key_Right;
}

SmartPtr<LineWidget> addDirectionLine(const BASE::Color& color) {
    const SmartPtr<LineWidget> line = WIDGETS::createGuide<LineWidget>(WIDGETS::E_WT_LINE);
    line->setThickness(LINE_THICKNESS);
    line->setColor(color);
    line->setLineHeight(LINE_HEIGHT);
    WidgetManager::getInstance()->addWidget(line, false);
    return line;
}

void place(const SmartPtr<LineWidget>& line, const Vector2& start, const Vector2& direction) {
    FLOORCONSTRUCT::placeAlongLine(*line, start, start + direction * LINE_LENGTH);
    WidgetManager::getInstance()->updateWidget(line, false);
}

Vector2 rightwards(const Vector2& direction) {
    return direction.x() < 0 ? direction.negated() : direction;
}

} // namespace

bool MoveWallPointManipulator::handleKeyPress(const QKeyEvent& event) {
    // Shift may have gone down in another window.
    m_keyFast = event.key() == Qt::Key_Shift || event.modifiers().testFlag(Qt::ShiftModifier);
    if (event.key() == Qt::Key_Control) handleControlKey(true);
    if (!isArrow(event.key())) return event.key() == Qt::Key_Shift || event.key() == Qt::Key_Control;

    const ConstructElement selected = ConstructElement::selected();
    if (!selected.isCorner() && !selected.isWall()) return false;
    m_keyPause.stop();
    if (!m_move) beginKeyMove(selected, event.modifiers().testFlag(Qt::ControlModifier));
    if (isKeyMoving() && m_heldArrows.insert(event.key()).second) m_newArrows.insert(event.key());
    return true;
}

bool MoveWallPointManipulator::handleKeyReleases(const QKeyEvent& event) {
    if (m_newArrows.count(event.key()) > 0) handleKeyTimeOut(); // it was but a tap
    if (event.key() == Qt::Key_Shift)
        m_keyFast = false;
    else if (event.key() == Qt::Key_Control)
        handleControlKey(false);
    else if (m_heldArrows.erase(event.key()) == 0)
        return false;
    else if (m_heldArrows.empty() && isKeyMoving())
        m_keyPause.start();
    return true;
}

/// The moves of the mouse tell about the key themselves; this keeps the guides in step while it rests.
void MoveWallPointManipulator::handleControlKey(bool down) {
    if (!m_move) return;
    if (isKeyMoving()) {
        updateKeyMoveDirs(down);
    } else {
        m_moveSnapper->updateSnapLines(down);
        if (m_moveStarted) m_moveSnapper->showSnapLines(isSnappingEnabled());
        if (m_moveStarted && down) showEdgeMoveHandle(true);
    }
    if (!down && !isSnappingEnabled()) showEdgeMoveHandle(false);
}

void MoveWallPointManipulator::beginKeyMove(const ConstructElement& element, bool control) {
    if (!beginMove(element, element.isWall() ? E_PEC_MOVE_WALL_KEY : E_PEC_MOVE_WALL_POINT_KEY, control))
        return;
    showEdgeMoveHandle(isSnappingEnabled() || control);
    m_keyMoveUpLine = addDirectionLine(UP_COLOR);
    m_keyMoveRightLine = addDirectionLine(RIGHT_COLOR);
    updateKeyMoveDirs(control);
    m_keyTimer.start();
}

void MoveWallPointManipulator::handleKeyTimeOut() {
    m_newArrows.clear();
    const auto held = [this](Qt::Key key) { return float(m_heldArrows.count(key)); };
    const Vector2 direction = m_keyMoveUpDir * (held(Qt::Key_Up) - held(Qt::Key_Down)) +
                              m_keyMoveRightDir * (held(Qt::Key_Right) - held(Qt::Key_Left));
    moveTo(m_move->position() + direction * (m_keyFast ? FAST_STEP : STEP));
    updateKeyMoveWidgets();
}

/// Of the snapper's two directions, the axes or the walls, the flatter one is that of the key Right.
void MoveWallPointManipulator::updateKeyMoveDirs(bool control) {
    const std::vector<Vector2> directions = m_moveSnapper->getSnapingDirections(control);
    const bool firstIsFlatter = std::abs(directions[0].y()) < std::abs(directions[1].y());
    m_keyMoveRightDir = rightwards(directions[firstIsFlatter ? 0 : 1]);
    m_keyMoveUpDir = rightwards(directions[firstIsFlatter ? 1 : 0]);
    if (m_keyMoveUpDir.y() > 0) m_keyMoveUpDir.neg();
    updateKeyMoveWidgets();
}

void MoveWallPointManipulator::updateKeyMoveWidgets() {
    place(m_keyMoveUpLine, m_move->position(), m_keyMoveUpDir);
    place(m_keyMoveRightLine, m_move->position(), m_keyMoveRightDir);
}

} // namespace Brenlix::MANIPULATION

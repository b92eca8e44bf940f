#include "manipulation/plan/MoveWallPointManipulator.h"

#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "workbench/scene/WidgetManager.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <utility>

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;
using BASE::Vector2;
using WORKBENCH::WidgetManager;

namespace {

constexpr int KEY_TICK_MS = 33;
constexpr int KEY_PAUSE_MS = 50;
constexpr float LEAST_MOVE = 0.01f; ///< in centimetres

} // namespace

MoveWallPointManipulator::MoveWallPointManipulator() {
    m_keyTimer.setInterval(KEY_TICK_MS);
    connectTick(m_keyTimer, [this] { handleKeyTimeOut(); });
    m_keyPause.setInterval(KEY_PAUSE_MS);
    m_keyPause.setSingleShot(true);
    connectTick(m_keyPause, [this] { endMove(); });
}

QString MoveWallPointManipulator::getManipulationName() const {
    return QObject::tr("Wandzug verändern.");
}

bool MoveWallPointManipulator::manipulate(QEvent* event) {
    switch (event->type()) {
    case QEvent::MouseButtonPress:
        if (m_keyPause.isActive()) endMove();
        if (!isLeftPress(*event) || isKeyMoving()) return false;
        handleMousePress(*static_cast<QMouseEvent*>(event));
        return true;
    case QEvent::MouseMove:
        if (isDragging()) handleMouseMove(*static_cast<QMouseEvent*>(event));
        return false;
    case QEvent::MouseButtonRelease:
        if (static_cast<QMouseEvent*>(event)->button() != Qt::LeftButton || isKeyMoving()) return false;
        endMove();
        return true;
    case QEvent::KeyPress:
        return handleKeyPress(*static_cast<QKeyEvent*>(event));
    case QEvent::KeyRelease:
        return handleKeyReleases(*static_cast<QKeyEvent*>(event));
    default:
        return false;
    }
}

bool MoveWallPointManipulator::finishManipulation() {
    endMove();
    return true;
}

bool MoveWallPointManipulator::beginMove(const ConstructElement& element, E_PotentialErrorCode code,
                                         bool control) {
    std::unique_ptr<ConstructionEdit> edit = ConstructionEdit::begin(code);
    if (!edit) return false;
    m_move = std::make_unique<ConstructionMove>(std::move(edit), element);
    m_moveSnapper = std::make_unique<MoveSnapper>(m_floorConstruct);
    m_moveSnapper->initialize(m_floorConstruct, element.index, element.isCorner(), control);
    // Kept, as the end of a move may give the corners other indices.
    if (element.isWall())
        m_marker = WORKBENCH::ConstructionSpace::getInstance()->getStaticElements().markerWallPointWidget;
    else
        m_marker = m_floorConstruct->getConstructPoint(element.index)->getWallPointWidget();
    return true;
}

void MoveWallPointManipulator::moveTo(const Vector2& position) {
    m_move->moveTo(position);
    m_move->edit().showInPanel(m_move->element());
    showEdgeMoveHandle(m_marker->getVisibility());
}

void MoveWallPointManipulator::endMove() {
    if (!m_move) return;
    if (m_move->position().distance(m_move->origin()) > LEAST_MOVE) {
        m_move->commit(m_move->element().isWall() ? QObject::tr("Bewege Wand")
                                                  : QObject::tr("Bewege Wandpunkt"));
    } else {
        m_move->cancel();
        m_move->edit().commitSelection();
    }
    dropMove();
}

void MoveWallPointManipulator::cancelManipulation() {
    if (!m_move) return;
    m_move->cancel();
    m_move->edit().restoreSelection();
    dropMove();
}

void MoveWallPointManipulator::dropMove() {
    showState(m_marker, WIDGETS::E_WS_SNAPPED, false);
    showEdgeMoveHandle(false);
    m_moveSnapper.reset();

    m_moveStarted = false;
    for (const SmartPtr<WIDGETS::OverlayWidget>& label : std::exchange(m_hiddenLengths, {}))
        show(label, true);
    showCursor(true);

    m_keyTimer.stop();
    m_keyPause.stop();
    m_heldArrows.clear();
    m_newArrows.clear();
    WidgetManager::getInstance()->removeWidget(std::exchange(m_keyMoveUpLine, nullptr));
    WidgetManager::getInstance()->removeWidget(std::exchange(m_keyMoveRightLine, nullptr));

    m_move.reset();
    m_marker = nullptr;
}

void MoveWallPointManipulator::showEdgeMoveHandle(bool visible) {
    if (!m_move->element().isWall()) return;
    m_marker->setTranslation(toScene(m_move->position()));
    m_marker->setVisibility(visible);
    WidgetManager::getInstance()->updateWidget(m_marker, false);
}

void MoveWallPointManipulator::handleMousePress(const QMouseEvent& event) {
    const Pick picked = pickNearby(event.pos()).value_or(Pick());
    const ConstructElement& element = picked.element;
    if (!element.isCorner() && !element.isWall()) {
        const auto edit = ConstructionEdit::begin();
        if (!edit) return;
        edit->select(element);
        edit->commitSelection();
        return;
    }
    if (!beginMove(element, element.isWall() ? E_PEC_MOVE_WALL_MOUSE : E_PEC_MOVE_WALL_POINT_MOUSE,
                   event.modifiers().testFlag(Qt::ControlModifier)))
        return;
    m_move->edit().select(element);
    m_grabOffset = m_move->origin() - picked.position;
    showCursor(false);
    hideUnchangedLengths();
}

void MoveWallPointManipulator::handleMouseMove(const QMouseEvent& event) {
    const bool control = event.modifiers().testFlag(Qt::ControlModifier);
    if (!std::exchange(m_moveStarted, true) && (isSnappingEnabled() || control)) {
        m_moveSnapper->showSnapLines(true);
        showEdgeMoveHandle(true);
    }
    // Seen from above, whatever is hit gives the same place on the plan.
    const std::optional<Pick> picked = pick(event.pos());
    if (!picked) return;

    const Vector2 target = picked->position + m_grabOffset;
    const Snapper::SnapResult snap =
        isSnappingEnabled() ? m_moveSnapper->snap(target, control) : Snapper::SnapResult();
    showState(m_marker, WIDGETS::E_WS_SNAPPED, m_move->element().isWall() ? snap.snapped : snap.lineSnapped);
    moveTo(snap.snapped ? snap.position : target);
}

void MoveWallPointManipulator::hideUnchangedLengths() {
    const ConstructElement& element = m_move->element();
    const std::set<unsigned int> changing = {m_floorConstruct->step(element.index, -1), element.index,
                                             m_floorConstruct->step(element.index, element.isWall() ? 1 : 0)};
    for (unsigned int i = 0; i < m_floorConstruct->getNumConstructEdges(); ++i) {
        const SmartPtr<WIDGETS::OverlayWidget> label =
            m_floorConstruct->getConstructEdge(i)->getLengthOverlay();
        if (changing.count(i) || !label->isVisible()) continue;
        show(label, false);
        m_hiddenLengths.push_back(label);
    }
}

} // namespace Brenlix::MANIPULATION

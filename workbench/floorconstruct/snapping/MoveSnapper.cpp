#include "workbench/floorconstruct/snapping/MoveSnapper.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Line2;
using BASE::Vector2;
using WIDGETS::SnapLineWidget;

namespace {

constexpr int NUM_MOVE_LINES = 4;

void place(const SmartPtr<SnapLineWidget>& widget, const Line2& line) {
    placeAlongLine(*widget, line.getStartPoint(), line.getEndPoint());
    WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, false);
}

} // namespace

MoveSnapper::MoveSnapper(SmartPtr<FloorConstruct> floorConstruct) : Snapper(std::move(floorConstruct)) {}

MoveSnapper::~MoveSnapper() {
    removeWidgets();
}

void MoveSnapper::initialize(SmartPtr<FloorConstruct> floorConstruct, unsigned int index, bool point,
                             bool relative) {
    m_floorConstruct = std::move(floorConstruct);
    m_numConstructPoints = m_floorConstruct->getNumConstructPoints();
    m_index = index < m_numConstructPoints ? index : 0;
    m_movingPoint = point;
    if (m_numConstructPoints > 0) {
        m_basePoint = point ? corner(0) : (corner(0) + corner(1)) / 2.0f;
        m_edgeVector = corner(1) - corner(0);
        if (m_numConstructPoints == 2 && m_index == 1) m_edgeVector.neg();
    }

    removeWidgets();
    for (int i = 0; i < NUM_MOVE_LINES; ++i)
        m_moveSnapLineWidgets.push_back(createSnapLineWidget());
    m_orthogonalSnapLineWidget = createSnapLineWidget();
    updateSnapLines(relative);
}

void MoveSnapper::removeWidgets() {
    if (!m_orthogonalSnapLineWidget) return;
    for (const SmartPtr<SnapLineWidget>& widget : m_moveSnapLineWidgets)
        WORKBENCH::WidgetManager::getInstance()->removeWidget(widget);
    WORKBENCH::WidgetManager::getInstance()->removeWidget(m_orthogonalSnapLineWidget);
    m_moveSnapLineWidgets.clear();
    m_orthogonalSnapLineWidget = nullptr;
    m_shownOrthogonalSnapLine.reset();
}

Vector2 MoveSnapper::corner(int steps) const {
    return m_floorConstruct->getConstructPoint(m_floorConstruct->step(m_index, steps))
        ->getConstructionPoint();
}

std::vector<Vector2> MoveSnapper::getSnapingDirections(bool relative) const {
    if (m_numConstructPoints < (m_movingPoint ? 1 : 2)) return {};
    if (!relative || m_numConstructPoints == 1) return {{1.0f, 0.0f}, {0.0f, 1.0f}};
    if (m_movingPoint && m_numConstructPoints >= 3)
        return {(corner(-1) - m_basePoint).normalized(), (corner(1) - m_basePoint).normalized()};
    const Vector2 along = m_edgeVector.normalized();
    return {along, {along.y(), -along.x()}};
}

void MoveSnapper::updateSnapLines(bool relative) {
    if (m_moveSnapLineWidgets.empty()) return;
    const std::vector<Vector2> directions = getSnapingDirections(relative);
    updateMoveSnapLines(directions);
    updateOrthogonalSnapLines(directions, relative);
}

void MoveSnapper::updateMoveSnapLines(const std::vector<Vector2>& directions) {
    m_moveSnapLines.clear();
    for (const Vector2& direction : directions)
        for (const float length : {SNAP_LINE_LENGTH, -SNAP_LINE_LENGTH})
            m_moveSnapLines.emplace_back(m_basePoint, direction, length);
    for (size_t i = 0; i < m_moveSnapLines.size(); ++i)
        place(m_moveSnapLineWidgets[i], m_moveSnapLines[i]);
}

void MoveSnapper::updateOrthogonalSnapLines(const std::vector<Vector2>& directions, bool relative) {
    showOrthogonalSnapLine(std::nullopt);
    m_orthogonalSnapLines.clear();
    m_orthogonalSnapPoints.clear();
    if (!m_movingPoint || m_numConstructPoints < 3) return;
    // A relative move line runs through a neighbour, which so has no line of its own.
    const unsigned int count = m_numConstructPoints - (relative ? 2 : 1);
    addOrthogonalSnapLines(directions[0], 1, count);
    addOrthogonalSnapLines(directions[1], -1, count);
}

void MoveSnapper::addOrthogonalSnapLines(const Vector2& direction, int step, unsigned int count) {
    for (int i = 1; i <= static_cast<int>(count); ++i) {
        const Vector2 other = corner(i * step);
        // From the other corner across to the move line, so that the coordinate they share stays exact.
        const Vector2 across = direction.getOrthogonal();
        const Vector2 foot = other + across * ((m_basePoint - other) * across);
        m_orthogonalSnapLines.emplace_back(other, foot);
        m_orthogonalSnapPoints.push_back(foot);
    }
}

void MoveSnapper::showSnapLines(bool show) {
    for (const SmartPtr<SnapLineWidget>& widget : m_moveSnapLineWidgets)
        showLine(widget, show && !m_moveSnapLines.empty());
    if (!show) showOrthogonalSnapLine(std::nullopt);
}

void MoveSnapper::showOrthogonalSnapLine(std::optional<unsigned int> index) {
    if (index == m_shownOrthogonalSnapLine) return;
    m_shownOrthogonalSnapLine = index;
    if (index) place(m_orthogonalSnapLineWidget, m_orthogonalSnapLines[*index]);
    showLine(m_orthogonalSnapLineWidget, index.has_value());
}

Snapper::SnapResult MoveSnapper::snap(const Vector2& position, bool relative) {
    SnapResult result;
    if (Vector2 pulled = position; snapToPoint(&pulled, m_basePoint)) {
        result.snapped = result.pointSnapped = true;
        result.position = pulled;
        return result;
    }
    if (m_numConstructPoints < (m_movingPoint && !relative ? 1 : 2)) return result;
    return m_movingPoint ? performeSnapPoint(position) : performeSnapEdge(position);
}

Snapper::SnapResult MoveSnapper::performeSnapPoint(const Vector2& position) {
    unsigned int index = 0;
    float distance = 0.0f;
    const bool isBeside = snapToLines(m_orthogonalSnapLines, position, &index, FLOAT_INF, &distance);
    showOrthogonalSnapLine(isBeside ? std::optional(index) : std::nullopt);

    SnapResult result = snapToNearest(m_moveSnapLines, position);
    if (!result.snapped) result = snapToNearest(m_orthogonalSnapLines, position);
    if (result.snapped)
        result.crossingSnapped =
            snapToPoints(&result.position, m_orthogonalSnapPoints, &index, reach(CROSSING_SNAP_RADIUS));
    return result;
}

Snapper::SnapResult MoveSnapper::performeSnapEdge(const Vector2& position) const {
    return snapToNearest(m_moveSnapLines, position);
}

Snapper::SnapResult MoveSnapper::snapToNearest(const std::vector<Line2>& lines, const Vector2& position) {
    SnapResult result;
    result.position = position;
    unsigned int index = 0;
    float distance = 0.0f;
    if (snapToLines(lines, position, &index, reach(LINE_SNAP_RADIUS), &distance))
        result.snapped = result.lineSnapped = snapToLine(lines[index], &result.position, FLOAT_INF);
    return result;
}

} // namespace Brenlix::FLOORCONSTRUCT

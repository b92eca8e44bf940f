#include "workbench/floorconstruct/snapping/CreateSnapper.h"

#include "widgets/SnapLineWidget.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/scene/WidgetManager.h"

#include <QtMath>
#include <cmath>

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Line2;
using BASE::Vector2;

static constexpr int FULL_TURN = 360;

/// Exact along the axes: walls come out straight there, and lines that lie on each other are equally near.
static Vector2 directionAt(double radians) {
    const auto rounded = [](double value) { return std::abs(value) < 1e-12 ? 0.0f : float(value); };
    return {rounded(std::cos(radians)), rounded(std::sin(radians))};
}

CreateSnapper::CreateSnapper(SmartPtr<FloorConstruct> floorConstruct)
    : Snapper(floorConstruct), m_snapLineWidget(createSnapLineWidget()) {}

CreateSnapper::~CreateSnapper() {
    WORKBENCH::WidgetManager::getInstance()->removeWidget(m_snapLineWidget);
}

void CreateSnapper::reset(SmartPtr<FloorConstruct> floorConstruct) {
    m_floorConstruct = floorConstruct;
    showSnapLine(false);
}

void CreateSnapper::initializeSnapEdgeLines() {
    const std::vector<Vector2> corners = m_floorConstruct->getPositions();
    m_numConstructPoints = m_floorConstruct->getNumConstructPoints();
    m_snapEdgeLines.clear();
    for (unsigned int i = 0; i < m_floorConstruct->getNumConstructEdges(); ++i)
        if (!m_floorConstruct->isHiddenEdge(i))
            m_snapEdgeLines.emplace_back(corners[i], corners[m_floorConstruct->step(i, 1)]);
}

Snapper::SnapResult CreateSnapper::snap(const Vector2& position, bool relative) {
    initializeSnapEdgeLines(); // an undo or the panel may have changed the drawing since the last one
    return m_floorConstruct->isSketch() ? sketchSnap(position, relative) : compositionSnap(position);
}

Snapper::SnapResult CreateSnapper::sketchSnap(const Vector2& position, bool relative) {
    SnapResult result;
    result.position = position;
    if (snapToPoint(&result.position, 0u)) {
        result.snapped = result.pointSnapped = true;
        showSnapLine(false);
        return result;
    }
    result = compositionSnap(position);

    // Straight on from the last corner, the second side of a partition runs close to the first.
    constexpr float BESIDE_CM = 5.0f;
    const float way = result.position.distance(position);
    const bool goesOn = way > BESIDE_CM && getNearestAngleSnap(position, relative).distance < way / 2;
    return result.snapped && !goesOn ? result : fanSnap(position, relative);
}

Snapper::SnapResult CreateSnapper::compositionSnap(const Vector2& position) {
    SnapResult result;
    result.position = position;
    float distance = 0.0f;
    result.snapped = result.lineSnapped = snapToEdge(&result.position, &result.edgeIndex, &distance);
    if (result.snapped) showSnapLine(false);
    return result;
}

Snapper::SnapResult CreateSnapper::fanSnap(const Vector2& position, bool relative) {
    SnapResult result;
    result.position = position;
    const NearestLine fromLast = getNearestAngleSnap(position, relative);
    const NearestLine fromFirst = getLastEdgeSnap(position, relative);
    if (!fromLast.isFound() && !fromFirst.isFound()) {
        showSnapLine(false);
        return result;
    }
    const bool isAtCrossing = fromLast.line.intersects(fromFirst.line) &&
                              snapToPoint(&result.position, fromLast.line.intersetionPoint(fromFirst.line));
    const bool takesAngleLine = !isAtCrossing && fromLast.distance < fromFirst.distance;
    const Line2& line = takesAngleLine ? fromLast.line : fromFirst.line;
    updateSnapLine(line);

    result.snapped = isAtCrossing || snapToLine(line, &result.position, reach(LINE_SNAP_RADIUS));
    (takesAngleLine ? result.angleLineSnapped : result.lastEdgeLineSnapped) = result.snapped;
    return result;
}

bool CreateSnapper::snapToEdge(Vector2* position, unsigned int* index, float* distance) const {
    // Beside the walls of a closed room nothing else is drawn, and they may look thick.
    const float radius = m_floorConstruct->isSketch() ? reach(LINE_SNAP_RADIUS) : LINE_SNAP_RADIUS;
    if (!snapToLines(m_snapEdgeLines, *position, index, radius, distance)) return false;
    *position = m_snapEdgeLines[*index].projectPoint(*position, true, true);
    return true;
}

CreateSnapper::NearestLine CreateSnapper::getNearest(const std::vector<Line2>& lines,
                                                     const Vector2& position) {
    NearestLine nearest;
    unsigned int index = 0;
    if (snapToLines(lines, position, &index, FLOAT_INF, &nearest.distance)) nearest.line = lines[index];
    return nearest;
}

CreateSnapper::NearestLine CreateSnapper::getNearestAngleSnap(const Vector2& position, bool relative) const {
    return getNearest(getAngleSnapLines(relative), position);
}

CreateSnapper::NearestLine CreateSnapper::getLastEdgeSnap(const Vector2& position, bool relative) const {
    return getNearest(getLastEdgeSnapLines(relative), position);
}

std::vector<Line2> CreateSnapper::getAngleSnapLines(bool relative) const {
    constexpr int STEP = 45;
    const unsigned int count = m_floorConstruct->getNumConstructPoints();
    if (count < (relative ? 2 : 1)) return {};
    if (!relative) return getFan(count - 1, std::nullopt, STEP, FULL_TURN / STEP);
    // Without the line that runs back along the last wall.
    return getFan(count - 1, count - 2, STEP, FULL_TURN / STEP - 1);
}

std::vector<Line2> CreateSnapper::getLastEdgeSnapLines(bool relative) const {
    constexpr int STEP = 90;
    if (m_floorConstruct->getNumConstructPoints() < 2) return {};
    return getFan(0, relative ? std::optional(1u) : std::nullopt, STEP, FULL_TURN / STEP);
}

std::vector<Line2> CreateSnapper::getFan(unsigned int corner, std::optional<unsigned int> towards, int step,
                                         int count) const {
    const Vector2 centre = m_floorConstruct->getConstructPoint(corner)->getConstructionPoint();
    const Vector2 zero = towards
                             ? m_floorConstruct->getConstructPoint(*towards)->getConstructionPoint() - centre
                             : Vector2(1.0f, 0.0f);
    const double zeroAngle = std::atan2(double(zero.y()), double(zero.x()));
    std::vector<Line2> lines;
    for (int i = 1; i <= count; ++i)
        lines.emplace_back(centre, directionAt(zeroAngle + qDegreesToRadians(double(i * step))),
                           SNAP_LINE_LENGTH);
    return lines;
}

void CreateSnapper::showSnapLine(bool show) {
    showLine(m_snapLineWidget, show);
}

void CreateSnapper::updateSnapLine(const Vector2& position, bool relative) {
    const NearestLine nearest = getNearestAngleSnap(position, relative);
    if (nearest.isFound())
        updateSnapLine(nearest.line);
    else
        showSnapLine(false);
}

void CreateSnapper::updateSnapLine(const Line2& line) {
    placeAlongLine(*m_snapLineWidget, line.getStartPoint(), line.getEndPoint());
    m_snapLineWidget->setVisibility(true);
    WORKBENCH::WidgetManager::getInstance()->updateWidget(m_snapLineWidget, false);
}

} // namespace Brenlix::FLOORCONSTRUCT

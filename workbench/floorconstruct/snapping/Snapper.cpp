#include "workbench/floorconstruct/snapping/Snapper.h"
#include "widgets/SnapLineWidget.h"
#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "workbench/scene/WidgetManager.h"

#include <algorithm>

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Line2;
using BASE::Vector2;
using WIDGETS::SnapLineWidget;

Snapper::Snapper(SmartPtr<FloorConstruct> floorConstruct)
    : m_floorConstruct(std::move(floorConstruct)),
      m_numConstructPoints(m_floorConstruct->getNumConstructPoints()) {}

float Snapper::reach(float radius) {
    constexpr float PIXELS = 18.0f;
    constexpr float LEAST_CM = 5.0f; // so wide walls and corners are drawn to each side
    const float pixel =
        WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->getScreenPixelUnitRatio();
    return std::clamp(PIXELS * pixel, LEAST_CM, radius);
}

bool Snapper::snapToPoint(Vector2* position, const Vector2& target) {
    if (!(position->distance(target) <= reach(POINT_SNAP_RADIUS))) return false;
    *position = target;
    return true;
}

bool Snapper::snapToPoint(Vector2* position, unsigned int pointIndex) const {
    return m_numConstructPoints >= 2 &&
           snapToPoint(position, m_floorConstruct->getConstructPoint(pointIndex)->getConstructionPoint());
}

bool Snapper::snapToPoints(Vector2* position, const std::vector<Vector2>& points, unsigned int* index,
                           float maxDistance) {
    float nearest = maxDistance;
    for (unsigned int i = 0; i < points.size(); ++i) {
        const float distance = position->distance(points[i]);
        if (!(distance < nearest)) continue;
        nearest = distance;
        *index = i;
    }
    if (!(nearest < maxDistance)) return false;
    *position = points[*index];
    return true;
}

bool Snapper::snapToLine(const Line2& line, Vector2* position, float maxDistance) {
    if (!(line.distance(*position, true, true) <= maxDistance)) return false;
    *position = line.getStartPoint() + line.getNormal() * position->distance(line.getStartPoint());
    return true;
}

bool Snapper::snapToLines(const std::vector<Line2>& lines, const Vector2& position, unsigned int* index,
                          float maxDistance, float* distance) {
    *distance = FLOAT_INF;
    for (unsigned int i = 0; i < lines.size(); ++i) {
        const float across = lines[i].distance(position, false, false); // not a number beyond the ends
        if (!(across <= maxDistance && across < *distance)) continue;
        *distance = across;
        *index = i;
    }
    return *distance < FLOAT_INF;
}

SmartPtr<SnapLineWidget> Snapper::createSnapLineWidget() {
    const SmartPtr<SnapLineWidget> widget = WIDGETS::createGuide<SnapLineWidget>(WIDGETS::E_WT_SNAP_LINE);
    widget->setThickness(
        WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->getRelativeSnapLineStrength());
    widget->setVisibility(false);
    WORKBENCH::WidgetManager::getInstance()->addWidget(widget, false);
    return widget;
}

void Snapper::showLine(const SmartPtr<SnapLineWidget>& widget, bool visible) {
    show(widget, visible);
}

} // namespace Brenlix::FLOORCONSTRUCT

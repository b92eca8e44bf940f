#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QtMath>
#include <algorithm>
#include <cmath>

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;
using BASE::Vector2;
using WORKBENCH::OverlayWidgetManager;
using Point = SmartPtr<ConstructPoint>;

namespace {

constexpr float STRAIGHT_ANGLE = 180.0f;
constexpr float NARROWEST_PLACED_ANGLE = 15.0f; ///< the label of a sharper corner would be too far away
constexpr float LENGTH_LABEL_DISTANCE = 50.0f;  ///< from its edge, in centimetres

Vector2 direction(const Point& from, const Point& to) {
    return (to->getConstructionPoint() - from->getConstructionPoint()).normalized();
}

Vector2 rightOf(const Vector2& direction) {
    return direction.getOrthogonal().negated();
}

/// In degrees, between two directions of length 1. Walls that fold back count as straight.
float cornerAngle(const Vector2& a, const Vector2& b) {
    constexpr float PARALLEL_TOLERANCE = 1e-5f;
    if (std::abs(1.0f - std::abs(a * b)) < PARALLEL_TOLERANCE) return STRAIGHT_ANGLE;
    return float(qRadiansToDegrees(std::atan2(double(std::abs(a.cross(b))), double(a * b))));
}

/// With its frame, in centimetres at the present zoom.
Vector2 sizeOf(const WIDGETS::SceneTextWidget& label) {
    const Vector2 text = WRAPPER::BackwardMapping::getInstance()->getTextSize(
        label.getText(), label.getFontName(), label.getCharHeight());
    const Vector2 frame(label.getWidth() - label.getTextWidth(), label.getHeight() - label.getTextHeight());
    return (text + frame) *
           WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->getScreenPixelUnitRatio();
}

/// On the screen.
bool overlap(const WIDGETS::SceneTextWidget& a, const WIDGETS::SceneTextWidget& b) {
    const BASE::Vector3 way = a.getPosition() - b.getPosition();
    const Vector2 reach = 0.5f * (sizeOf(a) + sizeOf(b));
    return std::abs(way.x()) < reach.x() && std::abs(way.z()) < reach.y();
}

/// From the corner to the centre of a circle of radius 1 that touches its walls.
Vector2 labelOffset(const Point& point, const Point& previous, const Point& next, float angle) {
    if (!previous && !next) return {0.0f, 1.0f};
    if (!previous || !next) return rightOf(previous ? direction(previous, point) : direction(point, next));

    const Vector2 back = direction(point, previous);
    const Vector2 bisector =
        angle == STRAIGHT_ANGLE ? rightOf(back) : (back + direction(point, next)).normalized();
    return bisector / std::sin(qDegreesToRadians(0.5f * angle));
}

} // namespace

void Editor::updateAngleOverlay(unsigned int pointIndex, bool recorded) {
    // Of two points, each has the other one on one side only.
    const bool hasPrevious = numPoints() > 2 || (numPoints() == 2 && pointIndex == 0);
    const bool hasNext = numPoints() > 2 || (numPoints() == 2 && pointIndex != 0);
    const Point point = pointAt(pointIndex);
    auto* const cmd =
        recorded ? &record<AngleOverlayWidgetCmd>(point->getAngleOverlay(), E_UOT_UPDATE) : nullptr;
    updateAngleOverlay(point, hasPrevious ? pointAt(pointIndex - 1) : nullptr,
                       hasNext ? pointAt(pointIndex + 1) : nullptr);
    if (cmd) setPostState(*cmd);
}

void Editor::updateAngleOverlay(Point point, Point previous, Point next) {
    const SmartPtr<WIDGETS::AngleOverlayWidget> label = point->getAngleOverlay();
    const float angle =
        previous && next ? cornerAngle(direction(point, previous), direction(point, next)) : 0.0f;
    const float placedAngle = std::max(angle, NARROWEST_PLACED_ANGLE);
    label->setAngle(placedAngle);
    const Vector2 offset = labelOffset(point, previous, next, placedAngle) * (0.5f * sizeOf(*label).length());
    if (angle != placedAngle) label->setAngle(angle);
    label->setPosition(toScene(point->getConstructionPoint() + offset));
    OverlayWidgetManager::getInstance()->updateOverlayWidget(label);
}

void Editor::uncoverLengths(Point point, const std::vector<SmartPtr<ConstructEdge>>& edges) {
    const SmartPtr<WIDGETS::AngleOverlayWidget> label = point->getAngleOverlay();
    const auto isCovered = [&label](const SmartPtr<ConstructEdge>& edge) {
        return overlap(*label, *edge->getLengthOverlay());
    };
    if (std::none_of(edges.begin(), edges.end(), isCovered)) return;
    label->setPosition(toScene(point->getConstructionPoint()) * 2 - label->getPosition());
    OverlayWidgetManager::getInstance()->updateOverlayWidget(label);
}

void Editor::updateLengthOverlay(unsigned int edgeIndex, bool recorded) {
    const SmartPtr<ConstructEdge> edge = edgeAt(edgeIndex);
    auto* const cmd =
        recorded ? &record<WallLengthOverlayWidgetCmd>(edge->getLengthOverlay(), E_UOT_UPDATE) : nullptr;
    updateLengthOverlay(edge, pointAt(edgeIndex), pointAt(edgeIndex + 1));
    if (cmd) setPostState(*cmd);
}

void Editor::updateLengthOverlay(SmartPtr<ConstructEdge> edge, Point start, Point end) {
    const SmartPtr<WIDGETS::WallLengthOverlayWidget> label = edge->getLengthOverlay();
    const Vector2 middle = 0.5f * (start->getConstructionPoint() + end->getConstructionPoint());
    label->setWallLength(start->getConstructionPoint().distance(end->getConstructionPoint()));
    label->setPosition(toScene(middle + direction(start, end).getOrthogonal() * LENGTH_LABEL_DISTANCE));
    OverlayWidgetManager::getInstance()->updateOverlayWidget(label);
}

void Editor::updateAreaOverlay(bool show) {
    const SmartPtr<WIDGETS::AreaOverlayWidget> label = OverlayWidgetManager::getInstance()->getAreaLabel();
    if (!label) return;
    const float area = show ? calculateArea() : 0.0f;
    AreaOverlayWidgetCmd& cmd = record<AreaOverlayWidgetCmd>(label, E_UOT_UPDATE);
    cmd.setPostArea(area);
    cmd.setPostShowArea(show);
    label->setArea(area);
    label->setShowArea(show);
    OverlayWidgetManager::getInstance()->updateOverlayWidget(label);
}

} // namespace Brenlix::FLOORCONSTRUCT

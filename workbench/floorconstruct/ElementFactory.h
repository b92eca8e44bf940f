#pragma once

#include "base/math/BoundingBox2.h"
#include "globals/SmartPtr.h"

namespace Brenlix::WIDGETS {
class AngleOverlayWidget;
class WallLengthOverlayWidget;
} // namespace Brenlix::WIDGETS

namespace Brenlix::FLOORCONSTRUCT {

class ConstructEdge;
class ConstructPoint;
class FloorConstruct;

/// Makes the corners and walls of the drawing, each with a new part of the model, its guides and its label.
///
/// Labels are in the scene at once. Guides follow with `addToScene`, when they have their places.
class ElementFactory {
public:
    /// Wall point and marker stand at the position; the marker has its size for the present zoom.
    static SmartPtr<ConstructPoint> createConstructPoint(const BASE::Vector2& position);
    /// Shows its label, and its line or its wall and base board, as the drawing's other edges do.
    static SmartPtr<ConstructEdge> createConstructEdge(const FloorConstruct& floorConstruct);

    static void addToScene(const ConstructPoint& point);
    static void addToScene(const ConstructEdge& edge);
    // Guides and labels alike.
    static void removeFromScene(const ConstructPoint& point);
    static void removeFromScene(const ConstructEdge& edge);

    // Black on white, and hidden.
    static SmartPtr<WIDGETS::AngleOverlayWidget> createAngleOverlay();
    static SmartPtr<WIDGETS::WallLengthOverlayWidget> createWallLengthOverlay();

    /// A strip of length 1 along x, which a node stretches and turns.
    static BASE::BoundingBox2 createWallShape(float width);
};

} // namespace Brenlix::FLOORCONSTRUCT

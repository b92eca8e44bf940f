#pragma once

#include "base/math/Line2.h"
#include "workbench/floorconstruct/FloorConstruct.h"

#include <vector>

namespace Brenlix::WIDGETS {
class SnapLineWidget;
}

namespace Brenlix::FLOORCONSTRUCT {

/// Pulls the position under the mouse onto points and guide lines nearby. Which ones there are, and which
/// comes first, is for the subclass to say. Lengths are centimetres on the construction plane.
class Snapper {
public:
    struct SnapResult {
        bool snapped = false;         ///< only then `position` is to be used
        bool pointSnapped = false;    ///< onto the chain's first point, or onto where a move began
        bool crossingSnapped = false; ///< along a line, onto where another meets it
        bool lineSnapped = false;     ///< onto the edge `edgeIndex`, or onto a guide line of a move
        bool angleLineSnapped = false;
        bool lastEdgeLineSnapped = false;
        unsigned int edgeIndex = 0;
        BASE::Vector2 position;
    };

    virtual ~Snapper() = default;
    Snapper(const Snapper&) = delete;
    Snapper& operator=(const Snapper&) = delete;

    /// With `relative` the guide lines take their directions from the walls, else from the axes.
    virtual SnapResult snap(const BASE::Vector2& position, bool relative) = 0;

protected:
    static constexpr float POINT_SNAP_RADIUS = 20.0f;
    static constexpr float CROSSING_SNAP_RADIUS = 20.0f;
    static constexpr float LINE_SNAP_RADIUS = 30.0f;
    static constexpr float SNAP_LINE_LENGTH = 10000.0f;

    /// Less than the radius once that is more on the screen than a hand misses by: who zooms in draws
    /// exactly.
    static float reach(float radius);

    explicit Snapper(SmartPtr<FloorConstruct> floorConstruct);

    // Where these answer false, position and index stay as they are. Of equals, the first wins.

    /// Within reach of `POINT_SNAP_RADIUS`.
    static bool snapToPoint(BASE::Vector2* position, const BASE::Vector2& target);
    /// Onto a construct point, unless it is the only one.
    bool snapToPoint(BASE::Vector2* position, unsigned int pointIndex) const;
    /// Onto the nearest point that is closer than `maxDistance`.
    static bool snapToPoints(BASE::Vector2* position, const std::vector<BASE::Vector2>& points,
                             unsigned int* index, float maxDistance);
    /// Turns the position about the line's start onto the line, so that a wall keeps its length.
    static bool snapToLine(const BASE::Line2& line, BASE::Vector2* position, float maxDistance);
    /// Only chooses: the nearest of the lines that the position lies beside. Without one, the distance is
    /// infinite.
    static bool snapToLines(const std::vector<BASE::Line2>& lines, const BASE::Vector2& position,
                            unsigned int* index, float maxDistance, float* distance);

    /// Hidden, as thick as the zoom asks for, and in the scene until the widget manager is told otherwise.
    static SmartPtr<WIDGETS::SnapLineWidget> createSnapLineWidget();
    static void showLine(const SmartPtr<WIDGETS::SnapLineWidget>& widget, bool visible);

    SmartPtr<FloorConstruct> m_floorConstruct;
    unsigned int m_numConstructPoints; ///< when the snapper was last set up
};

} // namespace Brenlix::FLOORCONSTRUCT

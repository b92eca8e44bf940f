#pragma once

#include "base/math/Vector2.h"
#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"

#include <optional>
#include <string>
#include <vector>

namespace Brenlix::MODEL {
class Wall;
class WallPoint;
} // namespace Brenlix::MODEL

namespace Brenlix::WIDGETS {
class RoomWidget;
}

namespace Brenlix::FLOORCONSTRUCT {

class ConstructEdge;
class ConstructPoint;

/// The floor plan while it is being drawn: a ring of corners, the walls between them, and the settings with
/// which the room will be built. Lengths are in centimetres.
///
/// Edge i runs from point i to the next. From three points on the ring is always complete; a sketch only
/// hides its last edge. The class just holds what it is given, and checks no index.
class FloorConstruct : public SmartObject {
public:
    using Points = std::vector<SmartPtr<ConstructPoint>>;
    using Edges = std::vector<SmartPtr<ConstructEdge>>;

    static constexpr unsigned int FEWEST_CORNERS = 3; ///< of a room

    FloorConstruct();
    ~FloorConstruct() override;
    FloorConstruct(const FloorConstruct&) = delete;
    FloorConstruct& operator=(const FloorConstruct&) = delete;

    void clear();
    void exchange(FloorConstruct& other); ///< all that they hold

    const Points& getConstructPoints() const { return m_constructPoints; }
    SmartPtr<ConstructPoint> getConstructPoint(unsigned int index) const;
    unsigned int getNumConstructPoints() const { return static_cast<unsigned int>(m_constructPoints.size()); }
    void insertConstructPoint(SmartPtr<ConstructPoint> point, unsigned int index);
    void removeConstructPoint(unsigned int index);
    void setConstructPoints(const Points& points);
    std::vector<SmartPtr<MODEL::WallPoint>> getWallPoints() const;
    std::vector<BASE::Vector2> getPositions() const; ///< of the construct points

    const Edges& getConstructEdges() const { return m_constructEdges; }
    SmartPtr<ConstructEdge> getConstructEdge(unsigned int index) const;
    /// Follows from the number of points, whatever the list holds: none for one point, one for two.
    unsigned int getNumConstructEdges() const;
    void insertConstructEdge(SmartPtr<ConstructEdge> edge, unsigned int index);
    void removeConstructEdge(unsigned int index);
    void setConstructEdge(const Edges& edges);
    std::vector<SmartPtr<MODEL::Wall>> getWalls() const;

    /// The index that lies `steps` further round the ring, or back. There has to be a point.
    unsigned int step(unsigned int index, int steps) const;
    /// Whether this is the edge that would close a sketch, and is not shown.
    bool isHiddenEdge(unsigned int index) const;
    /// The end from which the edge is measured; null when that is its centre.
    SmartPtr<ConstructPoint> getReferencePoint(unsigned int edgeIndex) const;
    /// The far corner of the wall that meets the edge at its reference; none at its centre, or where an open
    /// chain ends.
    std::optional<unsigned int> getReferenceNeighbour(unsigned int edgeIndex) const;

    /// Lets the ring run the other way: corners, walls and references stay where they are in the plan, but
    /// get other indices. The closing edge stays the last.
    void turnRound();

    // Look-ups. The index is written only when the answer is true, and may be null.
    bool getIndexFromConstructPoint(const SmartPtr<ConstructPoint>& point, unsigned int* index) const;
    bool getIndexFromConstructEdge(const SmartPtr<ConstructEdge>& edge, unsigned int* index) const;
    bool getSelectedPointIdx(unsigned int* index) const;
    bool getSelectedEdgeIdx(unsigned int* index) const;
    bool containsWallPointWidget(const std::string& objectId, unsigned int* index) const;
    bool containsWallWidget(const std::string& objectId, unsigned int* index) const; ///< or line or skirting
    bool containsRoomWidget(const std::string& objectId) const;

    SmartPtr<WIDGETS::RoomWidget> getRoomWidget() const; ///< null in a sketch
    void setRoomWidget(SmartPtr<WIDGETS::RoomWidget> widget);

    bool isSelected() const { return m_values.selected; } ///< the room as a whole
    void setSelected(bool selected) { m_values.selected = selected; }
    bool isSketch() const { return m_values.sketch; } ///< thin lines, not yet closed into a room
    void setIsSketch(bool sketch) { m_values.sketch = sketch; }
    bool isValid() const { return m_values.valid; } ///< the last validation passed
    void setValid(bool valid) { m_values.valid = valid; }
    bool isDirty() const { return m_values.dirty; } ///< changed since the room was built from it
    void setDirty(bool dirty) { m_values.dirty = dirty; }
    float getArea() const { return m_values.area; } ///< in square centimetres
    void setArea(float area) { m_values.area = area; }

    float getWallThickness() const { return m_values.wallThickness; }
    void setWallThickness(float thickness) { m_values.wallThickness = thickness; }
    float getBaseBoardThickness() const { return m_values.baseBoardThickness; }
    void setBaseBoardThickness(float thickness) { m_values.baseBoardThickness = thickness; }
    float getBaseBoardHeight() const { return m_values.baseBoardHeight; }
    void setBaseBoardHeight(float height) { m_values.baseBoardHeight = height; }
    float getRoomHeight() const { return m_values.roomHeight; }
    void setRoomHeight(float height) { m_values.roomHeight = height; }
    bool getBaseBoardsEnabled() const { return m_values.baseBoardsEnabled; }
    void setBaseBoardsEnabled(bool enabled) { m_values.baseBoardsEnabled = enabled; }
    bool getTopPlanesEnabled() const { return m_values.topPlanesEnabled; }
    void setTopPlanesEnabled(bool enabled) { m_values.topPlanesEnabled = enabled; }

private:
    struct Values {
        bool selected = false;
        bool sketch = true;
        bool valid = true;
        bool dirty = false;
        float area = 0.0f;
        float wallThickness = 0.0f;
        float baseBoardThickness = 0.0f;
        float baseBoardHeight = 0.0f;
        float roomHeight = 270.0f;
        bool baseBoardsEnabled = true;
        bool topPlanesEnabled = true;
    };

    Points m_constructPoints;
    Edges m_constructEdges;
    SmartPtr<WIDGETS::RoomWidget> m_roomWidget;
    Values m_values;
};

} // namespace Brenlix::FLOORCONSTRUCT

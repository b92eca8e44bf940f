#pragma once

#include "model/RoomStructure.h"

namespace Brenlix::BASE {
class BoundingBox3;
class Edge;
} // namespace Brenlix::BASE

namespace Brenlix::MODEL {

class Level;
class Segment;
class WallPoint;

/// Runs along a construction line from its start to its end point, between two levels, with a thickness of
/// its own on each side of the line. Lengths are in centimetres.
///
/// The geometry toolbox computes the outline (segments, cap edges, box) and the planes; changing a point or a
/// thickness here moves nothing by itself.
class Wall : public RoomStructure {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(WallPoint, StartPoint)
    BRENLIX_REFERENCE(WallPoint, EndPoint)
    BRENLIX_REFERENCE(Level, TopLevel)
    BRENLIX_REFERENCE(Level, BottomLevel)
    BRENLIX_REFERENCE(BASE::Edge, CapEdgeBegin)
    BRENLIX_REFERENCE(BASE::Edge, CapEdgeEnd)

public:
    Wall();
    Wall(SmartPtr<WallPoint> startPoint, SmartPtr<WallPoint> endPoint, SmartPtr<Level> bottomLevel,
         SmartPtr<Level> topLevel, double leftThickness, double rightThickness, double bottomLevelOffset,
         double topLevelOffset);
    ~Wall() override;

    void setWall(SmartPtr<WallPoint> startPoint, SmartPtr<WallPoint> endPoint);

    /// Takes top before bottom, where the constructor takes bottom before top.
    void setWall(SmartPtr<WallPoint> startPoint, SmartPtr<WallPoint> endPoint, SmartPtr<Level> topLevel,
                 SmartPtr<Level> bottomLevel, double leftThickness, double rightThickness,
                 double topLevelOffset, double bottomLevelOffset);

    void invertWall(); ///< exchanges start and end point, nothing else

    double getLeftThickness() const { return m_leftThickness; }
    void setLeftThickness(double thickness) { m_leftThickness = thickness; }
    double getRightThickness() const { return m_rightThickness; }
    void setRightThickness(double thickness) { m_rightThickness = thickness; }
    void setThickness(double left, double right);

    void setTopLevel(const SmartPtr<Level>& level, double offset);
    void setBottomLevel(const SmartPtr<Level>& level, double offset);
    double getTopLevelOffset() const { return m_topLevelOffset; }
    void setTopLevelOffset(double offset) { m_topLevelOffset = offset; }
    double getBottomLevelOffset() const { return m_bottomLevelOffset; }
    void setBottomLevelOffset(double offset) { m_bottomLevelOffset = offset; }

    const std::vector<SmartPtr<Segment>>& getSegments() const { return m_segments; }
    void setSegments(const std::vector<SmartPtr<Segment>>& segments);
    std::vector<SmartPtr<BASE::Edge>> getOutlineEdges() const; ///< of the segments, then of the caps
    void clearOutline(); ///< lets go of segments and cap edges, and these of each other

    SmartPtr<BASE::BoundingBox3> getBoundingBox() const;
    void setBoundingBox3(const SmartPtr<BASE::BoundingBox3>& box);

    bool getLeftIsOuter() const { return m_leftIsOuter; }
    void setLeftIsOuter(bool leftIsOuter) { m_leftIsOuter = leftIsOuter; }

    void clear() override; ///< keeps `getLeftIsOuter`

private:
    double m_leftThickness = 0.0;
    double m_rightThickness = 0.0;
    double m_topLevelOffset = 0.0;
    double m_bottomLevelOffset = 0.0;
    std::vector<SmartPtr<Segment>> m_segments;
    SmartPtr<BASE::BoundingBox3> m_boundingBox;
    bool m_leftIsOuter = true;
};

} // namespace Brenlix::MODEL

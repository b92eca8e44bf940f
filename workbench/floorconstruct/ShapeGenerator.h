#pragma once

#include "base/math/BoundingBox2.h"
#include "workbench/floorconstruct/FloorConstruct.h"

#include <vector>

namespace Brenlix::FLOORCONSTRUCT {

/// The outlines of walls and base boards, mitred at the corners.
///
/// The construct points lie on the inner faces: walls grow outwards from them, base boards inwards. Entry i
/// of a list belongs to point or edge i.
class ShapeGenerator {
public:
    using Outline = std::vector<BASE::Vector2>;
    using Shapes = std::vector<BASE::BoundingBox2>;

    /// `innerOffset` pushes inner faces and base boards further into the room.
    ShapeGenerator(SmartPtr<FloorConstruct> floorConstruct, float innerOffset);

    /// From the construct points, or else from the model's wall points, which lie on the walls' centre lines;
    /// the inner offset doesn't count then.
    void generateShapes(bool useConstructPoints);
    void clear();

    // Corners 1 and 2 of a shape face the room. All shapes run in one sense, however the ring is wound.
    const Shapes& getWallShapes() const { return m_wallShapes; }
    const Shapes& getBaseBoardShapes() const { return m_baseBoardShapes; }

    const Outline& getInnerWallPoints() const { return m_innerWallPoints; }
    const Outline& getWallPoints() const { return m_wallPoints; } ///< the centre line
    const Outline& getOuterWallPoints() const { return m_outerWallPoints; }
    const Outline& getInnerBaseBoardPoints() const { return m_innerBaseBoardPoints; }
    const Outline& getOuterBaseBoardPoints() const { return m_innerWallPoints; }

private:
    SmartPtr<FloorConstruct> m_floorConstruct;
    float m_innerOffset;

    Shapes m_wallShapes;
    Shapes m_baseBoardShapes;
    Outline m_innerWallPoints;
    Outline m_wallPoints;
    Outline m_outerWallPoints;
    Outline m_innerBaseBoardPoints;
};

} // namespace Brenlix::FLOORCONSTRUCT

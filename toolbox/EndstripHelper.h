#pragma once

#include "base/materials/MaterialLayer.h"
#include "base/math/Vector3.h"
#include "model/BaseBoard.h"
#include "model/Breakthrough.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Wall.h"

#include <vector>

namespace Brenlix::TOOLBOX {

/// Builds the strips that run along the foot of walls, cuts them where a door stands, and joins them again.
///
/// A strip's length is that of its front. The offsets tell by how much its back, on the wall, is longer at
/// the start and at the end: positive in an inner corner, negative round an outer one, 0 for a square end.
///
/// An operation that fails leaves strips as they were.
class EndstripHelper {
public:
    static EndstripHelper* getInstance();
    EndstripHelper(const EndstripHelper&) = delete;
    EndstripHelper& operator=(const EndstripHelper&) = delete;

    // For a new board in a room that has no other. Until they are called, the presets hold.
    void setEndstripHeight(double height) { m_height = height; }
    void setEndstripStrength(double strength) { m_strength = strength; }

    /// Adds front, top and both ends to the strip. The front wears a copy of the first layer, all others wear
    /// one of the second; both may be null.
    bool createEndstrip(SmartPtr<MODEL::EndStrip> strip, double height, double strength, double length,
                        double startOffset, double endOffset, SmartPtr<BASE::MaterialLayer> firstLayer,
                        SmartPtr<BASE::MaterialLayer> secondLayer);

    /// A new board along the wall's inner face, which lists it then. Null when it can't be built.
    SmartPtr<MODEL::BaseBoard> createAndAddEndstrip(SmartPtr<MODEL::Wall> wall, double height,
                                                    double strength, SmartPtr<BASE::MaterialLayer> layer);

    /// Appends where the opening's sides cross the strip, in the frame of the wall's face and from left to
    /// right. False when the opening lies above the strip.
    bool getBreakthroughEndStripIntersectPoints(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                SmartPtr<MODEL::EndStrip> strip,
                                                std::vector<BASE::Vector3>& points);

    /// Cuts out what lies between the two points. The strip keeps the part before them, and the second strip,
    /// new and empty, becomes the part behind them. Where nothing remains before or behind, that is told, and
    /// the strip keeps the other part. False, with both told, when nothing remains at all: the strip is as it
    /// was then.
    bool divideEndStrip(SmartPtr<MODEL::EndStrip> strip, SmartPtr<MODEL::EndStrip> secondStrip,
                        std::vector<BASE::Vector3> points, bool& coversStart, bool& coversEnd);

    /// Closes the gap that the opening has left between two boards, or between one and the wall's end. The
    /// result is one of the two, the left one if there is one; without any it is a new board, as high and
    /// thick as the ground's other boards, that looks like the ground. Null when that fails.
    SmartPtr<MODEL::BaseBoard> uniteEndStrips(SmartPtr<MODEL::Breakthrough> breakthrough,
                                              MODEL::Plane::S_BaseBoardSplit split,
                                              SmartPtr<MODEL::Ground> ground);

private:
    EndstripHelper();

    bool changeEndstripLength(SmartPtr<MODEL::EndStrip> strip, double length, double startOffset,
                              double endOffset);

    double m_strength;
    double m_height;
};

} // namespace Brenlix::TOOLBOX

#pragma once

#include "base/math/Vector2.h"
#include "model/RoomStructure.h"

namespace Brenlix::MODEL {

class EndStrip;
class Level;

/// What closes a room below or above: its level, its slope and the strips along its edges.
///
/// The slope is stored with the project; nothing is computed from it.
class TopBottomStructure : public RoomStructure {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(Level, Level)

public:
    ~TopBottomStructure() override;

    bool getConnectedEndStrips() const { return m_connectedEndStrips; }
    void setConnectedEndStrips(bool connected) { m_connectedEndStrips = connected; }

    double getLevelOffset() const { return m_levelOffset; }
    void setLevelOffset(double offset) { m_levelOffset = offset; }

    double getFallingGradientAngle() const { return m_fallingGradientAngle; }
    void setFallingGradientAngle(double angle) { m_fallingGradientAngle = angle; }
    double getFallingGradientDirectionAngle() const { return m_fallingGradientDirectionAngle; }
    void setFallingGradientDirectionAngle(double angle) { m_fallingGradientDirectionAngle = angle; }
    BASE::Vector2 getFallingGradientPoint() const { return m_fallingGradientPoint; }
    void setFallingGradientPoint(BASE::Vector2 point) { m_fallingGradientPoint = point; }

    /// The strips' nodes hang below the planes that they run along, not here.
    const std::vector<SmartPtr<EndStrip>>& getEndStrips() const { return m_endStrips; }
    void setEndStrips(const std::vector<SmartPtr<EndStrip>>& endStrips);

    void clear() override; ///< keeps `getConnectedEndStrips`

protected:
    TopBottomStructure();

private:
    bool m_connectedEndStrips = false;
    double m_levelOffset = 0.0;
    double m_fallingGradientAngle = 0.0;
    double m_fallingGradientDirectionAngle = 0.0;
    BASE::Vector2 m_fallingGradientPoint;
    std::vector<SmartPtr<EndStrip>> m_endStrips;
};

} // namespace Brenlix::MODEL

#pragma once

#include "model/RoomStructure.h"

namespace Brenlix::MODEL {

/// A strip along the edge of a plane. Lengths are in centimetres.
class EndStrip : public RoomStructure {
    BRENLIX_OBJECT
public:
    EndStrip();

    /// The plane that it runs along; not kept alive. Setting it doesn't list the strip there.
    Plane* getParent() const { return m_parent; }
    void setParent(Plane* parent) { m_parent = parent; }

    double getStrength() const { return m_strength; } ///< the thickness from the plane outward
    void setStrength(double strength) { m_strength = strength; }
    double getHeight() const { return m_height; }
    void setHeight(double height) { m_height = height; }

    // `clear` empties the structure and keeps parent, strength and height.

private:
    Plane* m_parent = nullptr;
    double m_strength = 0.0;
    double m_height = 0.0;
};

} // namespace Brenlix::MODEL

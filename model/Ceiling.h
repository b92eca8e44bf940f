#pragma once

#include "model/TopBottomStructure.h"

namespace Brenlix::MODEL {

/// The ceiling of a room, a slab with a thickness.
class Ceiling : public TopBottomStructure {
    BRENLIX_OBJECT
public:
    Ceiling();

    double getThickness() const { return m_thickness; } ///< in centimetres
    void setThickness(double thickness) { m_thickness = thickness; }

    void clear() override; ///< the thickness becomes 0

private:
    double m_thickness = 1.0;
};

} // namespace Brenlix::MODEL

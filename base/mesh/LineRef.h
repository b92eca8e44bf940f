#pragma once

#include "base/materials/Color.h"
#include "base/mesh/DataRef.h"

namespace Brenlix::BASE {

/// Reads and writes one stored line in place.
class LineRef : public DataRef {
public:
    /// The end, 0 or 1, is not checked.
    unsigned int getIndex(const unsigned int& end) const { return get<unsigned int>(end); }
    void setIndex(const unsigned int& end, const unsigned int& index) { set(end, index); }

    float getThickness() const { return get<float>(THICKNESS); }
    void setThickness(const float& thickness) { set(THICKNESS, thickness); }

    Color getColor() const { return get<Color>(COLOR); }
    void setColor(const Color& color) { set(COLOR, color); }

private:
    friend class LineData;
    friend class LineDataRef;
    static constexpr unsigned int THICKNESS = 2; ///< the component where it stands
    static constexpr unsigned int COLOR = 3;

    using DataRef::DataRef;
};

} // namespace Brenlix::BASE

#pragma once

#include "base/mesh/ElementDataRef.h"
#include "base/mesh/LineData.h"
#include "base/mesh/LineRef.h"

namespace Brenlix::BASE {

/// A handle on the lines of a geometry; see `DataArrayRef` and `LineData`.
class LineDataRef : public ElementDataRef<LineDataRef, LineData, Line> {
public:
    unsigned int getNumLines() const { return store().getNumLines(); }
    bool addLine(const Line& line) { return store().addLine(line); }
    Line getLine(const unsigned int& index) const { return store().getLine(index); }
    std::vector<Line> getLines() const { return store().getLines(); }
    void setLines(const std::vector<Line>& lines) { store().setLines(lines); }

    LineRef getLineRef(const unsigned int& index) const { return LineRef(m_array, index); }

private:
    friend class LineData;
    using ElementDataRef::ElementDataRef;
};

} // namespace Brenlix::BASE

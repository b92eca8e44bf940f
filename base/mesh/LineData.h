#pragma once

#include "base/mesh/ElementStore.h"
#include "base/mesh/Line.h"

namespace Brenlix::BASE {

class LineDataRef;

/// The visible lines of a mesh.
class LineData : public ElementStore<LineData, Line> {
public:
    unsigned int getNumLines() const { return getNumElements(); }

    bool addLine(const Line& line) { return add(&line, 1); } ///< always true
    void setLines(const std::vector<Line>& lines) { setAll(lines); }
    Line getLine(const unsigned int& index) const { return (*this)[index]; }
    std::vector<Line> getLines() const { return getAll(); }

    LineDataRef getLineDataRef();

private:
    friend class ElementStore<LineData, Line>;

    void setLayout(const Line&);
    static bool fits(const Line&) { return true; }
    void pack(const Line& line, unsigned char* address);
    Line unpack(const unsigned char* address) const;
};

} // namespace Brenlix::BASE

#include "base/mesh/LineDataRef.h" // for those who call getLineDataRef

#include "base/mesh/LineData.h"

namespace Brenlix::BASE {

LineDataRef LineData::getLineDataRef() {
    return LineDataRef(this);
}

void LineData::setLayout(const Line&) {
    addLayoutElements(E_DAE_UINT, 2);
    addLayoutElements(E_DAE_FLOAT, 1);
    addLayoutElements(E_DAE_UCHAR, 4);
}

void LineData::pack(const Line& line, unsigned char* address) {
    write(line[0], address, 0);
    write(line[1], address, 1);
    write(line.getLineThickness(), address, LineRef::THICKNESS);
    write(line.getColor(), address, LineRef::COLOR);
}

Line LineData::unpack(const unsigned char* address) const {
    Line line(read<unsigned int>(address, 0), read<unsigned int>(address, 1));
    line.setLineThickness(read<float>(address, LineRef::THICKNESS));
    line.setColor(read<Color>(address, LineRef::COLOR));
    return line;
}

} // namespace Brenlix::BASE

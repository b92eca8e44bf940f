#include "base/mesh/TriangleData.h"

namespace Brenlix::BASE {

TriangleDataRef TriangleData::getTriangleDataRef() {
    return TriangleDataRef(this);
}

void TriangleData::setLayout(const Triangle& triangle) {
    m_hasNormal = triangle.hasNormal();
    addLayoutElements(E_DAE_UINT, 3);
    if (m_hasNormal) addLayoutElements(E_DAE_FLOAT, 3);
}

void TriangleData::pack(const Triangle& triangle, unsigned char* address) {
    for (unsigned int corner = 0; corner < 3; ++corner)
        write(triangle[corner], address, corner);
    if (m_hasNormal) write(triangle.getNormal(), address, TriangleRef::NORMAL);
}

Triangle TriangleData::unpack(const unsigned char* address) const {
    Triangle triangle(read<unsigned int>(address, 0), read<unsigned int>(address, 1),
                      read<unsigned int>(address, 2));
    if (m_hasNormal) triangle.setNormal(read<Vector3>(address, TriangleRef::NORMAL));
    return triangle;
}

} // namespace Brenlix::BASE

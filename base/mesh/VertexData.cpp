#include "base/mesh/VertexData.h"

#include <limits>

namespace Brenlix::BASE {

VertexDataRef VertexData::getVertexDataRef() {
    return VertexDataRef(this);
}

void VertexData::setLayout(const Vertex& vertex) {
    m_layout = VertexLayout(vertex);
    addLayoutElements(E_DAE_FLOAT, 3);
    if (hasNormal()) addLayoutElements(E_DAE_FLOAT, 3);
    if (hasColor()) addLayoutElements(E_DAE_UCHAR, 4);
    addLayoutElements(E_DAE_FLOAT, 2 * m_layout.numTexCoords);
}

bool VertexData::fits(const Vertex& vertex) const {
    return VertexLayout(vertex) == m_layout &&
           m_layout.numTexCoords <= std::numeric_limits<unsigned char>::max();
}

void VertexData::pack(const Vertex& vertex, unsigned char* address) {
    write(vertex.getPoint(), address, VertexLayout::POINT);
    if (hasNormal()) write(vertex.getNormal(), address, VertexLayout::NORMAL);
    if (hasColor()) write(vertex.getColor(), address, m_layout.color());
    for (unsigned int set = 0; set < m_layout.numTexCoords; ++set)
        write(vertex.getTexCoord(set), address, m_layout.texCoord(set));
}

Vertex VertexData::unpack(const unsigned char* address) const {
    Vertex vertex(read<Vector3>(address, VertexLayout::POINT));
    if (hasNormal()) vertex.setNormal(read<Vector3>(address, VertexLayout::NORMAL));
    if (hasColor()) vertex.setColor(read<Color>(address, m_layout.color()));
    for (unsigned int set = 0; set < m_layout.numTexCoords; ++set)
        vertex.addTexCoord(read<Vector2>(address, m_layout.texCoord(set)));
    return vertex;
}

} // namespace Brenlix::BASE

#include "base/mesh/VertexRef.h"

namespace Brenlix::BASE {

std::vector<Vector2> VertexRef::getTexCoords() const {
    std::vector<Vector2> texCoords;
    for (unsigned int i = 0; i < getNumTexCoords(); ++i)
        texCoords.push_back(get<Vector2>(m_layout.texCoord(i)));
    return texCoords;
}

void VertexRef::setTexCoords(const std::vector<Vector2>& texCoords) {
    for (unsigned int i = 0; i < getNumTexCoords(); ++i)
        set(m_layout.texCoord(i), texCoords[i]);
}

} // namespace Brenlix::BASE

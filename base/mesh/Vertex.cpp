#include "base/mesh/Vertex.h"

#include "base/math/Matrix4x4.h"

namespace Brenlix::BASE {

void Vertex::transform(const Matrix4x4& matrix) {
    transform(matrix, matrix.normalMatrix4x4());
}

void Vertex::transform(const Matrix4x4& matrix, const Matrix4x4& normalMatrix) {
    m_point.transform(matrix);
    m_normal.transform(normalMatrix);
    m_normal.normalize();
}

} // namespace Brenlix::BASE

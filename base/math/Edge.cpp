#include "base/math/Edge.h"

namespace Brenlix::BASE {

bool Edge::operator==(const Edge& other) const {
    if (m_start != other.m_start || m_end != other.m_end || m_degree != other.m_degree) return false;
    return m_degree == 1 || m_controlPoints == other.m_controlPoints;
}

} // namespace Brenlix::BASE

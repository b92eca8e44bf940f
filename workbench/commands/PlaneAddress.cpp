#include "workbench/commands/PlaneAddress.h"

#include "model/EndStrip.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::COMMANDS {

PlaneAddress::PlaneAddress(const SmartPtr<MODEL::Plane>& plane)
    : m_plane(plane), m_type(plane->getPlaneType()) {
    const auto* const board = dynamic_cast<MODEL::EndStrip*>(plane->getParent());
    if (!board || !board->getParent()) return;

    m_plane = board->getParent();
    m_boardClass = board->getRTTI();
    m_boardStart = board->getTranslation().xTrans();
    const std::vector<SmartPtr<MODEL::Plane>> faces = board->getPlanesByType(m_type);
    m_position = std::find(faces.begin(), faces.end(), plane) - faces.begin();
}

SmartPtr<MODEL::Plane> PlaneAddress::find() const {
    if (!m_boardClass) return m_plane;

    constexpr double TOLERANCE = 0.01; // centimetres
    for (const SmartPtr<MODEL::EndStrip>& board : m_plane->getEndStrips()) {
        if (!board || !board->isExactlyClass(m_boardClass)) continue;
        if (std::abs(board->getTranslation().xTrans() - m_boardStart) > TOLERANCE) continue;
        const std::vector<SmartPtr<MODEL::Plane>> faces = board->getPlanesByType(m_type);
        return m_position < faces.size() ? faces[m_position] : nullptr;
    }
    return nullptr;
}

} // namespace Brenlix::COMMANDS

#include "workbench/commands/WallBoards.h"

#include "workbench/scene/ModelRegistry.h"

namespace Brenlix::COMMANDS {

WallBoards::WallBoards(const SmartPtr<MODEL::Plane>& face, const SmartPtr<MODEL::Plane>& oppositeFace) {
    for (const SmartPtr<MODEL::Plane>& side : {face, oppositeFace})
        for (const SmartPtr<MODEL::EndStrip>& board : side->getEndStrips())
            if (board && !MODEL::isListed(m_boards, board)) m_boards.push_back(board);

    for (const SmartPtr<MODEL::EndStrip>& board : m_boards)
        for (const SmartPtr<MODEL::Plane>& plane : board->getPlanes())
            if (const SmartPtr<BASE::Geometry> geometry = plane->getGeometry())
                m_looks.emplace_back(PlaneAddress(plane), SurfaceLook(*geometry));
}

void WallBoards::registerWith(WORKBENCH::ModelRegistry& registry) const {
    for (const SmartPtr<MODEL::EndStrip>& board : m_boards)
        for (const SmartPtr<MODEL::Plane>& plane : board->getPlanes()) {
            registry.registerPlane(plane);
            registry.registerPlaneMaterial(plane);
        }
}

void WallBoards::unregisterFrom(WORKBENCH::ModelRegistry& registry) const {
    for (const SmartPtr<MODEL::EndStrip>& board : m_boards)
        for (const SmartPtr<MODEL::Plane>& plane : board->getPlanes()) {
            registry.unregisterPlaneMaterial(plane);
            registry.unregisterPlane(plane);
        }
}

void WallBoards::restoreLooks() const {
    for (const auto& [address, look] : m_looks) {
        const SmartPtr<MODEL::Plane> plane = address.find();
        if (plane && plane->getGeometry()) look.putOn(*plane->getGeometry());
    }
}

} // namespace Brenlix::COMMANDS

#include "workbench/commands/reveals.h"

#include "model/Breakthrough.h"
#include "model/Ground.h"
#include "model/Object.h"
#include "model/Room.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/StaticNames.h"

namespace Brenlix::COMMANDS {

using MODEL::Plane;

SmartPtr<Plane> floorAt(const Plane& reveal) {
    const auto* const opening = dynamic_cast<MODEL::Breakthrough*>(reveal.getParent());
    if (!opening || !opening->getFrontPlane() || reveal.getPlaneType() != MODEL::E_PLANE_INNERBOTTOMEXT)
        return nullptr;
    const SmartPtr<MODEL::Object> door = dynamic_cast<MODEL::Object*>(opening->getParent());
    const SmartPtr<MODEL::Room> room = opening->getFrontPlane()->getRoom();
    if (!door || !room || !room->getGround() || !WORKBENCH::ManipulationHelper::standsOnFloor(door))
        return nullptr;
    const auto floors = room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND);
    return floors.empty() ? nullptr : floors.front();
}

bool follows(const SmartPtr<Plane>& reveal, const SmartPtr<Plane>& surface) {
    const SmartPtr<BASE::Material> own = materialOf(reveal), other = materialOf(surface);
    return !own || own->getName().find(WORKBENCH::DEFAULT_WALL_MATERIAL) != std::string::npos ||
           (other && own->getCatalogId() == other->getCatalogId());
}

SmartPtr<BASE::Material> materialOf(const SmartPtr<Plane>& plane) {
    const SmartPtr<BASE::Geometry> geometry = plane ? plane->getGeometry() : nullptr;
    return geometry ? geometry->getMaterial(0) : nullptr;
}

} // namespace Brenlix::COMMANDS

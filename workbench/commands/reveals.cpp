#include "workbench/commands/reveals.h"

#include "model/Breakthrough.h"
#include "model/Ground.h"
#include "model/Object.h"
#include "model/Room.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/StaticNames.h"

namespace Brenlix::COMMANDS {

using MODEL::Plane;

namespace {

/// The opening that the reveal is the lower side of, or null.
const MODEL::Breakthrough* openingAbove(const Plane& reveal) {
    const bool isLower = reveal.getPlaneType() == MODEL::E_PLANE_INNERBOTTOMEXT;
    return isLower ? dynamic_cast<MODEL::Breakthrough*>(reveal.getParent()) : nullptr;
}

SmartPtr<Plane> floorBefore(const MODEL::Breakthrough& opening) {
    const SmartPtr<Plane> face = opening.getFrontPlane();
    const SmartPtr<MODEL::Room> room = face ? face->getRoom() : nullptr;
    if (!room || !room->getGround()) return nullptr;
    const auto floors = room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND);
    return floors.empty() ? nullptr : floors.front();
}

} // namespace

SmartPtr<Plane> floorAt(const Plane& reveal) {
    const MODEL::Breakthrough* const opening = openingAbove(reveal);
    const SmartPtr<MODEL::Object> door =
        opening ? dynamic_cast<MODEL::Object*>(opening->getParent()) : nullptr;
    return door && WORKBENCH::standsOnFloor(door) ? floorBefore(*opening) : nullptr;
}

bool continuesFloor(const SmartPtr<Plane>& reveal) {
    const MODEL::Breakthrough* const opening = openingAbove(*reveal);
    const SmartPtr<Plane> floor = opening ? floorBefore(*opening) : nullptr;
    return floor && follows(reveal, floor);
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

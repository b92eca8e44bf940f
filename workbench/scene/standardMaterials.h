#pragma once

#include "globals/settings/PresetManager.h"
#include "model/planeKinds.h"
#include "workbench/scene/StaticNames.h"

namespace Brenlix::MODEL {
class Plane;
}

namespace Brenlix::WORKBENCH {

/// What the surfaces of some kinds wear until the user chooses something else.
struct StandardMaterial {
    E_PresetValue preset;   ///< the catalog's material of this id, in new rooms
    const char* systemName; ///< the system's, where that can't be had or the user's choice is removed
};

constexpr StandardMaterial FLOOR_STANDARD{E_PV_DEFAULT_FLOOR_MATERIAL_ID, DEFAULT_FLOOR_MATERIAL};
constexpr StandardMaterial WALL_STANDARD{E_PV_DEFAULT_WALL_MATERIAL_ID, DEFAULT_WALL_MATERIAL};
constexpr StandardMaterial OUTER_WALL_STANDARD{E_PV_DEFAULT_OUTER_WALL_MATERIAL_ID,
                                               DEFAULT_OUTER_WALL_MATERIAL};
constexpr StandardMaterial CEILING_STANDARD{E_PV_DEFAULT_CEILING_MATERIAL_ID, DEFAULT_CEILING_MATERIAL};
constexpr StandardMaterial TOP_WALL_STANDARD{E_PV_DEFAULT_TOP_WALL_MATERIAL_ID, DEFAULT_TOP_WALL_MATERIAL};

constexpr StandardMaterial standardMaterialOf(MODEL::E_PlaneType type) {
    switch (MODEL::kindOf(type).finish) {
    case MODEL::PlaneKind::CEILING:
        return CEILING_STANDARD;
    case MODEL::PlaneKind::WALL_TOP:
        return TOP_WALL_STANDARD;
    case MODEL::PlaneKind::OUTER_WALL:
        return OUTER_WALL_STANDARD;
    case MODEL::PlaneKind::WALL:
        return WALL_STANDARD;
    default:
        return FLOOR_STANDARD;
    }
}

/// Whether the surface looks as in a new room.
bool looksAsBuilt(const MODEL::Plane& plane);

} // namespace Brenlix::WORKBENCH

#pragma once

#include "globals/settings/PresetManager.h"
#include "model/PlaneType.h"
#include "workbench/scene/StaticNames.h"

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
    switch (type) {
    case MODEL::E_PLANE_BOTTOMCEILING:
        return CEILING_STANDARD;
    case MODEL::E_PLANE_BOTTOMEXTCEILING:
    case MODEL::E_PLANE_TOPCEILING:
    case MODEL::E_PLANE_TOPWALL:
        return TOP_WALL_STANDARD;
    case MODEL::E_PLANE_SIDECEILING:
    case MODEL::E_PLANE_OUTERWALL:
        return OUTER_WALL_STANDARD;
    case MODEL::E_PLANE_INNERWALL:
    case MODEL::E_PLANE_INNERBOTTOMEXT:
    case MODEL::E_PLANE_INNERTOPEXT:
    case MODEL::E_PLANE_INNERSIDEEXT:
    case MODEL::E_PLANE_CAPFRONT:
    case MODEL::E_PLANE_CAPBACK:
        return WALL_STANDARD;
    default:
        return FLOOR_STANDARD;
    }
}

} // namespace Brenlix::WORKBENCH

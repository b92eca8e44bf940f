#pragma once

namespace Brenlix::MODEL {

/// Which face of its owner a plane is.
enum E_PlaneType {
    E_PLANE_GROUND = 2,
    E_PLANE_ENDSTRIP = 3,         ///< only read from projects
    E_PLANE_BOTTOMCEILING = 4,    ///< the ceiling as seen from the room
    E_PLANE_BOTTOMEXTCEILING = 5, ///< the ceiling's underside above a wall
    E_PLANE_SIDECEILING = 6,      ///< one for each wall
    E_PLANE_TOPCEILING = 7,
    E_PLANE_INNERWALL = 8,
    E_PLANE_OUTERWALL = 9,
    E_PLANE_TOPWALL = 10,
    E_PLANE_BOTTOMWALL = 11,
    E_PLANE_INNERBOTTOMEXT = 12, ///< 12 to 17 are the reveals of an opening
    E_PLANE_OUTERBOTTOMEXT = 13, ///< only read from projects, like 15 and 17
    E_PLANE_INNERTOPEXT = 14,
    E_PLANE_OUTERTOPEXT = 15,
    E_PLANE_INNERSIDEEXT = 16,
    E_PLANE_OUTERSIDEEXT = 17,
    E_PLANE_CAPFRONT = 18, ///< the end face at a wall's start
    E_PLANE_CAPBACK = 19,
    E_PLANE_CAPFRONTENDSTRIP = 20,
    E_PLANE_CAPBACKENDSTRIP = 21,
    E_PLANE_TOPENDSTRIP = 22,
    E_PLANE_INNERENDSTRIP = 23 ///< the visible front face of a strip
};

/// How project files name the kinds, indexed by `E_PlaneType`; null where there is no such kind.
constexpr const char* E_PlaneTypeNames[] = {
    nullptr,           nullptr,          "ground",
    "endstrip",        "bottomceiling",  "bottomextceiling",
    "sideceiling",     "topceiling",     "innerwall",
    "outerwall",       "topwall",        "bottomwall",
    "innerbottomext",  "outerbottomext", "innertopext",
    "outertopext",     "innersideext",   "outersideext",
    "capfront",        "capback",        "capfrontendstrip",
    "capbackendstrip", "topendstrip",    "innerendstrip",
};

} // namespace Brenlix::MODEL

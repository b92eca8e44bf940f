#pragma once

#include "model/PlaneType.h"

namespace Brenlix::MODEL {

/// What the faces of a kind are to the user.
struct PlaneKind {
    /// What they wear until something else is chosen. The user chooses for the first three.
    enum Finish { FLOOR, WALL, CEILING, OUTER_WALL, WALL_TOP } finish;
    bool isSeenInRoom; ///< what faces outwards starts hidden, so that the room can be looked into

    constexpr bool canBeDressed() const { return isSeenInRoom && finish <= CEILING; }
};

constexpr PlaneKind kindOf(E_PlaneType type) {
    switch (type) {
    case E_PLANE_GROUND:
    case E_PLANE_ENDSTRIP:
    case E_PLANE_CAPFRONTENDSTRIP:
    case E_PLANE_CAPBACKENDSTRIP:
    case E_PLANE_TOPENDSTRIP:
    case E_PLANE_INNERENDSTRIP:
        return {PlaneKind::FLOOR, true};
    case E_PLANE_INNERWALL:
    case E_PLANE_INNERBOTTOMEXT:
    case E_PLANE_INNERTOPEXT:
    case E_PLANE_INNERSIDEEXT:
        return {PlaneKind::WALL, true};
    case E_PLANE_BOTTOMCEILING:
        return {PlaneKind::CEILING, true};
    case E_PLANE_TOPWALL:
        return {PlaneKind::WALL_TOP, true};

    case E_PLANE_BOTTOMEXTCEILING:
    case E_PLANE_TOPCEILING:
        return {PlaneKind::WALL_TOP, false};
    case E_PLANE_SIDECEILING:
    case E_PLANE_OUTERWALL:
        return {PlaneKind::OUTER_WALL, false};
    case E_PLANE_CAPFRONT:
    case E_PLANE_CAPBACK:
        return {PlaneKind::WALL, false};
    default:
        return {PlaneKind::FLOOR, false};
    }
}

/// Of a skirting board or another strip.
constexpr bool isStripFace(E_PlaneType type) {
    return type == E_PLANE_ENDSTRIP || type >= E_PLANE_CAPFRONTENDSTRIP;
}

} // namespace Brenlix::MODEL

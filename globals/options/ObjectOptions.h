#pragma once

namespace Brenlix {

/// The surfaces that a catalog object may stand on.
enum E_ValidParent : int { E_VP_GROUND = 1, E_VP_CEILING = 2, E_VP_WALL = 3 };

/// The axes along which an object is resized.
enum E_AxisType : int { E_AT_WIDTH = 1, E_AT_HEIGHT = 2, E_AT_DEPTH = 3 };

/// The axes about which an object is turned, in the order of the angles of a rotation.
enum E_RotAxisType : int { E_RA_X = 1, E_RA_Y = 2, E_RA_Z = 3 };

/// Where the distance from an object to its surroundings is measured.
enum E_DirectionType : int {
    E_DT_NORTH = 1,
    E_DT_EAST = 2,
    E_DT_SOUTH = 3,
    E_DT_WEST = 4,
    E_DT_PARENT = 5 ///< to what the object stands on or hangs from
};

/// What the object panel asks for; the comment names the one or two values that go with it.
enum E_ObjectOption : int {
    E_OO_NAME = 1,           ///< QString
    E_OO_SIZE = 2,           ///< int, an `E_AxisType`; double, centimetres
    E_OO_RESET_SIZE = 3,     ///< nothing
    E_OO_ROTATION = 4,       ///< int, an `E_RotAxisType`; number, degrees
    E_OO_RESET_ROTATION = 5, ///< nothing
    E_OO_DISTANCE = 6,       ///< int, an `E_DirectionType`; number, centimetres
    E_OO_UPDATE = 8,         ///< nothing: send the object's properties to the panel again
    E_OO_CENTER_CAMERA = 9,  ///< nothing
    E_OO_ROTATION_AXIS = 10  ///< int, an `E_RotAxisType`; bool, whether the object may turn about it
};

} // namespace Brenlix

#pragma once

#include <QMetaType>

namespace Brenlix {

/// What is selected while walls are being drawn.
enum E_FloorplanSelectionType : int { E_FS_NOTHING = 1, E_FS_WALL = 2, E_FS_WALL_POINT = 3, E_FS_ROOM = 4 };

/// The point of a wall that stays in place when its length or angle changes.
enum E_ConstructEdgeReference : int {
    E_CER_LEFT = 1, ///< the wall's start
    E_CER_CENTER = 2,
    E_CER_RIGHT = 3 ///< the wall's end
};

/// The step from the selected wall or wall point to its neighbour.
enum E_CycleDirectionType : int { E_CD_PREVIOUS = 1, E_CD_NEXT = 2 };

/// What happens to the background image that walls are traced from.
enum E_GroundPlotOption : int {
    E_GPO_TRANSLATE = 1,
    E_GPO_SCALE = 2,
    E_GPO_ROTATE = 3,
    E_GPO_IMAGE = 4 ///< put or removed; goes with the file name as a QString, empty for none
};

/// What the floor-plan panel and the drawing tell each other; the comment names the value that goes with it.
/// Lengths are in centimetres. Signals carry the option as an int.
enum E_FloorplanOption : int {
    E_FO_WALL_ANGLE = 1,            ///< number, degrees
    E_FO_WALL_LENGTH = 2,           ///< number
    E_FO_WALL_REFERENCE = 4,        ///< int, an `E_ConstructEdgeReference`
    E_FO_CYCLE_WALL = 5,            ///< int, an `E_CycleDirectionType`
    E_FO_CYCLE_WALL_POINT = 6,      ///< int, an `E_CycleDirectionType`
    E_FO_SELECTION = 7,             ///< int, an `E_FloorplanSelectionType`
    E_FO_ROOM_HEIGHT = 8,           ///< number
    E_FO_WALL_THICKNESS = 9,        ///< number
    E_FO_BASE_BOARD_HEIGHT = 10,    ///< number
    E_FO_BASE_BOARD_THICKNESS = 11, ///< number
    E_FO_BASE_BOARDS_ENABLED = 12,  ///< bool
    E_FO_TOP_PLANES_ENABLED = 13,   ///< bool
    E_FO_WALL_POINT_POSITION = 17,  ///< QVector2D
    E_FO_WALL_POSITION = 18,        ///< QVector2D, of the wall's reference
    E_FO_IS_SKETCH = 20,            ///< bool, whether the chain of walls is open
    E_FO_UPDATE = 21                ///< nothing: send the values to the panel again
};

} // namespace Brenlix

Q_DECLARE_METATYPE(Brenlix::E_GroundPlotOption)

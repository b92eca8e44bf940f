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

} // namespace Brenlix

Q_DECLARE_METATYPE(Brenlix::E_GroundPlotOption)

#pragma once

#include <QRect>

/// Where things are in the German window of 1280 x 800 pixels, at scale 1. After a change of the layout, read
/// the new places off the journeys' pictures.
namespace Brenlix::TESTS::PLACES {

constexpr QPoint SAVE{54, 17}, UNDO{83, 17}, REDO{112, 17}, PHOTO{149, 17}, PANORAMA{178, 17};
constexpr QPoint MENU{38, 57}, PLAN_MODE{121, 57}, SURFACE_MODE{236, 57}, FURNISHING_MODE{353, 57};
constexpr QPoint WALK{1032, 57}, PORTAL{1239, 57};
constexpr QPoint SELECT_IN_PLAN{104, 110};
constexpr QPoint EXPORT_OBJ{105, 231}, FIRST_PROJECT{355, 310};
constexpr QPoint GRAPHICS{105, 311}, LOWEST_QUALITY{450, 149}, APPLY_GRAPHICS{807, 660};

constexpr QRect VIEW{222, 153, 790, 400}; ///< above the catalog

// The right dock.
constexpr QPoint WALL_LENGTH{1096, 371};
constexpr QPoint SUN_PAGE{1077, 168}, SUN_DIRECTION{1236, 296};
constexpr QPoint LIGHT_PAGE{1119, 168}, ADD_LIGHT{1037, 233};

/// An entry of the catalog.
struct Article {
    int id;
    int tabX;
    int column;

    bool isMaterial() const { return id > 2000; }
    QPoint tab() const { return {tabX, 572}; }
    QPoint tile() const { return {255 + 146 * column, 670}; }
};

constexpr Article SOFA{1001, 265, 0}, TABLE{1003, 265, 2};
constexpr Article TABLE_LAMP{1026, 740, 1}, PENDANT{1027, 740, 2}, PICTURE{1030, 740, 5};
constexpr Article DOOR{1031, 875, 0}, WINDOW{1033, 875, 2};
constexpr Article HERRINGBONE{2002, 260, 2}, MOSAIC{2009, 378, 4};

} // namespace Brenlix::TESTS::PLACES

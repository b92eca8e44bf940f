#pragma once

namespace Brenlix::WIDGETS {

/// The guides that stand in the scene.
enum E_WidgetType : int {
    E_WT_WALL_POINT = 1,
    E_WT_WALL = 2,
    E_WT_OMNI_LIGHT = 3,
    E_WT_SPOT_LIGHT = 4,
    E_WT_ROOM = 5,
    E_WT_BASE_BOARD = 6,
    E_WT_LINE = 7,
    E_WT_SNAP_LINE = 8
};

/// The labels that are drawn over the scene.
enum E_OverlayWidgetType : int {
    E_OWT_SCREEN_TEXT = 1,
    E_OWT_SCREEN_IMAGE = 2,
    E_OWT_SCENE_TEXT = 3,
    E_OWT_SCENE_IMAGE = 4,
    E_OWT_ANGLE = 5,
    E_OWT_WALL_LENGTH = 6,
    E_OWT_AREA = 7
};

/// What a widget tells about the thing that it stands for: a set of bits.
enum E_WidgetState : int {
    E_WS_NONE = 0,
    E_WS_ACTIVE = 1,  ///< the light is switched on
    E_WS_SNAPPED = 2, ///< the wall point sits on a snap line or another point
    E_WS_SELECTED = 4,
    E_WS_REFERENCED = 8, ///< other measures refer to it
    E_WS_ERROR = 32      ///< the floor plan can't be built like this
};

constexpr E_WidgetState operator|(E_WidgetState a, E_WidgetState b) {
    return E_WidgetState(int(a) | int(b));
}

/// Where a widget's shape comes from. It also decides when the widget is shown: what has a geometry of its
/// own belongs to the drawing of the floor plan, all others to the furnished rooms.
enum E_WidgetResourceType : int {
    E_WRT_OWN_GEOMETRY = 1,
    E_WRT_STATIC_GEOMETRY = 2, ///< a copy of a shape that all widgets of its type have
    E_WRT_INSTANCE = 3         ///< no geometry; the widget is bound to a parent object
};

enum E_OverlayMediaType : int { E_OMT_NONE = 0, E_OMT_TEXT = 1, E_OMT_IMAGE = 2 };

/// What a label keeps its place on.
enum E_OverlayPrintType : int {
    E_OPT_NONE = 0,
    E_OPT_SCREEN = 1, ///< a point of the screen
    E_OPT_SCENE = 2   ///< a point of the scene, on which the label is centred
};

/// How a label's position inside its parent label is meant.
enum E_ParentPositionMode : int { E_PPM_PIXELS = 2 };

} // namespace Brenlix::WIDGETS

#pragma once

#include <limits>

namespace Brenlix {

constexpr double DOUBLE_NAN = std::numeric_limits<double>::quiet_NaN();
constexpr float FLOAT_NAN = std::numeric_limits<float>::quiet_NaN();
constexpr double DOUBLE_INF = std::numeric_limits<double>::infinity();
constexpr float FLOAT_INF = std::numeric_limits<float>::infinity();
constexpr double DOUBLE_NEG_INF = -DOUBLE_INF;
constexpr float FLOAT_NEG_INF = -FLOAT_INF;

/// How the scene is shown at the moment.
enum E_SceneState {
    MOVE_STATE = 1,              ///< the user moves the view or an object
    STILL_STATE = 2,             ///< nothing has moved for a while
    AO_STILL_STATE = 3,          ///< the same with ambient occlusion
    PHOTO_STATE = 4,             ///< the photo camera
    WALL_CONSTRUCTION_STATE = 5, ///< walls are being drawn
    POLYGON_VIEW_STATE = 6
};

/// The name of state s is entry s - 1. The renderer's material schemes have the same names.
constexpr const char* E_SceneStateNames[] = {
    "MOVE_STATE",         "STILL_STATE", "AO_STILL_STATE", "PHOTO_STATE", "WALL_CONSTRUCTION_STATE",
    "POLYGON_VIEW_STATE",
};

/// Moves a value that left [lower, upper) back by one width of the interval; one that is further away
/// stays outside.
int wrapToRange(int value, int lower, int upper);
float wrapToRange(float value, float lower, float upper);
double wrapToRange(double value, double lower, double upper);

} // namespace Brenlix

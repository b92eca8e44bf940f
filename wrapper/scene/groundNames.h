#pragma once

/// The attributes of the ground on which walls are drawn. They stand with its geometry.
namespace Brenlix::WRAPPER {

constexpr const char* GROUND_INFORMATION = "Static_Geometry_Information"; ///< their group

// In centimetres.
constexpr const char* GROUND_WIDTH = "Construction_Ground_Width";
constexpr const char* GROUND_HEIGHT = "Construction_Ground_Height";

// The image from which walls are traced. The numbers are those of a texture that covers the whole ground.
constexpr const char* PLOT_FILE_NAME = "Construction_Ground_Plot_File_Name"; ///< empty without an image
constexpr const char* PLOT_TRANSLATION_U = "Construction_Ground_Plot_Trans_U";
constexpr const char* PLOT_TRANSLATION_V = "Construction_Ground_Plot_Trans_V";
constexpr const char* PLOT_SCALE_U = "Construction_Ground_Plot_Scale_U";
constexpr const char* PLOT_SCALE_V = "Construction_Ground_Plot_Scale_V";
constexpr const char* PLOT_ROTATION = "Construction_Ground_Plot_Rot"; ///< in radians

} // namespace Brenlix::WRAPPER

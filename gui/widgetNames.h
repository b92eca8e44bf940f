#pragma once

namespace Brenlix::GUI {

// The names by which the window manager, the skin and the server's pages know the docks.
constexpr const char* LEFT_DOCK = "help_dock_widget";
constexpr const char* BOTTOM_DOCK = "catalog_dock_widget";
constexpr const char* RIGHT_DOCK = "render_settings_dock_widget";

// The pages of the menu, which the window manager knows only while they are shown.
constexpr const char* PROJECT_LIST = "project_list_widget";
constexpr const char* GENERAL_OPTIONS = "general_options_widget";
constexpr const char* GRAPHIC_OPTIONS = "graphic_options_widget";

// The pages of the right dock.
constexpr const char* FLOORPLAN_PAGE = "floorplan-settings-widget";
constexpr const char* OBJECT_PAGE = "object-properties-widget";
constexpr const char* SUN_PAGE = "sun-option-dialog";
constexpr const char* LIGHT_PAGE = "light-option-dialog";
constexpr const char* OBJECT_INFO_PAGE = "object_product_info_widget";
constexpr const char* MATERIAL_INFO_PAGE = "material_product_info_widget";

} // namespace Brenlix::GUI

#pragma once

/// The steps of the progress display that one place adds and others report to. Reporting to a step that
/// nobody has added does nothing.
namespace Brenlix::WORKBENCH {

constexpr const char* READ_FLOORPLAN_STEP = "step_read_floorplan";
constexpr const char* LOAD_OBJECTS_STEP = "step_load_objects";
constexpr const char* DOWNLOAD_ENVIRONMENT_STEP = "step_download_environment";
constexpr const char* LOAD_TEXTURES_STEP = "step_load_texture";
constexpr const char* CONVERT_PROJECT_STEP = "step_konvert_project";
constexpr const char* CREATE_SCENE_STEP = "step_create_scene";

} // namespace Brenlix::WORKBENCH

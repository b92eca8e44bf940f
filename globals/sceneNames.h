#pragma once

/// What the host of the renderer sets up at the start, and all others find in OGRE by these names.
namespace Brenlix {

constexpr const char* SCENE_MANAGER = "root_SceneManager";
constexpr const char* RENDER_WINDOW = "ogre_Render_Window";
constexpr int MAIN_VIEWPORT = 0; ///< its place among the viewports of the window
constexpr const char* MAIN_CAMERA = "main_Camera";
constexpr const char* MAIN_CAMERA_NODE = "main_CameraScene";

// The resource groups.
constexpr const char* MESH_GROUP = "Mesh_Resource_Group";
constexpr const char* GENERATED_MATERIAL_GROUP = "Generated_Material_Resource_Group";
constexpr const char* STATIC_MATERIAL_GROUP = "Static_Material_Resource_Group";
constexpr const char* TEXTURE_GROUP = "Texture_Resource_Group";
constexpr const char* STATIC_TEXTURE_GROUP = "Static_Texture_Resource_Group";
constexpr const char* EFFECT_TEXTURE_GROUP = "Effect_Texture_Resource_Group";
constexpr const char* SHADER_GROUP = "Shader_Resource_Group";
constexpr const char* SCRIPT_GROUP = "Script_Resource_Group";
constexpr const char* FONT_GROUP = "Font_Resource_Group";

} // namespace Brenlix

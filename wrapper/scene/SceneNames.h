#pragma once

#include "globals/options/EnumNames.h"
#include "globals/options/Lod.h"
#include "globals/sceneNames.h"
#include "wrapper/scene/OgreValues.h"

#include <string>

namespace Brenlix::BASE {
class Geometry;
class Light;
} // namespace Brenlix::BASE

/// The names under which everything is found in OGRE, besides what stands there from the start. They are the
/// only link between the building and the scene: a mapped object has no pointer to its scene node.
namespace Brenlix::WRAPPER {

constexpr const char* PHOTO_CAMERA = "photo_Camera";
constexpr const char* PHOTO_CAMERA_NODE = "photo_CameraScene";
constexpr const char* RENDER_CAMERA = "render_Camera"; ///< of the pictures that are not shown
constexpr const char* RENDER_CAMERA_NODE = "render_CameraScene";

constexpr const char* ROOT_NODE = "root_SceneNode";
constexpr const char* GROUND_AREA_NODE = "ground_area_SceneNode";
constexpr const char* FLOORPLAN_NODE = "floorplan_SceneNode";
constexpr const char* WALL_CONSTRUCTION_NODE = "wall_construction_SceneNode";
constexpr const char* SCENE_LIGHT_NODE = "Scene_Light_Node";
constexpr const char* CONSTRUCTION_LIGHT_NODE = "Construction_Light_Node";

constexpr const char* SKY_MATERIAL = "BRENLIX_CUBE_MAP_MATERIAL_NAME"; ///< in the script group
constexpr const char* PLAIN_SKY = "gray.bmp";                          ///< its image when no land shows
constexpr const char* SUN_LIGHT = "STATIC_SUN_LIGHT";
constexpr const char* CONSTRUCTION_LIGHT = "STATIC_CONSTRUCTION_LIGHT";

// Material schemes for more than the usual colours. The effects' scripts name all but the last two as well.
constexpr const char* POSITION_SCHEME = "position";
constexpr const char* NORMAL_SCHEME = "normals";
constexpr const char* DEPTH_SCHEME = "depth";
constexpr const char* GLOW_SCHEME = "GLOW";
constexpr const char* REFRACTION_SCHEME = "refraction";
constexpr const char* CAMERA_DEPTH_SCHEME = "depth_camera"; ///< between the camera's clipping planes
constexpr const char* ID_SCHEME = "id_index";

// Effects, from their scripts.
constexpr const char* AO_COMPOSITOR = "ssao_v3";
constexpr const char* AO_TEXTURE = "tex_ssao";
constexpr const char* GLOW_COMPOSITOR = "glow";

// A mapped object has a scene node named by its id. The geometries of its levels of detail hang on nodes of
// their own, and only on those: "FULLWall3" and "LOD_MIN_CUBEWall3".
inline std::string lodNodeName(E_Lod level, const std::string& objectId) {
    return E_LodNames[level - FULL] + objectId;
}

// By the name of the node that carries the geometry.
inline std::string entityName(const std::string& nodeName) {
    return "Entity_" + nodeName;
}
inline std::string meshName(const std::string& nodeName) {
    return entityName(nodeName) + "_Mesh";
}

// By the id of the material.
inline std::string materialName(const std::string& id) {
    return "Material_" + id;
}
constexpr const char* REFLECTION_TEXTURE = "ReflectionTexture_";
constexpr const char* REFLECTION_CAMERA = "ReflectionCamera_";
inline std::string reflectionPlaneName(const std::string& materialId) {
    return "ReflectionPlane_" + materialId;
}
inline std::string reflectionTextureName(const std::string& materialId) {
    return REFLECTION_TEXTURE + materialId;
}
inline std::string reflectionCameraName(const std::string& materialId) {
    return REFLECTION_CAMERA + materialId;
}
inline std::string reflectionListenerName(const std::string& materialId) {
    return "ReflectionListener_" + materialId;
}

inline std::string lineObjectName(const std::string& baseName) {
    return baseName + "_LineObject";
}

// By the id of the label.
inline std::string overlayName(const std::string& id) {
    return "Overlay_" + id;
}
inline std::string styleElementName(const std::string& id) {
    return "StyleOverlayElement_" + id;
}
inline std::string textElementName(const std::string& id) {
    return "TextOverlayElement_" + id;
}
inline std::string imageElementName(const std::string& id) {
    return "ImageOverlayElement_" + id;
}

/// Whose light it is. The creators of the sun and of the light for drawing walls mark them by the attribute
/// "Static_Light_Type".
enum class LightKind { SCENE, SUN, CONSTRUCTION };
LightKind lightKind(BASE::Light& light);
void markLight(BASE::Light& light, LightKind kind);

inline std::string sceneLightName(const std::string& lightId) {
    return "Light_" + lightId;
}
std::string lightName(BASE::Light& light); ///< of any kind: only lights of the scene are named by their id

/// Which of the grounds below everything it is, if any: the one around the building, or the one on which
/// walls are drawn. Their creators mark them by the attribute "Static_Geometry_Type".
enum class GroundKind { NONE, AREA, CONSTRUCTION };
GroundKind groundKind(BASE::Geometry& geometry);
void markGround(BASE::Geometry& geometry, GroundKind kind);

} // namespace Brenlix::WRAPPER

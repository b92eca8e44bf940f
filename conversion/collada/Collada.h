#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// The records of a COLLADA document. Fields are named after their elements and attributes; texts are UTF-8,
// lists keep the order of the document, and counts are what the file claims, not what was read.

namespace Brenlix::CONVERSION {

struct DAE_Contributor {
    std::string author, authoring_tool, comments, copyright, source_data;
};

struct DAE_Asset {
    DAE_Contributor contributor;
    std::string created, keywords, modified, revision, subject, title, unit_name;
    double unit_meter = 1.0; ///< the length of the unit
    std::string up_axis;
};

// Images, effects and materials

struct DAE_Image {
    std::string init_from; ///< the path, from the folder of the document
    DAE_Asset asset;
    std::string name, id, format;
    std::uint32_t height = 0, depth = 0, width = 0;
};

struct DAE_Library_Images {
    DAE_Asset asset;
    std::vector<DAE_Image> images;
};

struct DAE_Color_Or_Texture {
    bool is_texture = false;
    std::string texture; ///< the start of a chain of newparams that ends at an image
    std::string texcoord;
    std::vector<double> color; ///< at most four numbers
};

struct DAE_Newparam {
    std::string sid;
    bool surface = false; ///< else a sampler2D
    std::string value;    ///< the surface's init_from or the sampler's source
};

struct DAE_Effect_Profile_Common {
    DAE_Asset asset;
    std::string id;
    std::vector<DAE_Image> images;
    std::vector<DAE_Newparam> newparams;
    DAE_Asset technique_asset;
    std::vector<DAE_Image> technique_images;
    DAE_Color_Or_Texture emission, ambient, diffuse, specular;
    double shininess = -1.0;
    DAE_Color_Or_Texture reflective;
    double reflectivity = -1.0;
    DAE_Color_Or_Texture transparent;
    double transparency = 1.0;
    double index_of_refraction = 1.0;
    bool double_sided = false;
};

struct DAE_Effect {
    DAE_Asset asset;
    std::string id, name;
    std::vector<DAE_Effect_Profile_Common> profiles;
    std::vector<DAE_Image> images;
};

struct DAE_Library_Effects {
    DAE_Asset asset;
    std::vector<DAE_Effect> effects;
};

struct DAE_Material {
    DAE_Asset asset;
    std::string name, id, effect_sid, effect_url, effect_name;
};

struct DAE_Library_Materials {
    DAE_Asset asset;
    std::vector<DAE_Material> materials;
};

// Geometries

struct DAE_Float_Array {
    std::string id;
    std::uint32_t count = 0;
    std::vector<double> values;
};

struct DAE_Accessor {
    std::string source;
    std::uint32_t count = 0, stride = 0;
};

struct DAE_Source {
    std::string id;
    DAE_Float_Array float_array;
    DAE_Accessor accessor;
};

struct DAE_Input {
    std::string source, semantic;
    std::int32_t set = -1, offset = -1; ///< -1 when absent
};

struct DAE_Vertices {
    std::string id, name;
    std::vector<DAE_Input> inputs;
};

/// Lines or triangles.
struct DAE_Primitives {
    std::string material; ///< a symbol, which each instance binds to a material
    std::uint32_t count = 0;
    std::vector<DAE_Input> inputs;
    std::vector<std::uint32_t> p; ///< for each corner, one index for each offset of the inputs
};

struct DAE_Mesh {
    std::vector<DAE_Source> sources;
    DAE_Vertices vertices;
    std::vector<DAE_Primitives> lines, triangles;
};

struct DAE_Geometry {
    std::string id, name;
    DAE_Mesh mesh;
};

// Nodes and scenes

struct DAE_Instance_Material {
    std::string sid, name, target, symbol;
};

struct DAE_Instance_Geometry {
    std::string name, sid, url;
    std::vector<DAE_Instance_Material> instance_materials;
};

/// Also serves for the instances of scenes.
struct DAE_Instance_Node {
    std::string sid, name, url;
};

/// An entry in one of the five lists of a node.
struct DAE_Transform {
    enum Kind { MATRIX, ROTATE, SCALE, SKEW, TRANSLATE };
    Kind kind;
    size_t index;
};

struct DAE_Node {
    std::string id, name, sid, type;
    std::vector<std::string> layers;
    DAE_Asset asset;
    std::vector<std::array<double, 16>> matrices; ///< row by row
    std::vector<std::array<double, 4>> rotates;   ///< axis and degrees
    std::vector<std::array<double, 3>> scales;
    std::vector<std::array<double, 7>> skews; ///< degrees, the axis that turns, the axis that it moves along
    std::vector<std::array<double, 3>> translates;
    std::vector<DAE_Transform> transforms; ///< their order; without those that lack numbers
    std::vector<DAE_Instance_Geometry> instance_geometries;
    std::vector<DAE_Instance_Node> instance_nodes;
    std::vector<DAE_Node> nodes;
};

struct DAE_Library_Nodes {
    std::string id, name;
    DAE_Asset asset;
    std::vector<DAE_Node> nodes;
};

struct DAE_Visual_Scene {
    std::string id, name;
    DAE_Asset asset;
    std::vector<DAE_Node> nodes;
    std::vector<std::string> evaluate_scenes;
};

struct DAE_Library_Visual_Scenes {
    std::string id, name;
    DAE_Asset asset;
    std::vector<DAE_Visual_Scene> visual_scenes;
};

struct DAE_Scene {
    DAE_Instance_Node instance_visual_scene;
    std::vector<DAE_Instance_Node> instance_physics_scenes;
};

/// A COLLADA document in memory, as `KMLLoader` fills it. None of its operations fails.
class Collada {
public:
    virtual ~Collada() = default;

    bool SetAsset(DAE_Asset record) { return replace(asset, record); }
    bool SetScene(DAE_Scene record) { return replace(scene, record); }
    bool AddGeometry(DAE_Geometry record) { return append(geometries, record); }
    bool AddLibraryImages(DAE_Library_Images record) { return append(library_images, record); }
    bool AddLibraryEffects(DAE_Library_Effects record) { return append(library_effects, record); }
    bool AddLibraryMaterials(DAE_Library_Materials record) { return append(library_materials, record); }
    bool AddLibraryNodes(DAE_Library_Nodes record) { return append(library_nodes, record); }
    bool AddLibraryVisualScenes(DAE_Library_Visual_Scenes record) {
        return append(library_visual_scenes, record);
    }

    std::vector<DAE_Geometry> geometries;
    std::vector<DAE_Library_Visual_Scenes> library_visual_scenes;
    std::vector<DAE_Library_Nodes> library_nodes;
    std::vector<DAE_Library_Materials> library_materials;
    std::vector<DAE_Library_Effects> library_effects;
    std::vector<DAE_Library_Images> library_images;
    DAE_Asset asset;
    DAE_Scene scene;

private:
    template<typename Record>
    static bool replace(Record& field, Record& record) {
        field = std::move(record);
        return true;
    }
    template<typename Record>
    static bool append(std::vector<Record>& list, Record& record) {
        list.push_back(std::move(record));
        return true;
    }
};

} // namespace Brenlix::CONVERSION

#pragma once

#include <string>

namespace Brenlix::WRAPPER {

/// What the GPU programs of a surface have to do. Every combination has a program of its own, whose name
/// lists the features.
struct ProgramFeatures {
    bool vertexColour = false; ///< the mesh has the colours; then there are no textures of a material
    bool diffuseTexture = false;
    bool normalTexture = false;
    bool specularTexture = false;
    bool ambientOcclusion = false;
    bool shadows = false;
    bool cookTorrance = false; ///< else Blinn-Phong
};

namespace detail {

inline std::string word(bool wanted, const char* word) {
    return wanted ? word : "";
}
inline std::string textures(const std::string& letters) {
    return letters.empty() ? "" : "Tex_" + letters + "_";
}

} // namespace detail

// The light of the sun or of a lamp

inline std::string lightVertexProgram(const ProgramFeatures& features) {
    using namespace detail;
    const std::string letters = word(features.normalTexture, "N");
    return "BASE_" + (features.vertexColour ? "VertexColor_" : textures(letters)) +
           word(features.ambientOcclusion, "AO_") + "VP";
}

inline std::string lightFragmentProgram(const ProgramFeatures& features) {
    using namespace detail;
    const std::string letters = word(features.diffuseTexture, "D") + word(features.normalTexture, "N") +
                                word(features.specularTexture, "S");
    return (features.cookTorrance && !features.vertexColour ? "CT_" : "BP_") +
           (features.vertexColour ? "VertexColor_" : textures(letters)) +
           word(features.ambientOcclusion, "AO_") + word(!features.shadows, "NS_") + "FP";
}

// The light that is everywhere

inline std::string ambientVertexProgram(const ProgramFeatures& features) {
    using namespace detail;
    return "BP_" + word(features.vertexColour, "VertexColor_") + word(features.ambientOcclusion, "AO_") +
           "Ambient_VP";
}

inline std::string ambientFragmentProgram(const ProgramFeatures& features) {
    using namespace detail;
    return "BP_" + (features.vertexColour ? "VertexColor_" : textures(word(features.diffuseTexture, "D"))) +
           word(features.ambientOcclusion, "AO_") + "Ambient_FP";
}

// All light of the moving picture

constexpr const char* MOVING_VERTEX_PROGRAM = "Moving_VP";

inline std::string movingFragmentProgram(const ProgramFeatures& features) {
    using namespace detail;
    return "Moving_" +
           (features.vertexColour ? "VertexColor_" : textures(word(features.diffuseTexture, "D"))) + "FP";
}

} // namespace Brenlix::WRAPPER

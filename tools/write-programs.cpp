// Declares the GPU programs of all surfaces to OGRE: write-programs TARGET
//
// They come from a few sources; what a program is for is said by the words that are defined for it.

#include "wrapper/materials/ProgramNames.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <vector>

using namespace Brenlix::WRAPPER;

namespace {

using Words = std::vector<std::string>;

const struct {
    bool ProgramFeatures::*feature;
    const char* word;
} FEATURES[] = {
    {&ProgramFeatures::diffuseTexture, "DIFFUSE_TEXTURE"},
    {&ProgramFeatures::normalTexture, "NORMAL_TEXTURE"},
    {&ProgramFeatures::specularTexture, "SPECULAR_TEXTURE"},
    {&ProgramFeatures::ambientOcclusion, "OCCLUSION"},
    {&ProgramFeatures::shadows, "SHADOWS"},
    {&ProgramFeatures::cookTorrance, "COOK_TORRANCE"},
    {&ProgramFeatures::vertexColour, "VERTEX_COLOUR"},
};

/// The programs for pictures of the scene that show no colours.
const struct {
    std::string name;
    std::string source;
    Words words;
} PICTURES[] = {
    {"Depth", "Picture.frag", {}},
    {"Depth_Camera", "Picture.frag", {"FROM_NEAREST"}},
    {"Normals", "Picture.frag", {"NORMALS"}},
    {"Normals_Tex_N", "Picture.frag", {"NORMALS", "NORMAL_TEXTURE"}},
    {"Position", "Picture.frag", {"POSITION"}},
    {"Depth_And_Normals", "Picture.frag", {"NORMALS", "DEPTH"}},
    {"Depth_And_Normals_Camera", "Picture.frag", {"NORMALS", "DEPTH", "FROM_NEAREST"}},
    {"Alpha_And_Normals", "Picture.frag", {"NORMALS", "OPACITY"}},
    {"Refraction_And_Normals", "Picture.frag", {"NORMALS", "REFRACTION"}},
    {"Mirror", "Mirror.frag", {}},
    {"Mirror_N", "Mirror.frag", {"NORMAL_TEXTURE"}},
    {"Refraction", "Refraction.frag", {}},
    {"Refraction_N", "Refraction.frag", {"WAVES"}},
};

class Declarations {
public:
    explicit Declarations(const char* path) : m_file(path) {}

    /// A name that is there already stands for the same program.
    void add(const std::string& name, const std::string& source, const Words& words = {}) {
        if (std::find(m_names.begin(), m_names.end(), name) != m_names.end()) return;
        m_names.push_back(name);

        const bool vertices = source.substr(source.size() - 5) == ".vert";
        m_file << (vertices ? "vertex" : "fragment") << "_program " << name << " glsl\n{\n    source "
               << source;
        for (const std::string& word : words)
            m_file << (&word == &words.front() ? "\n    preprocessor_defines " : ",") << word;
        m_file << "\n}\n\n";
    }

    bool finish() {
        m_file.close();
        return !m_file.fail();
    }

private:
    std::ofstream m_file;
    Words m_names;
};

} // namespace

int main(int argc, char** argv) {
    if (argc != 2) {
        std::fputs("Usage: write-programs TARGET\n", stderr);
        return 2;
    }
    Declarations programs(argv[1]);

    // Features that make no difference to a program aren't in its name. The plainest combination comes first.
    for (unsigned combination = 0; combination < 1u << std::size(FEATURES); ++combination) {
        ProgramFeatures features;
        Words words;
        for (unsigned i = 0; i < std::size(FEATURES); ++i)
            if (combination >> i & 1) {
                features.*FEATURES[i].feature = true;
                words.push_back(FEATURES[i].word);
            }
        programs.add(ambientVertexProgram(features), "Surface.vert");
        programs.add(ambientFragmentProgram(features), "Ambient.frag", words);
        programs.add(lightVertexProgram(features), "Surface.vert");
        programs.add(lightFragmentProgram(features), "Light.frag", words);
        programs.add(movingFragmentProgram(features), "Moving.frag", words);
    }
    programs.add(MOVING_VERTEX_PROGRAM, "Surface.vert", {"ALL_LIGHTS"});
    for (const auto& picture : PICTURES) {
        programs.add(picture.name + "_VP", "Surface.vert");
        programs.add(picture.name + "_FP", picture.source, picture.words);
    }
    programs.add("Shadow_Caster_VP", "ShadowCaster.vert");
    programs.add("Shadow_Caster_FP", "ShadowCaster.frag");

    if (programs.finish()) return 0;
    std::fprintf(stderr, "Can't write %s\n", argv[1]);
    return 1;
}

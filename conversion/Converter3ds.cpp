#include "conversion/Converter3ds.h"

#include "conversion/File3ds.h"
#include "conversion/Mesh3ds.h"
#include "conversion/ModelBuilder.h"
#include "conversion/sanitize3ds.h"
#include "globals/filenames.h"
#include "globals/files/DataFileReader.h"

#include <QFileInfo>
#include <lib3ds/file.h>
#include <lib3ds/material.h>
#include <lib3ds/mesh.h>
#include <lib3ds/node.h>
#include <map>

namespace Brenlix::CONVERSION {

namespace {

using Surfaces = std::map<std::string_view, ModelBuilder::Surface>;
using Nodes = std::vector<const Lib3dsNode*>;

QByteArray contentOf(const DataFileReader& file) {
    if (!file.isArchiv()) return file.getFileContent();
    for (const std::string& member : file.getListOfArchivedFiles())
        if (QFileInfo(QString::fromStdString(member)).suffix().toLower() == "3ds")
            return file.getContentOfArchivedFile(member);
    return {};
}

/// Without its folder. The format has no encoding: what is not UTF-8 comes from an older program.
QString bareFileName(const QByteArray& path) {
    const QString asUtf8 = QString::fromUtf8(path);
    QString name = asUtf8.toUtf8() == path ? asUtf8 : QString::fromLatin1(path);
    return name.replace('\\', '/').section('/', -1);
}

SmartPtr<BASE::Texture> toTexture(const Lib3dsTextureMap& map, BASE::E_TexturePurpose purpose) {
    const QString name = bareFileName(map.name);
    if (!isPlainFileName(name)) return nullptr;
    const SmartPtr<BASE::Texture> texture =
        ModelBuilder::createTexture(QFile::encodeName(name).toStdString(), purpose);
    const BASE::Vector2 scale(map.scale[0], map.scale[1]);
    const BASE::Vector2 offset(map.offset[0], -map.offset[1]); // v is negated in the vertices too
    if (std::isfinite(scale.squared())) texture->setUVScale(scale);
    if (std::isfinite(offset.squared())) texture->setUVOffset(offset);
    return texture;
}

SmartPtr<BASE::Material> toMaterial(const Lib3dsMaterial& source) {
    constexpr double HIGHEST_SHININESS = 128.0;
    const auto colour = [](const Lib3dsRgba& rgb) { return BASE::Color(rgb[0], rgb[1], rgb[2], 1.0f); };
    const SmartPtr<BASE::Material> material = new BASE::Material;
    material->setDiffuseTexture(toTexture(source.texture1_map, BASE::E_TexturePurpose::DIFFUSE));
    material->setSpecularTexture(toTexture(source.specular_map, BASE::E_TexturePurpose::SPECULAR));

    // A map replaces its colour, but the shaders multiply the two.
    const BASE::Color white;
    BASE::Color diffuse = material->getDiffuseTexture() ? white : colour(source.diffuse);
    diffuse.setAlphaF(1.0f - source.transparency);
    material->setDiffuseColor(diffuse);
    material->setAmbientColor(diffuse); // the file's own is mostly black
    material->setSpecularColor(material->getSpecularTexture() ? white : colour(source.specular));
    material->setShininess(source.shininess * HIGHEST_SHININESS);
    material->setSpecularFactor(source.shin_strength);
    constexpr int MIRROR = LIB3DS_USE_REFL_MAP | LIB3DS_FLAT_MIRROR;
    if ((source.autorefl_map.flags & MIRROR) == MIRROR) material->addFeature(BASE::MIRRORING);
    return material;
}

Surfaces surfacesOf(const Lib3dsFile& file) {
    Surfaces surfaces;
    for (const Lib3dsMaterial* material = file.materials; material; material = material->next)
        if (material->name[0] != '\0')
            surfaces.try_emplace(material->name,
                                 ModelBuilder::Surface{toMaterial(*material), material->two_sided != 0});
    return surfaces;
}

/// The meshes of one name and the nodes that ask for it, each in the order of the file. Names are short, and
/// exporters cut different ones to the same.
struct Namesakes {
    std::vector<Lib3dsMesh*> meshes;
    Nodes nodes;
};

void collectNodes(const Lib3dsNode* siblings, Nodes& nodes) {
    for (const Lib3dsNode* node = siblings; node; node = node->next) {
        nodes.push_back(node);
        collectNodes(node->childs, nodes);
    }
}

std::map<std::string_view, Namesakes> namesakesOf(const Lib3dsFile& file) {
    std::map<std::string_view, Namesakes> byName;
    for (Lib3dsMesh* mesh = file.meshes; mesh; mesh = mesh->next)
        byName[mesh->name].meshes.push_back(mesh);
    Nodes nodes;
    collectNodes(file.nodes, nodes);
    std::sort(nodes.begin(), nodes.end(), [](auto* a, auto* b) { return a->node_id < b->node_id; });
    for (const Lib3dsNode* node : nodes)
        byName[node->name].nodes.push_back(node);
    return byName;
}

bool place(const Mesh3ds& mesh, const BASE::Matrix4x4& placement, Surfaces& surfaces, ModelBuilder& builder) {
    return std::all_of(mesh.parts().begin(), mesh.parts().end(), [&](const Mesh3ds::Part& part) {
        return builder.add(part.triangles, surfaces[part.material], ModelBuilder::zUpToScene() * placement);
    });
}

/// The nodes take the meshes in turn. A mesh that gets none stays where the file has it.
bool placeAll(const Namesakes& namesakes, Surfaces& surfaces, ModelBuilder& builder) {
    const auto& [meshes, nodes] = namesakes;
    for (size_t m = 0; m < meshes.size(); ++m) {
        const Mesh3ds mesh(*meshes[m]);
        if (m >= nodes.size() && !place(mesh, {}, surfaces, builder)) return false;
        for (size_t n = m; n < nodes.size(); n += meshes.size())
            if (!place(mesh, mesh.placementBy(*nodes[n]), surfaces, builder)) return false;
    }
    return true;
}

} // namespace

bool Converter3ds::read(DataFileReader& file, ModelBuilder& builder, bool) {
    QByteArray content = contentOf(file);
    if (content.isEmpty()) return fail("The file cannot be read or holds no 3DS model.");
    std::string error;
    content = sanitize3ds(content, error);
    if (content.isEmpty()) return fail("The 3DS file is damaged: " + error + ".");
    const File3ds model = read3ds(content);
    if (!model) return fail("The 3DS file cannot be read.");
    content.clear(); // a large file's memory serves its mesh
    lib3ds_file_eval(model.get(), 0.0f);

    Surfaces surfaces = surfacesOf(*model);
    for (const auto& [name, namesakes] : namesakesOf(*model))
        if (!placeAll(namesakes, surfaces, builder)) return false;
    return true;
}

} // namespace Brenlix::CONVERSION

#include "conversion/ObjWriter.h"

#include "base/scene/Geometry.h"
#include "conversion/ObjText.h"
#include "conversion/StagedFiles.h"
#include "globals/files/TextureFiles.h"

#include <QRegularExpression>
#include <iostream>

namespace Brenlix::CONVERSION {

namespace {

/// They come with the program, and get a folder of their own.
bool isDefaultTexture(const QString& source) {
    static const QStringList names = {"default_ceiling_diff.jpg", "default_floor_diff.jpg",
                                      "default_outer_wall_diff.png", "default_wall_diff.jpg"};
    return names.contains(source, Qt::CaseInsensitive);
}

/// The name comes from a model or a project file: what is left of it can neither lead out of the export nor
/// begin a line of its own in the MTL file.
QStringList harmlessComponentsOf(QString name) {
    static const QRegularExpression controls("[\\x00-\\x1f]");
    name.replace('\\', '/').remove("adds/", Qt::CaseInsensitive).replace(controls, "_");
    QStringList components = name.split('/', Qt::SkipEmptyParts);
    components.removeAll(".");
    components.removeAll("..");
    return components.isEmpty() ? QStringList("_") : components;
}

} // namespace

ObjWriter::GeometryMaterials ObjWriter::generateGeometryMaterialMap(const Geometries& geometries) {
    GeometryMaterials materials;
    for (const SmartPtr<BASE::Geometry>& geometry : geometries) {
        SmartPtr<BASE::Material> material = geometry->getMaterial(0);
        if (!material)
            material = new BASE::Material({0.3f, 0.3f, 0.3f, 1.0f}, {1.0f, 1.0f, 1.0f, 1.0f},
                                          {0.0f, 0.0f, 0.0f, 1.0f});
        materials.emplace_back(geometry, material);
    }
    return materials;
}

bool ObjWriter::writeMaterials(const std::string& partId, const Geometries& geometries) {
    ++m_progressCount;
    showProgress(QObject::tr("Schreibe Material"), QString::fromStdString(partId));
    ObjText text(*m_files, m_mtlFile);
    for (const auto& [geometry, material] : generateGeometryMaterialMap(geometries))
        writeMaterial(*geometry, *material, text);
    return text.flush();
}

void ObjWriter::writeMaterial(const BASE::Geometry& geometry, const BASE::Material& material, ObjText& text) {
    const auto writeChannel = [&](const char* keyword, BASE::Color colour, double factor,
                                  const SmartPtr<BASE::Texture>& texture) {
        if (texture) colour = BASE::Color();
        text << keyword << colour.redF() * factor << " " << colour.greenF() * factor << " "
             << colour.blueF() * factor << "\n";
        if (!texture) return;
        const QString name = setUpTextureName(QFile::decodeName(texture->getFileName().c_str()));
        text << "map_" << keyword << "-o " << texture->getUOffset() << " " << texture->getVOffset() << " -s "
             << texture->getUScale() << " " << texture->getVScale() << " "
             << QFile::encodeName(name).toStdString() << "\n";
    };
    text << "newmtl " << geometry.getObjectId() << "\n\n";
    writeChannel("Ka ", material.getAmbientColor(), 1.0, nullptr);
    writeChannel("Kd ", material.getDiffuseColor(), material.getDiffuseFactor(),
                 material.getDiffuseTexture());
    writeChannel("Ks ", material.getSpecularColor(), material.getSpecularFactor(),
                 material.getSpecularTexture());
    const double opacity = material.getDiffuseColor().alphaF();
    text << "Ns " << material.getShininess() << "\nd " << opacity << "\nTr " << 1.0 - opacity << "\n\n";
}

QString ObjWriter::setUpTextureName(const QString& source) {
    if (m_textures.contains(source)) return m_textures[source];
    if (isDefaultTexture(source)) return m_textures[source] = "textures/default/" + source;

    QStringList components = harmlessComponentsOf(source);
    const auto joined = [&] { return "textures/" + components.join(m_useTextureFolders ? '/' : '_'); };
    // Different sources can come to the same name.
    const QString fileName = components.last();
    for (int number = 2; m_textureNames.contains(joined()); ++number)
        components.last() = QString::number(number) + '_' + fileName;
    m_textureNames.insert(joined());
    return m_textures[source] = joined();
}

bool ObjWriter::copyTextures() {
    ++m_progressCount;
    m_files->addFolder("textures");
    if (m_useTextureFolders)
        for (const char* folder : {"textures/model", "textures/materials", "textures/default"})
            m_files->addFolder(folder);

    for (auto texture = m_textures.cbegin(); texture != m_textures.cend(); ++texture) {
        showProgress(QObject::tr("Kopiere Texturen:"), texture.value());
        const std::string source = QFile::encodeName(texture.key()).toStdString();
        const QString path = TextureFiles::find({}, source);
        if (path.isEmpty()) {
            std::cout << "Missing Texture: " << source << std::endl;
            ++m_numMissing;
            continue;
        }
        const QByteArray image = TextureFiles::read(path);
        if (image.isEmpty() || !m_files->createFile(texture.value(), image)) return false;
    }
    return true;
}

} // namespace Brenlix::CONVERSION

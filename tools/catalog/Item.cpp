#include "tools/catalog/Item.h"

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/files/WholeFile.h"
#include "tools/catalog/Pattern.h"
#include "tools/catalog/sky.h"
#include "tools/catalog/thumbnail.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QtEndian>

namespace Brenlix::CATALOG {

namespace {

constexpr float CENTIMETRES = 0.1f;

QByteArray materialDocument(const Line& surface, float size) {
    const auto texture = [](const QString& element, const QString& purpose) {
        return QString(R"(<%1 name="%2"><FileName>%2.jpg</FileName><Purpose>%2</Purpose>)"
                       "<AdressingModeU>wrap</AdressingModeU><AdressingModeV>wrap</AdressingModeV>"
                       "<FilterMode>anisotrop</FilterMode><TextureType>2d</TextureType>"
                       "<MipMapLevel>-1</MipMapLevel><MaxAnisotropy>8</MaxAnisotropy></%1>")
            .arg(element, purpose);
    };
    const auto grey = [](const QString& element, float value) {
        return QString(R"(<%1 red="%2" green="%2" blue="%2" alpha="1"/>)").arg(element).arg(value);
    };
    const float gloss = surface.number("gloss", 0);
    QString mirror;
    if (surface.has("mirror"))
        mirror = QString(R"(<MirrorNormal x="0" y="1" z="0"/><MirrorFactor>%1</MirrorFactor>)")
                     .arg(surface.number("mirror", 1));
    return QString(R"(<Material has-fixed_base-size="1" fixed-base-width="%1" fixed-base-height="%1">)"
                   "<ShadingModel>blinnphong</ShadingModel>"
                   "<ObjectFeatures><ObjectFeature>%2</ObjectFeature></ObjectFeatures>"
                   "%3<Shininess>%4</Shininess>%5<DiffuseFactor>1</DiffuseFactor>"
                   "<SpecularFactor>1</SpecularFactor>%6<NormalFactor>1</NormalFactor>%7</Material>")
        .arg(size * CENTIMETRES)
        .arg(mirror.isEmpty() ? "normalmapping" : "mirroring")
        .arg(grey("AmbientColor", 1) + grey("DiffuseColor", 1) + grey("SpecularColor", gloss))
        .arg(40 + 200 * gloss)
        .arg(texture("DiffuseTexture", "diffuse"), texture("NormalTexture", "normal"), mirror)
        .toUtf8();
}

QByteArray checkSumOf(const QString& path) {
    QFile file(path);
    QCryptographicHash hash(QCryptographicHash::Sha256);
    if (!file.open(QIODevice::ReadOnly) || !hash.addData(&file))
        throw std::runtime_error("Can't read " + path.toStdString());
    return hash.result().toHex();
}

} // namespace

QByteArray encoded(const QImage& image, const char* format) {
    constexpr int JPEG_QUALITY = 90;
    QBuffer buffer;
    image.save(&buffer, format, qstrcmp(format, "jpg") == 0 ? JPEG_QUALITY : -1);
    return buffer.data();
}

void writeFile(const QString& path, const QByteArray& content) {
    if (content.isEmpty() || !WholeFile(path).store(content))
        throw std::runtime_error("Can't write " + path.toStdString());
}

Item::Item(const QString& path, const Looks& looks) {
    const std::vector<Line> lines = Line::readFile(path);
    m_head = lines.front();
    const QString kind = m_head.word(0);
    if (kind == "model" && lines.size() > 1)
        makeModel({lines.begin() + 1, lines.end()}, looks);
    else if (kind == "material" && lines.size() == 2)
        makeMaterial(lines[1]);
    else if (kind == "theme" && lines.size() == 3)
        makeTheme(lines[1], lines[2]);
    else
        m_head.fail("this is no model with shapes, material with a surface or theme with sky and ground");
    if (kind != "theme") m_attributes.append("category", QFileInfo(path).dir().dirName());
}

void Item::makeModel(const std::vector<Line>& shapes, const Looks& looks) {
    const Model model(shapes, looks);
    // Models with more triangles are the first to be drawn as boxes on a slow machine.
    if (model.triangleCount() > size_t(m_head.number("triangles", 4000)))
        m_head.fail(QString("%1 triangles are too many").arg(model.triangleCount()));

    m_element = "Model";
    m_attributes.append("type", m_head.text("type", "model"));
    m_attributes.append("scaleable", m_head.text("scaleable", "1"));
    m_attributes.append("priority", "2");
    m_attributes.append("lamp", m_head.text("lamp", "0"));
    m_size = model.max() - model.min();
    m_files[m_head.word(1) + ".vbx"] = model.to3ds();
    for (const Model::Part& part : model.parts())
        if (!part.look->texture.isNull()) m_files[part.look->textureFile()] = encoded(part.look->texture);
    m_thumbnail = drawThumbnail(model, m_head.text("parents") == "ground");
}

void Item::makeMaterial(const Line& surface) {
    constexpr float LARGEST_PATCH = 900; // in millimetres
    const Pattern pattern(surface);
    m_element = "Material";
    m_files = {{m_head.word(1) + ".vyc", materialDocument(surface, pattern.size())},
               {"diffuse.jpg", encoded(pattern.colours())},
               {"normal.jpg", encoded(pattern.normals())}};
    const int patch = int(pattern.colours().width() * std::min(1.0f, LARGEST_PATCH / pattern.size()));
    m_thumbnail =
        pattern.lit().copy(0, 0, patch, patch).scaledToWidth(THUMBNAIL_PIXELS, Qt::SmoothTransformation);
}

void Item::makeTheme(const Line& sky, const Line& ground) {
    const Pattern pattern(ground);
    m_element = "Theme";
    m_attributes.append("normal", "1");
    m_attributes.append("ground-size", "12000");
    m_attributes.append("base-size", QString::number(pattern.size() * CENTIMETRES));
    m_files = {{"ground_diff.jpg", encoded(pattern.colours())},
               {"ground_norm.jpg", encoded(pattern.normals())}};
    const QRgb meanColour =
        pattern.colours().scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixel(0, 0);
    const QMap<QString, QImage> faces = paintSky(sky, fromRgb(meanColour));
    for (auto face = faces.begin(); face != faces.end(); ++face)
        m_files["cube" + face.key() + ".jpg"] = encoded(face.value());
}

int Item::version() const {
    QCryptographicHash hash(QCryptographicHash::Sha256);
    for (const QByteArray& content : m_files)
        hash.addData(content);
    return std::max(1, int(qFromBigEndian<quint32>(hash.result().constData()) >> 1));
}

void Item::writePackage(const QString& path) const {
    QMap<QString, QByteArray> files = m_files;
    for (auto file = files.begin(); file != files.end(); ++file) {
        const PassPhrase use = file.key().endsWith(".vbx")   ? PassPhrase::MODEL_FILES
                               : file.key().endsWith(".vyc") ? PassPhrase::MATERIAL_FILES
                                                             : PassPhrase::TEXTURES;
        *file = DataFileCreator::encryptData(*file, installedPassPhrase(use));
    }
    if (!DataFileCreator().createArchivFromData(files, path, {}))
        throw std::runtime_error("Can't write " + path.toStdString());
}

void Item::write(const QDir& folder, QXmlStreamWriter& index) const {
    const QString id = m_head.word(1), package = (m_element == "Theme" ? "theme-" : "") + id + ".zip";
    if (folder.exists(package)) m_head.fail("another item has the id " + id);
    writePackage(folder.filePath(package));
    if (!m_thumbnail.isNull()) writeFile(folder.filePath(id + ".png"), encoded(m_thumbnail, "png"));

    index.writeStartElement(m_element);
    index.writeAttribute("id", id);
    index.writeAttribute("version", QString::number(version()));
    index.writeAttribute("name", m_head.word(2));
    index.writeAttribute("name-en", m_head.word(3));
    index.writeAttributes(m_attributes);
    for (const QString& parent : m_head.text("parents").split(',', Qt::SkipEmptyParts))
        index.writeTextElement("Parent", parent);
    if (!m_size.isNull()) {
        index.writeStartElement("Dimension");
        index.writeTextElement("Width", QString::number(qRound(m_size.x())));
        index.writeTextElement("Height", QString::number(qRound(m_size.z())));
        index.writeTextElement("Depth", QString::number(qRound(m_size.y())));
        index.writeEndElement();
    }
    index.writeEmptyElement("Package");
    index.writeAttribute("href", "/cl/file/" + package);
    index.writeAttribute("sha256", checkSumOf(folder.filePath(package)));
    index.writeEndElement();
}

} // namespace Brenlix::CATALOG

#include "workbench/projectfile/MaterialReader.h"

#include "globals/filenames.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "workbench/projectfile/schemas.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFileInfo>
#include <ctime>

namespace Brenlix::WORKBENCH {

using BASE::Material;
using BASE::Texture;

namespace {

constexpr qint64 MAX_FILE_SIZE = 16 * 1024 * 1024; ///< in bytes

bool fail(Log* log, const QString& error) {
    if (log) log->logErrorMessage(error.toStdString(), {}, 0);
    return false;
}

/// A project can name any path: a device or a pipe would never come to an end.
QByteArray readFile(const QFileInfo& info) {
    if (!info.isFile() || info.size() == 0 || info.size() > MAX_FILE_SIZE) return {};
    if (isMaterialFileName(info.fileName()))
        return DataFileReader(info.filePath(), passPhrase(PassPhrase::MATERIAL_FILES)).getFileContent();
    QFile file(info.filePath());
    return file.open(QIODevice::ReadOnly) ? file.read(MAX_FILE_SIZE) : QByteArray();
}

std::string makeName() {
    return std::to_string(std::clock());
}

/// A word that is none of the names changes nothing.
template<typename Owner, typename Enum>
void readEnumeration(const QDomElement& child, const EnumNames& names, Owner& owner,
                     void (Owner::*set)(const Enum&)) {
    const int index = indexOfName(names, child.text());
    if (index >= 0) (owner.*set)(Enum(index + 1));
}

/// Hands the content of one child to the setter of its property.
struct PropertyReader {
    template<typename Value>
    using Field = MaterialProperty::Field<Value>;
    using Reader = BaseXMLReader;

    void operator()(const Field<double>& field) { (material.*field.set)(Reader::toDouble(child.text())); }
    void operator()(const Field<bool>& field) { (material.*field.set)(Reader::readBool(child)); }
    void operator()(const Field<BASE::Color>& field) { (material.*field.set)(Reader::readColor(child)); }
    void operator()(const Field<BASE::Vector2>& field) { (material.*field.set)(Reader::readVector2(child)); }
    void operator()(const Field<BASE::Vector3>& field) { (material.*field.set)(Reader::readVector3(child)); }
    void operator()(const MaterialProperty::TextureField& field) {
        const SmartPtr<Texture> texture = readTexture(child);
        if (field.purpose) texture->setPurpose(field.purpose);
        (material.*field.set)(texture);
    }

    const QDomElement& child;
    Material& material;
    const MaterialReader::TextureReader& readTexture;
};

BASE::Vector2 withoutZeros(BASE::Vector2 scale, Log* log) {
    if (scale.x() == 0.0f) {
        fail(log, "Texture Scale U Component can't be 0.0.");
        scale.setX(1.0f);
    }
    if (scale.y() == 0.0f) {
        fail(log, "Texture Scale V Component can't be 0.0.");
        scale.setY(1.0f);
    }
    return scale;
}

} // namespace

MaterialReader::MaterialReader(const QString& fileName, bool generateName)
    : m_generateName(generateName), m_fileName(fileName) {
    const QFileInfo file(fileName);
    openLog(file.baseName());
    try {
        m_data = readFile(file);
    } catch (const std::exception& exception) { // there is no pass phrase
        fail(m_log, exception.what());
    }
}

MaterialReader::MaterialReader(const QByteArray& data, bool generateName)
    : m_log(LogManager::getInstance()->getActiveLog()), m_generateName(generateName), m_data(data) {}

MaterialReader::MaterialReader(const QDomElement& element, bool)
    : m_log(LogManager::getInstance()->getActiveLog()), m_element(element) {}

MaterialReader::~MaterialReader() = default;

bool MaterialReader::readMaterial(const SmartPtr<Material>& target, bool) {
    if (target) m_material = target;
    if (!m_material) m_material = new Material;
    if (StateHandler::getInstance()->isAborted()) return false;

    try {
        if (m_element.isNull() && !parseData()) return false;
        if (m_element.tagName() != "Material") return fail(m_log, "unknown error");
        return readMaterial(m_element);
    } catch (...) {
        return fail(m_log, "File could not be read correctly.");
    }
}

bool MaterialReader::parseData() {
    if (m_data.isEmpty()) return fail(m_log, "Material Data are empty: " + m_fileName);
    const QString error = parse(m_data, m_document);
    if (!error.isEmpty()) return fail(m_log, error);
    m_element = m_document.documentElement();
    return true;
}

bool MaterialReader::readMaterial(const QDomElement& element) {
    if (element.isNull()) {
        m_material = nullptr;
        return fail(m_log, NULL_ELEMENT);
    }
    if (!m_material) m_material = new Material;
    if (element.hasAttribute("name")) showProgress(element.attribute("name"));
    if (!m_log && isPlainFileName(element.attribute("catalog-id"))) openLog(element.attribute("catalog-id"));

    if (MaterialFiles::isReference(element)) {
        if (!m_fileName.isEmpty()) return fail(m_log, "A material file must not refer to a file.");
        return m_files.read(element, m_material, m_log);
    }
    readProperties(element, *m_material, m_generateName,
                   [this](const QDomElement& texture) { return readTexture(texture); });
    if (!m_fileName.isEmpty()) placeTextures();
    return true;
}

/// The images of a downloaded material lie in a folder of their own in the cache.
void MaterialReader::placeTextures() {
    const QFileInfo file(m_fileName);
    if (!file.filePath().contains(ConfigManager::getPath(E_PT_MATERIAL_CACHE), Qt::CaseInsensitive)) return;
    const QString folder = ConfigManager::getDirName(E_PT_MATERIAL_CACHE) + '/' +
                           ConfigManager::getDirName(E_PT_MATERIAL_ADDS) + '/' + file.baseName() + '/';
    m_material->setTexturePath(QFile::encodeName(folder).toStdString());
}

bool MaterialReader::readSwitch(const QDomElement& element, const QString& attribute) {
    const QString text = element.attribute(attribute);
    return text == "true" || text == "1";
}

void MaterialReader::readProperties(const QDomElement& element, Material& material, bool generateName,
                                    const TextureReader& textureReader) {
    const bool keepsName = !generateName && element.hasAttribute("name");
    material.setName(keepsName ? element.attribute("name").toStdString() : makeName());

    // The sizes switch their use on by themselves, so the switch comes after them.
    material.setFixedBaseWidth(toDouble(element.attribute("fixed-base-width")));
    material.setFixedBaseHeight(toDouble(element.attribute("fixed-base-height")));
    material.enableFixedBaseSize(readSwitch(element, "has-fixed_base-size"));
    material.setThickness(toDouble(element.attribute("thickness")));
    material.enableThickness(readSwitch(element, "has-thickness"));

    readEnumeration(element.firstChildElement("ShadingModel"), E_ShadingModelNames, material,
                    &Material::setShadingModel);
    for (const QDomElement& feature : listedElements(element, "ObjectFeatures"))
        if (const int bit = indexOfName(E_ObjectFeatureNames, feature.text()); bit >= 0)
            material.addFeature(BASE::E_ObjectFeature(1 << bit));

    QHash<QString, QDomElement> children; // backwards, so that the first of each tag stays
    for (QDomElement child = element.lastChildElement(); !child.isNull();
         child = child.previousSiblingElement())
        children.insert(child.tagName(), child);
    for (const MaterialProperty& property : getMaterialProperties())
        if (const QDomElement child = children.value(property.tag); !child.isNull())
            std::visit(PropertyReader{child, material, textureReader}, property.field);
}

SmartPtr<Texture> MaterialReader::readTexture(const QDomElement& element) {
    if (element.isNull()) {
        fail(m_log, NULL_ELEMENT);
        return nullptr;
    }
    const SmartPtr<Texture> texture = new Texture;
    readName(element, texture);
    texture->setName(makeName());
    readProperties(element, *texture, m_log);
    return texture;
}

void MaterialReader::readProperties(const QDomElement& element, Texture& texture, Log* log) {
    QDomElement child;
    const auto has = [&](const char* tag) { return !(child = element.firstChildElement(tag)).isNull(); };

    if (has("FileName")) texture.setFileName(QFile::encodeName(toUpperFileName(child.text())).toStdString());
    if (has("Purpose")) readEnumeration(child, E_TexturePurposeNames, texture, &Texture::setPurpose);
    if (has("AdressingModeU"))
        readEnumeration(child, E_TextureRepeatModeNames, texture, &Texture::setURepeateMode);
    if (has("AdressingModeV"))
        readEnumeration(child, E_TextureRepeatModeNames, texture, &Texture::setVRepeateMode);
    if (has("FilterMode")) readEnumeration(child, E_TextureFilterModeNames, texture, &Texture::setFiltering);
    if (has("TextureType")) readEnumeration(child, E_TextureTypeNames, texture, &Texture::setType);
    if (has("MipMapLevel")) texture.setMipMapLevel(child.text().toInt());
    if (has("BorderColor")) texture.setBorderColor(readColor(child));
    if (has("Scale")) texture.setUVScale(withoutZeros(readVector2(child), log));
    if (has("Offset")) texture.setUVOffset(readVector2(child));
    if (has("Rotation")) texture.setRotation(toDouble(child.text()));
    if (has("CoordinateSet")) texture.setCoordianteSet(child.text().toInt());
    if (has("MaxAnisotropy")) texture.setMaxAnisotropy(child.text().toInt());
}

bool MaterialReader::isFileValid() {
    if (checkAgainstSchema(m_data, "material.xsd") == Validity::VALID) return true;
    if (m_log) m_log->logWarningMessage("The file is invalid.", {}, 0);
    return false;
}

void MaterialReader::openLog(const QString& name) {
    m_ownLog = std::make_unique<Log>("loadmaterial_" + name.toStdString(), true);
    m_log = m_ownLog.get();
}

} // namespace Brenlix::WORKBENCH

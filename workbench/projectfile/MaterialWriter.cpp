#include "workbench/projectfile/MaterialWriter.h"

#include "globals/files/DataFileCreator.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFileInfo>

namespace Brenlix::WORKBENCH {

bool MaterialWriter::writesAlike(const BASE::Material& first, const BASE::Material& second) {
    const auto documentOf = [](const BASE::Material& material) {
        MaterialWriter writer;
        writer.writeMaterial(material);
        return writer.m_data;
    };
    return documentOf(first) == documentOf(second);
}

QByteArray MaterialWriter::toDocument(const BASE::Material& material) {
    const QString materialNamespace = "urn:brenlix:material";
    const QString instanceNamespace = "http://www.w3.org/2001/XMLSchema-instance";

    MaterialWriter writer;
    writer.m_xml.writeStartDocument();
    writer.m_xml.writeStartElement("Material");
    writer.m_xml.writeDefaultNamespace(materialNamespace);
    writer.m_xml.writeNamespace(instanceNamespace, "xsi");
    writer.m_xml.writeAttribute(instanceNamespace, "schemaLocation", materialNamespace + " material.xsd");
    writer.writeAttribute("name", material.getName());
    writer.writeSizes(material);
    writer.writeProperties(material);
    writer.m_xml.writeEndDocument();
    return writer.m_data;
}

QByteArray MaterialWriter::toFileContent(const BASE::Material& material, const QString& passPhrase) {
    return DataFileCreator::encryptData(toDocument(material), passPhrase);
}

void MaterialWriter::writeMaterial(const BASE::Material& material) {
    const Element element(*this, "Material");
    writeAttribute("name", takeNumberedName('m'));
    writeSizes(material);

    // Only the catalog's files are found again by their bare names.
    const QString fileName = QFileInfo(QFile::decodeName(material.getFileName().c_str())).fileName();
    if (!isMaterialFileName(fileName)) return writeProperties(material);

    writeAttribute("from-file", QString("true"));
    writeAttribute("filename", fileName);
    if (!material.getCatalogId().empty()) writeAttribute("catalog-id", material.getCatalogId());
    if (!material.getCatalogName().empty()) writeAttribute("catalog-name", material.getCatalogName());
}

void MaterialWriter::writeSizes(const BASE::Material& material) {
    writeAttribute("has-thickness", material.useThickness());
    writeAttribute("has-fixed_base-size", material.useFixedBaseSize());
    writeAttribute("thickness", material.getThickness());
    writeAttribute("fixed-base-width", material.getFixedBaseWidth());
    writeAttribute("fixed-base-height", material.getFixedBaseHeight());
}

void MaterialWriter::writeProperties(const BASE::Material& material) {
    writeAttributeGroups(material);
    writeEnumeration("ShadingModel", E_ShadingModelNames, material.getShadingModel());

    std::vector<int> features;
    for (size_t bit = 0; bit < E_ObjectFeatureNames.size(); ++bit)
        if (material.getObjectFeatures() & (1 << bit)) features.push_back(static_cast<int>(bit) + 1);
    writeList("ObjectFeatures", features,
              [this](int feature) { writeEnumeration("ObjectFeature", E_ObjectFeatureNames, feature); });

    for (const MaterialProperty& property : getMaterialProperties()) {
        const auto write = [&](const auto& field) {
            const auto value = (material.*field.get)();
            if constexpr (!std::is_same_v<decltype(field), const MaterialProperty::TextureField&>)
                writeValue(property.tag, value);
            else if (value)
                writeTexture(property.tag, *value,
                             toUpperFileName(QFile::decodeName(value->getFileName().c_str())),
                             field.purpose ? field.purpose : value->getPurpose());
        };
        std::visit(write, property.field);
    }
}

void MaterialWriter::writeTexture(const QString& tag, const BASE::Texture& texture, const QString& fileName,
                                  BASE::E_TexturePurpose purpose) {
    const Element element(*this, tag);
    writeAttribute("name", takeNumberedName('t'));
    writeValue("FileName", fileName);
    writeEnumeration("Purpose", E_TexturePurposeNames, purpose);
    writeEnumeration("AdressingModeU", E_TextureRepeatModeNames, texture.getUAdressingMode());
    writeEnumeration("AdressingModeV", E_TextureRepeatModeNames, texture.getVAdressingMode());
    writeEnumeration("FilterMode", E_TextureFilterModeNames, texture.getFilterMode());
    writeEnumeration("TextureType", E_TextureTypeNames, texture.getType());
    writeValue("MipMapLevel", texture.getMipMapLevel());
    writeValue("BorderColor", texture.getBorderColor());
    writeValue("Scale", texture.getScale());
    writeValue("Offset", texture.getOffset());
    writeValue("Rotation", texture.getRotation());
    writeValue("CoordinateSet", texture.getCoordinateSet());
    writeValue("MaxAnisotropy", texture.getMaxAnisotrop());
}

void MaterialWriter::writeEnumeration(const QString& tag, const EnumNames& names, int value) {
    if (value < 1 || static_cast<size_t>(value) > names.size()) return;
    writeValue(tag, QString::fromStdString(names[static_cast<size_t>(value) - 1]).toLower());
}

} // namespace Brenlix::WORKBENCH

#include "workbench/projectfile/BaseXMLWriter.h"

#include "base/registry/BaseRegistry.h"
#include "base/scene/Geometry.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Brenlix::WORKBENCH {

namespace {

template<typename Number>
void appendShortest(std::string& text, Number number) {
    char digits[32];
    // Minus zero comes and goes with the arithmetic.
    if (!std::isfinite(number) || number == 0) number = 0;
    text.append(digits, std::to_chars(std::begin(digits), std::end(digits), number).ptr);
}

bool isForbiddenInXml(QChar letter) {
    // A carriage return is allowed, but read as a line feed.
    return (letter < ' ' && letter != '\t' && letter != '\n') || letter >= QChar(0xFFFE);
}

/// Whether a part of the building is called so. Meshes and materials may be: that's from their last read.
bool isNameOfAPart(const QString& name) {
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObjectByName(name.toStdString());
    return object && !object->isExactlyClass(BASE::Geometry::getRTTIst()) &&
           !object->isExactlyClass(BASE::MaterialLayer::getRTTIst()) &&
           !object->isExactlyClass(BASE::Material::getRTTIst()) &&
           !object->isExactlyClass(BASE::Texture::getRTTIst());
}

} // namespace

BaseXMLWriter::BaseXMLWriter() : m_xml(&m_data) {
    m_xml.setAutoFormatting(true);
    m_xml.setAutoFormattingIndent(1);
}

void BaseXMLWriter::appendNumber(std::string& text, float number) {
    appendShortest(text, number);
}

QString BaseXMLWriter::toText(float number) {
    std::string text;
    appendShortest(text, number);
    return QString::fromLatin1(text.c_str());
}

QString BaseXMLWriter::toText(double number) {
    std::string text;
    appendShortest(text, number);
    return QString::fromLatin1(text.c_str());
}

QString BaseXMLWriter::toText(QString text) {
    text.truncate(
        static_cast<int>(std::remove_if(text.begin(), text.end(), isForbiddenInXml) - text.begin()));
    return text.trimmed().isEmpty() ? QString("") : text; // the parser drops blanks that stand alone
}

void BaseXMLWriter::writeValue(const QString& tag, const BASE::Color& color) {
    const Element element(*this, tag);
    writeAttribute("red", color.redF());
    writeAttribute("green", color.greenF());
    writeAttribute("blue", color.blueF());
    writeAttribute("alpha", color.alphaF());
}

void BaseXMLWriter::writeValue(const QString& tag, const BASE::Vector2& vector) {
    const Element element(*this, tag);
    writeAttribute("x", vector.x());
    writeAttribute("y", vector.y());
}

void BaseXMLWriter::writeValue(const QString& tag, const BASE::Vector3& vector) {
    writeVector(tag, vector.x(), vector.y(), vector.z());
}

void BaseXMLWriter::writeAttributeGroups(const BASE::AttributedBaseObject& object,
                                         const std::vector<BASE::AttributeGroup>& more) {
    std::vector<BASE::AttributeGroup> groups = object.getAllAttributeGroups();
    const auto isTransient = [](const BASE::AttributeGroup& group) { return group.isTransient(); };
    groups.erase(std::remove_if(groups.begin(), groups.end(), isTransient), groups.end());
    groups.insert(groups.end(), more.begin(), more.end());
    writeGroups(groups);
}

void BaseXMLWriter::writeGroups(const std::vector<BASE::AttributeGroup>& groups) {
    writeList("AttributeGroups", groups, [this](const BASE::AttributeGroup& group) {
        const Element element(*this, "AttributeGroup");
        writeAttribute("name", group.getName());
        writeGroups(group.getAllAttributeGroups());

        // One without any value is not read.
        std::vector<BASE::Attribute> attributes = group.getAllAttributes();
        const auto isEmpty = [](const BASE::Attribute& a) { return !a.hasTextValue() && !a.hasNumValue(); };
        attributes.erase(std::remove_if(attributes.begin(), attributes.end(), isEmpty), attributes.end());
        writeList("Attributes", attributes,
                  [this](const auto& attribute) { writeGroupAttribute(attribute); });
    });
}

void BaseXMLWriter::writeGroupAttribute(const BASE::Attribute& attribute) {
    const Element element(*this, "Attribute");
    writeAttribute("name", attribute.getName());
    writeAttribute("text", attribute.hasTextValue());
    writeAttribute("numerical", attribute.hasNumValue());
    writeAttribute("writeable", attribute.isWriteable());
    if (attribute.hasTextValue()) writeValue("Text", attribute.getTextValue());
    if (attribute.hasNumValue()) writeValue("Number", attribute.getNumValue());
}

QString BaseXMLWriter::takeName(QString wanted) {
    wanted = toText(wanted);
    while (wanted.isEmpty() || m_names.contains(wanted))
        wanted += '_';
    m_names.insert(wanted);
    return wanted;
}

QString BaseXMLWriter::takeNumberedName(char prefix) {
    QString name;
    do
        name = prefix + QString::number(++m_lastNumbers[prefix]);
    while (m_names.contains(name) || isNameOfAPart(name));
    return takeName(name);
}

} // namespace Brenlix::WORKBENCH

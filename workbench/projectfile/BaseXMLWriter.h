#pragma once

#include "base/materials/Color.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "base/registry/AttributedBaseObject.h"

#include <QByteArray>
#include <QHash>
#include <QSet>
#include <QXmlStreamWriter>

namespace Brenlix::WORKBENCH {

/// What the writers of projects and of materials share. Everything is written so that it is read back as
/// exactly the same value, in any locale.
class BaseXMLWriter {
public:
    BaseXMLWriter();
    virtual ~BaseXMLWriter() = default;

protected:
    /// An element that is open for as long as this lives.
    class Element {
    public:
        Element(BaseXMLWriter& writer, const QString& tag) : m_xml(writer.m_xml) {
            m_xml.writeStartElement(tag);
        }
        ~Element() { m_xml.writeEndElement(); }
        Element(const Element&) = delete;
        Element& operator=(const Element&) = delete;

    private:
        QXmlStreamWriter& m_xml;
    };

    /// Numbers take the fewest digits that tell them from their neighbours; what is not finite becomes 0.
    static void appendNumber(std::string& text, float number);
    static void appendNumber(std::string& text, unsigned int number) { text += std::to_string(number); }

    static QString toText(float number);
    static QString toText(double number);
    static QString toText(int number) { return QString::number(number); }
    static QString toText(unsigned int number) { return QString::number(number); }
    static QString toText(bool flag) { return flag ? "1" : "0"; }
    static QString toText(QString text); ///< without the characters that XML can't hold
    static QString toText(const std::string& utf8) { return toText(QString::fromStdString(utf8)); }
    static QString toText(const char* text) { return text; }

    template<typename Value>
    void writeAttribute(const QString& name, const Value& value) {
        m_xml.writeAttribute(name, toText(value));
    }
    template<typename Value>
    void writeValue(const QString& tag, const Value& value) {
        m_xml.writeTextElement(tag, toText(value));
    }
    void writeValue(const QString& tag, const BASE::Color& color);
    void writeValue(const QString& tag, const BASE::Vector2& vector);
    void writeValue(const QString& tag, const BASE::Vector3& vector);
    template<typename Number>
    void writeVector(const QString& tag, const Number& x, const Number& y, const Number& z) {
        const Element element(*this, tag);
        writeAttribute("x", x);
        writeAttribute("y", y);
        writeAttribute("z", z);
    }

    /// A container with what `write` makes of each item; nothing when there are none.
    template<typename Items, typename Write>
    void writeList(const QString& container, const Items& items, Write write) {
        if (items.empty()) return;
        const Element list(*this, container);
        for (const auto& item : items)
            write(item);
    }

    /// But for the transient ones; `more` follow them.
    void writeAttributeGroups(const BASE::AttributedBaseObject& object,
                              const std::vector<BASE::AttributeGroup>& more = {});

    /// `wanted`, or something like it if the document has that name already.
    QString takeName(QString wanted);
    /// For what gets a new name whenever it is read: "g1", "g2" and so on.
    QString takeNumberedName(char prefix);

    QByteArray m_data;
    QXmlStreamWriter m_xml; ///< into `m_data`

private:
    void writeGroups(const std::vector<BASE::AttributeGroup>& groups);
    void writeGroupAttribute(const BASE::Attribute& attribute);

    QSet<QString> m_names;
    QHash<char, unsigned int> m_lastNumbers;
};

} // namespace Brenlix::WORKBENCH

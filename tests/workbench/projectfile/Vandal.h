#pragma once

#include "workbench/projectfile/BaseXMLReader.h"

#include <QDomDocument>
#include <QMap>
#include <QStringList>
#include <random>

namespace Brenlix::TESTS {

/// Damages documents in the same ways in every run: mostly so that they are still XML, or the parser would be
/// all that is tried.
class Vandal {
public:
    explicit Vandal(unsigned int seed) : m_random(seed) {}

    QByteArray damage(QByteArray text) {
        if (below(20) == 0) return text.left(below(text.size()));
        if (below(20) == 0) return text.replace(below(text.size()), 1, QByteArray(1, char(below(256))));

        QDomDocument document;
        document.setContent(text);
        m_elements.clear();
        collect(document.documentElement());
        const bool onlyNumbers = below(3) == 0; // most of which a load survives, so there can be many
        for (int blows = 1 + below(onlyNumbers ? 300 : 8); blows > 0; --blows)
            onlyNumbers ? changeNumber(anyElement()) : strike(anyElement());
        return document.toByteArray(-1);
    }

private:
    int below(int limit) { return static_cast<int>(m_random() % static_cast<unsigned int>(limit)); }

    void collect(const QDomElement& element) {
        m_elements[element.tagName()].push_back(element);
        for (const QDomElement& child : WORKBENCH::BaseXMLReader::childElements(element))
            collect(child);
    }

    /// Rare tags are hit as often as frequent ones.
    QDomElement anyElement() { return anyWithTag(m_elements.keys().at(below(m_elements.size()))); }
    QDomElement anyWithTag(const QString& tag) { return m_elements[tag].at(below(m_elements[tag].size())); }

    QString anyValue() {
        static const QStringList values =
            QString(
                "0 -1 1 7 180 99999 1e9 -1e9 1e-9 1e-40 1e38 1e300 nan inf 2147483647 4294967295 true ../x ")
                .split(' ');
        return values.at(below(values.size()));
    }

    QString anyAttribute(const QDomElement& element) {
        const QDomNamedNodeMap attributes = element.attributes();
        QStringList names;
        for (int i = 0; i < attributes.size(); ++i)
            names << attributes.item(i).nodeName();
        names.sort(); // the map's order differs from run to run
        return names.isEmpty() ? "name" : names.at(below(names.size()));
    }

    void changeNumber(const QDomElement& element) {
        QDomNode holder = element.firstChild();
        if (!holder.isText()) holder = element.attributes().namedItem(anyAttribute(element));
        QStringList words = holder.nodeValue().split(' ');
        QString& word = words[below(words.size())];
        bool isNumber = false;
        word.toDouble(&isNumber);
        if (!isNumber) return;
        word = anyValue();
        holder.setNodeValue(words.join(' '));
    }

    void strike(QDomElement element) {
        const QString attribute = anyAttribute(element);
        const QDomElement namesake = anyWithTag(element.tagName());
        switch (below(6)) {
        case 0:
            element.parentNode().removeChild(element);
            break;
        case 1:
            namesake.parentNode().appendChild(element.cloneNode());
            break;
        case 2:
            element.removeAttribute(attribute);
            break;
        case 3:
            element.setAttribute(attribute, namesake.attribute(attribute));
            break;
        case 4:
            element.setAttribute(attribute, anyElement().attribute("name"));
            break;
        default:
            element.setAttribute(attribute, anyValue());
        }
    }

    std::mt19937 m_random;
    QMap<QString, QList<QDomElement>> m_elements; ///< by tag
};

} // namespace Brenlix::TESTS

#include "server/Catalog.h"

#include "globals/files/parseXml.h"
#include "globals/logging/logging.h"

#include <QDomDocument>
#include <QFile>
#include <QTextStream>

namespace Brenlix::SERVER {

namespace {

Bilingual nameOf(const QDomElement& element) {
    return {element.attribute("name"), element.attribute("name-en", element.attribute("name"))};
}

/// The element with one name, and without what only the pages need.
QString forClient(const QDomElement& element, Language language) {
    QDomElement copy = element.cloneNode().toElement();
    copy.setAttribute("name", nameOf(element)[language]);
    copy.removeAttribute("name-en");
    copy.removeAttribute("category");
    copy.removeAttribute("lamp");
    QString text;
    QTextStream stream(&text);
    stream.setCodec("UTF-8");
    copy.save(stream, -1);
    return text;
}

} // namespace

Catalog::Catalog(const QString& indexFile) {
    QFile file(indexFile);
    QDomDocument index;
    if (!file.open(QIODevice::ReadOnly) || !parseXml(file.readAll(), false, index))
        logError("The local server can't read its catalog " + indexFile + '.');

    for (QDomElement element = index.documentElement().firstChildElement(); !element.isNull();
         element = element.nextSiblingElement()) {
        const QString tag = element.tagName();
        if (tag == "Category")
            m_categories.push_back({element.attribute("kind") == "material" ? MATERIAL : MODEL,
                                    element.attribute("key"), nameOf(element)});
        if (tag == "Model") addItem(MODEL, element);
        if (tag == "Material") addItem(MATERIAL, element);
        if (tag == "Theme")
            for (const Language language : {GERMAN, ENGLISH})
                m_themes[language] += forClient(element, language);
    }
}

void Catalog::addItem(Kind kind, const QDomElement& element) {
    Item item;
    item.kind = kind;
    item.id = element.attribute("id");
    item.name = nameOf(element);
    item.metaData = {forClient(element, GERMAN), forClient(element, ENGLISH)};
    item.category = element.attribute("category");
    for (QDomElement parent = element.firstChildElement("Parent"); !parent.isNull();
         parent = parent.nextSiblingElement("Parent"))
        item.parents.append(parent.text());
    item.scaleable = element.attribute("scaleable") == "1";
    item.isLamp = element.attribute("lamp") == "1";
    const QDomElement dimension = element.firstChildElement("Dimension");
    const auto size = [&](const char* name) { return dimension.firstChildElement(name).text().toInt(); };
    item.size = {size("Width"), size("Height"), size("Depth")};

    m_indexOf.insert({kind, item.id}, m_items.size());
    m_items.push_back(std::move(item));
}

const Catalog::Item* Catalog::find(Kind kind, const QString& id) const {
    const auto index = m_indexOf.find({kind, id});
    return index == m_indexOf.end() ? nullptr : &m_items[*index];
}

} // namespace Brenlix::SERVER

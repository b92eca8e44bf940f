#include "rozozodozeri/MetaDataBase.h"

#include <QDomElement>
#include <QMap>
#include <algorithm>

namespace Brenlix::ROZOZODOZERI {

MetaDataBase::MetaDataBase(const QDomElement& element, const char* tagName)
    : m_id(element.attribute("id")), m_name(element.attribute("name")),
      m_version(element.attribute("version").toInt()), m_package(element.firstChildElement("Package")) {
    static const QMap<QString, E_ValidParent> PARENTS = {
        {"ground", E_VP_GROUND}, {"ceiling", E_VP_CEILING}, {"wall", E_VP_WALL}};
    for (QDomElement parent = element.firstChildElement("Parent"); !parent.isNull();
         parent = parent.nextSiblingElement("Parent"))
        if (const auto known = PARENTS.find(parent.text().trimmed()); known != PARENTS.end())
            m_parents.push_back(*known);
    m_valid = element.tagName() == tagName && isCatalogId(m_id) && m_version > 0 && m_package.isValid();
}

bool MetaDataBase::isCatalogId(const QString& id) {
    return QString::number(id.toUInt()) == id;
}

bool MetaDataBase::isParentValid(E_ValidParent parent) const {
    return std::find(m_parents.begin(), m_parents.end(), parent) != m_parents.end();
}

} // namespace Brenlix::ROZOZODOZERI

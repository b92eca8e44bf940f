#include "rozozodozeri/ModelMetaData.h"

#include "globals/settings/ConfigManager.h"

#include <QDomElement>

namespace Brenlix::ROZOZODOZERI {

ModelMetaData::ModelMetaData(const QDomElement& element)
    : MetaDataBase(element, "Model"), m_scaleable(element.attribute("scaleable") == "1"),
      m_priority(element.attribute("priority").toShort()) {
    static const QMap<QString, E_ModelType> TYPES = {{"model", E_MT_MODEL},
                                                     {"breakthroughmodel", E_MT_BREAKTHROUGH_MODEL},
                                                     {"window", E_MT_WINDOW},
                                                     {"door", E_MT_DOOR}};
    const QString type = element.attribute("type");
    require(TYPES.contains(type));
    m_type = TYPES.value(type, E_MT_MODEL);

    const QDomElement dimension = element.firstChildElement("Dimension");
    const auto size = [&](const char* name) { return dimension.firstChildElement(name).text().toInt(); };
    m_dimension = {size("Height"), size("Width"), size("Depth")};
    require(m_dimension.height > 0 && m_dimension.width > 0 && m_dimension.depth > 0);
}

QString ModelMetaData::getLocalPath() const {
    return ConfigManager::getPath(E_PT_MODEL_CACHE) + getCatalogId() + QString(".v%1.vbx").arg(getVersion());
}

} // namespace Brenlix::ROZOZODOZERI

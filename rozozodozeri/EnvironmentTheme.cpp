#include "rozozodozeri/EnvironmentTheme.h"

#include "globals/settings/ConfigManager.h"

#include <QDomElement>
#include <cmath>

namespace Brenlix::ROZOZODOZERI {

EnvironmentTheme::EnvironmentTheme(const QDomElement& element)
    : m_version(element.attribute("version").toInt()), m_name(element.attribute("name")),
      m_hasNormal(element.attribute("normal") == "1"),
      m_groundSize(element.attribute("ground-size").toDouble()),
      m_baseSize(element.attribute("base-size").toDouble()), m_package(element.firstChildElement("Package")) {
    bool hasId = false;
    m_id = element.attribute("id").toInt(&hasId);
    const auto isSize = [](double size) { return std::isfinite(size) && size > 0; };
    m_valid = hasId && m_id >= 0 && m_version > 0 && isSize(m_groundSize) && isSize(m_baseSize);
}

QString EnvironmentTheme::getLocalPath() const {
    return ConfigManager::getPath(E_PT_ENVIRONMENTS) + QString("%1v%2").arg(m_id).arg(m_version);
}

} // namespace Brenlix::ROZOZODOZERI

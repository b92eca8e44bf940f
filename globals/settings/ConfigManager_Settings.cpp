#include "globals/settings/ConfigManager.h"

namespace Brenlix {

QVariant ConfigManager::getSetting(const QString& group, const QString& key) const {
    return m_settings.value(group, key);
}

void ConfigManager::setSetting(const QString& group, const QString& key, const QVariant& value) {
    m_settings.setValues(group, {{key, value}});
}

bool ConfigManager::hasSetting(const QString& group, const QString& key) const {
    return m_settings.contains(group, key);
}

bool ConfigManager::hasSettingGroup(const QString& group) const {
    return m_settings.hasDirectKeys(group);
}

void ConfigManager::removeSetting(const QString& group, const QString& key) {
    m_settings.remove(group, key);
}

void ConfigManager::removeSettingGroup(const QString& group) {
    m_settings.removeGroup(group);
}

void ConfigManager::clearSettings() {
    m_settings.clear();
}

} // namespace Brenlix

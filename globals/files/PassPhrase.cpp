#include "globals/files/PassPhrase.h"

#include "globals/Exception.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"

#include <QSettings>

namespace Brenlix {

namespace {

QString keyOf(PassPhrase use) {
    switch (use) {
    case PassPhrase::PRESETS:
        return "pass_phrase_presets";
    case PassPhrase::PROJECT_ARCHIVE:
        return "pass_phrase_project_archive";
    case PassPhrase::MATERIAL_FILES:
        return "pass_phrase_material_files";
    case PassPhrase::TEXTURES:
        return "pass_phrase_textures";
    case PassPhrase::NORMAL_MAPS:
        return "pass_phrase_normal_maps";
    case PassPhrase::MODEL_FILES:
        return "pass_phrase_model_files";
    case PassPhrase::RESOURCES:
        return "pass_phrase_resources";
    }
    return {};
}

} // namespace

QString passPhrase(PassPhrase use) {
    const QString own = ConfigManager::getInstance()->getSetting(APPLICATION_SETTINGS, keyOf(use)).toString();
    return own.isEmpty() ? installedPassPhrase(use) : own;
}

QString installedPassPhrase(PassPhrase use) {
    const QString path = ConfigManager::getPath(E_PT_APPLICATION) + "defaults.ini";
    QSettings defaults(path, QSettings::IniFormat);
    defaults.beginGroup(APPLICATION_SETTINGS);
    const QString phrase = defaults.value(keyOf(use)).toString();
    if (phrase.isEmpty())
        throw Exception(E_ET_MISSING_DATA,
                        QString("The setting %1 is missing in %2").arg(keyOf(use), path).toStdString(), true);
    return phrase;
}

} // namespace Brenlix

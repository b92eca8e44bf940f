#include "workbench/environment/Theme.h"

#include "globals/settings/ConfigManager.h"

#include <QDir>
#include <algorithm>

namespace Brenlix::WORKBENCH {

namespace {

QDir folderOf(const Theme& theme) {
    return ConfigManager::getPath(E_PT_ENVIRONMENTS) + theme.folder;
}

/// Of the files with these base names, in any letter case.
QStringList suffixesOf(const Theme& theme, QStringList baseNames) {
    if (!theme.isDownloaded()) return {};
    for (QString& name : baseNames)
        name += ".*";
    QStringList suffixes;
    for (const QFileInfo& file : folderOf(theme).entryInfoList(baseNames, QDir::Files))
        suffixes << file.suffix();
    return suffixes;
}

std::string textureName(const Theme& theme, const QString& baseName, const QString& suffix) {
    return QFile::encodeName(theme.folder + "/" + baseName + "." + suffix).toStdString();
}

std::optional<std::string> findTexture(const Theme& theme, const QString& baseName) {
    const QStringList suffixes = suffixesOf(theme, {baseName});
    if (suffixes.size() != 1) return {};
    return textureName(theme, baseName, suffixes.front());
}

} // namespace

bool Theme::isDownloaded() const {
    return !folder.isEmpty() && folderOf(*this).exists();
}

std::optional<std::string> Theme::findSky() const {
    const QStringList faces{"cube_lf", "cube_fr", "cube_rt", "cube_bk", "cube_up", "cube_dn"};
    const QStringList suffixes = suffixesOf(*this, faces);
    if (suffixes.size() != faces.size()) return {};
    const QString suffix = suffixes.front().toLower();
    const auto differs = [&suffix](const QString& other) { return other.toLower() != suffix; };
    if (std::any_of(suffixes.begin(), suffixes.end(), differs)) return {};
    return textureName(*this, "cube", suffix);
}

std::optional<Theme::GroundTextures> Theme::findGround() const {
    const std::optional<std::string> diffuse = findTexture(*this, "ground_diff");
    const std::optional<std::string> normal = hasNormal ? findTexture(*this, "ground_norm") : std::string();
    if (!diffuse || !normal) return {};
    return GroundTextures{*diffuse, *normal};
}

} // namespace Brenlix::WORKBENCH

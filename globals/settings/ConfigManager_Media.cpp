#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "globals/units/MeasurementManager.h"

#include <QFontDatabase>

namespace Brenlix {

namespace {

struct CubeMapImage {
    const char* key; ///< ending of its keys in the settings
    const char* format;
    unsigned int quality;
    unsigned int size; ///< of a side, in pixels
};

const CubeMapImage& cubeMapImage(E_OffscreenImage image) {
    static constexpr CubeMapImage IMAGES[] = {
        {"", "", 0, 0}, // every unknown kind
        {"color", "JPG", 80, 1024},
        {"depth", "PNG", 0, 1024},
        {"normal", "PNG", 0, 1024},
        {"id", "PNG", 0, 512},
    };
    return IMAGES[image >= E_OI_COLOR && image <= E_OI_ID ? image : 0];
}

} // namespace

bool ConfigManager::addFontFamily(const QString& family, int fontId) {
    const std::lock_guard lock(m_valuesMutex);
    return m_fonts.emplace(family, fontId).second;
}

bool ConfigManager::removeFont(int fontId) {
    {
        const std::lock_guard lock(m_valuesMutex);
        const size_t before = m_fonts.size();
        // One file can hold several families.
        for (auto font = m_fonts.begin(); font != m_fonts.end();)
            font = font->second == fontId ? m_fonts.erase(font) : std::next(font);
        if (m_fonts.size() == before) return false;
    }
    return QFontDatabase::removeApplicationFont(fontId);
}

QMap<QString, QStringList> ConfigManager::getFonts() const {
    const QFontDatabase database;
    QMap<QString, QStringList> fonts;
    for (const QString& family : database.families())
        fonts[family] = database.styles(family);
    return fonts;
}

QFont ConfigManager::getFont(const QString& family, const QString& style, int size) const {
    const QFontDatabase database;
    if (!database.families().contains(family)) {
        logWarning("The Font: " + family + "is not available in the system.");
        QFont font;
        font.setPointSize(size);
        return font;
    }

    const QStringList styles = database.styles(family);
    if (!styles.contains(style)) {
        logWarning("The Font with Family: " + family + " and Style:" + style +
                   " is not available in the system.");
        return database.font(family, styles.value(0), size);
    }

    const QFont font = database.font(family, style, size);
    if (font.family() != family) logError("Could not load Font with family: " + family);
    return font;
}

QFont ConfigManager::getFont(E_FontType type, int size) const {
    if (type != E_FT_MEASUREMENT) return QFontDatabase().font("", "", 8);
    return QFontDatabase().font(MeasurementManager::getInstance()->getMeasurementFontName(), "Normal", size);
}

unsigned int ConfigManager::getAutosaveInterval() const {
    const std::lock_guard lock(m_valuesMutex);
    return m_autosaveInterval;
}

void ConfigManager::setAutosaveInterval(unsigned int milliseconds) {
    {
        const std::lock_guard lock(m_valuesMutex);
        m_autosaveInterval = milliseconds;
    }
    Q_EMIT autosaveIntervalChanged(milliseconds);
}

bool ConfigManager::getAutosaveSessionState() const {
    return getSetting(APPLICATION_SETTINGS, "ass").toBool();
}

void ConfigManager::setAutosaveSessionState(bool state) {
    setSetting(APPLICATION_SETTINGS, "ass", state);
}

bool ConfigManager::forceNavigation() const {
    const std::lock_guard lock(m_valuesMutex);
    return m_forceNavigation;
}

void ConfigManager::setForceNavigation(bool force) {
    {
        const std::lock_guard lock(m_valuesMutex);
        m_forceNavigation = force;
    }
    Q_EMIT navigationForceChanged(force);
}

QString ConfigManager::getCubeMapFormat(E_OffscreenImage image) const {
    return cubeMapImage(image).format;
}

QString ConfigManager::getCubeMapFormatSuffix(E_OffscreenImage image) const {
    return '.' + getCubeMapFormat(image).toLower();
}

unsigned int ConfigManager::getCubeMapImageQuality(E_OffscreenImage image) const {
    return cubeMapImage(image).quality;
}

unsigned int ConfigManager::getCubeMapRenderSize(E_OffscreenImage image) const {
    return cubeMapImage(image).size;
}

void ConfigManager::setCubeMapFormat(E_OffscreenImage image, const QString& format) {
    storeCubeMapSetting("format_", image, format);
}

void ConfigManager::setCubeMapImageQuality(E_OffscreenImage image, unsigned int quality) {
    storeCubeMapSetting("quality_", image, quality);
}

void ConfigManager::setCubeMapRenderSize(E_OffscreenImage image, unsigned int size) {
    storeCubeMapSetting("size_", image, size);
}

void ConfigManager::storeCubeMapSetting(const QString& name, E_OffscreenImage image, const QVariant& value) {
    const QString key = cubeMapImage(image).key;
    if (!key.isEmpty()) setSetting("cube_map_settings", name + key, value);
}

} // namespace Brenlix

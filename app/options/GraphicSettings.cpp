#include "app/options/GraphicSettings.h"

#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"

#include <algorithm>

namespace Brenlix {

namespace {

constexpr const char* DEVICE = "Device";
constexpr int MOST_SAMPLES = 32;

} // namespace

GraphicSettings GraphicSettings::standardFor(const QString& device) {
    GraphicSettings settings;
    for (const char* software : {"llvmpipe", "softpipe", "swrast"})
        settings.isDrawnInSoftware |= device.contains(software, Qt::CaseInsensitive);
    if (settings.isDrawnInSoftware) settings.limitTo(MEDIUM);
    return settings;
}

void GraphicSettings::limitTo(Quality highest) {
    if (highest == HIGH) return;
    quality = std::min(quality, highest);
    samples = 0;
    ambientOcclusion = glow = false;
}

bool GraphicSettings::areStoredFor(const QString& device) {
    return ConfigManager::getInstance()->getSetting(GRAPHIC_SETTINGS, DEVICE).toString() == device;
}

GraphicSettings GraphicSettings::load(const QString& device, const GraphicSettings& standard) {
    if (!areStoredFor(device)) return standard;
    const auto stored = [](const char* key, const QVariant& otherwise) {
        const QVariant value = ConfigManager::getInstance()->getSetting(GRAPHIC_SETTINGS, key);
        return value.isValid() ? value : otherwise;
    };
    GraphicSettings settings;
    settings.isDrawnInSoftware = standard.isDrawnInSoftware;
    settings.quality = Quality(std::clamp<int>(stored("Quality", int(standard.quality)).toInt(), LOW, HIGH));
    settings.samples = std::clamp(stored("AA", standard.samples).toInt(), 0, MOST_SAMPLES);
    settings.ambientOcclusion = stored("AOTextureEnable", standard.ambientOcclusion).toBool();
    settings.glow = stored("GlowTextureEnable", standard.glow).toBool();
    settings.becomesStill = stored("AutoRender", standard.becomesStill).toBool();
    settings.quietInterval = std::max(0, stored("RenderTime", standard.quietInterval).toInt());
    return settings;
}

void GraphicSettings::store(const QString& device) const {
    const std::pair<const char*, QVariant> values[] = {
        {"Quality", int(quality)},
        {"AA", samples},
        {"AOTextureEnable", ambientOcclusion},
        {"GlowTextureEnable", glow},
        {"AutoRender", becomesStill},
        {"RenderTime", quietInterval},
        {DEVICE, device},
    };
    for (const auto& [key, value] : values)
        ConfigManager::getInstance()->setSetting(GRAPHIC_SETTINGS, key, value);
}

QMap<E_GraphicOption, QVariant> GraphicSettings::getInstantOptions() const {
    return {{E_GO_AO_TEXTURE_ENABLE, ambientOcclusion},
            {E_GO_GLOW_TEXTURE_ENABLE, glow},
            {E_GO_AUTO_RENDER, becomesStill},
            {E_GO_RENDER_TIME, quietInterval}};
}

QMap<E_GraphicOption, QVariant> GraphicSettings::getOptions() const {
    constexpr E_GraphicTextureFiltering FILTERS[] = {E_GTF_BILINEAR, E_GTF_TRILINEAR, E_GTF_ANISOTROPIC};
    QMap<E_GraphicOption, QVariant> options = getInstantOptions();
    options[E_GO_OFFSCREEN_AA] = "4";
    // In software, one frame with the best filter can take minutes.
    options[E_GO_INTERPOLATION] = int(FILTERS[isDrawnInSoftware ? std::min(quality, MEDIUM) : quality]);
    options[E_GO_MOVE_TEXTURE] = options[E_GO_DIFFUSE_TEXTURE] = true;
    for (const auto option : {E_GO_SPECULAR_TEXTURE, E_GO_NORMAL_TEXTURE, E_GO_GLOW_TEXTURE, E_GO_AO_TEXTURE})
        options[option] = quality >= MEDIUM;
    options[E_GO_SHADOW] = quality == HIGH;
    return options;
}

} // namespace Brenlix

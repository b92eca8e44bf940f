#pragma once

#include "globals/options/GraphicOptions.h"

#include <QMap>
#include <QVariant>

namespace Brenlix {

/// What the user chooses of the picture. All other graphic options follow from the quality.
struct GraphicSettings {
    enum Quality : int { LOW = 0, MEDIUM = 1, HIGH = 2 };

    /// What a device starts with: it is the shadows that freeze the window of one without a graphics card.
    static GraphicSettings standardFor(const QString& device);
    static bool areStoredFor(const QString& device);
    /// The standard when they were stored for another device, or never.
    static GraphicSettings load(const QString& device, const GraphicSettings& standard);
    void store(const QString& device) const;

    void limitTo(Quality highest);
    bool needsRestartAfter(const GraphicSettings& other) const {
        return quality != other.quality || samples != other.samples;
    }

    QMap<E_GraphicOption, QVariant> getOptions() const;
    QMap<E_GraphicOption, QVariant> getInstantOptions() const; ///< those that need no restart

    bool isDrawnInSoftware = false; ///< the device is no graphics card
    Quality quality = HIGH;
    int samples = 4; ///< per pixel of the view
    bool ambientOcclusion = true;
    bool glow = true;
    bool becomesStill = true;
    int quietInterval = 2000; ///< milliseconds until it does
};

} // namespace Brenlix

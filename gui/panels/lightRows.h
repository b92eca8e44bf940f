#pragma once

#include "gui/controls/SliderRow.h"

#include <QColor>
#include <QLabel>

/// What the panel of the sun and that of the lamps show alike.
namespace Brenlix::GUI {

constexpr double PERCENT = 100;

/// Cut, not rounded; but 0.7 that has been through a float is still 70.
inline int toPercent(double share) {
    return int(share * PERCENT + 1e-4);
}

inline SliderRow::Setup compassSetup(SliderRow::Precision precision) {
    return {"lbl_light_longitude", "sld_compass", -180, 180, "°", precision, true};
}

inline SliderRow::Setup percentSetup(const QString& iconName) {
    return {iconName, "sld_power", 0, 100, "%"};
}

inline SliderRow::Setup temperatureSetup(int minKelvin, int maxKelvin) {
    return {"lbl_temperatur", "sld_temperatur", minKelvin, maxKelvin, "K"};
}

inline void showOnSwatch(QLabel* swatch, const QColor& color) {
    const QString style = " QLabel { background-color: " + color.name() + "; } ";
    if (style != swatch->styleSheet()) swatch->setStyleSheet(style);
}

} // namespace Brenlix::GUI

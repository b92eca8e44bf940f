#pragma once

namespace Brenlix {

/// Hue in degrees; all other components from 0 to 1.
void HSVtoRGB(float& red, float& green, float& blue, const float& hue, const float& saturation,
              const float& value);

/// A grey has no hue: `hue` then keeps what the caller put there.
void RGBtoHSV(const float& red, const float& green, const float& blue, float& hue, float& saturation,
              float& value);

/// The colour of a glowing black body at a temperature in kelvin, as linear RGB whose largest component
/// is 1. Below about 1900 K the blue component is slightly negative: no screen shows so deep a red.
/// At 0 K and below nothing glows, and the colour is black.
void temperaturToColor(const double& temperature, float& red, float& green, float& blue);

} // namespace Brenlix

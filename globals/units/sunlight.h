#pragma once

/// What the sun's elevation, in degrees above the horizon, makes of its light.
namespace Brenlix {

/// Goes from `atNight` to `byDay` while the sun rises.
double blendByDaylight(double atNight, double byDay, double elevation);

double sunPowerAt(double elevation);               ///< 0 to 1
double sunDiffuseTemperatureAt(double elevation);  ///< kelvin
double sunSpecularTemperatureAt(double elevation); ///< kelvin

} // namespace Brenlix

#include "globals/units/ColorConversions.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Brenlix {

namespace {

/// How much an eye's three receptors see of light of one wavelength, times 10000: the CIE 1931 standard
/// observer (2 degrees) from 380 to 780 nm in steps of 5 nm.
constexpr unsigned short STANDARD_OBSERVER[][3] = {
    {14, 0, 65},        {22, 1, 105},       {42, 1, 201},       {76, 2, 362},       {143, 4, 679},
    {232, 6, 1102},     {435, 12, 2074},    {776, 22, 3713},    {1344, 40, 6456},   {2148, 73, 10391},
    {2839, 116, 13856}, {3285, 168, 16230}, {3483, 230, 17471}, {3481, 298, 17826}, {3362, 380, 17721},
    {3187, 480, 17441}, {2908, 600, 16692}, {2511, 739, 15281}, {1954, 910, 12876}, {1421, 1126, 10419},
    {956, 1390, 8130},  {580, 1693, 6162},  {320, 2080, 4652},  {147, 2586, 3533},  {49, 3230, 2720},
    {24, 4073, 2123},   {93, 5030, 1582},   {291, 6082, 1117},  {633, 7100, 782},   {1096, 7932, 573},
    {1655, 8620, 422},  {2257, 9149, 298},  {2904, 9540, 203},  {3597, 9803, 134},  {4334, 9950, 87},
    {5121, 10000, 57},  {5945, 9950, 39},   {6784, 9786, 27},   {7621, 9520, 21},   {8425, 9154, 18},
    {9163, 8700, 17},   {9786, 8163, 14},   {10263, 7570, 11},  {10567, 6949, 10},  {10622, 6310, 8},
    {10456, 5668, 6},   {10026, 5030, 3},   {9384, 4412, 2},    {8544, 3810, 2},    {7514, 3210, 1},
    {6424, 2650, 0},    {5419, 2170, 0},    {4479, 1750, 0},    {3608, 1382, 0},    {2835, 1070, 0},
    {2187, 816, 0},     {1649, 610, 0},     {1212, 446, 0},     {874, 320, 0},      {636, 232, 0},
    {468, 170, 0},      {329, 119, 0},      {227, 82, 0},       {158, 57, 0},       {114, 41, 0},
    {81, 29, 0},        {58, 21, 0},        {41, 15, 0},        {29, 10, 0},        {20, 7, 0},
    {14, 5, 0},         {10, 4, 0},         {7, 2, 0},          {5, 2, 0},          {3, 1, 0},
    {2, 1, 0},          {2, 1, 0},          {1, 0, 0},          {1, 0, 0},          {1, 0, 0},
    {0, 0, 0}};

struct Components {
    double x, y, z;
};

constexpr double dot(const Components& a, const Components& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

constexpr Components chromaticity(double x, double y) {
    return {x, y, 1.0 - (x + y)};
}

// The colours of a screen's lamps and of its white (ITU-R BT.709).
constexpr Components RED = chromaticity(0.64, 0.33);
constexpr Components GREEN = chromaticity(0.30, 0.60);
constexpr Components BLUE = chromaticity(0.15, 0.06);
constexpr Components WHITE = chromaticity(0.3127, 0.3291);

/// The product of a colour with the result is the share of the one lamp that is neither `a` nor `b`, and
/// 1 for white.
constexpr Components lampShare(const Components& a, const Components& b) {
    const Components across{a.y * b.z - b.y * a.z, b.x * a.z - a.x * b.z, a.x * b.y - b.x * a.y};
    const double white = dot(across, WHITE);
    return {across.x / white, across.y / white, across.z / white};
}

/// What one wavelength adds to the colour of a black body, up to a factor that all of them share.
struct SpectralLine {
    double temperature; ///< at which the exponent of Planck's law is 1, in kelvin
    double red, green, blue;
};

constexpr auto spectrum() {
    constexpr Components redShare = lampShare(GREEN, BLUE);
    constexpr Components greenShare = lampShare(BLUE, RED);
    constexpr Components blueShare = lampShare(RED, GREEN);
    std::array<SpectralLine, std::size(STANDARD_OBSERVER)> lines{};
    double wavelength = 0.380; // micrometres
    for (std::size_t i = 0; i < lines.size(); ++i, wavelength += 0.005) {
        const double power = 1.0 / (wavelength * wavelength * wavelength * wavelength * wavelength);
        const auto& [x, y, z] = STANDARD_OBSERVER[i];
        const Components seen{power * x, power * y, power * z};
        lines[i] = {14388.0 / wavelength, dot(redShare, seen), dot(greenShare, seen), dot(blueShare, seen)};
    }
    return lines;
}

} // namespace

void HSVtoRGB(float& red, float& green, float& blue, const float& hue, const float& saturation,
              const float& value) {
    if (saturation == 0.0f) {
        red = green = blue = value;
        return;
    }
    const float x = hue == 360.0f ? 0.0f : hue / 60.0f;
    const float fraction = x - std::floor(x);
    const float v = value;
    const float p = (1.0f - saturation) * v;
    const float q = (1.0f - saturation * fraction) * v;
    const float t = (1.0f - (1.0f - fraction) * saturation) * v;
    const auto set = [&](float r, float g, float b) {
        red = r;
        green = g;
        blue = b;
    };
    switch (x >= 0.0f && x < 6.0f ? static_cast<int>(x) : 5) {
    case 0:
        return set(v, t, p);
    case 1:
        return set(q, v, p);
    case 2:
        return set(p, v, t);
    case 3:
        return set(p, q, v);
    case 4:
        return set(t, p, v);
    default:
        return set(v, p, q);
    }
}

void RGBtoHSV(const float& red, const float& green, const float& blue, float& hue, float& saturation,
              float& value) {
    const auto [min, max] = std::minmax({red, green, blue});
    const float delta = max - min;
    value = max;
    if (delta == 0.0f) {
        saturation = 0.0f;
        return;
    }
    saturation = max == 0.0f ? 0.0f : delta / max;
    float sector;
    if (red == max)
        sector = (green - blue) / delta;
    else if (green == max)
        sector = 2.0f + (blue - red) / delta;
    else
        sector = 4.0f + (red - green) / delta;
    hue = sector * 60.0f;
    if (hue < 0.0f) hue += 360.0f;
}

void temperaturToColor(const double& temperature, float& red, float& green, float& blue) {
    // All that does not depend on the temperature is worked out by the compiler.
    static constexpr auto SPECTRUM = spectrum();

    double r = 0.0, g = 0.0, b = 0.0;
    if (temperature > 0.0) {
        for (const SpectralLine& line : SPECTRUM) {
            const double exitance = 1.0 / (std::exp(line.temperature / temperature) - 1.0);
            r += exitance * line.red;
            g += exitance * line.green;
            b += exitance * line.blue;
        }
    }
    const double largest = std::max({r, g, b});
    const double scale = largest > 0.0 ? 1.0 / largest : 1.0;
    red = static_cast<float>(r * scale);
    green = static_cast<float>(g * scale);
    blue = static_cast<float>(b * scale);
}

} // namespace Brenlix

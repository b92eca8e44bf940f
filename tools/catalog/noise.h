#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

/// Chance that is the same in every build.
namespace Brenlix::CATALOG {

template<typename Value>
Value mix(const Value& from, const Value& to, float share) {
    return from + (to - from) * share;
}

/// Rises softly from 0 at `from` to 1 at `to`.
inline float ramp(float from, float to, float value) {
    const float share = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return share * share * (3 - 2 * share);
}

inline float fraction(float value) {
    return value - std::floor(value);
}

inline int wrapped(int value, int period) {
    const int rest = value % period;
    return rest < 0 ? rest + period : rest;
}

/// From -1 to 1.
inline float chance(int a, int b, int seed = 0) {
    uint32_t bits = uint32_t(a) * 0x9e3779b1u ^ uint32_t(b) * 0x85ebca77u ^ uint32_t(seed + 1) * 0xc2b2ae3du;
    bits = (bits ^ bits >> 15) * 0x2c1b3c6du;
    bits = (bits ^ bits >> 12) * 0x297a2d39u;
    return float((bits ^ bits >> 15) >> 8) / float(1 << 23) - 1;
}

/// Soft spots from -1 to 1, `columns` by `rows` of them in the unit square, which repeats without a seam.
inline float noise(float u, float v, int columns, int rows, int seed) {
    const float x = u * columns, y = v * rows;
    const int left = wrapped(int(std::floor(x)), columns), right = left + 1 == columns ? 0 : left + 1;
    const int top = wrapped(int(std::floor(y)), rows), bottom = top + 1 == rows ? 0 : top + 1;
    const float across = ramp(0, 1, fraction(x));
    return mix(mix(chance(left, top, seed), chance(right, top, seed), across),
               mix(chance(left, bottom, seed), chance(right, bottom, seed), across), ramp(0, 1, fraction(y)));
}

/// Noise with ever finer and weaker noise on it.
inline float clouds(float u, float v, int columns, int rows, int seed, int layers = 4) {
    float sum = 0;
    for (int layer = 0; layer < layers; ++layer)
        sum += noise(u + 0.37f * layer, v + 0.61f * layer, columns << layer, rows << layer, seed + layer) /
               float(2 << layer);
    return sum;
}

} // namespace Brenlix::CATALOG

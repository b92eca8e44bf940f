#include "globals/Constants.h"

namespace Brenlix {

namespace {

template<typename Number>
Number wrapped(Number value, Number lower, Number upper) {
    if (value < lower) return upper - lower + value;
    if (value >= upper) return value - (upper - lower);
    return value;
}

} // namespace

int wrapToRange(int value, int lower, int upper) {
    // Unsigned arithmetic: an overflow wraps around instead of being undefined.
    const auto width = static_cast<unsigned int>(upper) - static_cast<unsigned int>(lower);
    if (value < lower) return static_cast<int>(static_cast<unsigned int>(value) + width);
    if (value >= upper) return static_cast<int>(static_cast<unsigned int>(value) - width);
    return value;
}

float wrapToRange(float value, float lower, float upper) {
    return wrapped(value, lower, upper);
}

double wrapToRange(double value, double lower, double upper) {
    return wrapped(value, lower, upper);
}

} // namespace Brenlix

#include "base/materials/Color.h"

#include "globals/units/ColorConversions.h"

namespace Brenlix::BASE {

namespace {

struct Hsv {
    explicit Hsv(const Color& color) { color.getHSV(hue, saturation, value); }
    float hue, saturation, value;
};

} // namespace

void Color::toHsv(float& hue, float& saturation, float& value) const {
    hue = 0.0f; // stays for a grey
    RGBtoHSV(redF(), greenF(), blueF(), hue, saturation, value);
}

void Color::toRgb(const float& hue, const float& saturation, const float& value) {
    float red, green, blue;
    HSVtoRGB(red, green, blue, hue, saturation, value);
    setRGB(red, green, blue);
}

float Color::hue() const {
    return Hsv(*this).hue;
}

float Color::sat() const {
    return Hsv(*this).saturation;
}

float Color::val() const {
    return Hsv(*this).value;
}

void Color::setHue(const float& hue) {
    const Hsv old(*this);
    setHSV(hue, old.saturation, old.value);
}

void Color::setSaturation(const float& saturation) {
    const Hsv old(*this);
    setHSV(old.hue, saturation, old.value);
}

void Color::setValue(const float& value) {
    const Hsv old(*this);
    setHSV(old.hue, old.saturation, value);
}

} // namespace Brenlix::BASE

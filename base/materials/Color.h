#pragma once

#include <algorithm>
#include <cmath>

namespace Brenlix::BASE {

/// A colour of four bytes: red, green, blue and alpha (0 transparent, 255 opaque).
///
/// Every channel can also be read and written as a float from 0 to 1; what lies outside is cut off.
/// Arithmetic acts on alpha like on the other channels and stays within 0 to 255.
class Color {
public:
    enum E_RGBA { RED, GREEN, BLUE, ALPHA };

    Color() = default; ///< opaque white
    Color(const unsigned char& red, const unsigned char& green, const unsigned char& blue,
          const unsigned char& alpha)
        : m_channels{red, green, blue, alpha} {}
    Color(const float& red, const float& green, const float& blue, const float& alpha) {
        setRGBA(red, green, blue, alpha);
    }
    explicit Color(const unsigned char* rgb) : Color(rgb[0], rgb[1], rgb[2], 255) {}
    /// Also cuts the caller's three floats to 0 to 1.
    explicit Color(float* rgb) {
        std::for_each(rgb, rgb + 3, [](float& channel) { channel = std::clamp(channel, 0.0f, 1.0f); });
        setRGB(rgb[0], rgb[1], rgb[2]);
    }

    bool operator==(const Color& other) const {
        return std::equal(m_channels, m_channels + 4, other.m_channels);
    }

    const unsigned char& red() const { return m_channels[RED]; }
    const unsigned char& green() const { return m_channels[GREEN]; }
    const unsigned char& blue() const { return m_channels[BLUE]; }
    const unsigned char& alpha() const { return m_channels[ALPHA]; }
    const unsigned char& operator[](int channel) const { return m_channels[channel]; }
    unsigned char& operator[](int channel) { return m_channels[channel]; }
    void setRed(const unsigned char& red) { m_channels[RED] = red; }
    void setGreen(const unsigned char& green) { m_channels[GREEN] = green; }
    void setBlue(const unsigned char& blue) { m_channels[BLUE] = blue; }
    void setAlpha(const unsigned char& alpha) { m_channels[ALPHA] = alpha; }

    float redF() const { return toFloat(red()); }
    float greenF() const { return toFloat(green()); }
    float blueF() const { return toFloat(blue()); }
    float alphaF() const { return toFloat(alpha()); }
    void setRedF(const float& red) { m_channels[RED] = toByte(red); }
    void setGreenF(const float& green) { m_channels[GREEN] = toByte(green); }
    void setBlueF(const float& blue) { m_channels[BLUE] = toByte(blue); }
    void setAlphaF(const float& alpha) { m_channels[ALPHA] = toByte(alpha); }

    void getRGB(float& red, float& green, float& blue) const {
        red = redF();
        green = greenF();
        blue = blueF();
    }
    void getRGBA(float& red, float& green, float& blue, float& alpha) const {
        getRGB(red, green, blue);
        alpha = alphaF();
    }
    /// Makes the colour opaque, as every change through HSV does.
    void setRGB(const float& red, const float& green, const float& blue) { setRGBA(red, green, blue, 1.0f); }
    void setRGBA(const float& red, const float& green, const float& blue, const float& alpha) {
        setRedF(red);
        setGreenF(green);
        setBlueF(blue);
        setAlphaF(alpha);
    }

    /// Hue in degrees, 0 for a grey; saturation and value from 0 to 1.
    void getHSV(float& hue, float& saturation, float& value) const { toHsv(hue, saturation, value); }
    void setHSV(const float& hue, const float& saturation, const float& value) {
        toRgb(hue, saturation, value);
    }
    float hue() const;
    float sat() const;
    float val() const;
    void setHue(const float& hue);
    void setSaturation(const float& saturation);
    void setValue(const float& value);

    /// The complementary colour, as transparent as this one.
    Color invert() const {
        return Color(static_cast<unsigned char>(~red()), static_cast<unsigned char>(~green()),
                     static_cast<unsigned char>(~blue()), alpha());
    }

    Color operator*(const float& factor) const {
        return each([&](int i) { return toByte(toFloat(m_channels[i]) * factor); });
    }
    Color operator/(const float& divisor) const {
        return each([&](int i) { return toByte(toFloat(m_channels[i]) / divisor); });
    }
    Color operator+(const float& summand) const {
        const int change = toSteps(summand);
        return each([&](int i) { return cut(m_channels[i] + change); });
    }
    Color operator-(const float& subtrahend) const { return *this + -subtrahend; }
    const Color& operator*=(const float& factor) { return *this = *this * factor; }
    const Color& operator/=(const float& divisor) { return *this = *this / divisor; }

    Color operator*(const Color& other) const {
        return each([&](int i) { return toByte(toFloat(m_channels[i]) * toFloat(other[i])); });
    }
    Color operator/(const Color& other) const {
        return each([&](int i) { return toByte(toFloat(m_channels[i]) / toFloat(other[i])); });
    }
    Color operator+(const Color& other) const {
        return each([&](int i) { return cut(m_channels[i] + other[i]); });
    }
    Color operator-(const Color& other) const {
        return each([&](int i) { return cut(m_channels[i] - other[i]); });
    }
    const Color& operator+=(const Color& other) { return *this = *this + other; }

protected:
    void toHsv(float& hue, float& saturation, float& value) const;
    void toRgb(const float& hue, const float& saturation, const float& value);

private:
    static float toFloat(unsigned char channel) { return static_cast<float>(channel) / 255.0f; }
    /// Rounds; what is not a number becomes 0.
    static unsigned char toByte(float channel) {
        if (!(channel > 0.0f)) return 0;
        return static_cast<unsigned char>(std::min(channel, 1.0f) * 255.0f + 0.5f);
    }
    /// Truncates, unlike `toByte`.
    static int toSteps(float change) {
        return std::isnan(change) ? 0 : static_cast<int>(std::clamp(change, -1.0f, 1.0f) * 255.0f);
    }
    static unsigned char cut(int channel) { return static_cast<unsigned char>(std::clamp(channel, 0, 255)); }

    template<typename Function>
    static Color each(Function channel) {
        return Color(channel(RED), channel(GREEN), channel(BLUE), channel(ALPHA));
    }

    unsigned char m_channels[4] = {255, 255, 255, 255};
};

} // namespace Brenlix::BASE

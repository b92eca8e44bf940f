#pragma once

#include "base/materials/Color.h"
#include "base/materials/Texture.h"
#include "base/math/Vector3.h"
#include "base/registry/AttributedBaseObject.h"
#include "globals/options/LightTypes.h"

namespace Brenlix::BASE {

/// A light source: the sun, a lamp in a room, or a light of the construction view.
///
/// It has two independent colours. One follows the colour temperature, which a lamp type presets together
/// with its power; the other is what the user chose. The caller decides which pair the scene shows. All
/// angles are in degrees. Setters cut numbers to their range, or ignore them where there is none to cut to.
class Light : public AttributedBaseObject {
    BRENLIX_OBJECT
public:
    Light();
    /// Takes the lamp type whose temperature and power are equal or nearest, if the two lie between those of
    /// neighbouring types.
    Light(const E_LightType& type, const Color& filterColor, const float& powerScale, int temperature,
          Vector3 position);

    const E_LightType& getLightType() const { return m_lightType; }
    /// Stores the type in any case. False tells that direction, size or angles don't suit it yet.
    bool setLightType(const E_LightType& type);

    const bool& isVisible() const { return m_visible; } ///< switched on
    void setVisibility(const bool& visible) { m_visible = visible; }
    const bool& getCastShadow() const { return m_castShadow; }
    void setCastShadow(const bool& castShadow) { m_castShadow = castShadow; }

    const Vector3& getPosition() const { return m_position; }
    void setPosition(const Vector3& position) { m_position = position; }

    /// Of length 1. Latitude and longitude are the same direction as the position of the sun.
    const Vector3& getDirection() const { return m_direction; }
    bool setDirection(const Vector3& direction); ///< false for a vector without direction
    const float& getLatitude() const { return m_latitude; }
    void setLatitude(const float& latitude);
    const float& getLongitude() const { return m_longitude; }
    void setLongitude(const float& longitude);

    // Colour and power of the lamp.
    const int& getTemperature() const { return m_temperature; } ///< kelvin
    void setTemperature(const int& temperature);                ///< 1500 to 12000
    const E_IlluminantType& getIlluminant() const { return m_illuminant; }
    void setIlluminant(const E_IlluminantType& illuminant); ///< also its temperature and power
    const float& getIlluminantPower() const { return m_illuminantPower; }
    void setIlluminantPower(const float& power) { m_illuminantPower = power; }
    const float& getPowerScale() const { return m_powerScale; } ///< the dimmer, 0 to 1
    void setPowerScale(const float& scale);
    /// What the two make together, as the user knows it: 0 to 1, where a lamp type that isn't dimmed has its
    /// own power.
    float getPower() const;
    void setPower(const float& power); ///< undimmed
    /// What is lit looks brighter than the colour of the lamp: so much white comes with it.
    float getGlare() const;

    // The user's colours. Their temperatures are not cut, and don't change the colour of the lamp.
    void setUserColor(const Color& color) { m_userColor = color; }
    void setUserSpecularColor(const Color& color) { m_userSpecularColor = color; }
    void setUserColorFromTemperatur(const float& temperature);
    void setUserSpecularColorFromTemperatur(const float& temperature);
    const int& getSpecularTemperature() const { return m_specularTemperature; }

    // Filters in front of the lamp; setting one makes it opaque.
    const Color& getFilterColor() const { return m_filterColor; }
    void setFilterColor(const Color& color, bool alsoSpecular);
    const Color& getSpecularFilterColor() const { return m_specularFilterColor; }
    void setSpecularColor(const Color& color);
    const bool& getFilterColorEnable() const { return m_filterColorEnabled; }
    void setFilterColorEnable(const bool& enabled) { m_filterColorEnabled = enabled; }

    // What the light sends out: black while it is switched off.
    Color getLightColor(bool full) const; ///< `full`: as if switched on and not dimmed
    Color getSpecularColor() const;
    Color getUserLightColor() const;
    Color getUserSpecularColor() const; ///< through the same filter as the user's light colour

    // At least one of the three is never 0.
    const float& getConstAttenuation() const { return m_constAttenuation; }
    const float& getLinearAttenuation() const { return m_linearAttenuation; }
    const float& getQuadraticAttenuation() const { return m_quadraticAttenuation; }
    void setConstAttenuation(const float& attenuation);
    void setLinearAttenuation(const float& attenuation);
    void setQuadraticAttenuation(const float& attenuation);
    const E_LightFalloffType& getFalloff() const { return m_falloff; }
    void setFalloff(const E_LightFalloffType& falloff) { m_falloff = falloff; }

    // The cone of a spotlight, 0 to 90. False, and no change, when the inner would exceed the outer angle.
    const float& getInnerAngle() const { return m_innerAngle; }
    bool setInnerAngle(const float& angle);
    const float& getOuterAngle() const { return m_outerAngle; }
    bool setOuterAngle(const float& angle);

    // An area light.
    const float& getWidth() const { return m_width; }
    void setWidth(const float& width);
    const float& getHeight() const { return m_height; }
    void setHeight(const float& height);

    // A light that projects an image.
    const float& getWidthAngle() const { return m_widthAngle; } ///< 0 to 90
    void setWidthAngle(const float& angle);
    const float& getHeightAngle() const { return m_heightAngle; } ///< 0 to 90
    void setHeightAngle(const float& angle);
    SmartPtr<Texture> getProjectiveTexture() const { return m_projectiveTexture; } ///< may be null
    void setProjectiveTexture(SmartPtr<Texture> texture) { m_projectiveTexture = texture; }

    // Light that shows in the air.
    const bool& isVolume() const { return m_volume; }
    void setVolume(const bool& volume) { m_volume = volume; }
    const float& getVolumeDensity() const { return m_volumeDensity; } ///< 0 to 1
    void setDensity(const float& density);

private:
    void convertTemperaturToColor();
    void convertLatLongToVector();

    E_LightType m_lightType = POINT;
    bool m_visible = true;
    bool m_castShadow = true;
    bool m_filterColorEnabled = true;
    bool m_volume = false;

    Vector3 m_position;
    Vector3 m_direction{0.0f, -1.0f, 0.0f};
    float m_latitude = -90.0f;
    float m_longitude = 0.0f;

    int m_temperature = 5400;
    int m_specularTemperature = 5400;
    E_IlluminantType m_illuminant = E_IT_BULB_200W;
    float m_illuminantPower = 1.0f; ///< not that of the lamp type until one is set
    float m_powerScale = 1.0f;

    Color m_temperatureColor;
    Color m_filterColor;
    Color m_specularFilterColor;
    Color m_userColor;
    Color m_userSpecularColor;

    float m_constAttenuation = 1.0f;
    float m_linearAttenuation = 0.0042f;
    float m_quadraticAttenuation = 0.000021f;
    E_LightFalloffType m_falloff = E_LF_DEFAULT;

    float m_innerAngle = 35.0f;
    float m_outerAngle = 45.0f;
    float m_width = 0.0f;
    float m_height = 0.0f;
    float m_widthAngle = 45.0f;
    float m_heightAngle = 45.0f;
    float m_volumeDensity = 0.5f;
    SmartPtr<Texture> m_projectiveTexture;
};

} // namespace Brenlix::BASE

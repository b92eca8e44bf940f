#pragma once

#include "base/views/Filter.h"

#include <algorithm>

namespace Brenlix::BASE {

class SoftGlowFilter : public Filter {
public:
    SoftGlowFilter() { SoftGlowFilter::setFilterType(); }

    const double& getRadius() const { return m_radius; }
    const double& getBrightness() const { return m_brightness; }
    const double& getSharpness() const { return m_sharpness; }

    void setRadius(const double& radius) { m_radius = std::clamp(radius, 1.0, 32.0); }
    void setBrightness(const double& brightness) { m_brightness = std::clamp(brightness, 0.0, 1.0); }
    void setSharpness(const double& sharpness) { m_sharpness = std::clamp(sharpness, 0.0, 1.0); }

    void handleFilterEvent(FilterEvent* event) override {
        const std::optional<double> value = newValue(event);
        if (!value) return;
        if (event->getOption() == E_FLO_SOFTGLOW_RADIUS) setRadius(*value);
        if (event->getOption() == E_FLO_SOFTGLOW_BRIGHTNESS) setBrightness(*value);
        if (event->getOption() == E_FLO_SOFTGLOW_SHARPNESS) setSharpness(*value);
    }

protected:
    void setFilterType() override { m_type = E_FLT_SOFTGLOW; }

private:
    double m_radius = 20.0; ///< in pixels
    double m_brightness = 0.0;
    double m_sharpness = 0.3;
};

} // namespace Brenlix::BASE

#pragma once

#include "base/views/Filter.h"

#include <algorithm>

namespace Brenlix::BASE {

/// What `ContrastFilter` and `SaturationFilter` have in common: a range within 0 to 1 and a gamma.
template<E_FilterType TYPE, E_FilterOption MIN, E_FilterOption GAMMA, E_FilterOption MAX>
class RangeFilter : public Filter {
public:
    RangeFilter() { RangeFilter::setFilterType(); }

    const double& getMin() const { return m_min; }
    const double& getMax() const { return m_max; }
    const double& getGamma() const { return m_gamma; }

    /// A bound stops at the other one.
    void setMin(const double& min) { m_min = std::clamp(min, 0.0, m_max); }
    void setMax(const double& max) { m_max = std::clamp(max, m_min, 1.0); }
    void setGamma(const double& gamma) { m_gamma = std::clamp(gamma, -5.0, 5.0); }

    void handleFilterEvent(FilterEvent* event) override {
        const std::optional<double> value = newValue(event);
        if (!value) return;
        if (event->getOption() == MIN) setMin(*value);
        if (event->getOption() == GAMMA) setGamma(*value);
        if (event->getOption() == MAX) setMax(*value);
    }

protected:
    void setFilterType() override { m_type = TYPE; }

private:
    double m_min = 0.0;
    double m_max = 1.0;
    double m_gamma = 0.0;
};

} // namespace Brenlix::BASE

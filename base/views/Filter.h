#pragma once

#include "globals/options/FilterEvent.h"

#include <optional>

namespace Brenlix::BASE {

/// One image filter in the chain of a `Camera`. Its settings are changed by events of its own type.
class Filter {
public:
    virtual ~Filter() = default;
    virtual void handleFilterEvent(FilterEvent* event) = 0;

    E_FilterType getType() const { return m_type; }

protected:
    Filter() = default;
    Filter(const Filter&) = default;
    Filter& operator=(const Filter&) = default;

    virtual void setFilterType() = 0;

    /// The new value of the event's option; empty when the event is not meant for this filter.
    std::optional<double> newValue(const FilterEvent* event) const {
        if (!event || !event->isValid() || event->getType() != m_type) return {};
        bool isNumber = false;
        const double value = event->getValue().toDouble(&isNumber);
        return isNumber ? std::optional(value) : std::nullopt;
    }

    E_FilterType m_type{};
};

} // namespace Brenlix::BASE

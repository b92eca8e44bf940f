#pragma once

#include <QVariant>

namespace Brenlix {

/// The kinds of image filter that a camera can have.
enum E_FilterType : int { E_FLT_CONTRAST = 1, E_FLT_SATURATION = 2, E_FLT_SOFTGLOW = 3 };

/// The settings of the image filters.
enum E_FilterOption : int {
    E_FLO_NONE = 1, ///< valid, but no filter has it
    E_FLO_CONTRAST_MIN = 2,
    E_FLO_CONTRAST_GAMMA = 3,
    E_FLO_CONTRAST_MAX = 4,
    E_FLO_SOFTGLOW_RADIUS = 5,
    E_FLO_SOFTGLOW_BRIGHTNESS = 6,
    E_FLO_SOFTGLOW_SHARPNESS = 7,
    E_FLO_SATURATION_MIN = 8,
    E_FLO_SATURATION_GAMMA = 9,
    E_FLO_SATURATION_MAX = 10
};

/// One change of one setting of a camera's image filter.
class FilterEvent {
public:
    E_FilterType getType() const { return m_type; }
    void setType(E_FilterType type) { m_type = type; }
    E_FilterOption getOption() const { return m_option; }
    void setOption(E_FilterOption option) { m_option = option; }
    QVariant getValue() const { return m_value; }
    void setValue(QVariant value) { m_value = std::move(value); }

    /// The filter's position in the camera's chain; -1 for none.
    int getFilterIndex() const { return m_filterIndex; }
    void setFilterIndex(int index) { m_filterIndex = index; }

    bool isValid() const {
        return m_type >= E_FLT_CONTRAST && m_type <= E_FLT_SOFTGLOW && m_option >= E_FLO_NONE &&
               m_option <= E_FLO_SATURATION_MAX && !m_value.isNull() && m_filterIndex >= 0;
    }

private:
    E_FilterType m_type{};
    E_FilterOption m_option{};
    QVariant m_value;
    int m_filterIndex = -1;
};

} // namespace Brenlix

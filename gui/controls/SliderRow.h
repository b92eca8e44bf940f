#pragma once

#include <QWidget>

class QLabel;
class QSlider;

namespace Brenlix::GUI {

class Gesture;
class NumberField;

/// A row of a panel: an icon, and a slider and a field that show the same number. What is typed counts at
/// once, as the slider does, wherever it is a value of the row. A text that is refused in the end, or taken
/// back, gives way to the value before it.
class SliderRow : public QWidget {
    Q_OBJECT

public:
    /// The slider knows whole numbers only. A field with tenths gives it their value cut or rounded.
    enum class Precision { WHOLE, TENTHS_CUT, TENTHS_ROUNDED };

    struct Setup {
        QString iconName, sliderName; ///< for the skin
        int minimum, maximum;
        QString suffix;
        Precision precision = Precision::WHOLE;
        bool isTurn = false; ///< all directions, so that any typed angle fits
    };

    SliderRow(QWidget* parent, Gesture& gesture, const Setup& setup);

    QLabel* icon() const { return m_icon; }
    QSlider* slider() const { return m_slider; }

    double value() const { return m_value; }
    void setValue(double value); ///< cut to the range; emits nothing

Q_SIGNALS:
    /// By the user, and always within the gesture.
    void changed(double value, bool bySlider);

private:
    void take(double value);
    void endTyping();
    void note(double value);

    Gesture& m_gesture;
    const Precision m_precision;
    QLabel* const m_icon;
    QSlider* const m_slider;
    NumberField* const m_field;
    double m_value = 0;
    double m_valueBefore = 0; ///< the gesture of the field
};

} // namespace Brenlix::GUI

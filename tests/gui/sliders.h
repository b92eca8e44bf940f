#pragma once

#include <QAbstractSpinBox>
#include <QApplication>
#include <QMouseEvent>
#include <QSlider>
#include <QStyleOptionSlider>
#include <QTest>

/// Using a panel's slider, and the field beside it, as a user does.
namespace Brenlix::TESTS {

inline QAbstractSpinBox* fieldBeside(const QSlider* slider) {
    return slider->parentWidget()->findChild<QAbstractSpinBox*>();
}

inline std::string textBeside(const QSlider* slider) {
    return fieldBeside(slider)->text().replace(',', '.').toStdString();
}

/// In place of what the field holds. "\r" is the return key.
inline void typeBeside(const QSlider* slider, const QString& text) {
    fieldBeside(slider)->setFocus();
    fieldBeside(slider)->selectAll();
    QTest::keyClicks(fieldBeside(slider), text);
}

inline QPoint handleOf(const QSlider* slider) {
    QStyleOptionSlider option;
    option.initFrom(slider);
    option.minimum = slider->minimum();
    option.maximum = slider->maximum();
    option.sliderPosition = slider->value();
    return slider->style()
        ->subControlRect(QStyle::CC_Slider, &option, QStyle::SC_SliderHandle, slider)
        .center();
}

/// Takes the handle and moves it by each of the distances, in pixels. It is still held afterwards.
inline void dragHandle(QSlider* slider, std::initializer_list<int> distances) {
    QPoint at = handleOf(slider);
    QTest::mousePress(slider, Qt::LeftButton, {}, at);
    for (const int distance : distances) {
        at.rx() += distance;
        QMouseEvent move(QEvent::MouseMove, at, Qt::NoButton, Qt::LeftButton, {});
        QApplication::sendEvent(slider, &move);
    }
}

inline void releaseHandle(QSlider* slider) {
    QTest::mouseRelease(slider, Qt::LeftButton, {}, handleOf(slider));
}

} // namespace Brenlix::TESTS

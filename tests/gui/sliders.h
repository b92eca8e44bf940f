#pragma once

#include "gui/BaseWidget.h"
#include "gui/controls/SectionHeader.h"
#include "tests/support/Hand.h"

#include <QAbstractSpinBox>
#include <QApplication>
#include <QSlider>
#include <QStyleOptionSlider>
#include <QTest>
#include <gtest/gtest.h>

/// Using a panel's slider, and the field beside it, as a user does.
namespace Brenlix::TESTS {

/// What is folded can't be clicked.
inline void unfoldAll(const QWidget& panel) {
    for (GUI::SectionHeader* const header : panel.findChildren<GUI::SectionHeader*>())
        header->setChecked(true);
    const auto sections = panel.findChildren<GUI::BaseWidget*>();
    EXPECT_TRUE(QTest::qWaitFor([&sections] {
        return std::all_of(sections.begin(), sections.end(), [](const GUI::BaseWidget* section) {
            return section->maximumHeight() >= section->sizeHint().height();
        });
    }));
}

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
    Hand().moveTo(slider, at);
    Hand().press();
    for (const int distance : distances) {
        at.rx() += distance;
        Hand().moveTo(slider, at);
    }
}

} // namespace Brenlix::TESTS

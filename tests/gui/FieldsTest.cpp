#include "gui/controls/ChooseColorWidget.h"
#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/LengthField.h"
#include "tests/support/Hand.h"

#include <QLineEdit>
#include <QTest>
#include <QVBoxLayout>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using namespace GUI;

namespace {

struct Fields : testing::Test {
    Fields() {
        length->setUnit(E_MU_M);
        length->setLengthRange(100, 2000);
        length->setLength(560);
        angle->setDecimals(1);
        angle->setRange(-180, 180);
        angle->setUnitText("°");
        angle->setValue(-45);
        name->installEventFilter(new InputFocusEventFilter(name));
        auto* const column = new QVBoxLayout(&window);
        for (QWidget* const each : std::initializer_list<QWidget*>{length, angle, name, colors})
            column->addWidget(each);
        window.show();
        window.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
    }

    static QPoint placeIn(const QWidget* field, int x) { return {x, field->height() / 2}; }
    static void enter(QWidget* field, const QString& text) { QTest::keyClicks(field, text + '\r'); }
    static std::string textOf(const QWidget* field) {
        return field->property("text").toString().toStdString();
    }

    QWidget window;
    LengthField* const length = new LengthField(&window);
    NumberField* const angle = new NumberField(&window);
    QLineEdit* const name = new QLineEdit("Sofa am Fenster", &window);
    ChooseColorWidget* const colors = new ChooseColorWidget(&window);
    QLineEdit* const code = colors->findChild<QLineEdit*>("edt_property_hidden");
};

} // namespace

TEST_F(Fields, EveryClickBeginsANewValue) {
    constexpr int FRAME = 1, TEXT = 16;
    const struct {
        QWidget* field;
        const char *typed, *entered;
    } cases[] = {{length, "6", "6,000m"}, {angle, "30", "30,0°"}, {code, "0080ff", "0080ff"}};
    for (const auto& [field, typed, entered] : cases)
        for (const int x : {TEXT, TEXT, FRAME, TEXT}) { // it keeps the focus
            Hand().click(field, placeIn(field, x));
            enter(field, typed);
            EXPECT_EQ(textOf(field), entered);
        }
    Hand().doubleClick(angle, placeIn(angle, TEXT));
    enter(angle, "5");
    EXPECT_EQ(textOf(angle), "5,0°");
}

TEST_F(Fields, WhoDragsOrIsTypingReachesAPart) {
    constexpr int LEFT = 3;
    Hand().drag(length, placeIn(length, 100), placeIn(length, LEFT));
    EXPECT_EQ(length->findChild<QLineEdit*>()->selectedText(), "5,600m");
    const int comma = LEFT + length->fontMetrics().horizontalAdvance("5") + 1;
    Hand().drag(length, placeIn(length, comma), placeIn(length, LEFT - 2));
    enter(length, "7");
    EXPECT_EQ(textOf(length), "7,600m");

    Hand().click(angle);
    QTest::keyClicks(angle, "20");
    Hand().click(angle, placeIn(angle, LEFT));
    enter(angle, "1");
    EXPECT_EQ(textOf(angle), "120,0°");

    Hand().click(name, placeIn(name, LEFT));
    EXPECT_EQ(name->selectedText(), name->text());
    Hand().click(name, placeIn(name, LEFT));
    QTest::keyClicks(name, "Das ");
    EXPECT_EQ(textOf(name), "Das Sofa am Fenster") << "a name isn't always typed anew";

    angle->setEnabled(false);
    Hand().click(angle);
    EXPECT_FALSE(angle->findChild<QLineEdit*>()->hasSelectedText());
}

} // namespace Brenlix::TESTS

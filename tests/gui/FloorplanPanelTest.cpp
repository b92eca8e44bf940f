#include "globals/progress/StateHandler.h"
#include "gui/panels/FloorplanPropertiesWidget.h"
#include "gui/panels/RoomPropertiesWidget.h"
#include "gui/panels/WallPropertiesWidget.h"
#include "tests/gui/PropertyPanelTest.h"

#include <QAbstractButton>
#include <QLabel>
#include <QLineEdit>

namespace Brenlix::TESTS {

namespace {

enum Field { HEIGHT, THICKNESS, ANGLE, LENGTH, WALL_X, WALL_Y, POINT_X, POINT_Y };

class FloorplanPanel : public PropertyPanelTest<GUI::FloorplanPropertiesWidget> {
protected:
    FloorplanPanel() {
        using Panel = GUI::FloorplanPropertiesWidget;
        panel.getRoomPropertiesWidget()->setRoomHeightBounds(100, 2000);
        panel.getRoomPropertiesWidget()->setWallStrengthBounds(0.2, 100);
        QObject::connect(&panel, &Panel::widgetStartOption, [this](int option) { hear("start", {option}); });
        QObject::connect(&panel, qOverload<const QVariant&>(&Panel::widgetSetOption),
                         [this](const QVariant& value) { hear("value", {value}); });
        QObject::connect(&panel, &Panel::widgetFinishedOption, [this] { hear("finish"); });
        QObject::connect(&panel, qOverload<int, const QString&, const QVariant&>(&Panel::widgetSetOption),
                         [this](int option, const QString&, const QVariant& value) {
                             hear("plain", {option, value});
                         });
    }

    void set(E_FloorplanOption option, const QVariant& value) { panel.setOption(option, {}, value); }
    void select(E_FloorplanSelectionType selection) { set(E_FO_SELECTION, int(selection)); }
};

} // namespace

TEST_F(FloorplanPanel, FramesAnEditUntilAPauseAnotherOptionOrTheMouseLeaves) {
    type(HEIGHT, "250\r");
    QTest::keyClick(field(HEIGHT), Qt::Key_Up);
    EXPECT_EQ(heard(), "start:8 value:250 value:250.5");
    EXPECT_TRUE(panel.isEditingActive());
    EXPECT_EQ(heardNext(), "finish");
    EXPECT_FALSE(panel.isEditingActive());

    QTest::keyClick(field(HEIGHT), Qt::Key_Up);
    click("btn_switch_toggle");
    QEvent leave(QEvent::Leave);
    QCoreApplication::sendEvent(panel.getRoomPropertiesWidget(), &leave);
    EXPECT_EQ(heard(), "start:8 value:251 finish start:12 value:false finish");
    EXPECT_FALSE(panel.isEditingActive());
}

TEST_F(FloorplanPanel, NeverHasTwoEditsOpen) {
    type(THICKNESS, "24\r");
    select(E_FS_WALL);
    QTest::keyClick(field(LENGTH), Qt::Key_Up);
    click("btn_ref_wallcenter");
    click("btn_ref_left_wallpoint");
    click("btn_property_next");
    EXPECT_EQ(heard(), "start:9 value:24 finish start:2 value:5.5 finish plain:4:1 plain:5:2");

    select(E_FS_WALL_POINT);
    type(POINT_Y, "40\r");
    panel.forceFinishEditing();
    panel.forceFinishEditing();
    click("btn_property_prev", 1);
    EXPECT_EQ(heard(), "start:17 value:0/40 finish plain:6:1");
}

TEST_F(FloorplanPanel, ShowsValuesWithoutAnEcho) {
    set(E_FO_ROOM_HEIGHT, 270.0f);
    set(E_FO_ROOM_HEIGHT, "high");
    set(E_FO_WALL_THICKNESS, 24.0f);
    set(E_FO_WALL_ANGLE, 400.0f);
    set(E_FO_WALL_LENGTH, 3000.0f);
    set(E_FO_WALL_REFERENCE, int(E_CER_RIGHT));
    set(E_FO_WALL_POSITION, QVector2D(-1500, 35));
    set(E_FO_WALL_POSITION, 7);
    set(E_FO_WALL_POINT_POSITION, QVector2D(120, -35));
    set(E_FO_WALL_POINT_POSITION, QVector2D(0, 0));
    const char* const expected[] = {"270.0cm",   "24.0cm", "400.0°", "3000.0cm",
                                    "-1500.0cm", "35.0cm", "0.0cm",  "0.0cm"};
    for (int each = HEIGHT; each <= POINT_Y; ++each)
        EXPECT_EQ(shown(each), expected[each]);
    EXPECT_TRUE(part<QAbstractButton>("btn_ref_right_wallpoint")->isChecked());
    EXPECT_EQ(heard(), "");
}

TEST_F(FloorplanPanel, ShowsNumbersOnlyOfWhatIsSelected) {
    const auto looksDifferentByValue = [this](int each) {
        const auto lookAt = [&](float value) {
            set(E_FO_WALL_LENGTH, value);
            set(E_FO_WALL_POINT_POSITION, QVector2D(value, value));
            return field(each)->grab().toImage();
        };
        return lookAt(250) != lookAt(300);
    };
    for (const auto& [selection, showsWall, showsPoint] :
         {std::tuple(E_FS_WALL, true, false), {E_FS_WALL_POINT, false, true}, {E_FS_NOTHING, false, false}}) {
        select(selection);
        EXPECT_EQ(looksDifferentByValue(LENGTH), showsWall);
        EXPECT_EQ(looksDifferentByValue(POINT_X), showsPoint);
    }
}

TEST_F(FloorplanPanel, KeepsWhatIsBeingTypedButNotForAnotherSelection) {
    set(E_FO_ROOM_HEIGHT, 270.0f);
    type(HEIGHT, "30");
    set(E_FO_ROOM_HEIGHT, 270.0f);
    QTest::keyClicks(field(HEIGHT), "0\r");
    panel.forceFinishEditing();
    EXPECT_EQ(heard(), "start:8 value:300 finish");

    for (const float undoneOrRedone : {270.0f, 300.0f, 270.0f}) {
        set(E_FO_ROOM_HEIGHT, undoneOrRedone);
        EXPECT_EQ(field(HEIGHT)->findChild<QLineEdit*>()->selectedText().toStdString(), shown(HEIGHT));
    }

    type(HEIGHT, "500");
    select(E_FS_WALL_POINT);
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(panel.isEditingActive());
    EXPECT_FALSE(field(HEIGHT)->isEnabled() || field(LENGTH)->isEnabled());
}

TEST_F(FloorplanPanel, FoldsATypedAngleIntoOneTurn) {
    select(E_FS_WALL);
    for (const auto& [typed, angle] :
         {std::pair("-10\r", "350.0°"), {"360\r", "0.0°"}, {"-1085\r", "355.0°"}}) {
        type(ANGLE, typed);
        EXPECT_EQ(shown(ANGLE), angle);
    }
    panel.forceFinishEditing();
    EXPECT_EQ(heard(), "start:1 value:350 value:0 value:355 finish");
}

TEST_F(FloorplanPanel, TakesWhatWasTypedAsAWholeOrNotAtAll) {
    setUnit(E_MU_M);
    set(E_FO_ROOM_HEIGHT, 270);
    heard();
    for (const char* const refused : {"99", "0", "4 km", "1.500,5", "2m3"}) {
        type(HEIGHT, refused);
        EXPECT_EQ(shown(HEIGHT), refused) << "it isn't cut while it is typed";
        QTest::keyClick(field(HEIGHT), Qt::Key_Return);
        EXPECT_EQ(shown(HEIGHT), "2.700m");
    }
    const auto advice = [] { return StateHandler::getInstance()->getCurrentMessage(); };
    EXPECT_TRUE(advice().contains("Beispiel 2.700m")) << "it isn't understood";
    type(HEIGHT, "99\r");
    EXPECT_TRUE(advice().contains("1.000m bis 20.000m"));
    type(HEIGHT, "\t");
    EXPECT_FALSE(advice().isEmpty()) << "it is still to be read";
    EXPECT_EQ(heard(), "");
    for (const auto& [typed, height] : {std::pair("450 cm\r", "4.500m"),
                                        {"3200mm\r", "3.200m"},
                                        {"10 FT\r", "3.048m"},
                                        {"9' 10.5\"\r", "3.010m"},
                                        {"5 m\r", "5.000m"}}) {
        type(HEIGHT, typed);
        EXPECT_EQ(shown(HEIGHT), height);
        EXPECT_EQ(advice(), "");
    }
}

TEST_F(FloorplanPanel, SendsTheOtherCoordinateUnrounded) {
    setUnit(E_MU_M);
    select(E_FS_WALL_POINT);
    set(E_FO_WALL_POINT_POSITION, QVector2D(-100, 35.0432f));
    heard();
    type(POINT_X, "2\r");
    panel.forceFinishEditing();
    EXPECT_EQ(heard(), "start:17 value:200/35.0432 finish");
}

TEST_F(FloorplanPanel, KeepsItsLengthsThroughEveryUnit) {
    const struct {
        E_MeasurementUnit unit;
        const char *shown, *typed, *sent;
    } cases[] = {{E_MU_M, "2.500m", "3,1", "310"},
                 {E_MU_MM, "2500mm", "3105", "310.5"},
                 {E_MU_FT, "8.202ft", "10", "304.8"},
                 {E_MU_IN, "98.43in", "100", "254"}};
    for (const auto& each : cases) {
        set(E_FO_ROOM_HEIGHT, 250);
        set(E_FO_WALL_LENGTH, 250);
        set(E_FO_WALL_POSITION, QVector2D(250, 250));
        set(E_FO_WALL_POINT_POSITION, QVector2D(250, 250));
        setUnit(each.unit);
        EXPECT_EQ(heard(), "plain:21 plain:21 plain:21 plain:21");
        for (const Field length : {HEIGHT, LENGTH, WALL_X, WALL_Y, POINT_X, POINT_Y})
            EXPECT_EQ(shown(length), each.shown);

        type(HEIGHT, QString(each.typed) + '\r');
        panel.forceFinishEditing();
        EXPECT_EQ(heard(), std::string("start:8 value:") + each.sent + " finish");
    }
}

TEST_F(FloorplanPanel, TakesBothDecimalSignsAndShowsThatOfTheLanguage) {
    for (const QLocale::Language language : {QLocale::German, QLocale::English}) {
        QLocale::setDefault(language);
        QEvent change(QEvent::LanguageChange);
        QCoreApplication::sendEvent(&panel, &change);
        type(THICKNESS, "2,5\r");
        type(THICKNESS, "3.5\r");
        EXPECT_EQ(shown(THICKNESS), language == QLocale::German ? "3,5cm" : "3.5cm");
        EXPECT_EQ(part<QLabel>("lbl_property", 1)->text(),
                  language == QLocale::German ? "0,2-100 cm" : "0.2-100 cm");
        type(THICKNESS, "x\r");
        panel.forceFinishEditing();
        EXPECT_EQ(heard(), "start:9 value:2.5 value:3.5 finish");
    }
}

TEST_F(FloorplanPanel, FoldsAndUnfoldsASection) {
    const QWidget* const wall = panel.getWallPropertiesWidget();
    const int open = wall->height(), below = part("btn_basewid_toggle", 2)->y();
    click("btn_basewid_toggle", 1);
    EXPECT_TRUE(QTest::qWaitFor([&] { return part("btn_basewid_toggle", 2)->y() <= below - open; }));
    EXPECT_TRUE(QTest::qWaitFor([&] { return !wall->isVisible(); })) << "or its fields would take the focus";
    click("btn_basewid_toggle", 1);
    EXPECT_TRUE(
        QTest::qWaitFor([&] { return wall->maximumHeight() == QWIDGETSIZE_MAX && wall->height() == open; }));
}

} // namespace Brenlix::TESTS

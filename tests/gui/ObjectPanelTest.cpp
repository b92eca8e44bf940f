#include "gui/frame/KeyRouter.h"
#include "gui/panels/ObjectPropertiesWidget.h"
#include "tests/gui/PropertyPanelTest.h"
#include "tests/support/Hand.h"

#include <QDial>
#include <QLabel>
#include <QShortcut>
#include <gmock/gmock.h>

namespace Brenlix::TESTS {

namespace {

using Panel = GUI::ObjectPropertiesWidget;

enum Field { WIDTH, HEIGHT, DEPTH, TURN_Z, TURN_Y, TURN_X, NORTH, WEST, EAST, SOUTH, PARENT };

class ObjectPanel : public PropertyPanelTest<Panel> {
protected:
    ObjectPanel() {
        QObject::connect(&panel, &Panel::changeStarted, [this] { hear("start"); });
        QObject::connect(&panel, &Panel::changeFinished, [this] { hear("finish"); });
        QObject::connect(&panel, &Panel::widgetSetOption,
                         [this](int option, const QVariant& first, const QVariant& second) {
                             hear(QString::number(option), {first, second});
                         });
    }
};

} // namespace

TEST_F(ObjectPanel, TheEditsInOneControlAreOneChange) {
    type(HEIGHT, "80\r");
    QTest::keyClick(field(HEIGHT), Qt::Key_Up);
    panel.setCurrentSize(50, E_AT_HEIGHT);
    EXPECT_EQ(heard(), "start 2:2:80 2:2:80.5");
    EXPECT_EQ(heardNext(), "finish");

    type(WIDTH, "10\r");
    type(WEST, "-5\r");
    click("wid_object_settings-btn_snap_west");
    EXPECT_EQ(heard(), "start 2:1:10 finish start 6:4:-5 finish start 6:4:0 finish");

    type(PARENT, "5\r");
    click("btn_basewid_toggle", 3);
    type(part("edt_property_hidden"), "Sofa\r");
    GUI::Gesture::finishOpen();
    EXPECT_EQ(heard(), "start 6:5:5 finish 1:Sofa");
}

TEST_F(ObjectPanel, EachButtonIsAWholeChange) {
    for (const auto& [distance, direction] : {std::pair(20, E_DT_WEST), {60, E_DT_EAST}, {5, E_DT_NORTH}})
        panel.setCurrentDistance(distance, direction);
    const std::pair<QString, std::string> cases[] = {{"adjust_cam", "9"},       {"maximize_x", "6:2:40"},
                                                     {"maximize_y", "6:1:2.5"}, {"snap_north", "6:1:0"},
                                                     {"snap_east", "6:2:0"},    {"snap_south", "6:3:0"}};
    for (const auto& [name, option] : cases) {
        click("wid_object_settings-btn_" + name);
        EXPECT_EQ(heard(), "start " + option + " finish");
    }
    for (const int index : {0, 1, 2})
        click("btn_reset_property", index);
    EXPECT_EQ(heard(), "start 3 finish start 5 finish start 6:5:0 finish");

    for (const char* const words :
         {"Originalgröße wiederherstellen", "Alle Drehungen zurücksetzen", "Drehen"})
        clickWords(words);
    EXPECT_EQ(heard(), "start 3 finish start 5 finish 10:3:true") << "the words do what their buttons do";
}

TEST_F(ObjectPanel, DialAndFieldFollowEachOther) {
    auto* const dial = part<QDial>("dial_degree_property");
    type(TURN_Z, "359,5\r");
    EXPECT_EQ(dial->value(), 359);
    Hand().click(dial, {dial->width() - 5, dial->height() / 2});
    EXPECT_NEAR(dial->value(), 90, 2) << "to the right, as the object is seen from above";
    EXPECT_EQ(field(TURN_Z)->value(), dial->value());
    EXPECT_THAT(heard(), testing::MatchesRegex("start 4:3:359.5 finish start( 4:3:[0-9]+)* 4:3:" +
                                               std::to_string(dial->value())));

    panel.setRotationAxisState(E_RA_Z, true);
    click("btn_toggle_z_axis");
    EXPECT_EQ(heard(), "finish 10:3:false");
    EXPECT_FALSE(dial->isEnabled() || field(TURN_Z)->isEnabled());

    for (const auto& [degrees, text] :
         {std::pair(-90.0, "270.0°"), {-1e-7, "0.0°"}, {405.7, "45.7°"}, {359.96, "0.0°"}}) {
        panel.setCurrentRotation(degrees, E_RA_X);
        EXPECT_EQ(shown(TURN_X), text);
    }
    EXPECT_EQ(heard(), "");
}

TEST_F(ObjectPanel, TheWheelScrollsUnlessAControlWasClicked) {
    panel.setFocus();
    for (QWidget* const control : {part("dial_degree_property"), static_cast<QWidget*>(field(WIDTH))}) {
        turnWheelOn(control);
        EXPECT_EQ(heard(), "");
        EXPECT_FALSE(control->hasFocus());
        control->setFocus();
        turnWheelOn(control);
        EXPECT_NE(heard(), "");
    }
}

TEST_F(ObjectPanel, LeavesTheFocusWhereTheUserHasPutIt) {
    QObject::connect(&panel, &Panel::widgetSetOption, [this] {
        if (!field(WIDTH)->hasFocus()) return;
        panel.enableDimensionWidget(false);
        panel.enableDimensionWidget(true);
    });
    type(WIDTH, "10\r");
    EXPECT_TRUE(field(WIDTH)->hasFocus());
    type(WIDTH, "20\t");
    EXPECT_TRUE(field(HEIGHT)->hasFocus());
    EXPECT_EQ(heard(), "start 2:1:10 2:1:20");
}

TEST_F(ObjectPanel, KeysForUndoBelongToTheProgramOnceAValueIsCommitted) {
    const GUI::KeyRouter keys(&panel);
    int undone = 0;
    QShortcut undo(QKeySequence::Undo, &panel, [&undone] { ++undone; });
    type(WIDTH, "12");
    QTest::keyClick(field(WIDTH), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(undone, 0) << "takes back what is being typed";
    type(WIDTH, "12\r");
    QTest::keyClick(field(WIDTH), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(undone, 1);
}

TEST_F(ObjectPanel, SpeaksCentimetresInEveryUnit) {
    setUnit(E_MU_MM);
    EXPECT_EQ(heard(), "8");
    panel.setCurrentDistance(1850, E_DT_EAST);
    EXPECT_EQ(shown(EAST), "18500mm");
    panel.setCurrentSize(12.34, E_AT_WIDTH);
    EXPECT_EQ(panel.getCurrentSize(E_AT_WIDTH), 12u);
    panel.setCurrentDistance(12.34, E_DT_WEST);
    EXPECT_DOUBLE_EQ(panel.getCurrentDistance(E_DT_WEST), 12.3) << "as it is shown";
    type(DEPTH, "800\r");
    GUI::Gesture::finishOpen();
    EXPECT_EQ(heard(), "start 2:3:80 finish");

    setUnit(E_MU_M);
    EXPECT_EQ(shown(DEPTH), "0.800m");
    EXPECT_EQ(field(WEST)->minimum(), -10000);
    panel.setObjectSize(120, 80);
    const auto shows = [labels = panel.findChildren<QLabel*>()](const QString& text) {
        return std::any_of(labels.begin(), labels.end(),
                           [&](const QLabel* label) { return label->text() == text; });
    };
    EXPECT_TRUE(shows("1.200 x 0.800 m"));
    QLocale::setDefault(QLocale::German);
    QObject::connect(&panel, &Panel::widgetSetOption, [this] { panel.setObjectSize(120, 80); });
    QEvent change(QEvent::LanguageChange);
    QCoreApplication::sendEvent(&panel, &change);
    EXPECT_TRUE(shows("1,200 x 0,800 m"));
}

TEST_F(ObjectPanel, ShowsWhatFitsTheObject) {
    panel.setWallParent();
    panel.setObjectScaleable(false);
    panel.enableDimensionWidget(true);
    EXPECT_TRUE(part("wid_object_settings-wid_wall_pos_edit")->isVisible());
    EXPECT_FALSE(part("wid_object_settings-btn_uniform")->isVisible());

    panel.showParentPosition(false);
    EXPECT_FALSE(part("wid_object_settings-btn_snap_east")->isVisible());
    EXPECT_TRUE(part("wid_object_settings-btn_adjust_cam")->isVisible());
    EXPECT_EQ(heard(), "");
}

} // namespace Brenlix::TESTS

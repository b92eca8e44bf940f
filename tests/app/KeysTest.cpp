#include "gui/DockContainerWidget.h"
#include "gui/controls/NumberField.h"
#include "gui/frame/KeyRouter.h"
#include "gui/frame/MainFrame.h"
#include "gui/panels/EnvironmentSettingsWidget.h"
#include "gui/widgetNames.h"
#include "renderhost/OgreWidget.h"
#include "tests/app/Program.h"

#include <QComboBox>
#include <QTest>
#include <QWebView>
#include <gtest/gtest.h>
#include <set>

namespace Brenlix::TESTS {

using GUI::KeyRouter;

namespace {

struct Keys : testing::Test, Program {
    Keys() {
        frame.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&frame));
        buildRoom();
    }

    static QWidget& catalog() { return *window().getWidget(GUI::BOTTOM_DOCK)->findChild<QWebView*>(); }

    QWidget& frame = *window().getMainWidget();
    QWidget& view = *window().getRenderWidget();
    GUI::DockContainerWidget& dock =
        *qobject_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK));
};

} // namespace

TEST_F(Keys, WalkFromEveryControlOfTheWindow) {
    std::set<KeyRouter::Focus> met;
    for (const char* const page : {GUI::OBJECT_PAGE, GUI::SUN_PAGE, GUI::LIGHT_PAGE}) {
        dock.showWidget(page);
        for (QWidget* const control : frame.findChildren<QWidget*>()) {
            if (control->focusPolicy() == Qt::NoFocus || control->focusProxy()) continue;
            const std::optional<KeyRouter::Focus> focus = KeyRouter::focusOf(*control);
            ASSERT_TRUE(focus) << control->metaObject()->className() << " is a new kind: who gets its keys?";

            control->setFocus(Qt::TabFocusReason);
            if (!control->isVisible() || !control->hasFocus()) continue;
            met.insert(*focus);
            QTest::keyClick(control, Qt::Key_W);
            EXPECT_TRUE(view.hasFocus()) << control->metaObject()->className();
        }
    }
    EXPECT_TRUE(met.count(KeyRouter::CONTROL) && met.count(KeyRouter::NUMBER));

    catalog().setFocus();
    QTest::keyClick(&catalog(), Qt::Key_Tab);
    EXPECT_FALSE(view.hasFocus());
}

TEST_F(Keys, ComeIntoTheViewWithTheMouseUnlessAFieldWaitsForTyping) {
    dock.showWidget(GUI::SUN_PAGE);
    const auto* const panel = frame.findChild<GUI::EnvironmentSettingsWidget*>();
    auto* const field = panel->findChild<GUI::NumberField*>();
    const struct {
        QWidget* control;
        const char* typed;
        bool waits;
    } cases[] = {{panel->findChild<QComboBox*>(), "", false},
                 {&catalog(), "\t", false},
                 {field, "", true},
                 {field, "12", true},
                 {field, "12\r", false}};
    for (const auto& [control, typed, waits] : cases) {
        SCOPED_TRACE(testing::Message() << control->metaObject()->className() << ' ' << typed);
        control->setFocus();
        QTest::keyClicks(control, typed);
        QEvent enter(QEvent::Enter);
        QCoreApplication::sendEvent(&view, &enter);
        EXPECT_EQ(view.hasFocus(), !waits);
    }
}

} // namespace Brenlix::TESTS

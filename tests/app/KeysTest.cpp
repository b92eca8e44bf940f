#include "gui/DockContainerWidget.h"
#include "gui/frame/KeyRouter.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "renderhost/OgreWidget.h"
#include "tests/app/Program.h"

#include <QTest>
#include <QWebView>
#include <gtest/gtest.h>
#include <set>

namespace Brenlix::TESTS {

using GUI::KeyRouter;

namespace {

struct Keys : testing::Test, Program {};

} // namespace

TEST_F(Keys, WalkFromEveryControlOfTheWindow) {
    QWidget& frame = *window().getMainWidget();
    frame.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
    buildRoom();
    auto* const dock = qobject_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK));
    std::set<KeyRouter::Focus> met;
    for (const char* const page : {GUI::OBJECT_PAGE, GUI::SUN_PAGE, GUI::LIGHT_PAGE}) {
        dock->showWidget(page);
        for (QWidget* const control : frame.findChildren<QWidget*>()) {
            if (control->focusPolicy() == Qt::NoFocus || control->focusProxy()) continue;
            const std::optional<KeyRouter::Focus> focus = KeyRouter::focusOf(*control);
            ASSERT_TRUE(focus) << control->metaObject()->className() << " is a new kind: who gets its keys?";

            control->setFocus(Qt::TabFocusReason);
            if (!control->isVisible() || !control->hasFocus()) continue;
            met.insert(*focus);
            QTest::keyClick(control, Qt::Key_W);
            EXPECT_TRUE(window().getRenderWidget()->hasFocus()) << control->metaObject()->className();
        }
    }
    EXPECT_TRUE(met.count(KeyRouter::CONTROL) && met.count(KeyRouter::NUMBER));

    auto* const catalog = window().getWidget(GUI::BOTTOM_DOCK)->findChild<QWebView*>();
    ASSERT_TRUE(catalog);
    catalog->setFocus();
    QTest::keyClick(catalog, Qt::Key_Tab);
    EXPECT_FALSE(window().getRenderWidget()->hasFocus());
    catalog->setFocus();
    QTest::keyClick(catalog, Qt::Key_Right);
    EXPECT_TRUE(window().getRenderWidget()->hasFocus()) << "it has nowhere to scroll";
}

} // namespace Brenlix::TESTS

#include "gui/BrowserWidget.h"
#include "gui/DockContainerWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/TitledToolBar.h"
#include "gui/controls/ChooseColorWidget.h"
#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/NumberField.h"
#include "gui/controls/PushButton.h"
#include "renderhost/EventHandler.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/WebWidget.h"
#include "tests/gui/WindowTest.h"
#include "tests/support/Hand.h"
#include "tests/support/MessageBoxes.h"

#include <QAction>
#include <QCheckBox>
#include <QComboBox>
#include <QDial>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QRadioButton>
#include <QSignalSpy>
#include <QTabBar>
#include <QToolButton>
#include <QVBoxLayout>
#include <QWebFrame>

namespace Brenlix::TESTS {

using namespace GUI;

TEST_F(WindowTest, RefusesWhatHasNoPlace) {
    const struct {
        int state, area;
        bool isTaken;
    } cases[] = {{0, 8, false},  {5, 8, false}, {1, 0, false}, {1, 17, false}, {4, 5, false},
                 {1, 7, false},  {2, 6, false}, {1, 2, false}, {3, 1, false},  {1, 10, false},
                 {2, 13, false}, {4, 2, true},  {3, 7, true},  {1, 8, true}};
    for (const auto& [state, area, isTaken] : cases) {
        QWidget widget;
        EXPECT_EQ(manager.addWidget("one", &widget, Manager::E_DisplayState(state),
                                    Manager::E_DisplayArea(area), false, false),
                  isTaken)
            << state << ' ' << area;
    }
    EXPECT_FALSE(manager.hasWidget("one")) << "a record goes with its widget";

    QWidget twin;
    EXPECT_FALSE(
        manager.addWidget("render_view", &twin, Manager::E_DS_ALL, Manager::E_DA_WINDOW, false, false));
    for (const char* id : {"render_view", "management_view", "main_browser_view", "web_tabs_view", "unknown"})
        EXPECT_FALSE(manager.removeWidget(id)) << id;
}

TEST_F(WindowTest, AFirstColumnReplacesBoth) {
    const QPointer first = new QWidget, second = new QWidget, next = new QWidget;
    manager.addWidget("first", first, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_COLUMN_1, false, false);
    manager.addWidget("second", second, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_COLUMN_2, true, false);
    EXPECT_TRUE(first->isVisible() && second->isVisible());

    manager.addWidget("next", next, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_COLUMN_1, false, false);
    EXPECT_TRUE(QTest::qWaitFor([&] { return !second; }));
    EXPECT_FALSE(first->isVisible());
    EXPECT_EQ(manager.getSecondManagementWidget(), nullptr);

    manager.switchState(Manager::E_DS_WEBVIEW);
    manager.switchToLastActiveState();
    EXPECT_TRUE(next->isVisible());
}

TEST_F(WindowTest, EachKeyGoesWhereTheTableOfTheKeysSays) {
    struct Keys : RENDERHOST::EventHandler {
        bool onKeyPress(QKeyEvent* press) override {
            got += press->text();
            return press->key() != Qt::Key_Q;
        }
        QString got;
    } view;
    manager.setRenderEventHandler(&view);
    auto* const list = new QComboBox;
    list->addItems({"Wiese", "Schnee", "1 Baum"});
    auto* const entries = new QListWidget;
    entries->addItems({"Wiese", "Schnee", "1 Baum"});
    auto* const page = new BrowserWidget(true, nullptr, QUrl());
    auto* const text = new QLineEdit("Sofa");
    text->installEventFilter(new InputFocusEventFilter(text));
    auto* const number = new NumberField(nullptr);
    auto* const colors = new ChooseColorWidget;
    auto* const code = colors->findChild<QLineEdit*>("edt_property_hidden");

    const std::pair<QWidget*, const char*> cases[] = {{list, "wd1"},
                                                      {entries, "wd1"},
                                                      {new QCheckBox, "wd1"},
                                                      {new QRadioButton, "wd1"},
                                                      {new QPushButton, "wd1"},
                                                      {new QToolButton, "wd1"},
                                                      {new QTabBar, "wd1"},
                                                      {new QSlider, "wd1"},
                                                      {new QDial, "wd1"},
                                                      {page, "wd1"},
                                                      {number, "wd"},
                                                      {code, "w"},
                                                      {text, ""}};
    auto* const dock =
        GuiElementFactory::generateDockContainerWidget(&frame, true, Qt::RightDockWidgetArea, {});
    auto* const column = new QWidget;
    auto* const layout = new QVBoxLayout(column);
    for (const auto& [control, characters] : cases)
        layout->addWidget(control == code ? colors : control);
    dock->addWidget("controls", column, true, false, {});
    manager.addWidget("dock", dock, Manager::E_DS_RENDERVIEW, Manager::E_DA_RIGHT_DOCK, false, false);
    manager.switchState(Manager::E_DS_RENDERVIEW);
    frame.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));

    page->setFocusProxy(page->findChild<QWebView*>());
    for (const auto& [control, characters] : cases) {
        for (const char key : {'w', 'd', '1'}) {
            control->setFocus(Qt::TabFocusReason);
            ASSERT_TRUE(control->hasFocus()) << control->metaObject()->className();
            QTest::keyClick(QApplication::focusWidget(), key);
        }
        EXPECT_EQ(std::exchange(view.got, {}).toStdString(), characters)
            << control->metaObject()->className();
    }
    EXPECT_EQ(list->currentText(), "Wiese");
    list->setFocus();
    QTest::keyClick(list, Qt::Key_Down);
    EXPECT_EQ(list->currentText(), "Schnee");

    code->setFocus();
    QTest::keyClicks(code, "12\r");
    EXPECT_EQ(code->selectedText(), "#ffffff") << "that was no colour";
    colors->setColor(Qt::red); // by an undo
    QTest::keyClick(code, 'd');
    EXPECT_EQ(std::exchange(view.got, {}), "d");
    QTest::mouseClick(code, Qt::LeftButton);
    QTest::keyClick(code, 'd');
    EXPECT_EQ(code->text(), "d") << "begins a new one";

    for (const Qt::Key end : {Qt::Key_Return, Qt::Key_Escape}) {
        for (QWidget* const field : std::initializer_list<QWidget*>{number, code}) {
            field->setFocus();
            QTest::keyClicks(field, "333");
            QTest::keyClick(field, end);
            QTest::keyClick(field, 'd');
            EXPECT_EQ(std::exchange(view.got, {}), "d") << "what was entered keeps no letters";

            field->setFocus();
            QTest::keyClicks(field, "333");
            QTest::keyClick(field, end);
            QTest::keyClick(field, Qt::Key_Delete);
            EXPECT_TRUE(field->hasFocus());
            EXPECT_EQ(field->property("text").toString(), "") << "it was selected, for the next entry";
        }
        text->setFocus();
        QTest::keyClicks(text, "Bett");
        QTest::keyClick(text, end);
        EXPECT_TRUE(manager.getRenderWidget()->hasFocus());
        EXPECT_EQ(text->text(), "Bett");
    }

    QWidget other;
    other.show();
    other.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&other));
    QTest::keyClick(manager.getRenderWidget(), Qt::Key_Q);
    EXPECT_EQ(std::exchange(view.got, {}), "q") << "once, though the view has no use for it";
    manager.setRenderEventHandler(nullptr);
}

TEST_F(WindowTest, TheMenuScrollsToWhatIsTallerThanTheWindow) {
    constexpr int HEIGHT = 2000;
    auto* const page = new QWidget;
    page->setMinimumHeight(HEIGHT);
    manager.addWidget("page", page, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_COLUMN_1, false, false);
    EXPECT_TRUE(QTest::qWaitFor([&] { return page->parentWidget()->height() == HEIGHT; }));
}

TEST_F(WindowTest, DocksToolBarsAndActionsFollowTheView) {
    auto* const dock =
        GuiElementFactory::generateDockContainerWidget(&frame, true, Qt::RightDockWidgetArea, {});
    auto* const bar = GuiElementFactory::generateTitledToolBar(&frame, Qt::TopToolBarArea, "bar");
    manager.addWidget("dock", dock, Manager::E_DS_RENDERVIEW, Manager::E_DA_RIGHT_DOCK, false, false);
    manager.addWidget("bar", bar, Manager::E_DS_RENDERVIEW, Manager::E_DA_TOP_TOOLBAR, false, false);
    const auto action = [&](const char* name) {
        return GuiElementFactory::generateAction(&frame, name, false, false);
    };
    QAction* const walk = action("walk");
    QAction* const photo = action("photo");
    manager.addModeAction(walk, Manager::E_DS_RENDERVIEW);
    manager.addActionForRenderWidget(action("save"));
    manager.addActionForRenderWidget(photo);
    PushButton* const mode = manager.addMode("Grundriss");
    EXPECT_EQ(manager.addMode("Grundriss"), mode);
    const auto shows = [&](const char* name) {
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); // buttons of removed actions
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
        QCoreApplication::processEvents();
        return part(name) && part(name)->isVisible();
    };

    for (int round = 0; round < 2; ++round) {
        Hand().click(mode);
        ASSERT_EQ(manager.getCurrentCentralWidget(), manager.getRenderWidget());
        EXPECT_FALSE(dock->isVisible());
        manager.setDockPanelVisible(Qt::RightDockWidgetArea, true);
        bar->show();
        for (const char* name : {"walk", "save", "bar", "right_dock_area_button"})
            EXPECT_TRUE(shows(name)) << name << " in round " << round;
        EXPECT_FALSE(shows("left_dock_area_button") || shows("web-back"));
        EXPECT_EQ(part("right_dock_area_button")->geometry().right() + 1,
                  manager.getRenderWidget()->mapTo(&frame, {}).x() + manager.getRenderWidget()->width());

        const QSignalSpy folded(&manager, &Manager::dockVisibilityChanged);
        click("right_dock_area_button");
        EXPECT_FALSE(dock->isVisible() || manager.isDockPanelVisible(Qt::RightDockWidgetArea));
        EXPECT_EQ(folded.size(), 1);

        click("main_menu-portal_tab");
        EXPECT_TRUE(shows("web-back"));
        EXPECT_FALSE(shows("walk") || shows("save") || shows("bar") || shows("right_dock_area_button"));
    }
    manager.switchState(Manager::E_DS_RENDERVIEW);
    manager.removeActionFromRenderWidget(photo);
    EXPECT_TRUE(shows("save"));
    EXPECT_FALSE(shows("photo"));
}

TEST_F(WindowTest, AToolChosenByMouseLeavesTheKeysToThe3dView) {
    auto* const bar = GuiElementFactory::generateTitledToolBar(&frame, Qt::TopToolBarArea, "bar");
    manager.addWidget("bar", bar, Manager::E_DS_RENDERVIEW, Manager::E_DA_TOP_TOOLBAR, false, false);
    QAction* const scale = GuiElementFactory::generateAction(&frame, "scale", false, false);
    bar->addAction(scale);
    manager.switchState(Manager::E_DS_RENDERVIEW);
    bar->show();
    ASSERT_TRUE(QTest::qWaitFor([&] { return manager.getRenderWidget()->hasFocus(); }));

    const QSignalSpy chosen(scale, &QAction::triggered);
    Hand().click(&frame, bar->widgetForAction(scale)->mapTo(&frame, QPoint(5, 5)));
    EXPECT_EQ(chosen.size(), 1);
    EXPECT_TRUE(manager.getRenderWidget()->hasFocus());
}

TEST_F(WindowTest, AToolUnderTheMouseIsExplainedAsItChanges) {
    auto* const bar = GuiElementFactory::generateTitledToolBar(&frame, Qt::TopToolBarArea, "bar");
    QAction* const undo = GuiElementFactory::generateAction(&frame, "undo", false, false);
    bar->addAction(undo);
    const auto shown = [&] { return static_cast<QLabel*>(part("main_menu-lbl_statusbar_desc"))->text(); };
    undo->setWhatsThis("Undo::Sofa");
    EXPECT_EQ(shown(), "");
    QEvent enter(QEvent::Enter);
    QCoreApplication::sendEvent(bar->widgetForAction(undo), &enter);
    EXPECT_EQ(shown(), "Sofa");
    undo->setWhatsThis("Undo::Table");
    EXPECT_EQ(shown(), "Table");
}

TEST_F(WindowTest, The3dViewNeedsAUser) {
    PushButton* const mode = manager.addMode("Grundriss");
    EXPECT_TRUE(part("main_menu-logout_button")->isVisible());
    ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler()->logout();
    EXPECT_FALSE(part("main_menu-logout_button")->isVisible());

    MessageBoxes boxes;
    Hand().click(mode);
    EXPECT_TRUE(part<PushButton>("main_menu-menu_tab")->isChecked());
    EXPECT_FALSE(manager.switchAndShow("render_view"));
    EXPECT_EQ(manager.getCurrentState(), Manager::E_DS_MANAGEMENTVIEW);
    EXPECT_FALSE(manager.getRenderWidget()->isVisible());
}

TEST_F(WindowTest, TimedPermanentAndHoverMessagesMeet) {
    const auto line = [&] {
        return part<QLabel>("main_menu-lbl_statusbar_high")->text() + '|' +
               part<QLabel>("main_menu-lbl_statusbar_desc")->text();
    };
    manager.setPermanentStateMessage(E_ST_INFO, "Zeichnen::Klicken");
    EXPECT_EQ(line(), "|");
    manager.switchState(Manager::E_DS_RENDERVIEW);
    EXPECT_EQ(line(), "Zeichnen|Klicken");

    QAction* const action = GuiElementFactory::generateAction(&frame, "save", false, false);
    action->setWhatsThis("Speichern::Sichert alles::und mehr");
    manager.addActionForRenderWidget(action);
    const auto hover = [&](QEvent::Type type) {
        QEvent event(type);
        QCoreApplication::sendEvent(part("save"), &event);
    };
    hover(QEvent::Enter);
    EXPECT_EQ(line(), "Speichern|Sichert alles");
    hover(QEvent::Leave);
    EXPECT_EQ(line(), "Zeichnen|Klicken");

    manager.showStatusMessage("Fehler", E_ST_ERROR, 100);
    hover(QEvent::Enter);
    manager.clearComplexStateMessage(false);
    EXPECT_EQ(line(), "Fehler|");
    EXPECT_TRUE(part("main_menu-lbl_statusbar-error"));
    EXPECT_TRUE(QTest::qWaitFor([&] { return line() == "Zeichnen|Klicken"; }));

    StateHandler::getInstance()->newStatusMessage("Lade", E_ST_WAIT, 0);
    EXPECT_EQ(line(), "Lade|");
    StateHandler::getInstance()->clear();
    EXPECT_EQ(line(), "Zeichnen|Klicken");

    StateHandler::getInstance()->newStatusMessage("Fehler::Zu hoch", E_ST_ERROR, 60000);
    StateHandler::getInstance()->newStatusMessage("Zeichne", E_ST_WAIT, 0); // and it yields to the error
    StateHandler::getInstance()->withdrawMessage("Fehler::Zu tief");
    EXPECT_EQ(line(), "Fehler|Zu hoch");
    StateHandler::getInstance()->withdrawMessage("Fehler::Zu hoch");
    EXPECT_EQ(line(), "Zeichnen|Klicken");
}

TEST_F(WindowTest, ADescriptionTakesTwoLinesBeforeItIsCut) {
    manager.switchState(Manager::E_DS_RENDERVIEW);
    auto* const description = part<QLabel>("main_menu-lbl_statusbar_desc");
    const auto isDrawnAboveTheMiddle = [&](const QString& text) {
        manager.setStateMessage(E_ST_ERROR, "Fehler", text, 0);
        const int row = description->height() / 4;
        const QImage picture = description->grab({0, row, description->width(), 1}).toImage();
        return picture != picture.scaled(1, 1).scaled(picture.size());
    };
    const QString word = "Wort ";
    const int wordsInLine = description->width() / description->fontMetrics().horizontalAdvance(word);
    EXPECT_FALSE(isDrawnAboveTheMiddle(word.repeated(wordsInLine / 2)));
    EXPECT_TRUE(isDrawnAboveTheMiddle(word.repeated(wordsInLine * 3 / 2)));
    EXPECT_TRUE(isDrawnAboveTheMiddle(word.repeated(wordsInLine * 4)));
}

TEST_F(WindowTest, MaximisesRestoresAndLeavesClosingToTheApplication) {
    const QRect normal = frame.geometry();
    click("main_menu-max_button");
    frame.setMaximized(true);
    EXPECT_GT(frame.width(), normal.width());
    EXPECT_FALSE(part("main-resize")->isVisible());
    click("main_menu-max_button");
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame.geometry() == normal; }));

    const QSignalSpy shutdowns(&manager, &Manager::applicationShutdown);
    click("main_menu-close_button");
    frame.close();
    EXPECT_EQ(shutdowns.size(), 2);
    EXPECT_TRUE(frame.isVisible());
}

TEST_F(WindowTest, ThePortalIsLoadedAnewWhenItShowsButNotWhatIsBeingTyped) {
    const auto run = [](const BrowserWidget* browser, const QString& script) {
        return browser->getWebWidget()->page()->mainFrame()->evaluateJavaScript(script);
    };
    const auto isLoaded = [&](const BrowserWidget* browser) {
        return QTest::qWaitFor(
            [&] { return run(browser, "!window.isOld && document.readyState") == "complete"; });
    };
    const BrowserWidget* const portal = manager.getMainBrowserWidget();
    manager.switchState(Manager::E_DS_WEBVIEW);
    ASSERT_TRUE(QTest::qWaitFor([&] { return !portal->getWebWidget()->url().isEmpty(); }) &&
                isLoaded(portal));
    run(portal, "window.isOld = true");
    manager.switchState(Manager::E_DS_MANAGEMENTVIEW);
    manager.switchState(Manager::E_DS_WEBVIEW);
    EXPECT_TRUE(isLoaded(portal));

    manager.showFeedbackForm();
    const auto* const feedback = qobject_cast<BrowserWidget*>(manager.getWidget("feedback_form"));
    ASSERT_TRUE(
        QTest::qWaitFor([&] { return run(feedback, "!!document.querySelector('textarea')").toBool(); }));
    run(feedback, "document.querySelector('textarea').focus()");
    QTest::keyClicks(feedback->getWebWidget(), "Schade");
    QEvent language(QEvent::LanguageChange);
    QCoreApplication::sendEvent(&frame, &language);
    manager.updateCurrentWebViews();
    ASSERT_TRUE(isLoaded(portal)); // it was asked later
    EXPECT_EQ(run(feedback, "document.querySelector('textarea').value"), "Schade");
}

TEST_F(WindowTest, FollowsTheMouseThatHoldsItsTitle) {
    QWidget* const title = part("main_menu-title");
    const auto drag = [&](QPoint from, QPoint way) {
        Hand().drag(title, from, from + way);
        return frame.pos();
    };
    const QPoint place = frame.pos(), way(40, 30);
    EXPECT_EQ(drag({5, 5}, way), place + way);
    EXPECT_EQ(drag({title->width() - 5, 20}, -way), place);
    EXPECT_EQ(drag({5, 5}, {0, -500}), QPoint(place.x(), 0)) << "or the title would be out of reach";

    frame.setMaximized(true);
    const QPoint corner = frame.pos();
    EXPECT_EQ(drag({5, 5}, way), corner);
}

TEST_F(WindowTest, ADockChoosesItsPagesByIdAndLeavesWithTheLast) {
    auto* const dock =
        GuiElementFactory::generateDockContainerWidget(&frame, true, Qt::RightDockWidgetArea, {});
    manager.addWidget("dock", dock, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_RIGHT_DOCK, false, false);
    QStringList changes;
    QObject::connect(dock, &DockContainerWidget::infoWidgetChanged,
                     [&](const QString& from, const QString& to) { changes << from + '>' + to; });
    for (const char* id : {"b", "a", "c"})
        dock->addWidget(id, new QWidget, true, false, {});
    EXPECT_FALSE(dock->addWidget("a", &frame, false, false, {}));

    Hand().click(dock->getButtonForWidget("b"));
    dock->showLastWidget();
    dock->removeWidget("c");
    dock->showLastWidget();
    dock->setWidgetVisible("a", false);
    EXPECT_FALSE(part("wid_info_container-wid_btns_bar")->isVisible());
    dock->showWidget("a");
    dock->removeWidget("b");
    EXPECT_EQ(changes.join(' '), ">b b>a a>c c>b b>c c>a a>b");
    EXPECT_EQ(dock->getActiveWidget(), nullptr);

    dock->removeWidget("a");
    EXPECT_FALSE(manager.hasWidget(dock));
}

TEST_F(WindowTest, TheRenderLoopLetsTheRestOfTheWindowBePainted) {
    struct Counter : QWidget {
        void paintEvent(QPaintEvent*) override { ++paints; }
        int paints = 0;
    };
    auto* const counter = new Counter;
    auto* const panel = new QWidget(&frame); // a child of the frame is a window, which the system has painted
    panel->setGeometry(300, 5, 50, 10);
    counter->setParent(panel);
    counter->resize(10, 10);
    panel->show();
    ASSERT_TRUE(manager.switchState(Manager::E_DS_RENDERVIEW));

    // Again and again, since whatever else is painted at the start takes this widget along.
    for (int width = 11; width < 40; ++width) {
        QTest::qWait(50);
        const int before = counter->paints;
        counter->resize(width, 10);
        ASSERT_TRUE(QTest::qWaitFor([&] { return counter->paints > before; }, 2000)) << width;
    }
}

} // namespace Brenlix::TESTS

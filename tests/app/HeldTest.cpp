#include "gui/DockContainerWidget.h"
#include "gui/controls/NumberField.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/app/Program.h"
#include "tests/support/Hand.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QApplication>
#include <QDir>
#include <QKeyEvent>
#include <QTest>
#include <QToolButton>
#include <QToolTip>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using WORKBENCH::WorkSpace;

namespace {

/// What happens to the window while a button or a key is down.
struct Held : testing::Test, Program {
    Held() {
        frame.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&frame));
        buildRoom();
    }

    QToolButton* buttonOf(const QAction& action) const {
        for (QToolButton* const button : frame.findChildren<QToolButton*>())
            if (button->isVisible() && button->defaultAction() == &action) return button;
        throw std::runtime_error("No button shows the action.");
    }

    /// Without the trembling, which would press the button anew.
    void click(const QAction& action, const std::function<void()>& meanwhile) const {
        QToolButton* const button = buttonOf(action);
        const Hand hand;
        hand.moveTo(button, button->rect().center());
        hand.press();
        QTest::qWait(Hand::PRESS_MS);
        meanwhile();
        hand.release();
    }

    QWidget& frame = *window().getMainWidget();
};

} // namespace

TEST_F(Held, AButtonStaysPressedWhileAFrameOrAnAutosaveTakesTheLock) {
    WORKBENCH::RedoUndoManager& steps = *workSpace().getRedoUndoManager();
    for (int step = 0; step < 2; ++step)
        steps.pushUndoCommand(std::make_unique<COMMANDS::CreateLightCmd>(POINT, E_IT_BULB_200W), 0);
    const auto drawFrame = [] {
        workSpace().setSceneState(STILL_STATE);
        WRAPPER::SceneRenderingManager::getInstance()->renderFrame(true);
    };
    const auto autosave = [] { project().beginAutosave(QDir::temp().filePath("autosave")); };

    click(*steps.getUndoAction(), drawFrame);
    EXPECT_TRUE(steps.canUndo() && steps.canRedo()) << "one step of two";
    click(*steps.getRedoAction(), drawFrame);
    EXPECT_FALSE(steps.canRedo());
    click(*steps.getUndoAction(), autosave);
    EXPECT_TRUE(steps.canRedo());
    click(action(Actions::ROTATE_OBJECT), autosave);
    EXPECT_EQ(workSpace().getInputUsageHint(), WorkSpace::E_IU_ROTATE_OBJECT);
}

TEST_F(Held, AKeyThatWalksIsOverWhenANumberIsClicked) {
    const auto send = [](QEvent::Type type, ulong time) {
        QKeyEvent key(type, Qt::Key_S, {}, "s");
        key.setTimestamp(time);
        QCoreApplication::sendEvent(QApplication::focusWidget(), &key);
    };
    const auto place = [] {
        return NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation()->getCameraPosition();
    };
    auto* const dock = qobject_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK));
    dock->showWidget(GUI::SUN_PAGE);
    auto* const field = dock->getWidget(GUI::SUN_PAGE)->findChild<GUI::NumberField*>();
    window().focusRenderView();

    const QVector3D start = place();
    send(QEvent::KeyPress, 1000);
    EXPECT_TRUE(QTest::qWaitFor([&] { return place() != start; }));
    Hand().click(field);
    field->selectAll(); // until one types, letters walk
    const QVector3D end = place();
    for (const ulong time : {1600, 1640}) { // a repetition, as X11 tells it
        send(QEvent::KeyRelease, time);
        send(QEvent::KeyPress, time);
    }
    QTest::qWait(100);
    EXPECT_TRUE(field->hasFocus());
    EXPECT_EQ(place(), end);

    send(QEvent::KeyRelease, 1700);
    send(QEvent::KeyPress, 1900);
    EXPECT_TRUE(QTest::qWaitFor([&] { return place() != end; })) << "pressed again, it walks";
}

TEST_F(Held, AToolTipGivesWayToAClickOnWhatItCovers) {
    QToolTip::showText(frame.mapToGlobal(frame.rect().center()), "Das hilft.");
    const QWidgetList windows = QApplication::topLevelWidgets();
    const auto tip = std::find_if(windows.begin(), windows.end(), [](const QWidget* window) {
        return window->isVisible() && window->windowType() == Qt::ToolTip;
    });
    ASSERT_NE(tip, windows.end());
    Hand().moveTo(*tip, (*tip)->rect().center());
    EXPECT_FALSE(QToolTip::isVisible());
}

TEST_F(Held, AFoldedSideUnfoldsAtTheFirstClickAfterAnotherView) {
    for (const auto& [arrow, dock] : {std::pair{"left_dock_area_button", GUI::LEFT_DOCK},
                                      {"bottom_dock_area_button", GUI::BOTTOM_DOCK}}) {
        const auto clickArrow = [&, arrow = arrow] { Hand().click(frame.findChild<QWidget*>(arrow)); };
        clickArrow();
        EXPECT_FALSE(window().getWidget(dock)->isVisible()) << dock;
        for (const auto view : {GUI::WindowManager::E_DS_MANAGEMENTVIEW, GUI::WindowManager::E_DS_WEBVIEW}) {
            window().switchState(view);
            chooseMode(WorkSpace::E_WM_OBJECTS);
            EXPECT_FALSE(window().getWidget(dock)->isVisible()) << dock;
            clickArrow();
            EXPECT_TRUE(window().getWidget(dock)->isVisible()) << dock;
            clickArrow();
        }
    }
}

} // namespace Brenlix::TESTS

#pragma once

#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "renderhost/OgreWidget.h"
#include "tests/support/Hand.h"
#include "tests/support/TestServer.h"

#include <QTest>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// The main window on the screen, in its menu, with the real server behind its pages.
class WindowTest : public testing::Test {
protected:
    using Manager = GUI::WindowManager;

    WindowTest() {
        manager.init();
        frame.setGeometry(20, 20, 1100, 700);
        manager.showMainWindow();
        EXPECT_TRUE(QTest::qWaitForWindowExposed(&frame));
    }
    ~WindowTest() override {
        manager.setAutoUpdate(false, 10);
        frame.closeWindow();
        RENDERHOST::OgreWidget::quitOgre();
    }

    template<typename Widget = QWidget>
    Widget* part(const char* name) const {
        return frame.findChild<Widget*>(name);
    }
    void click(const char* name) const { Hand().click(part(name)); }

    TestServer server;
    Manager& manager = (RENDERHOST::OgreWidget::initOgre(), *Manager::getInstance());
    GUI::MainFrame& frame = *manager.getMainWidget();
};

} // namespace Brenlix::TESTS

// On a desktop that lends Qt its own dialogs and reverses the buttons of the others.

#include "tests/journeys/Journey.h"

#include <QDir>

using namespace Brenlix;
using namespace TESTS::PLACES;

namespace {

struct Xfce : TESTS::Journey {
    Xfce() : Journey(TESTS::Desktop::USUAL_DPI, {"dbus-run-session", "xfwm4", "--compositor=off"}) {
        qputenv("XDG_CURRENT_DESKTOP", "XFCE");
    }
};

TEST_F(Xfce, DialogsStayInFrontReturnSaysYesAndASecondStartFindsTheWindow) {
    start();
    for (const QPoint corner : {QPoint(450, 300), {800, 300}, {800, 500}})
        m_desktop.click(corner);
    m_desktop.click(FURNISHING_MODE);
    waitForDialog("Raum erstellen und Grundrissmodus verlassen?");
    station("the question");
    m_desktop.key("Return");
    waitForMode(FURNISHING_MODE);

    m_desktop.click(MENU);
    m_desktop.click(EXPORT_OBJ);
    waitForDialog("Open Directory");
    m_desktop.click(PORTAL); // in the window that waits for the dialog
    station("the dialog");
    EXPECT_EQ(m_desktop.frontTitle(), "Open Directory");
    m_desktop.enter(QDir::currentPath());
    answer("Erfolg", "Return");
    waitForDialog(TESTS::Desktop::MAIN_TITLE);

    m_desktop.send({"set_desktop", "1"});
    waitUntil("an empty workspace", [this] { return m_desktop.activeTitle().isEmpty(); });
    QProcess second;
    launch(second);
    expectRegularEnd(second);
    waitForDialog(TESTS::Desktop::MAIN_TITLE);
}

} // namespace

#include "tests/support/TestHome.h"

#include <QApplication>
#include <gtest/gtest.h>
#include <optional>

// What the sanitizers shall not report: Qt and the GL driver keep their screen to the end, the mesher keeps
// the names of its classes (all that is seen of it is the C++ library), and the locks of Qt, GLib, the GL
// driver and the C library are invisible to them.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libQt5\nleak:libqoffscreen\nleak:libfontconfig\nleak:libdbus-1\n"
           "leak:_dri.so\nleak:RenderSystem_GL\nleak:libstdc++\n";
}
extern "C" const char* __tsan_default_suppressions() {
    return "race:tzset_internal\nrace:libQt5\nrace:libglib-2.0\nrace:_dri.so\n";
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (testing::GTEST_FLAG(list_tests)) return RUN_ALL_TESTS();

    const Brenlix::TESTS::TestHome home;
    std::optional<Brenlix::TESTS::TestScreen> screen;
    if (!BRENLIX_TEST_NEEDS_SCREEN)
        qputenv("QT_QPA_PLATFORM", "offscreen");
    else
        screen.emplace();

    QApplication application(argc, argv);
    QApplication::setOrganizationName("brenlix");
    QApplication::setApplicationName("brenlix 3D-Reviziz");
    return RUN_ALL_TESTS();
}

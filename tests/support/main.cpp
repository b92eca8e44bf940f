#include "tests/support/TestHome.h"

#include <QApplication>
#include <gtest/gtest.h>
#include <optional>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (testing::GTEST_FLAG(list_tests)) return RUN_ALL_TESTS();

    const Brenlix::TESTS::TestHome home;
    std::optional<Brenlix::TESTS::TestScreen> screen;
    if (BRENLIX_TEST_NEEDS_SCREEN)
        screen.emplace();
    else
        qputenv("QT_QPA_PLATFORM", "offscreen");

    QApplication application(argc, argv);
    QApplication::setOrganizationName("brenlix");
    QApplication::setApplicationName("brenlix 3D-Reviziz");
    return RUN_ALL_TESTS();
}

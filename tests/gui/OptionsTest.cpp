#include "gui/options/GeneralOptionWidget.h"
#include "gui/options/GraphicOptionWidget.h"
#include "tests/support/Hand.h"

#include <QComboBox>
#include <QDoubleSpinBox>
#include <QPushButton>
#include <QSignalSpy>
#include <QSlider>
#include <QTest>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using namespace GUI;

TEST(GeneralOptions, WritesSizesRoundedAndExact) {
    const std::pair<unsigned int, const char*> cases[] = {{0, "0 Bytes"},
                                                          {999, "999 Bytes"},
                                                          {1024, "1024 Bytes (1.024 Bytes)"},
                                                          {1025, "1 KB (1.025 Bytes)"},
                                                          {1048576, "1024 KB (1.048.576 Bytes)"},
                                                          {4294967295, "3 GB (4.294.967.295 Bytes)"}};
    for (const auto& [bytes, text] : cases)
        EXPECT_EQ(GeneralOptionWidget::formatSize(bytes).toStdString(), text);
}

TEST(GeneralOptions, OnlyTheUsersChangesCanBeApplied) {
    GeneralOptionWidget page;
    page.show();
    auto* const apply = page.findChild<QPushButton*>("btn_property_highlighted");
    page.setApplyButtonEnabled(false);
    page.setConstructionUnit(E_MU_M);
    page.setArrangementUnit(E_MU_M);
    page.setMaxWebCacheSize(4000000000);
    page.setScreenshotPath("/pictures");
    EXPECT_FALSE(apply->isEnabled());
    EXPECT_EQ(page.getMaxWebCacheSize(), 10000u);

    QTest::keyClick(page.findChild<QComboBox*>(), Qt::Key_Up);
    EXPECT_EQ(page.getArrangementUnit(), E_MU_CM) << "it follows the floor plan's";
    const QSignalSpy saved(&page, &GeneralOptionWidget::saveChanges),
        cleared(&page, &GeneralOptionWidget::clearLogs);
    Hand().click(apply);
    for (QPushButton* const button : page.findChildren<QPushButton*>("btn_clear"))
        Hand().click(button);
    EXPECT_EQ(saved.size(), 1);
    EXPECT_EQ(cleared.size(), 1);
}

TEST(GraphicOptions, ReportsSamplesAndFinishedDelaysButNoSetter) {
    GraphicOptionWidget page;
    QList<int> reported;
    for (const auto signal : {&GraphicOptionWidget::qualityChanged, &GraphicOptionWidget::antialiasingChanged,
                              &GraphicOptionWidget::automaticRenderingTimeChanged})
        QObject::connect(&page, signal, [&](int value) { reported << value; });
    page.setAntialiasingSliderValues({0, 2, 4, 8, 16}, 16);
    page.setAntialiasingSliderValues({0, 2, 4, 8}, 4);
    page.setGraphicQualitySlider(2);
    page.setAutomaticReRenderSlider(2000);

    auto* const samples = page.findChild<QSlider*>("sld_antialiasing");
    QTest::keyClick(samples, Qt::Key_Right);
    auto* const delay = page.findChild<QDoubleSpinBox*>();
    delay->selectAll();
    QTest::keyClicks(delay, "750\r");
    EXPECT_EQ(reported, (QList{8, 750}));

    EXPECT_TRUE(samples->isEnabled());
    page.setAntialiasingSliderValues({0}, 0);
    EXPECT_FALSE(samples->isEnabled()) << "there is nothing to choose";
}

} // namespace Brenlix::TESTS

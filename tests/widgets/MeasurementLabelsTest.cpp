#include "globals/units/MeasurementManager.h"
#include "widgets/AngleOverlayWidget.h"
#include "widgets/AreaOverlayWidget.h"
#include "widgets/WallLengthOverlayWidget.h"
#include "widgets/WidgetFactory.h"

#include <QLocale>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::WIDGETS;
using BASE::Color;

namespace {

template<typename Label>
SmartPtr<Label> make(E_OverlayWidgetType type) {
    QLocale::setDefault(QLocale::German);
    return dynamic_cast<Label*>(WidgetFactory::getInstance()->createOverlayWidget(type).get());
}

} // namespace

TEST(MeasurementLabels, AnglesHaveTwoDecimals) {
    const auto label = make<AngleOverlayWidget>(E_OWT_ANGLE);
    EXPECT_EQ(label->getText(), "0,00°");
    EXPECT_EQ(label->getWidth(), 108);
    EXPECT_EQ(label->getHeight(), 18);
    label->setAngle(37.5f);
    EXPECT_EQ(label->getText(), "37,50°");
}

TEST(MeasurementLabels, LengthsFollowTheUnitWhenTheyAreSet) {
    const auto label = make<WallLengthOverlayWidget>(E_OWT_WALL_LENGTH);
    EXPECT_EQ(label->getText(), "0");
    label->setWallLength(123.456f);
    EXPECT_EQ(label->getText(), "1,23");
    MeasurementManager::getInstance()->setPrefferedConstructionUnit(E_MU_CM);
    EXPECT_EQ(label->getText(), "1,23");
    label->setWallLength(label->getWallLength());
    EXPECT_EQ(label->getText(), "123,5");
}

TEST(MeasurementLabels, AnAreaShowsOnlyWhenThereIsOne) {
    const auto label = make<AreaOverlayWidget>(E_OWT_AREA);
    label->setArea(253000.0f);
    EXPECT_EQ(label->getText(), "Grundfläche: -");
    label->setShowArea(true);
    EXPECT_EQ(label->getText(), "Grundfläche: 25,3 m²");
    label->setShowArea(false);
    EXPECT_EQ(label->getText(), "Grundfläche: -");
    EXPECT_EQ(label->getArea(), 253000.0f);
}

TEST(MeasurementLabels, OnlySelectionAloneIsHighlighted) {
    const Color white, black(0.0f, 0.0f, 0.0f, 1.0f), blue(0.0f, 0.61961f, 0.8902f, 1.0f);
    const auto label = make<WallLengthOverlayWidget>(E_OWT_WALL_LENGTH);
    label->setState(E_WS_SELECTED);
    EXPECT_EQ(label->getTextColor(), white);
    EXPECT_EQ(label->getBackgroundColor(), blue);
    label->setTextColor(blue);
    label->addState(E_WS_SELECTED);
    label->setState(E_WS_SELECTED);
    EXPECT_EQ(label->getTextColor(), blue) << "nothing changed, so the colours stay";
    label->addState(E_WS_SNAPPED);
    EXPECT_EQ(label->getTextColor(), black);
    EXPECT_EQ(label->getBackgroundColor(), white);

    const auto area = make<AreaOverlayWidget>(E_OWT_AREA);
    area->setState(E_WS_SELECTED);
    EXPECT_EQ(area->getTextColor(), black);
    EXPECT_EQ(area->getBackgroundColor(), white);
}

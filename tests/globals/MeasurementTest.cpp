#include "globals/settings/ConfigManager.h"
#include "globals/units/MeasurementManager.h"

#include <QComboBox>
#include <QLocale>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

MeasurementManager& measures() {
    return *MeasurementManager::getInstance();
}

} // namespace

TEST(Measurement, TextsAreWrittenForReaders) {
    const struct {
        E_MeasurementDimension dimension;
        E_MeasurementUnit unit;
        double value;
        const char* text;
    } cases[] = {
        {E_MD_LINEAR, E_MU_CM, 100, "100 cm"},
        {E_MD_LINEAR, E_MU_CM, 12.5, "12,5 cm"},
        {E_MD_LINEAR, E_MU_MM, 100000, "1000000 mm"},
        {E_MD_LINEAR, E_MU_M, 150, "1,5 m"},
        {E_MD_LINEAR, E_MU_M, 0.04, "0 m"},
        {E_MD_LINEAR, E_MeasurementUnit(9), 7, "7 cm"},
        {E_MD_SQUARED, E_MU_MM, 250000, "25 m²"},
        {E_MD_SQUARED, E_MU_IN, 929.0304, "1 sq ft"},
        {E_MD_CUBIC, E_MU_CM, 2.5e6, "2,5 m³"},
        {E_MD_CUBIC, E_MU_FT, 28316.846592, "1 cft"},
        {E_MeasurementDimension(4), E_MU_M, 2.5, "2,5 "},
        // feet and inches
        {E_MD_LINEAR, E_MU_FT, 100, "3' 3,37\""},
        {E_MD_LINEAR, E_MU_IN, 250, "8' 2,43\""},
        {E_MD_LINEAR, E_MU_IN, 30.48, "1'"},
        {E_MD_LINEAR, E_MU_IN, 15.24, "6\""},
        {E_MD_LINEAR, E_MU_IN, 0.5, "0,2\""},
        {E_MD_LINEAR, E_MU_IN, 0, "0\""},
        {E_MD_LINEAR, E_MU_IN, -100, "-3' -3,37\""},
    };
    for (const auto& test : cases)
        EXPECT_EQ(measures().createMeasurementString(test.dimension, test.unit, test.value, true), test.text);

    EXPECT_EQ(measures().createMeasurementString(E_MD_LINEAR, E_MU_M, 123.4, 1, false), "1,2");
    EXPECT_EQ(measures().createMeasurementString(E_MD_LINEAR, E_MU_MM, 100, 3, false), "1000");

    QLocale::setDefault(QLocale::English);
    EXPECT_EQ(measures().createMeasurementString(E_MD_LINEAR, E_MU_M, 150, true), "1.5 m");
}

TEST(Measurement, TypedLengthsAreReadAsTheyAreWritten) {
    const struct {
        const char* typed;
        E_MeasurementUnit unit;
        double length;
    } cases[] = {
        {"16' 5\"", E_MU_IN, 500.38},    {"16 ft 5 in", E_MU_CM, 500.38}, {"92\"", E_MU_M, 233.68},
        {"6'", E_MU_IN, 182.88},         {"5'11", E_MU_IN, 180.34},       {"-3' -3,37\"", E_MU_IN, -100},
        {"-3' 3.37\"", E_MU_IN, -100},   {"8.202ft", E_MU_IN, 249.997},   {"10 FT", E_MU_M, 304.8},
        {"1.800", E_MU_MM, 180},         {"1,800 mm", E_MU_CM, 180},      {"12.500", E_MU_MM, 1250},
        {"1.80", E_MU_MM, 0.18},         {"0.500", E_MU_MM, 0.05},        {"1800.5", E_MU_MM, 180.05},
        {"1.800", E_MU_M, 180},          {"1.800 m", E_MU_MM, 180},       {" ,5 cm ", E_MU_M, 0.5},
        {"12'-6 1/2\"", E_MU_M, 382.27}, {"3/4", E_MU_IN, 1.905},         {"5' 6''", E_MU_CM, 167.64},
        {"9′ 1″", E_MU_M, 276.86},       {"5’ 2½”", E_MU_IN, 158.75},     {"2½", E_MU_IN, 6.35},
        {"1¼ m", E_MU_CM, 125},
    };
    for (const auto& each : cases)
        EXPECT_NEAR(measures().readLength(each.typed, each.unit).value_or(-1), each.length, 0.01)
            << each.typed;
    for (const char* const unknown :
         {"", "x", "'", "4 km", "1.500,5", "2m3", "3' -2\"", "5' 3 cm", "3'4'5", "1/2", "1/0\""})
        EXPECT_EQ(measures().readLength(unknown, E_MU_CM), std::nullopt) << unknown;

    for (const E_MeasurementUnit unit : {E_MU_MM, E_MU_CM, E_MU_M, E_MU_IN, E_MU_FT})
        for (const double length : {-250.0, 0.0, 15.24, 30.48, 1234.5}) {
            const QString text = measures().createMeasurementString(E_MD_LINEAR, unit, length, true);
            EXPECT_NEAR(measures().readLength(text, unit).value_or(-1), length, 0.05) << text.toStdString();
        }
}

TEST(Measurement, WholeFeetHaveNoInches) {
    for (int feet = 1; feet <= 100; ++feet) {
        const float length = static_cast<float>(feet * 30.48); // as the model holds it
        EXPECT_EQ(measures().createMeasurementString(E_MD_LINEAR, E_MU_FT, length, true),
                  QString("%1'").arg(feet));
    }
}

TEST(Measurement, ValuesComeBackFromEveryUnit) {
    for (int dimension = 0; dimension <= 4; ++dimension)
        for (int unit = 0; unit <= 6; ++unit) {
            const auto d = E_MeasurementDimension(dimension);
            const auto u = E_MeasurementUnit(unit);
            EXPECT_DOUBLE_EQ(measures().fromMeasurementUnit(d, u, measures().toMeasurementUnit(d, u, 123.4)),
                             123.4);
        }
    EXPECT_EQ(measures().toMeasurementUnit(E_MD_LINEAR, E_MU_MM, 0.3), 3.0);
}

TEST(Measurement, AbbreviationsLeadBackToUnits) {
    const std::tuple<const char*, E_MeasurementDimension, E_MeasurementUnit> cases[] = {
        {"MM", E_MD_LINEAR, E_MU_MM}, {"m", E_MD_LINEAR, E_MU_M},       {"m²", E_MD_SQUARED, E_MU_M},
        {"cm", E_MD_LINEAR, E_MU_CM}, {"SQ ft", E_MD_SQUARED, E_MU_FT}, {"cft", E_MD_LINEAR, E_MU_CM},
        {"", E_MD_LINEAR, E_MU_CM},
    };
    for (const auto& [text, dimension, unit] : cases)
        EXPECT_EQ(measures().getMeasurementFromAbbrevation(text), std::make_pair(dimension, unit)) << text;
}

TEST(Measurement, PreferredUnitsAreKeptInTheSettings) {
    int constructionChanges = 0;
    int arrangementChanges = 0;
    QObject::connect(&measures(), &MeasurementManager::constructionMeasurementUnitChanged,
                     [&] { ++constructionChanges; });
    QObject::connect(&measures(), &MeasurementManager::arrangementMeasurementUnitChanged,
                     [&] { ++arrangementChanges; });
    ConfigManager* config = ConfigManager::getInstance();

    EXPECT_EQ(measures().getPrefferedConstructionUnit(), E_MU_M);
    EXPECT_EQ(measures().getPrefferedArrangementUnit(), E_MU_CM);
    measures().setPrefferedConstructionUnit(E_MU_M);
    EXPECT_FALSE(config->hasSetting("Locale", "const_unit"));
    EXPECT_EQ(constructionChanges, 0);

    measures().setPrefferedConstructionUnit(E_MU_FT);
    measures().setPrefferedArrangementUnit(E_MU_MM);
    EXPECT_EQ(config->getSetting("Locale", "const_unit"), "ft");
    EXPECT_EQ(measures().getPrefferedConstructionUnit(), E_MU_FT);
    EXPECT_EQ(measures().getPrefferedArrangementUnit(), E_MU_MM);

    measures().resetPrefferedConstructionUnit();
    measures().resetPrefferedArrangementUnit();
    EXPECT_EQ(measures().getPrefferedConstructionUnit(), E_MU_M);
    EXPECT_EQ(measures().getPrefferedArrangementUnit(), E_MU_CM);
    EXPECT_EQ(constructionChanges, 1);
    EXPECT_EQ(arrangementChanges, 1);
}

TEST(Measurement, BoxesOfferTheUnitsBehindWhatTheyHold) {
    QComboBox box;
    box.addItem("other", 7);
    measures().fillMeasurementComboBox(&box);
    ASSERT_EQ(box.count(), 5);
    EXPECT_EQ(box.itemData(1), int(E_MU_MM));
    EXPECT_EQ(box.itemText(4), "in - Zoll (US/GB)");
    EXPECT_EQ(box.itemText(0), "other");
}

#include "globals/options/EnumNames.h"
#include "globals/options/EnvironmentOptions.h"
#include "globals/options/LightTypes.h"

#include <QCoreApplication>
#include <QTranslator>
#include <gtest/gtest.h>

using namespace Brenlix;

TEST(EnumNames, WordsOfFilesAreFoundInAnyLetterCase) {
    EXPECT_EQ(indexOfName(E_ObjectFeatureNames, "ANISOTROP"), 5);
    EXPECT_EQ(indexOfName(E_ShadingModelNames, "BlinnPhong"), 1);
    EXPECT_EQ(indexOfName(E_TextureTypeNames, "2d"), 1);
    EXPECT_EQ(indexOfName(E_LightTypeNames, "fire"), FIRE - 1);
    // Files have always spelt it like this.
    EXPECT_EQ(indexOfName(E_TexturePurposeNames, "TRANSPARANCY"), 9);
    EXPECT_EQ(indexOfName(E_TexturePurposeNames, "TRANSPARENCY"), -1);
    EXPECT_EQ(indexOfName(E_TexturePurposeNames, ""), -1);
}

TEST(EnumNames, DisplayNamesFollowTheLanguage) {
    struct English : QTranslator {
        QString translate(const char* context, const char* text, const char*, int) const override {
            return context == QByteArray("QObject") && text == QByteArray("Glühlampe 40W") ? "40 W bulb" : "";
        }
        bool isEmpty() const override { return false; }
    } english;

    ASSERT_EQ(E_IlluminantTypeNames.size(), size_t(E_IT_END));
    ASSERT_EQ(E_DaytimePresetNames.size(), E_DP_SUNSET + 1u);
    EXPECT_EQ(E_IlluminantTypeNames[E_IT_BULB_40W], "Glühlampe 40W");

    QCoreApplication::installTranslator(&english);
    retranslateEnumNames();
    EXPECT_EQ(E_IlluminantTypeNames[E_IT_BULB_40W], "40 W bulb");

    QCoreApplication::removeTranslator(&english);
    retranslateEnumNames();
    EXPECT_EQ(E_IlluminantTypeNames[E_IT_BULB_40W], "Glühlampe 40W");
}

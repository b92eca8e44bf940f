#include "globals/settings/ConfigManager.h"

#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/settings/platform.h"
#include "tests/globals/restart.h"

#include <QFontDatabase>
#include <gmock/gmock.h>

using namespace Brenlix;
using testing::ElementsAre;

namespace {

ConfigManager* config() {
    return ConfigManager::getInstance();
}

} // namespace

TEST(Versions, AreComparedNumberByNumber) {
    const char* const versions[] = {"", "1", "1.6", "1.6.2", "1.6.2.3930", "1.6.2.3930"};
    for (unsigned int components = 0; components < 6; ++components)
        EXPECT_EQ(ConfigManager::getCurrentVersion(components), versions[components]);

    const struct {
        const char *first, *second;
        unsigned short components;
        E_VersionCompare result;
    } cases[] = {
        {"1.6.2", "1.6.10", 3, E_VC_OLDER},
        {"1.6.2", "1.6.10", 2, E_VC_EQUAL},
        {"x", "", 0, E_VC_EQUAL},
        {"1.6", "1.6.2.3930", 4, E_VC_EQUAL},
        {"1.x", "1.2", 2, E_VC_FIRST_INVALID},
        {"2.x", "1.2", 2, E_VC_NEWER},
        {"", "", 1, E_VC_FIRST_INVALID},
        {"1", "", 1, E_VC_SECOND_INVALID},
        {"1..3", "1.2.3", 3, E_VC_FIRST_INVALID},
    };
    for (const auto& [first, second, components, result] : cases)
        EXPECT_EQ(ConfigManager::compareVersion(first, second, components), result) << first << " " << second;
}

TEST(ServerClock, RenamesTheLogWhenItIsMoreThanTwoMinutesOff) {
    Log log("start", true);
    LogManager::getInstance()->setActiveLog(&log);
    const auto setAhead = [](int seconds) {
        config()->setCurrentServerTime(QDateTime::currentDateTime().addSecs(seconds));
        return QDateTime::currentDateTime().secsTo(config()->getCurrentServerTime());
    };
    const QDateTime noon(QDate(2020, 1, 1), QTime(12, 0));
    EXPECT_EQ(config()->syncToServerTime(noon), noon);

    EXPECT_EQ(setAhead(110), 110);
    EXPECT_EQ(config()->syncToServerTime(noon), noon.addSecs(110));
    EXPECT_EQ(log.getLogName(), "start");
    EXPECT_FALSE(config()->hasSetting("Application", "last_life_time"));

    setAhead(-3600);
    const QString name = QString::fromStdString(log.getLogName());
    ASSERT_TRUE(name.startsWith("brenlix-3D_"));
    const QDateTime named = QDateTime::fromString(name.mid(11), "yyyyMMddHHmmss");
    EXPECT_LT(qAbs(named.secsTo(QDateTime::currentDateTime()) - 3600), 10);
    EXPECT_EQ(log.getEntry(0)->getMessage(), "Synchronized to server time.");
    EXPECT_TRUE(config()->getSetting("Application", "time_sync").toBool());

    config()->setCurrentServerTime(QDateTime());
    EXPECT_EQ(config()->syncToServerTime(noon), noon.addSecs(-3600)) << "an unreadable time changes nothing";
}

TEST(ServerClock, CorrectsTheLastLifeTimeOfARunThatDidNotKnowIt) {
    config()->updateLifeTime();
    TESTS::restart();
    const auto [unknown, local] = config()->getLastLifeTime();
    EXPECT_FALSE(unknown);
    config()->setCurrentServerTime(QDateTime::currentDateTime().addSecs(60));
    EXPECT_EQ(config()->getLastLifeTime(), std::make_pair(true, local.addSecs(60)));
}

TEST(Surroundings, AreNamedAsTheServerExpects) {
    const std::pair<int, const char*> systems[] = {{0x0f, "WinDOS"}, {0x10, "WinNT"},   {0x20, "Win2000"},
                                                   {0x30, "WinXP"},  {0x40, "Win2003"}, {0x80, "WinVista"},
                                                   {0x90, "Win7"},   {0xa0, "Win8"},    {0xf00, "WinCE"},
                                                   {0, "Win"},       {0xb0, "Win"}};
    for (const auto& [code, name] : systems) {
        platform().osVersionCode = [code = code] { return code; };
        EXPECT_EQ(config()->getOSVersion(), name);
    }

    const std::pair<const char*, E_SystemArchitecture> architectures[] = {
        {"x86", E_SA_X86}, {"AMD64", E_SA_X64}, {"IA64", E_SA_X64}, {"ARM", E_SA_OTHER}, {"", E_SA_OTHER}};
    for (const auto& [name, architecture] : architectures) {
        platform().environment = [name = name](const char*) { return QString(name); };
        EXPECT_EQ(config()->getSystemArch(), architecture) << name;
    }
}

TEST(Surroundings, LanguageIsTheUsersOrTheSystems) {
    const QString system = config()->getPrefferedLang();
    const std::pair<const char*, QString> cases[] = {
        {"fr", system}, {"DE", system}, {"de", "de"}, {"en", "en"}};
    for (const auto& [chosen, language] : cases) {
        config()->setPrefferedLang(chosen);
        EXPECT_EQ(config()->getPrefferedLang(), language) << chosen;
    }
}

TEST(Surroundings, CustomerIsThereOrNot) {
    config()->setEnterpriseCustomer("");
    EXPECT_FALSE(config()->hasEnterpriseCustomer());
    config()->setEnterpriseCustomer("acme");
    EXPECT_EQ(config()->getEnterpriseCustomer(), "acme");
    config()->setEnterpriseCustomer("");
    EXPECT_FALSE(config()->hasEnterpriseCustomer());
}

TEST(Fonts, FallBackToWhatThereIs) {
    Log log("fonts", true);
    LogManager::getInstance()->setActiveLog(&log);
    const QMap<QString, QStringList> fonts = config()->getFonts();
    ASSERT_FALSE(fonts.isEmpty());
    const QString family = fonts.firstKey();

    EXPECT_EQ(config()->getFont("Nowhere", "Bold", 17).pointSize(), 17);
    EXPECT_EQ(config()->getFont(family, "Nonesuch", 17), QFontDatabase().font(family, fonts[family][0], 17));
    EXPECT_EQ(config()->getFont(family, fonts[family][0], 17).family(), family);

    ASSERT_EQ(log.getNumEntries(), 2U);
    EXPECT_EQ(log.getEntry(0)->getMessage(), "The Font: Nowhereis not available in the system.");
    EXPECT_EQ(log.getEntry(1)->getMessage(), "The Font with Family: " + family.toStdString() +
                                                 " and Style:Nonesuch is not available in the system.");
}

TEST(Fonts, OfOneFileGoTogether) {
    const QString file = "/usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf";
    const int id = QFontDatabase::addApplicationFont(file);
    ASSERT_GE(id, 0) << file.toStdString();
    EXPECT_TRUE(config()->addFontFamily("A", id));
    EXPECT_TRUE(config()->addFontFamily("B", id));
    EXPECT_FALSE(config()->addFontFamily("A", id + 1));
    EXPECT_FALSE(config()->removeFont(id + 1));
    EXPECT_TRUE(config()->removeFont(id));
    EXPECT_TRUE(config()->addFontFamily("B", id + 1));
}

TEST(CubeMaps, HaveFixedImageSettings) {
    const struct {
        int image;
        const char *format, *suffix;
        unsigned int quality, size;
    } images[] = {{1, "JPG", ".jpg", 80, 1024}, {2, "PNG", ".png", 0, 1024}, {3, "PNG", ".png", 0, 1024},
                  {4, "PNG", ".png", 0, 512},   {0, "", ".", 0, 0},          {5, "", ".", 0, 0}};
    for (const auto& [kind, format, suffix, quality, size] : images) {
        const auto image = static_cast<E_OffscreenImage>(kind);
        config()->setCubeMapRenderSize(image, 2048);
        EXPECT_EQ(config()->getCubeMapFormat(image), format);
        EXPECT_EQ(config()->getCubeMapFormatSuffix(image), suffix);
        EXPECT_EQ(config()->getCubeMapImageQuality(image), quality);
        EXPECT_EQ(config()->getCubeMapRenderSize(image), size);
    }
    EXPECT_EQ(config()->getSetting("cube_map_settings", "size_color").toUInt(), 2048U);
    EXPECT_FALSE(config()->hasSetting("cube_map_settings", "size_"));
}

TEST(Autosave, TellsEveryIntervalThatIsSet) {
    std::vector<unsigned int> told;
    QObject::connect(config(), &ConfigManager::autosaveIntervalChanged, [&](unsigned int interval) {
        EXPECT_EQ(config()->getAutosaveInterval(), interval); // no lock is held meanwhile
        told.push_back(interval);
    });
    EXPECT_EQ(config()->getAutosaveInterval(), 60000U);
    config()->setAutosaveInterval(60000);
    config()->setAutosaveInterval(5);
    EXPECT_THAT(told, ElementsAre(60000U, 5U));
}

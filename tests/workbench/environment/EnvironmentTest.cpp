#include "workbench/environment/Environment.h"

#include "base/scene/Light.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "model/GroundArea.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/EnvironmentThemeHandler.h"
#include "tests/support/Workbench.h"
#include "workbench/project/Project.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QDir>
#include <QSignalSpy>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;

namespace {

constexpr int MEADOW = 0, PAVING = 1, SNOW = 2;

struct Surroundings : testing::Test, TESTS::Workbench {
    using Options = std::vector<std::pair<int, double>>;

    Surroundings() {
        QObject::connect(
            &environment, &Environment::environmentSetOption, &listener,
            [this](int option, const QVariant& value) { options.emplace_back(option, value.toDouble()); });
    }

    /// Over the room, and further along the horizon.
    void goOutside() {
        buildRoom();
        lookFrom({0, 170, 900}, {900, 170, 900});
    }

    static MODEL::GroundArea& ground() {
        return dynamic_cast<MODEL::GroundArea&>(
            *BASE::BaseRegistry::getInstance()->getObjectByName("STATIC_GROUND_AREA"));
    }
    static std::string groundTexture() {
        return ground().getGeometry()->getMaterial(0)->getDiffuseTexture()->getFileName();
    }
    static QDir folderOf(int theme) {
        return ROZOZODOZERI::EnvironmentThemeHandler().getAllCachedEnvironments().at(theme)->getLocalPath();
    }

    QColor skyColor() { return ogre.readPixel(WIDTH / 2, 5); }
    QColor groundColor() { return ogre.readPixel(WIDTH / 2, HEIGHT - 5); }
    bool isSkyBlue() { return skyColor().blue() > skyColor().red() + 15; }

    Environment& environment = *workSpace.getEnvironment();
    Options options;
    QObject listener;
};

TEST_F(Surroundings, TheHeightOfTheSunDecidesItsLight) {
    const WRAPPER::SceneRenderingManager& renderer = *WRAPPER::SceneRenderingManager::getInstance();
    const struct {
        float latitude, power, diffuse, specular;
        double lamps, ambient;
    } cases[] = {{-30, 0, 7000, 6000, 2.6, 0.35},
                 {-10, 0.25f, 7000, 6000, 2.6, 0.35},
                 {0, 0.5f, 6889.8f, 6112, 2.2, 0.5389},
                 {20, 1, 6669.3f, 6336, 1.4, 0.9167},
                 {90, 1, 6504, 6504, 0.8, 1.2}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.latitude);
        environment.setSunPower(0.1f);
        environment.setSunLatitude(each.latitude);
        EXPECT_EQ(environment.getSunLatitude(), each.latitude);
        EXPECT_NEAR(environment.getSunPower(), each.power, 1e-4);
        EXPECT_NEAR(environment.getSunDiffuseTemperatur(), each.diffuse, 1.1);
        EXPECT_NEAR(environment.getSunSpecularTemperatur(), each.specular, 1.1);
        EXPECT_NEAR(renderer.getSunDerivedLightFactor(), each.lamps, 1e-4);
        EXPECT_NEAR(renderer.getSunDerivedAmbientLightFactor(), each.ambient, 1e-4);
    }
}

TEST_F(Surroundings, TheSunTakesAnglesOrAnyVectorWithADirection) {
    for (const auto& [set, read] : {std::pair(10, 10), {-100, -100}, {-180, -180}, {180, -180}}) {
        environment.setSunLongitude(set);
        EXPECT_EQ(environment.getSunLongitude(), read);
    }
    environment.setSunPositon({0, 30, -30});
    for (const BASE::Vector3& useless : {BASE::Vector3(), {FLOAT_NAN, 1, 0}, {FLOAT_INF, 1, 0}})
        environment.setSunPositon(useless);
    EXPECT_NEAR(environment.getSunLatitude(), 45, 1e-3);
    EXPECT_NEAR(environment.getSunLongitude(), 90, 1e-3);
    EXPECT_EQ(environment.getSunDiffuseTemperatur(), 6504);
}

TEST_F(Surroundings, TheLightAroundLeavesTheSunAsItWasSet) {
    environment.setSunPower(0.3f);
    environment.setSunDiffuseTemperatur(5000);
    for (const auto& [set, kept] : {std::pair(0.5, 0.5), {2, 1}}) {
        environment.setAmbientAttenuation(set);
        EXPECT_EQ(environment.getAmbientAttenuation(), kept);
        EXPECT_NEAR(WRAPPER::SceneRenderingManager::getInstance()->getAmbientLight(false).blueF(), kept,
                    0.01);
    }
    EXPECT_EQ(environment.getSunPower(), 0.3f);
    EXPECT_EQ(environment.getSunDiffuseTemperatur(), 5000);
}

TEST_F(Surroundings, AResetTellsThePanelTheDefaults) {
    environment.setEnvironmentTheme(SNOW);
    environment.setSunPositon({1, 0, 0});
    environment.setAmbientAttenuation(0.9);
    environment.enableSunLight(false);
    options.clear();
    environment.reset();
    using testing::Pair;
    EXPECT_THAT(options,
                testing::ElementsAre(Pair(10, MEADOW), Pair(1, 1), Pair(2, 60), Pair(3, 52.5), Pair(4, 6504),
                                     Pair(5, 1), Pair(6, testing::DoubleNear(0.72, 1e-3))));
}

TEST_F(Surroundings, OneThatIsNotInitialisedIgnoresEverything) {
    const SmartPtr<Environment> blank = new Environment;
    blank->setSunPositon({0, 1, 0});
    blank->setSunPower(1);
    blank->setEnvironmentVisible(true);
    blank->reset();
    EXPECT_FALSE(blank->setEnvironmentTheme(MEADOW) || blank->getSunVisibility());
    EXPECT_EQ(blank->getSunPower(), 0);
    EXPECT_EQ(blank->getSunLongitude(), -180);
}

TEST_F(Surroundings, TheSwitchesChooseBetweenThemeAndGrid) {
    goOutside();
    const struct {
        bool force, visible, groundVisible, transparent, satellite;
        bool showsSky;
        const char* ground; ///< null: none
    } cases[] = {
        {false, false, false, false, false, false, "trans_grid.png"},
        {false, false, true, false, true, false, "grid1sqrmeter.png"},
        {false, true, true, false, false, true, "ground_diff"},
        {false, true, true, true, false, true, "trans_grid.png"},
        {false, true, false, false, false, true, nullptr},
        {true, false, false, true, false, true, "ground_diff"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        environment.setForceEnvironmentVisible(each.force);
        environment.setGroundPlaneVisible(each.groundVisible);
        environment.setGroundPlaneTransparent(each.transparent);
        environment.setView(each.satellite, each.visible);
        EXPECT_EQ(isSkyBlue(), each.showsSky);
        EXPECT_EQ(ground().getVisibility(), each.ground != nullptr);
        if (each.ground) {
            EXPECT_THAT(groundTexture(), testing::HasSubstr(each.ground));
        }
        EXPECT_EQ(ConfigManager::getInstance()->getSetting("EnvironmentSettings", "Ground_Visible").toBool(),
                  each.groundVisible);
    }
}

TEST_F(Surroundings, AThemeIsLoadedUnderTheLockAndChangesThePicture) {
    goOutside();
    environment.setForceEnvironmentVisible(true);
    ogre.save("meadow");
    EXPECT_GT(groundColor().green(), groundColor().blue() + 20);
    project().setDirty(false);
    options.clear();
    const QSignalSpy locks(&workSpace, &WorkSpace::lockLocked);
    const QSignalSpy processes(StateHandler::getInstance(), &StateHandler::createNewProcessRequested);

    ASSERT_TRUE(environment.setEnvironmentTheme(SNOW));
    EXPECT_EQ(options, Options({{E_EO_THEME, SNOW}}));
    EXPECT_EQ(locks.size(), 1);
    EXPECT_EQ(processes.value(0).value(0), "Umgebung laden");
    EXPECT_TRUE(project().isDirty(false) && !workSpace.isLocked());
    EXPECT_TRUE(StateHandler::getInstance()->getProcessName().isEmpty());
    ogre.save("snow");
    EXPECT_GE(groundColor().blue(), groundColor().green());
}

TEST_F(Surroundings, TheLandGoesOnInTheSkyAtEveryHour) {
    buildRoom(); // the plan has no ground
    environment.setForceEnvironmentVisible(true);
    lookFrom({0, 300, 5000}, {0, 0, 6000}); // the edge of the ground
    for (const int theme : {MEADOW, PAVING, SNOW}) {
        ASSERT_TRUE(environment.setEnvironmentTheme(theme));
        for (const float height : {60, 20, 5, -10}) {
            environment.setSunLatitude(height);
            const QImage picture = ogre.save(QString("%1-%2").arg(theme).arg(double(height)));
            const auto mean = [&picture](int top) {
                return QColor(picture.copy(0, top, WIDTH, 10)
                                  .scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                                  .pixel(0, 0));
            };
            const QColor beyond = mean(HEIGHT / 2 - 15), ground = mean(HEIGHT / 2 + 5);
            EXPECT_NEAR(beyond.red(), ground.red(), 8) << theme << ' ' << height;
            EXPECT_NEAR(beyond.green(), ground.green(), 8) << theme << ' ' << height;
        }
    }
}

TEST_F(Surroundings, OnlyTheLandTurnsRedWhileTheSunIsLow) {
    goOutside();
    ASSERT_TRUE(environment.setEnvironmentTheme(SNOW));
    environment.setSunLatitude(7);
    for (const bool showsLand : {true, false}) {
        environment.setView(false, showsLand);
        const QColor colour = groundColor();
        EXPECT_EQ(colour.red() > colour.blue(), showsLand) << colour.name().toStdString();
    }
}

TEST_F(Surroundings, AThemeThatIsIncompleteOrOutOfReachChangesNothing) {
    ASSERT_TRUE(ROZOZODOZERI::EnvironmentThemeHandler().downloadTheme(PAVING));
    QDir folder = folderOf(PAVING);
    const QString face = folder.entryList({"cube_up.*"}).at(0),
                  tile = folder.entryList({"ground_diff.*"}).at(0);
    for (const auto& [file, newName] :
         {std::pair<QString, QString>(face, "other"), {face, "cube_up.tga"}, {tile, "other"}}) {
        ASSERT_TRUE(folder.rename(file, newName));
        EXPECT_FALSE(environment.setEnvironmentTheme(PAVING)) << newName.toStdString();
        folder.rename(newName, file);
    }
    server.stop();
    EXPECT_FALSE(environment.setEnvironmentTheme(SNOW) || environment.setEnvironmentTheme(99));
    EXPECT_EQ(environment.getEnvironmentId(), MEADOW);
    EXPECT_FALSE(project().isDirty(false) || workSpace.isLocked());
    EXPECT_TRUE(StateHandler::getInstance()->getProcessName().isEmpty());

    ASSERT_TRUE(folder.rename(face, face.toUpper()));
    EXPECT_TRUE(environment.setEnvironmentTheme(PAVING));
}

TEST_F(Surroundings, WithoutItsFilesTheThemeGivesWayToTheGridUntilTheServerIsBack) {
    goOutside();
    server.stop();
    environment.setEnvironmentVisible(true);
    EXPECT_TRUE(isSkyBlue()); // what is on the disk needs no server

    folderOf(MEADOW).removeRecursively();
    environment.setSatelliteViewActive(true);
    EXPECT_FALSE(isSkyBlue());
    EXPECT_EQ(groundTexture(), "grid1sqrmeter.png");

    ASSERT_TRUE(server.start());
    environment.setSatelliteViewActive(false);
    EXPECT_TRUE(isSkyBlue());
}

TEST_F(Surroundings, StayAndCanBeChosenAfterTheirFolderHasMoved) {
    goOutside();
    environment.setEnvironmentVisible(true);
    ASSERT_TRUE(QDir().mkpath("a/longer/path/than/the/old/one"));
    ConfigManager::getInstance()->setPath(E_PT_DATA, QDir("a/longer/path/than/the/old/one").absolutePath());
    environment.setSatelliteViewActive(true);
    environment.setSatelliteViewActive(false);
    EXPECT_TRUE(isSkyBlue());
    EXPECT_TRUE(environment.setEnvironmentTheme(SNOW));
}

TEST_F(Surroundings, AThemeThatIsChosenShowsAlsoWhenTheServerWasMissingAtFirst) {
    goOutside();
    environment.setEnvironmentVisible(true);
    const auto connect = [this] {
        ROZOZODOZERI::ConnectionManager::getInstance()->setServer(server.getUrl(), server.getPassword());
        environment.updateEnvironmentThemes();
    };
    const SmartPtr<Environment> fresh = new Environment;
    server.stop();
    connect();
    EXPECT_FALSE(fresh->isThemeAtHand());
    ASSERT_TRUE(server.start());
    connect();
    EXPECT_TRUE(fresh->isThemeAtHand());
    ASSERT_TRUE(environment.setEnvironmentTheme(MEADOW));
    EXPECT_TRUE(isSkyBlue());
}

TEST_F(Surroundings, ItStaysNightWhileTheSunIsOff) {
    goOutside();
    environment.enableSunLight(false);
    environment.setEnvironmentVisible(true);
    EXPECT_LT(skyColor().lightness(), 30);
    environment.enableSunLight(true);
    EXPECT_GT(skyColor().lightness(), 100);
}

TEST(Theme, AGroundWithoutANormalMapNeedsNoFileForIt) {
    Theme theme;
    theme.folder = "7v1";
    QDir environments(ConfigManager::getPath(E_PT_ENVIRONMENTS));
    environments.mkpath(theme.folder);
    ConfigManager::writeDataToFile(environments.filePath("7v1/Ground_Diff.PNG"), "image", false);
    EXPECT_EQ(theme.findGround().value().diffuse, "7v1/ground_diff.PNG");
    theme.hasNormal = true;
    EXPECT_FALSE(theme.findGround());
}

} // namespace

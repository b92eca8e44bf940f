// What a user makes is saved and loaded by the real workspace.

#include "base/scene/Light.h"
#include "model/Breakthrough.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "navigation/NavigationHandler.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "tests/workbench/projectfile/Vandal.h"
#include "tests/workbench/projectfile/documents.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/environment/Environment.h"
#include "workbench/project/Project.h"
#include "workbench/projectfile/MaterialReader.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <QLocale>
#include <clocale>

using namespace Brenlix;
using namespace Brenlix::BASE;
using namespace Brenlix::MODEL;
using namespace Brenlix::NAVIGATION;
using namespace Brenlix::TESTS;
using namespace Brenlix::WORKBENCH;

namespace {

constexpr unsigned int DOOR = 1031, WINDOW = 1033, SIDEBOARD = 1004, TELEVISION = 1006;

struct SavedProject : DrawingTools {
    QByteArray save() {
        const ModelWriter::S_ProjectData data = project().createModelData("Haus", 0, false);
        EXPECT_FALSE(data.error) << data.message.toStdString();
        return data.projectXml;
    }

    bool load(const QByteArray& document) {
        workSpace.clear(true, 0);
        return project().loadModel(document, false, 0, false).first;
    }

    /// Leaves the loaded project in the workspace.
    void expectSameAfterLoading() {
        const QByteArray document = save();
        EXPECT_TRUE(fitsSchema(document));
        ASSERT_TRUE(load(document));
        EXPECT_TRUE(sameDocuments(document, save()));
    }

    void coat(const SmartPtr<Plane>& plane, const QByteArray& material) {
        MaterialReader reader(material, true);
        ASSERT_TRUE(reader.readMaterial(nullptr, false));
        COMMANDS::ChangePlaneMaterialCmd(plane->getObjectId(), reader.getMaterial()).redo();
    }

    /// No wall is parallel to another, and the first has two doors.
    void furnish() {
        buildRoom({{-250, -150}, {250, -150}, {200.3f, 170}, {-230, 120.7f}});
        putAtWall(catalogObject(DOOR), {-130, -150}, 0);
        putAtWall(catalogObject(DOOR), {110, -150}, 0);
        putAtWall(catalogObject(WINDOW), {225, 0}, 90);
        const ObjectPtr sideboard = putOnFloor(catalogObject(SIDEBOARD), {-20, 0});
        putOnTop(catalogObject(TELEVISION), sideboard);
        workSpace.rotateObject(sideboard->getObjectId(), 17, 0, 0, false, true);
        coat(innerFaceAt({0, -150}), "<Material from-file='1' filename='2010.vyc'/>");
        coat(innerFaceAt({225, 0}), "<Material><DiffuseColor red='0.3' green='0.6'/></Material>");
        project().addLight(POINT, {10, 200, 30});
        floorplan()->getLights().back()->setLongitude(-35.5f); // while it points down
        project().addLight(SPOT, {-100, 220, 0});
        floorplan()->getLights().back()->setLatitude(-63.7f);
        floorplan()->getLights().back()->setName("Leselampe");
        WRAPPER::UpdateMapping::getInstance()->updateLight(floorplan()->getLights().back());

        Environment& environment = *workSpace.getEnvironment();
        ASSERT_TRUE(environment.setEnvironmentTheme(2));
        environment.setSunLatitude(23.4f);
        environment.setSunLongitude(-71.9f);
        environment.setAmbientAttenuation(0.6);
        environment.setSunPower(0.7f);
        environment.setSunDiffuseTemperatur(5000);
        lookFrom({-150, 160, 100}, {100, 100, -150});
        workSpace.setLastActiveNavigation(E_NM_FLIGHT);
    }
};

TEST_F(SavedProject, AnEmptyOneAndASketchComeBackAsTheyWere) {
    expectSameAfterLoading();

    const Corners corners = {{0, 0}, {300.5f, 0}, {310, 200}};
    workSpace.clear(true, 0);
    draw(corners);
    expectSameAfterLoading();
    EXPECT_EQ(construct().getPositions(), corners);
    ASSERT_TRUE(close());
    expectSameAfterLoading();
}

TEST_F(SavedProject, AFurnishedRoomComesBackAsItWasInAGermanLocale) {
    QLocale::setDefault(QLocale::German);
    std::setlocale(LC_ALL, "de_DE.UTF-8"); // where the system has it
    furnish();
    const QImage before = ogre.save("before");
    expectSameAfterLoading();
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    const QImage after = ogre.save("after");

    int numChanged = 0;
    for (int y = 0; y < HEIGHT; ++y)
        for (int x = 0; x < WIDTH; ++x)
            numChanged += std::abs(qGray(before.pixel(x, y)) - qGray(after.pixel(x, y))) > 16;
    EXPECT_LT(numChanged, WIDTH * HEIGHT / 100);
    const auto lights = floorplan()->getLights();
    EXPECT_EQ(lights.back()->getName(), "Leselampe");
    EXPECT_EQ(lights.front()->getLongitude(), 0);
    EXPECT_EQ(lights.at(lights.size() - 2)->getLongitude(), -35.5f);
    EXPECT_EQ(workSpace.getEnvironment()->getSunPower(), 0.7f);
}

TEST_F(SavedProject, TheSunIsFoundBehindWhatIsUnknown) {
    Environment& environment = *workSpace.getEnvironment();
    environment.setSunPower(0.25f);
    const QByteArray document = changed(save(), "<Sun>", "<!-- Nacht --><Moon><Visibility/></Moon><Sun>");
    environment.setSunPower(1);
    EXPECT_TRUE(load(document));
    EXPECT_EQ(environment.getSunPower(), 0.25f);
    EXPECT_FALSE(load(changed(document, "<PowerScale>0.25</PowerScale>", "")));
}

TEST_F(SavedProject, TellsNothingOfTheViewEvenIfAnOldVersionDid) {
    buildRoom(RECTANGLE);
    coat(floor(), "<Material><ObjectFeatures><A>MIRRORING</A></ObjectFeatures></Material>");
    workSpace.select(putOnFloor(catalogObject(SIDEBOARD), {0, 0}));
    QByteArray document = save();
    EXPECT_FALSE(document.contains("AttributeGroup"));

    QByteArray distances;
    for (const char* const side : {"west", "east", "north", "south", "parent_dist"})
        distances += QByteArray("<Attribute name='") + side + "'><Number>5</Number></Attribute>";
    document.insert(document.indexOf('>', document.indexOf("catalogID=\"1004\"")) + 1,
                    "<AttributeGroups><AttributeGroup name='distance'><Attributes>" + distances +
                        "</Attributes></AttributeGroup></AttributeGroups>");
    ASSERT_TRUE(load(document));
    EXPECT_FALSE(save().contains("AttributeGroup"));
}

TEST_F(SavedProject, EditingGoesOnAfterTheLoad) {
    furnish();
    ASSERT_TRUE(load(save()));
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));

    const SmartPtr<Plane> face = innerFaceAt({0, -150});
    const double area = face->getArea();
    ASSERT_EQ(face->getEndStrips().size(), 3U);
    workSpace.select(wallAt({0, -150})->getBreakthroughObjects().at(0));
    workSpace.deleteAllSelectedObjects();
    EXPECT_EQ(face->getEndStrips().size(), 2U);
    EXPECT_EQ(room()->getGround()->getEndStrips().size(), 5U);
    EXPECT_GT(face->getArea(), area + 80 * 190);
    putAtWall(catalogObject(WINDOW), {-130, -150}, 90);
    expectSameAfterLoading();

    const double floorArea = floor()->getArea();
    ASSERT_EQ(construct().getNumConstructPoints(), 4U);
    moveCorner(1, {350, -150});
    messageBoxes.answer({QMessageBox::Yes, QMessageBox::Yes});
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    EXPECT_GT(floor()->getArea(), floorArea + 10000);
    expectSameAfterLoading();
}

TEST_F(SavedProject, InTheFloorPlanModeTheCamerasAreKeptForLater) {
    const QByteArray document = save();
    const int start = document.indexOf("<CameraAdjustments>"), end = document.indexOf("</CameraAdjustments>");
    ASSERT_TRUE(load(document.left(start) + R"(<CameraAdjustments>
        <CameraAdjustment metapher="Person" active="1" yaw="30" fov="nan"><Position x="1" y="170" z="3"/>
        </CameraAdjustment>
        <CameraAdjustment metapher="satellite" oheight="777"><Position x="44" y="900" z="55"/></CameraAdjustment>
        <CameraAdjustment metapher="boat" active="1"><Position/></CameraAdjustment>)" +
                     document.mid(end)));

    NavigationHandler& navigation = *NavigationHandler::getInstance();
    EXPECT_EQ(navigation.getCurrentNavigationMetapher(), E_NM_SATELLITE);
    EXPECT_EQ(workSpace.getLastActiveNavigation(), E_NM_WALK);
    navigation.setMetapherActive(E_NM_WALK);
    EXPECT_NEAR(navigation.getAdjustment(E_NM_WALK).yaw, 30, 0.01);
    EXPECT_NEAR(navigation.getAdjustment(E_NM_WALK).fieldOfView, 45, 0.01);
    EXPECT_EQ(navigation.getAdjustment(E_NM_SATELLITE).x, 44);
    EXPECT_EQ(navigation.getAdjustment(E_NM_SATELLITE).orthographicHeight, 777);
}

TEST_F(SavedProject, TheStatisticsCountArticlesAndMeasureMaterials) {
    buildRoom();
    putOnFloor(catalogObject(SIDEBOARD), {0, -100});
    putOnTop(catalogObject(TELEVISION), putOnFloor(catalogObject(SIDEBOARD), {0, 100}));
    coat(ceiling(), "<Material from-file='1' filename='2010.vyc'/>");

    const QByteArray statistics = project().createModelData("Haus", 0, false).statisticsXml;
    for (const char* entry :
         {R"(<Object catalog-id="1004" count="2"/>)", R"(<Object catalog-id="1006" count="1"/>)",
          R"(<Material catalog-id="2010" area="120000"/>)"})
        EXPECT_TRUE(statistics.contains(entry)) << statistics.toStdString();
}

TEST_F(SavedProject, ASaveThatFailsSaysSoAndKeepsTheOldFile) {
    buildRoom();
    ASSERT_FALSE(project().writeModel("Haus.vpk", 0, false).error);
    EXPECT_TRUE(project().writeModel("no/such/folder/Haus.vpk", 0, false).error);
    server.stop();
    EXPECT_EQ(project().createModelData("Haus", 0, false).message,
              "Write project failed. Schema could not be loaded from Server.");
    ASSERT_TRUE(server.start());

    wallAt({0, 150})->setBoundingBox3(nullptr);
    EXPECT_FALSE(project().forceWriteModel("Haus.vpk"));
    workSpace.clear(true, 0);
    ASSERT_TRUE(project().loadModel(QString("Haus.vpk"), false, 0, false).first);
    EXPECT_EQ(room()->getWalls().size(), 4U);
}

TEST_F(SavedProject, OneWrongLetterLosesNoPartUnnoticed) {
    buildRoom({{-200, -150}, {200, -150}, {0, 200}});
    putAtWall(catalogObject(DOOR), {0, -150}, 0);
    putOnTop(catalogObject(TELEVISION), putOnFloor(catalogObject(SIDEBOARD), {0, 0}));
    ogre.resize(64, 48);
    const QByteArray good = save();
    const std::pair<const char*, const char*> damages[] = {
        {"topendstrip", "topendstrap"},
        {"innersideext", "innersidext"},
        {"front-name", "front-mame"},
        {"<Material name", "<Materiel name"}, // an empty element
    };
    for (const auto& [from, to] : damages) {
        QByteArray bad = good;
        ASSERT_TRUE(bad.contains(from)) << from;
        ASSERT_TRUE(load(bad.replace(bad.indexOf(from), int(strlen(from)), to))) << to;
        EXPECT_FALSE(project().isWhole()) << to;
    }
    EXPECT_TRUE(load(good) && project().isWhole());
}

struct DamagedProject : SavedProject, testing::WithParamInterface<unsigned int> {};

TEST_P(DamagedProject, IsRefusedOrCanBeDrawnEditedAndSaved) {
    constexpr int ROUNDS = 60;
    buildRoom({{-200, -150}, {200, -150}, {0, 200}});
    putAtWall(door(), {0, -150}, 0);
    putOnTop(box({20, 20, 20}), putOnFloor(box({50, 70, 50}), {0, 0}));
    SmartPtr<Material> oak = floor()->getGeometry()->getMaterial(0)->createCopy();
    oak->setFileName({}); // so that it is written out, with its textures
    COMMANDS::ChangePlaneMaterialCmd(innerFaceAt({0, -150})->getObjectId(), oak).redo();
    project().addLight(SPOT, {0, 200, 0});
    ogre.resize(64, 48);
    const QByteArray good = save();

    Vandal vandal(GetParam());
    int numLoaded = 0;
    for (int round = 0; round < ROUNDS && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        if (!load(vandal.damage(good))) continue;
        ++numLoaded;
        ogre.picture();
        if (workSpace.hasRoom() && workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS)) ogre.picture();
        for (const SmartPtr<Wall>& wall : floorplan()->getWalls())
            for (const SmartPtr<BreakthroughObject>& door : wall->getBreakthroughObjects())
                workSpace.select(door);
        workSpace.deleteAllSelectedObjects();
        EXPECT_FALSE(toDocument(floorplan()).isEmpty());
    }
    EXPECT_GT(numLoaded, ROUNDS / 4);
    EXPECT_LT(numLoaded, ROUNDS);
}

INSTANTIATE_TEST_SUITE_P(Seeds, DamagedProject, testing::Range(0U, 4U));

} // namespace

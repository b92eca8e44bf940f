#include "base/scene/Light.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/files/TextureFiles.h"
#include "globals/logging/LogManager.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "model/Ceiling.h"
#include "model/Level.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/Workbench.h"
#include "tests/support/files.h"
#include "workbench/ProgressProcess.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/wallChain.h"
#include "workbench/project/Project.h"
#include "workbench/scene/ModelRegistry.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <QRegularExpression>
#include <QSignalSpy>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;

namespace {

struct Stored : testing::Test, TESTS::Workbench {
    void furnish() {
        buildRoom();
        putOnFloor(catalogObject(1001), {0, -90});
        putOnTop(catalogObject(1026), putOnFloor(catalogObject(1003), {0, 30}));
        putAtWall(catalogObject(1033), {-200, 0}, 90);
        project().setProjectId("17");
        project().setProjectCreationDate({2020, 5, 6});
    }

    QByteArray upload(const QString& name = "Haus") {
        const ModelWriter::S_ProjectData data = project().createModelData(name, 0, false);
        EXPECT_FALSE(data.error) << data.message.toStdString();
        return data.projectXml;
    }

    template<typename Source>
    Project::LoadResult load(const Source& source, bool isAutosave = false) {
        workSpace.clear(true, 0);
        return project().loadModel(source, isAutosave, 0, false);
    }

    /// What a failed load must not add to.
    std::vector<size_t> census() const {
        return {size_t(BASE::BaseRegistry::getInstance()->getNumOfPooledObjects()),
                ogre.scene.getMovableObjects("Entity").size(), ogre.scene.getMovableObjects("Light").size(),
                construct().getNumConstructPoints()};
    }

    std::vector<size_t> censusWithoutProject() {
        workSpace.clear(true, 0);
        project().clear(0);
        return census();
    }

    void expectNothingLoaded(const std::vector<size_t>& emptyCensus) const {
        EXPECT_EQ(census(), emptyCensus);
        EXPECT_FALSE(project().hasFloorplan() || workSpace.isLocked() || workSpace.hasRoom());
        EXPECT_EQ(project().getProjectId(), "0");
        EXPECT_FALSE(LogManager::getInstance()->getActiveLog());
    }
};

QByteArray withElement(const QByteArray& xml, const QString& tag, const QString& text) {
    const QRegularExpression element("<" + tag + ">[^<]*<");
    return QString::fromUtf8(xml).replace(element, "<" + tag + ">" + text + "<").toUtf8();
}

double meanDifference(const QImage& a, const QImage& b) {
    double sum = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x)
            sum += std::abs(qGray(a.pixel(x, y)) - qGray(b.pixel(x, y)));
    return sum / a.width() / a.height();
}

struct ProjectLoading : Stored {};
struct ProjectSaving : Stored {};

TEST_F(ProjectLoading, BringsBackThePictureTheIdentityAndWhatEditingNeeds) {
    furnish();
    workSpace.getEnvironment()->setEnvironmentTheme(2);
    workSpace.getEnvironment()->setSunLongitude(-170);
    workSpace.getEnvironment()->setSunLatitude(25);
    const float height = construct().getRoomHeight(), thickness = construct().getWallThickness();
    const Corners corners = construct().getPositions();
    lookFrom({170, 160, 120}, {-120, 80, -60});
    const QImage before = ogre.save("saved");
    const QByteArray xml = upload("Haus 2.0");

    workSpace.clear(true, 0);
    const QSignalSpy lightOptions(&workSpace, &WorkSpace::workspaceSetOption);
    ASSERT_TRUE(project().loadModel(xml, false, 0, false).first);
    EXPECT_EQ(project().getProjectFileName(), "Haus 2.0");
    EXPECT_EQ(project().getProjectId(), "17");
    EXPECT_EQ(project().getProjectVersion(), 1u);
    EXPECT_EQ(project().getProjectCreationDate(), QDate(2020, 5, 6));
    EXPECT_FALSE(project().isDirty(false) || project().isDirty(true) || workSpace.isLocked());
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(), "Projekt erfolgreich geladen.");
    EXPECT_EQ(lightOptions.size(), 15);

    EXPECT_FALSE(construct().isSketch() || construct().isDirty());
    EXPECT_EQ(construct().getRoomHeight(), height);
    EXPECT_EQ(construct().getWallThickness(), thickness);
    EXPECT_THAT(construct().getPositions(), testing::UnorderedElementsAreArray(corners));
    const ObjectPtr lamp = workSpace.getModelRegistry()->getObjectCatalogObject("1026");
    ASSERT_TRUE(lamp);
    EXPECT_NEAR((*lamp)["distance"]["west"].getNumValue(), 55, 0.5); // half of the table

    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    lookFrom({170, 160, 120}, {-120, 80, -60});
    EXPECT_LT(meanDifference(before, ogre.save("loaded")), 0.5);
}

TEST_F(ProjectLoading, KeepsItsNameWhoeverElseHasIt) {
    furnish();
    const QString sofa = QString::fromStdString(floor()->getObjects().at(0)->getName());
    for (const QString& name : {ConfigManager::getInstance()->getStdProjectName(), sofa}) {
        ASSERT_TRUE(load(upload(name)).first);
        EXPECT_EQ(project().getProjectFileName(), name);
        EXPECT_EQ(floor()->getObjects().at(0)->getName(), sofa.toStdString());
    }
}

TEST_F(ProjectLoading, AProjectSavedFromInsideHidesItsOuterWallsFromOutside) {
    buildRoom();
    lookFrom({0, 150, 0}, {0, 150, -100});
    ASSERT_TRUE(load(upload()).first);
    const auto outerFace = wallAt({0, 150})->getPlanesByType(MODEL::E_PLANE_OUTERWALL).at(0);
    lookFrom({0, 150, 0}, {0, 150, -100});
    EXPECT_TRUE(outerFace->getVisibility());
    lookFrom({0, 300, 700}, {0, 0, 0});
    EXPECT_FALSE(outerFace->getVisibility());
}

TEST_F(ProjectLoading, WhatIsNoProjectDoesNotTouchTheOpenOne) {
    buildRoom();
    DataFileCreator().createArchivFromData({{"other", "x"}}, "wrong.AVPK",
                                           passPhrase(PassPhrase::PROJECT_ARCHIVE));
    QDir().mkdir("folder.xml");
    for (const auto& [file, message] :
         {std::pair("missing.vpk", "File not found."), std::pair("wrong.AVPK", "Data are empty."),
          std::pair("folder.xml", "File could not be read.")}) {
        EXPECT_EQ(project().loadModel(QString(file), false, 0, false), Project::LoadResult(false, message));
        EXPECT_EQ(project().getNumRooms(), 1u);
        EXPECT_FALSE(workSpace.isLocked());
    }
}

TEST_F(ProjectLoading, AFailureSaysWhyAndLeavesNothingBehind) {
    furnish();
    const QByteArray xml = upload();
    const std::vector<size_t> empty = censusWithoutProject();
    const QByteArray thirdLevel = "<Level name='Attic' height='500'/></Levels>";
    const std::pair<QByteArray, const char*> cases[] = {
        {xml.left(xml.size() / 2), "Error while reading basic Project data."},
        {withElement(xml, "User", "Somebody else"), "Error while reading basic Project data."},
        {withElement(xml, "Client", "1.3.1").replace("Floorplan", "FootPrint"),
         "Error while reading Project data (Version 1.3.1)"},
        {withElement(xml, "Client", "1.4.2")
             .replace("Floorplan", "FootPrint")
             .replace("</Levels>", thirdLevel),
         "Error while converting data to Version 1.4.3"},
    };
    for (const auto& [data, message] : cases) {
        EXPECT_EQ(load(data, true), Project::LoadResult(false, message));
        expectNothingLoaded(empty);
    }
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Zugriff verweigert!"))
        << "for somebody else's autosave";
    for (const char* const version : {"1.4", "1.4.3", "2.0.0.1", "next"})
        EXPECT_TRUE(load(withElement(xml, "Client", version)).first) << version;
}

TEST_F(ProjectLoading, AnAbortAtAnyMomentLeavesNothingBehind) {
    furnish();
    const QByteArray xml = upload();
    const std::vector<size_t> empty = censusWithoutProject();

    QStringList moments; // as the waiting dialog tells them
    for (int numAborts = 0;; ++numAborts) {
        SCOPED_TRACE(moments.join(", ").toStdString());
        workSpace.clear(true, 0);
        ProgressProcess process("Loading", true, true);
        for (const char* const id : {"step_read_floorplan", "step_load_objects", "step_create_scene"})
            process.addStep(id, ProgressStep::E_PGT_TEXT, id);
        // The loader lets events run where it can be aborted.
        QTimer click;
        click.callOnTimeout([&] {
            const ProgressStep* const step = StateHandler::getInstance()->getActiveStep();
            const QString moment = step ? step->getStepId() + step->getStepDescription() : QString();
            if (moments.size() > numAborts || moments.contains(moment)) return;
            moments << moment;
            StateHandler::getInstance()->setAbort();
        });
        click.start(0);
        const Project::LoadResult result = project().loadModel(xml, false, 0, false);
        if (moments.size() == numAborts) {
            EXPECT_TRUE(result.first);
            break;
        }
        ASSERT_EQ(result, Project::LoadResult(false, "Aborted."));
        expectNothingLoaded(empty);
    }
    EXPECT_GE(moments.size(), 8) << "at the start, and before each part of the scene";
}

TEST_F(ProjectLoading, FetchesModelsAgainUnderTheCallersLockAndDrivesItsSteps) {
    furnish();
    const QByteArray xml = upload();
    workSpace.clear(true, 0);
    for (const E_PathType cache : {E_PT_MODEL_CACHE, E_PT_MATERIAL_CACHE})
        ConfigManager::getInstance()->deleteDirectory(ConfigManager::getPath(cache));

    const auto count = [](const BASE::ClassRecord& type) {
        return BASE::BaseRegistry::getInstance()->getObjectsByRTTI(&type).size();
    };
    const size_t numWalls = count(MODEL::Wall::ms_kRTTI);
    QTimer whatever;
    int rounds = 0;
    whatever.callOnTimeout([&] {
        ++rounds;
        if (count(MODEL::Ceiling::ms_kRTTI) == 0) {
            EXPECT_EQ(count(MODEL::Wall::ms_kRTTI), numWalls) << "no event finds a plan that is half read";
        }
    });
    whatever.start(0);

    const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
    ProgressProcess process("Loading", true, true);
    for (const char* const id : {"step_read_floorplan", "step_load_objects", "step_download_environment",
                                 "step_load_texture", "step_create_scene"})
        process.addStep(id, ProgressStep::E_PGT_STEPS, id);
    ASSERT_TRUE(project().loadModel(xml, false, lock.token(), false).first);
    EXPECT_TRUE(workSpace.isLocked() && workSpace.compareToken(lock.token()));
    for (const ProgressStep* const step : StateHandler::getInstance()->getAllSteps())
        EXPECT_EQ(step->getStepState(), ProgressStep::E_PGS_FINISHED) << step->getStepId().toStdString();
    EXPECT_EQ(StateHandler::getInstance()->getStepData("step_load_objects")->getCurrentProgressBarStep(), 4u);
    EXPECT_GT(rounds, 10);
}

TEST_F(ProjectLoading, LeavesOutWhatIsNotToBeHadAndSparesTheStoredProject) {
    furnish();
    const QByteArray xml = upload();
    ConfigManager::writeDataToFile(ConfigManager::getPath(E_PT_USER_MODELS) + "broken.3ds", "no model",
                                   false);
    const auto withTable = [&xml](const char* fileName) {
        const QRegularExpression table("filename=\"1003[^\"]*\"");
        return QString(xml).replace(table, QString("filename=\"%1\"").arg(fileName)).toUtf8();
    };
    const auto message = [] { return StateHandler::getInstance()->getCurrentMessage().toStdString(); };
    for (const auto& [document, ending] :
         {std::pair(QByteArray(xml).replace("\"1001", "\"9999"), ": 1"),
          std::pair(withTable("gone.3ds"), ": 2"), std::pair(withTable("broken.3ds"), ": 2")}) {
        ASSERT_TRUE(load(document).first);
        EXPECT_EQ(floor()->getObjects().size(), 1u);
        EXPECT_THAT(message(), testing::EndsWith(ending));
        EXPECT_EQ(project().getProjectId(), "0");
    }
}

TEST_F(ProjectLoading, FetchesAgainWhatIsDamagedInTheCache) {
    const std::string texture =
        catalogObject(1003)->getGeometry()->getMaterial(0)->getDiffuseTexture()->getFileName();
    const QString image = TextureFiles::find(TEXTURE_GROUP, texture);
    const QByteArray sound = TESTS::readFile(image);
    TESTS::writeFile(image, "no image");
    const auto isShown = [&texture] {
        const std::string name = QString::fromStdString(texture).toLower().toStdString();
        return Ogre::TextureManager::getSingleton().getByName(name, TEXTURE_GROUP)->isLoaded();
    };
    furnish();
    EXPECT_FALSE(isShown());

    const QByteArray xml = upload();
    const QDir cache(ConfigManager::getPath(E_PT_MODEL_CACHE));
    TESTS::writeFile(cache.filePath(cache.entryList({"1001.*"}).value(0)), "no model");
    ASSERT_TRUE(load(xml).first);
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(), "Projekt erfolgreich geladen.");
    EXPECT_EQ(project().getProjectId(), "17");
    EXPECT_TRUE(TESTS::readFile(image) == sound);
    EXPECT_TRUE(isShown());
}

TEST_F(ProjectLoading, FillsTheOpeningOfAWindowThatIsNotToBeHadWithAPanel) {
    furnish();
    const QByteArray xml = upload();
    const auto size = [this] {
        BASE::Geometry& model = *wallAt({-200, 0})->getBreakthroughObjects().at(0)->getGeometry();
        return model.getMax() - model.getMin();
    };
    const BASE::Vector3 sizeOfWindow = size();
    const auto expectPanel = [&](const QByteArray& document) {
        ASSERT_TRUE(load(document).first);
        EXPECT_THAT(StateHandler::getInstance()->getCurrentMessage().toStdString(), testing::EndsWith(": 1"));
        EXPECT_LT(size().distance(sizeOfWindow), 0.1);
        EXPECT_EQ(project().getProjectId(), "17");
    };
    const QDir cache(ConfigManager::getPath(E_PT_MODEL_CACHE));
    ConfigManager::writeDataToFile(cache.filePath(cache.entryList({"1033.*"}).value(0)), "no model", false);
    server.stop();
    expectPanel(xml);
    server.start();
    const QByteArray withPanel = upload();
    ASSERT_TRUE(load(withPanel).first); // fetches the window again
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(), "Projekt erfolgreich geladen.");

    expectPanel(QByteArray(xml).replace("\"1033", "\"9999"));
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    lookFrom({170, 160, 0}, {-200, 120, 0});
    ogre.save("panel");
    EXPECT_TRUE(upload().contains("filename=\"9999."));
    workSpace.select(wallAt({-200, 0})->getBreakthroughObjects().at(0));
    workSpace.deleteAllSelectedObjects();
    EXPECT_TRUE(wallAt({-200, 0})->getBreakthroughObjects().empty());
}

TEST_F(ProjectLoading, AMaterialThatCanNotBeFetchedIsKeptForTheNextLoad) {
    furnish();
    const QByteArray xml = upload();
    workSpace.clear(true, 0);
    const QDir cache(ConfigManager::getPath(E_PT_MATERIAL_CACHE));
    for (const QString& file : cache.entryList(QDir::Files))
        ConfigManager::writeDataToFile(cache.filePath(file), "no material", false);
    server.stop();
    ASSERT_TRUE(load(xml).first);
    EXPECT_THAT(StateHandler::getInstance()->getCurrentMessage().toStdString(),
                testing::HasSubstr("unvollständig"));
    EXPECT_EQ(project().getProjectId(), "17");
    ASSERT_TRUE(project().forceWriteModel("plain.avpk"));

    server.start();
    ASSERT_TRUE(load(QString("plain.avpk"), true).first);
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(), "Projekt erfolgreich geladen.");
    EXPECT_TRUE(floor()->getGeometry()->getMaterial(0)->getDiffuseTexture());
}

TEST_F(ProjectLoading, SurroundingsThatCanNotBeFetchedAreKeptUntilTheServerIsBack) {
    constexpr int MEADOW = 0, SNOW = 2;
    Environment& environment = *workSpace.getEnvironment();
    buildRoom();
    ASSERT_TRUE(environment.setEnvironmentTheme(SNOW));
    const QByteArray xml = upload();
    workSpace.clear(true, 0);
    QDir(ConfigManager::getPath(E_PT_ENVIRONMENTS)).removeRecursively();
    server.stop();
    ASSERT_TRUE(load(xml).first);
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(),
              "Projekt unvollständig geladen. Fehlende Artikel und Umgebungen: 1");
    EXPECT_EQ(environment.getEnvironmentId(), SNOW);
    const QByteArray saved = upload();
    workSpace.clear(true, 0);
    EXPECT_EQ(environment.getEnvironmentId(), MEADOW);

    server.start();
    ASSERT_TRUE(load(saved).first);
    EXPECT_EQ(StateHandler::getInstance()->getCurrentMessage(), "Projekt erfolgreich geladen.");
    EXPECT_EQ(environment.getEnvironmentId(), SNOW);
}

TEST_F(ProjectSaving, SavingAndAutosavingEachClearTheirOwnFlag) {
    buildRoom();
    const QSignalSpy clean(&project(), &Project::projectClean);
    const QString name = project().getProjectFileName();
    ASSERT_TRUE(project().forceWriteModel("forced.avpk"));
    EXPECT_TRUE(project().isDirty(true));
    ASSERT_FALSE(project().writeModel("auto.avpk", 0, true).error);
    EXPECT_TRUE(project().isDirty(false));
    EXPECT_FALSE(project().isDirty(true) || project().hasFile());
    EXPECT_EQ(project().getProjectFileName(), name);

    EXPECT_FALSE(project().createModelData("Haus.1.vpk", 0, false).statisticsXml.isEmpty());
    EXPECT_EQ(project().getProjectFileName(), "Haus.1");
    EXPECT_TRUE(project().isDirty(false)) << "the server doesn't have it yet";
    for (int i = 0; i < 2; ++i) { // the second time there is nothing new
        project().noteSaved();
        EXPECT_EQ(project().getProjectVersion(), 1u);
        EXPECT_EQ(clean.size(), 1);
        EXPECT_TRUE(project().hasFile() && !project().isDirty(true) && !project().isDirty(false));
    }
    for (const QString file : {"forced.avpk", "auto.avpk"}) {
        ASSERT_TRUE(load(file, true).first);
        EXPECT_EQ(project().getNumRooms(), 1u);
    }
}

TEST_F(ProjectSaving, WhatCouldNotBeSavedStaysUnsaved) {
    buildRoom();
    ASSERT_TRUE(project().forceWriteModel("good.avpk"));
    const QByteArray good = TESTS::contentOf("good.avpk");

    EXPECT_TRUE(project().writeModel("good.avpk/below.avpk", 0, true).error);
    EXPECT_FALSE(project().forceWriteModel("good.avpk/below.avpk"));
    server.stop(); // it has the schema
    EXPECT_TRUE(project().createModelData("Haus", 0, false).error);
    EXPECT_TRUE(project().isDirty(true) && project().isDirty(false) && !workSpace.isLocked());
    EXPECT_EQ(project().getProjectVersion(), 0u);
    EXPECT_FALSE(project().hasFile());
    EXPECT_EQ(project().getProjectFileName(), ConfigManager::getInstance()->getStdProjectName());

    project().clear(0);
    EXPECT_TRUE(project().writeModel("good.avpk", 0, true).error);
    EXPECT_FALSE(project().forceWriteModel("good.avpk"));
    EXPECT_EQ(TESTS::contentOf("good.avpk"), good);
}

TEST_F(ProjectSaving, ASketchComesBackAsItIsDrawn) {
    for (Corners corners : {Corners{}, Corners{{10, 20}}, Corners{{10, 20}, {300, 20}}, RECTANGLE}) {
        SCOPED_TRACE(corners.size());
        workSpace.clear(true, 0);
        draw(corners);
        if (!corners.empty()) construct().getConstructPoint(0)->setConstructionPoint(corners[0] += {-30, -5});
        for (int round = 0; round < 2; ++round) {
            ASSERT_FALSE(project().writeModel("sketch.avpk", 0, true).error);
            EXPECT_EQ(project().getNumWallPoints(), 0u);
            ASSERT_TRUE(load(QString("sketch.avpk"), true).first);
            EXPECT_TRUE(construct().isSketch());
            EXPECT_EQ(construct().getPositions(), corners);
            EXPECT_EQ(project().getNumWallPoints(), 0u);
        }
    }
    buildRoom({});
    EXPECT_EQ(room()->getWalls().size(), 4u);
    EXPECT_GT(construct().getRoomHeight(), 200);
}

TEST_F(ProjectSaving, AClosedPlanComesBackClosedAndAsThickAndHighAsItWas) {
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    draw(RECTANGLE);
    FLOORCONSTRUCT::Validator validator(&construct());
    ASSERT_TRUE(closeWallChain(workSpace, validator));
    construct().setWallThickness(36.5f);
    construct().setRoomHeight(250);
    construct().setBaseBoardsEnabled(false);
    for (const bool isAutosave : {false, true}) {
        SCOPED_TRACE(isAutosave);
        if (isAutosave) {
            ASSERT_FALSE(project().writeModel("plan.avpk", 0, true).error);
            ASSERT_TRUE(load(QString("plan.avpk"), true).first);
        } else {
            ASSERT_TRUE(load(upload()).first);
        }
        EXPECT_FALSE(construct().isSketch());
        EXPECT_EQ(construct().getPositions(), RECTANGLE);
        EXPECT_EQ(construct().getWallThickness(), 36.5f);
        EXPECT_FALSE(construct().getBaseBoardsEnabled());
        EXPECT_FALSE(project().isDirty(false));
    }
    buildRoom({});
    EXPECT_EQ(floorplan()->getLevels().back()->getHeight(), 250);
}

} // namespace

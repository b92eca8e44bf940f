#include "workbench/projectfile/ObjectLoader.h"

#include "globals/files/TextureFiles.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ModelHandler.h"
#include "tests/conversion/Files3ds.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/Workbench.h"
#include "workbench/ProgressProcess.h"
#include "workbench/projectfile/ModelLoadData.h"
#include "wrapper/scene/SceneNames.h"

#include <QFileInfo>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using BASE::Vector3;
using testing::Contains;

namespace {

struct LoadingObjects : testing::Test, TESTS::Workbench {
    /// A box of width, height and depth that lies away from the origin.
    static QString writeModel(const QString& fileName, const Vector3& size) {
        using namespace TESTS;
        const Vector3 min(8, 16, 32), max = min + Vector3(size.x(), size.z(), size.y());
        ConfigManager::writeDataToFile(fileName, FILES_3DS::file(FILES_3DS::box("box", min, max).bytes()),
                                       false);
        return QFileInfo(fileName).absoluteFilePath();
    }

    static ObjectPtr objectOf(const QString& fileName, const BASE::BaseObjectPtr& parent = nullptr) {
        const ObjectPtr object = new MODEL::Object(parent);
        object->setFilename(fileName.toStdString());
        return object;
    }

    static bool loadAll(std::vector<ModelLoadData> entries) {
        std::vector<ModelLoadData*> list;
        for (ModelLoadData& entry : entries)
            list.push_back(&entry);
        return ObjectLoader().loadObjects(list);
    }

    static void expectSize(const SmartPtr<BASE::Geometry>& geometry, const Vector3& size) {
        ASSERT_TRUE(geometry);
        EXPECT_LT(geometry->getMax().distance(size / 2) + geometry->getMin().distance(size / -2), 0.01f);
    }

    TESTS::RecordedLog log;
};

TEST_F(LoadingObjects, ModelsWithoutACatalogEntryGetAPlausibleSize) {
    buildRoom();
    const BASE::BaseObjectPtr wall = innerFaceAt({200, 0});
    const float length = 300 + construct().getWallThickness(), height = construct().getRoomHeight();
    const struct {
        Vector3 inFile;
        BASE::BaseObjectPtr parent;
        float factor;
        const char* warning = nullptr;
    } cases[] = {
        {{100, 50, 40}, nullptr, 1},
        {{2, 1, 1}, wall, 5, "Scaled object by factor 5 because it was to small to be seen. (< 10 cm)"},
        {{100, 500, 40},
         nullptr,
         0.5f,
         "Scaled object by factor 0.5 because it was to big to be seen. (> 5 m)"},
        {{100, 500, 40}, floor(), 0.5f}, // as when it was dropped
        {{100, 50, 2000}, floor(), 0.25f},
        {{100, 2 * height, 40}, wall, 0.5f},
        {{2 * length, 4 * height, 40}, wall, 0.5f}, // the width wins
    };
    for (const auto& [inFile, parent, factor, warning] : cases) {
        SCOPED_TRACE(testing::Message() << inFile.x() << " " << inFile.y() << " " << inFile.z());
        ObjectPtr object = objectOf(writeModel("model.3ds", inFile), parent);
        ASSERT_TRUE(ObjectLoader().loadGeometryFromFile(object, nullptr));
        expectSize(object->getGeometry(), inFile * factor);
        expectSize(object->getLodGeometry(LOD_MIN_CUBE), inFile * factor);
        if (warning) {
            EXPECT_THAT(log.takeTexts(), Contains(warning));
        }
    }
}

TEST_F(LoadingObjects, AUsersModelOnAWallComesBackInTheSizeThatItWasDroppedIn) {
    buildRoom();
    const ObjectPtr mirror = objectOf(writeModel("mirror.3ds", {800, 600, 30}), innerFaceAt({200, 0}));
    ASSERT_TRUE(loadAll({{mirror, nullptr}}));
    expectSize(mirror->getGeometry(), Vector3(800, 600, 30) * (250.0f / 600)); // the wall is shorter
}

TEST_F(LoadingObjects, TheCatalogDecidesSizeAndParentsOfEveryCopy) {
    ROZOZODOZERI::ModelMetaData* const picture = ROZOZODOZERI::ModelHandler().getModelMetaData("1030");
    const auto& millimetres = picture->getModelDimension();
    const Vector3 size = Vector3(millimetres.width, millimetres.height, millimetres.depth) / 10;
    const QString solid = writeModel("solid.3ds", {1, 2, 3}), flat = writeModel("flat.3ds", {1, 2, 0});
    const ObjectPtr first = objectOf(solid), repeat = objectOf(solid), sheet = objectOf(flat);

    ASSERT_TRUE(loadAll({{first, picture}, {sheet, picture}, {repeat, picture}}));
    expectSize(first->getGeometry(), size);
    expectSize(repeat->getGeometry(), size);
    expectSize(sheet->getGeometry(), {size.x(), size.y(), 0});
    EXPECT_THAT(repeat->getValidParents(), testing::ElementsAre(E_VP_WALL));
}

TEST_F(LoadingObjects, TheTexturesOfCatalogModelsAreFoundInTheCache) {
    const ObjectPtr table = catalogObject(1003);
    const std::string texture = table->getGeometry()->getMaterial(0)->getDiffuseTexture()->getFileName();
    EXPECT_THAT(texture, testing::HasSubstr("/1003/"));
    EXPECT_TRUE(TextureFiles::exists(TEXTURE_GROUP, texture));
}

TEST_F(LoadingObjects, ManyAreReadAtOnceWhileTheyStandInTheBuilding) {
    buildRoom();
    constexpr int NUM_MODELS = 12, NUM_OBJECTS = 60;
    const auto sizeOf = [](int i) { return Vector3(20 + i % NUM_MODELS * 50 / 2, 30, 40); };
    std::vector<ModelLoadData> entries;
    for (int i = 0; i < NUM_OBJECTS; ++i) {
        entries.emplace_back(objectOf(writeModel(QString("%1.3ds").arg(i % NUM_MODELS), sizeOf(i)), floor()),
                             nullptr);
        entries.back().getObject()->setTranslation({0, 1000, 0});
        floor()->addObject(entries.back().getObject());
    }
    EXPECT_LT(floor()->getMax().y(), 1); // now it has bounds to forget

    ProgressProcess process("Loading", false, true);
    const QPointer<ProgressStep> step = process.addStep("step_load_objects", ProgressStep::E_PGT_PERCENT, {});
    ASSERT_TRUE(loadAll(entries));
    for (int i = 0; i < NUM_OBJECTS; ++i)
        expectSize(entries[i].getObject()->getGeometry(), sizeOf(i));
    EXPECT_NEAR(floor()->getMax().y(), 1015, 0.01);
    EXPECT_EQ(step->getCurrentProgressBarStep(), 60u);
    EXPECT_EQ(step->getStepProgress(), 100u);
    EXPECT_EQ(step->getStepText(), "Abgeschlossen");
    EXPECT_EQ(step->getStepState(), ProgressStep::E_PGS_FINISHED);
}

TEST_F(LoadingObjects, AFileThatHasMovedIsLookedForInTheCache) {
    const QString cache = ConfigManager::getPath(E_PT_MODEL_CACHE);
    for (const char* const found : {"chair.3ds", "chair.vbx"}) {
        writeModel(cache + found, {1, 1, 1});
        ObjectPtr object = objectOf("/elsewhere/chair.v3.vbx");
        ASSERT_TRUE(ObjectLoader().synchronizeModel(object, nullptr));
        EXPECT_EQ(object->getFilename(), (cache + found).toStdString());
    }
}

TEST_F(LoadingObjects, ABadModelSparesTheOthersAndAnAbortNone) {
    const QString good = writeModel("good.3ds", {50, 50, 50});
    ConfigManager::writeDataToFile("damaged.3ds", "no model", false);
    for (const auto& [file, line] : {std::pair("gone.vbx", "Could not find or download the model file gone"),
                                     std::pair("gone.kmz", "Could not find or download the kmz file"),
                                     std::pair("damaged.3ds", "An error occured while loading an object.")}) {
        const ObjectPtr bad = objectOf(file), other = objectOf(good);
        EXPECT_FALSE(loadAll({{bad, nullptr}, {other, nullptr}}));
        EXPECT_THAT(log.takeTexts(), Contains(line));
        EXPECT_TRUE(other->getGeometry() && !bad->getGeometry());
    }
    StateHandler::getInstance()->setAbort();
    const ObjectPtr late = objectOf(good);
    EXPECT_FALSE(loadAll({{late, nullptr}}));
    EXPECT_FALSE(late->getGeometry());
}

} // namespace

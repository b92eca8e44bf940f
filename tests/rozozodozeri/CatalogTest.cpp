// Metadata, packages, themes and schemas, from the real server.

#include "globals/progress/ProgressStep.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/EnvironmentThemeHandler.h"
#include "rozozodozeri/MaterialHandler.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/XmlSchemaHandler.h"
#include "tests/rozozodozeri/ScriptedServer.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/TestServer.h"

#include <QXmlSchema>
#include <QXmlSchemaValidator>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;
using testing::ElementsAre;

namespace {

QStringList entriesOf(const QString& folder) {
    return QDir(folder).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
}

struct Catalog : testing::Test {
    Catalog() { ConfigManager::getInstance()->setPrefferedLang("de"); }

    SmallCatalog catalog;
    TestServer server{catalog.path()};
    ModelHandler models;
    MaterialHandler materials;
    EnvironmentThemeHandler themes;
};

} // namespace

TEST_F(Catalog, DescribesAModelOnceAndForAll) {
    const ModelMetaData* door = models.getModelMetaData("1001");
    ASSERT_TRUE(door && door->isValid());
    EXPECT_EQ(door->getCatalogName(), "Tür");
    EXPECT_EQ(door->getModelType(), ModelMetaData::E_MT_DOOR);
    const auto [height, width, depth] = door->getModelDimension();
    EXPECT_THAT((std::vector{height, width, depth}), ElementsAre(2010, 885, 120));
    EXPECT_TRUE(door->isScaleable());
    EXPECT_EQ(door->getPriority(), 2);
    EXPECT_THAT(door->getValidParents(), ElementsAre(E_VP_WALL, E_VP_GROUND));
    EXPECT_FALSE(door->isParentValid(E_VP_CEILING));

    server.stop();
    RecordedLog log;
    bool loopRan = false;
    const QObject context;
    QTimer::singleShot(0, &context, [&] { loopRan = true; });
    EXPECT_EQ(models.getModelMetaData("1001"), door);
    EXPECT_FALSE(loopRan);
    EXPECT_THAT(log.takeTexts(), ElementsAre());
}

TEST_F(Catalog, NamesItsModelsInTheLanguageThatIsChosen) {
    const ModelMetaData* const german = models.getModelMetaData("1001");
    ConfigManager::getInstance()->setPrefferedLang("en");
    models.refreshModels();
    EXPECT_EQ(models.getModelMetaData("1001")->getCatalogName(), "Door <b>");
    EXPECT_EQ(german->getCatalogName(), "Tür");

    server.stop();
    models.refreshModels();
    EXPECT_TRUE(models.getModelMetaData("1001"));
}

TEST_F(Catalog, TakesOnlyItsOwnAddressesAndIdsOfTheRightKind) {
    const QString base = server.getUrl().toString();
    EXPECT_TRUE(models.getModelMetaData(QUrl(base + "/cl/model/1001")));
    EXPECT_TRUE(materials.getMaterialMetaData(QUrl(base + "/cl/material/492")));

    const QString otherPort = QString("http://127.0.0.1:%1").arg(server.getUrl().port() + 1);
    for (const QString& url :
         {base + "/cl/material/492", base + "/cl/model/492", base + "/cl/file/1001.png",
          base + "/cl/model/1001/x", base + "/cl/model/../model/1001", otherPort + "/cl/model/1001",
          QString("file:///cl/model/1001"), QString("some words")})
        EXPECT_FALSE(models.getModelMetaData(QUrl(url))) << qPrintable(url);
    EXPECT_FALSE(materials.getMaterialMetaData(QString("1001")));

    RecordedLog log;
    for (const char* id : {"", "../1001", "01001", "-1", "4294968297"}) {
        EXPECT_FALSE(models.getModelMetaData(QString(id)));
        EXPECT_THAT(log.takeTexts(), ElementsAre("The model id to download the model metadata is invalid."));
    }
}

TEST_F(Catalog, UnpacksAPackageInPlaceOfTheOlderVersion) {
    const QString cache = ConfigManager::getPath(E_PT_MODEL_CACHE);
    const ModelMetaData* first = models.getModelMetaData("1001");
    ProgressStep step(1, "step", ProgressStep::E_PGT_TRANSFER, "", "", ProgressStep::E_PGS_ACTIVE);
    models.startDownloadModel(first);
    models.setModelDownloadProgressStep("1001", &step);
    EXPECT_TRUE(models.isModelCurrentlyDonwloading("1001"));
    EXPECT_TRUE(models.waitForModelDownload("1001"));
    EXPECT_EQ(contentOf(cache + "1001.v1.vbx"), "mesh1");
    EXPECT_EQ(step.getStepProgress(), 100u);

    const ModelMetaData invalid;
    for (const ModelMetaData* needless : {first, &invalid, static_cast<const ModelMetaData*>(nullptr)})
        models.startDownloadModel(needless);
    EXPECT_FALSE(models.isModelCurrentlyDonwloading("1001"));

    catalog.publish(2);
    const TestServer next(catalog.path());
    models.startDownloadModel(models.getModelMetaData("1001"));
    materials.startDownloadMaterial(materials.getMaterialMetaData("492"));
    EXPECT_TRUE(materials.waitForMaterialDownload("492"));
    EXPECT_TRUE(models.waitForModelDownload("1001"));
    EXPECT_THAT(entriesOf(cache), ElementsAre("1001.v2.vbx", "adds"));
    EXPECT_THAT(entriesOf(cache + "adds/1001"), ElementsAre("wood2.jpg"));
    EXPECT_EQ(contentOf(ConfigManager::getPath(E_PT_MATERIAL_CACHE) + "492.v2.vyc"), "oak2");
    EXPECT_EQ(contentOf(ConfigManager::getPath(E_PT_MATERIAL_ADDS) + "492/oak.jpg"), "planks");
    EXPECT_THAT(entriesOf(ConfigManager::getPath(E_PT_TMP)), ElementsAre());
    EXPECT_EQ(first->getVersion(), 1);
}

TEST_F(Catalog, KeepsThemesWhereTheyAreAndOneFolderOfEach) {
    const EnvironmentTheme* meadow = themes.getAllCachedEnvironments().at(0);
    EXPECT_EQ(meadow->getName(), "Wiese");
    EXPECT_TRUE(meadow->hasNormal());
    EXPECT_EQ(meadow->getGroundSize(), 12000);
    EXPECT_EQ(meadow->getBaseSize(), 200);
    EXPECT_TRUE(themes.downloadTheme(0));
    EXPECT_FALSE(themes.downloadTheme(5));
    const QString folder = ConfigManager::getPath(E_PT_ENVIRONMENTS);
    QDir(folder).mkdir("10v1");

    catalog.publish(2);
    server.stop();
    server.start();
    ConfigManager::getInstance()->setPrefferedLang("en");
    EXPECT_TRUE(themes.refreshEnvironments());
    EXPECT_EQ(meadow->getName(), "Meadow");
    EXPECT_TRUE(themes.downloadTheme(0));
    EXPECT_THAT(entriesOf(folder), ElementsAre("0v2", "10v1"));
    EXPECT_EQ(contentOf(meadow->getLocalPath() + "/ground_diff.jpg"), "grass2");

    server.stop();
    EXPECT_FALSE(themes.refreshEnvironments());
    EXPECT_EQ(themes.getAllCachedEnvironments().at(0), meadow);
    EXPECT_TRUE(themes.downloadTheme(0));
}

TEST_F(Catalog, GivesSchemasThatFetchNothing) {
    ScriptedServer stranger;
    const QByteArray elsewhere = stranger.url("/other.xsd").toEncoded();
    const QXmlSchema* schema = XmlSchemaHandler().getSchema("note.xsd");
    ASSERT_TRUE(schema);
    const QXmlSchemaValidator validator(*schema);
    EXPECT_TRUE(validator.validate("<Note>1</Note>"));
    EXPECT_FALSE(validator.validate("<Note>one</Note>"));
    validator.validate(
        "<Note xmlns:xsi='http://www.w3.org/2001/XMLSchema-instance' xsi:schemaLocation='urn:x " + elsewhere +
        "' xsi:noNamespaceSchemaLocation='" + elsewhere + "'>1</Note>");

    catalog.write("schemas/including.xsd", "<xs:schema xmlns:xs='http://www.w3.org/2001/XMLSchema'>"
                                           "<xs:include schemaLocation='" +
                                               elsewhere + "'/></xs:schema>");
    XmlSchemaHandler().getSchema("including.xsd");
    EXPECT_THAT(stranger.requests, ElementsAre());

    catalog.write("schemas/broken.xsd", "<Note/>");
    for (const char* name : {"broken.xsd", "missing.xsd", "../catalog/index.xml"}) {
        RecordedLog log;
        EXPECT_FALSE(XmlSchemaHandler().getSchema(name));
        EXPECT_EQ(log.takeTexts().back(), "The schema file is invalid.");
    }
    server.stop();
    EXPECT_EQ(XmlSchemaHandler().getSchema("note.xsd"), schema);
}

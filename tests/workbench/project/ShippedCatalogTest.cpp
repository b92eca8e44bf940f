// Everything in the catalog that comes with the program, from the server to its reader.

#include "base/scene/Geometry.h"
#include "conversion/Reader3D.h"
#include "globals/files/TextureFiles.h"
#include "globals/files/parseXml.h"
#include "globals/settings/ConfigManager.h"
#include "model/Object.h"
#include "rozozodozeri/EnvironmentThemeHandler.h"
#include "rozozodozeri/MaterialHandler.h"
#include "rozozodozeri/ModelHandler.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/TestServer.h"
#include "workbench/projectfile/MaterialReader.h"

#include <QDomDocument>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;

namespace {

struct ShippedCatalog : testing::Test {
    static QStringList idsOf(const char* tag) {
        QDomDocument index;
        parseXml(TESTS::contentOf(ConfigManager::getPath(E_PT_APPLICATION) + "catalog/index.xml"), false,
                 index);
        QStringList ids;
        for (QDomElement entry = index.documentElement().firstChildElement(tag); !entry.isNull();
             entry = entry.nextSiblingElement(tag))
            ids.append(entry.attribute("id"));
        EXPECT_FALSE(ids.isEmpty());
        return ids;
    }

    TESTS::TestServer server;
};

} // namespace

TEST_F(ShippedCatalog, EveryModelLoadsAndIsAsLargeAsItSays) {
    const QStringList ids = idsOf("Model");
    for (const QString& id : ids)
        ModelHandler().startDownloadModel(ModelHandler().getModelMetaData(id));
    for (const QString& id : ids) {
        SCOPED_TRACE(id.toStdString());
        const ModelMetaData* article = ModelHandler().getModelMetaData(id);
        ASSERT_TRUE(article && ModelHandler().waitForModelDownload(id));
        const SmartPtr<MODEL::Object> object = CONVERSION::Reader3D(SmartPtr<MODEL::Object>())
                                                   .load3DFile(QFileInfo(article->getLocalPath()), {});
        ASSERT_TRUE(object && object->getGeometry());
        const BASE::Vector3 size = object->getGeometry()->getMax() - object->getGeometry()->getMin();
        EXPECT_NEAR(size.x() * 10, article->getModelDimension().width, 1);
        EXPECT_NEAR(size.y() * 10, article->getModelDimension().height, 1);
        EXPECT_NEAR(size.z() * 10, article->getModelDimension().depth, 1);
    }
}

TEST_F(ShippedCatalog, EveryMaterialLoadsAndFindsItsImages) {
    for (const QString& id : idsOf("Material")) {
        SCOPED_TRACE(id.toStdString());
        const MaterialMetaData* article = MaterialHandler().getMaterialMetaData(id);
        MaterialHandler().startDownloadMaterial(article);
        ASSERT_TRUE(article && MaterialHandler().waitForMaterialDownload(id));
        WORKBENCH::MaterialReader reader(article->getLocalPath(), false);
        ASSERT_TRUE(reader.readMaterial({}, false));
        for (const auto& texture :
             {reader.getMaterial()->getDiffuseTexture(), reader.getMaterial()->getNormalTexture()})
            EXPECT_TRUE(!texture || TextureFiles::exists("Texture_Resource_Group", texture->getFileName()));
    }
}

TEST_F(ShippedCatalog, EveryThemeHasItsSkyAndGround) {
    for (const QString& id : idsOf("Theme")) {
        const EnvironmentTheme* theme = EnvironmentThemeHandler().getAllCachedEnvironments().at(id.toInt());
        ASSERT_TRUE(EnvironmentThemeHandler().downloadTheme(id.toInt()));
        const QDir folder(theme->getLocalPath());
        EXPECT_EQ(folder.entryList({"cube_??.*"}).size(), 6);
        EXPECT_EQ(folder.entryList({"ground_*"}).size(), theme->hasNormal() ? 2 : 1);
    }
}

#include "workbench/scene/ModelRegistry.h"

#include "model/ModelParser.h"
#include "rozozodozeri/ModelHandler.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/Workbench.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/scene/SceneNames.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using ObjectPtr = SmartPtr<MODEL::Object>;

namespace {

/// Not for the scene: all its triangles are one.
ObjectPtr objectOf(const std::string& catalogId, unsigned int numTriangles) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry, child = new BASE::Geometry;
    child->getTriangleDataRef().setTriangles(std::vector(numTriangles, BASE::Triangle(0, 1, 2)));
    geometry->addChildGeometry(child);
    const ObjectPtr object = new MODEL::Object;
    object->setCatalogId(catalogId);
    object->setGeometry(geometry);
    object->setLodGeometry(LOD_MIN_CUBE, new BASE::Geometry);
    return object;
}

/// The lowest threshold that leaves it in full detail.
int priorityOf(ModelRegistry& registry, const ObjectPtr& object) {
    for (int threshold = 0;; ++threshold) {
        registry.forceAllObjectsPriority(0);
        registry.restoreAllObjectPriorities(threshold, FULL);
        if (object->getLod() == FULL) return threshold;
    }
}

TEST(ModelRegistry, PrioritiesFollowCatalogSizeAndTriangles) {
    const struct {
        int width, height, depth, inCatalog;
        unsigned int triangles;
        int priority;
    } cases[] = {
        {1200, 800, 500, 3, 4000, 3},  {1200, 800, 500, 3, 4001, 4}, {1200, 800, 500, 3, 10000, 4},
        {1200, 800, 500, 3, 10001, 5}, {1000, 1000, 10, 3, 10, 1},   {800, 800, 800, 3, 10, 2},
        {2000, 2200, 600, 1, 10, 0},   {10, 10, 10, -1, 20000, 0},   {10, 10, 10, 7, 20000, 7},
    };
    const auto idOf = [&cases](const auto& each) { return 5000 + int(&each - cases); };
    QString articles;
    for (const auto& each : cases)
        articles +=
            QString("<Model id='%1' version='1' name='a' name-en='a' category='living' type='model' "
                    "scaleable='1' "
                    "priority='%2'><Parent>ground</Parent><Dimension><Width>%3</Width><Height>%4</Height>"
                    "<Depth>%5</Depth></Dimension>%6</Model>")
                .arg(idOf(each))
                .arg(each.inCatalog)
                .arg(each.width)
                .arg(each.height)
                .arg(each.depth)
                .arg(TESTS::packageOf("1001.zip", {}));
    const TESTS::SmallCatalog catalog;
    catalog.publish(1, articles);
    const TESTS::TestServer server(catalog.path());

    ModelRegistry registry;
    for (const auto& each : cases) {
        const ObjectPtr object = objectOf(std::to_string(idOf(each)), each.triangles);
        ASSERT_TRUE(ROZOZODOZERI::ModelHandler().getModelMetaData(QString::number(idOf(each))));
        registry.registerObject(object);
        EXPECT_EQ(priorityOf(registry, object), each.priority) << idOf(each);
    }
}

TEST(ModelRegistry, ASelectedGroupKeepsItsDetailUntilItIsRestored) {
    const ObjectPtr table = objectOf("", 20000), vase = objectOf("", 20000), book = objectOf("", 5000),
                    flower = objectOf("", 20000);
    ModelRegistry registry;
    for (const auto& [child, parent] : {std::pair(vase, table), {book, table}, {flower, vase}}) {
        parent->addObject(child);
        child->setParent(parent.get());
    }
    registry.setObjectPriority(flower, 7, 7, FULL); // before it is registered
    registry.registerFromParser(MODEL::ModelParser(table).parse());
    const auto priorities = [&] {
        return std::vector{priorityOf(registry, table), priorityOf(registry, vase),
                           priorityOf(registry, book), priorityOf(registry, flower)};
    };
    EXPECT_EQ(priorities(), std::vector({2, 2, 1, 2}));
    registry.setObjectGroupPriority(vase, 0, 0, FULL);
    EXPECT_EQ(priorities(), std::vector({0, 0, 0, 2}));
    registry.restoreObjectPriority(vase, 0, FULL);
    EXPECT_EQ(vase->getLod(), LOD_MIN_CUBE);
    registry.restoreObjectGroupPriority(vase, 0, FULL);
    EXPECT_EQ(priorities(), std::vector({2, 2, 1, 2}));

    const int holders = flower->getRefCount();
    registry.clear();
    EXPECT_LT(flower->getRefCount(), holders);
    EXPECT_EQ(flower->getRefCount(), 2); // the vase and this test
}

struct RegisteredScene : testing::Test, TESTS::Workbench {
    RegisteredScene() { buildRoom(); }
    ModelRegistry& registry = *workSpace.getModelRegistry();
};

TEST_F(RegisteredScene, ArticlesAreFoundByTheirCatalogIdsWhileTheyAreRegistered) {
    const ObjectPtr first = putOnFloor(catalogObject(1003), {-80, 0}),
                    second = putOnFloor(catalogObject(1003), {80, 0});
    putOnFloor(box({10, 10, 10}), {0, 100});
    EXPECT_FALSE(registry.registerObject(first));
    EXPECT_EQ(registry.getObjectCatalogObjects("1003").size(), 2u);
    EXPECT_EQ(registry.getObjectCatalogObjectIdMap().size(), 2u);
    EXPECT_TRUE(registry.unregisterObject(first));
    EXPECT_EQ(registry.getObjectCatalogObject("1003"), second);
    second->setCatalogId({});
    EXPECT_TRUE(registry.unregisterObject(second));
    EXPECT_FALSE(registry.hasCatalogObject("1003") || registry.unregisterObject(second));

    registry.unregisterPlaneMaterial(floor());
    const SmartPtr<BASE::Material> material = floor()->getGeometry()->getMaterial(0);
    material->setCatalogId("77");
    EXPECT_TRUE(registry.registerPlaneMaterial(floor()));
    EXPECT_EQ(registry.getMaterialCatalogMaterial("77"), material);
    EXPECT_EQ(registry.getObjectCatalogMaterialIdMap().at(floor()->getObjectId()), "77");
    EXPECT_TRUE(registry.unregisterPlaneMaterial(floor()));
    EXPECT_FALSE(registry.hasCatalogMaterial("77") ||
                 registry.getObjectCatalogMaterialIdMap().count(floor()->getObjectId()));
}

TEST_F(RegisteredScene, CoarseObjectsAreDrawnAsBoxesAndNoneVanishes) {
    const ObjectPtr table = putOnFloor(catalogObject(1003), {-80, 0}),
                    plain = putOnFloor(box({50, 50, 50}), {80, 0});
    lookFrom({0, 140, 145}, {0, 20, 0});
    const auto isDrawn = [this](const ObjectPtr& object, E_Lod level) {
        const std::string name = WRAPPER::lodNodeName(level, object->getObjectId());
        return ogre.scene.hasSceneNode(name) && ogre.scene.getSceneNode(name)->isInSceneGraph();
    };
    for (const ObjectPtr& object : {table, plain})
        registry.setObjectPriority(object, 5, 7, FULL);
    const QImage full = ogre.picture();

    registry.updateObjectPriorityAndLod(4, FULL, false);
    EXPECT_NE(ogre.save("boxes"), full);
    EXPECT_TRUE(isDrawn(table, LOD_MIN_CUBE) && !isDrawn(table, FULL) && isDrawn(plain, FULL));
    registry.updateObjectPriorityAndLod(5, FULL, true);
    EXPECT_EQ(ogre.picture(), full);

    WRAPPER::UpdateMapping::getInstance()->updateObject(table, true);
    registry.updateObjectPriorityAndLod(4, FULL, false);
    EXPECT_TRUE(isDrawn(table, LOD_MIN_CUBE) && !isDrawn(table, FULL));
}

TEST(ModelRegistry, IndexColorsCountUpInRedAndThenInGreen) {
    const TESTS::Workbench workbench;
    ModelRegistry registry;
    std::set<QRgb> expected, given;
    for (int i = 0; i < 300; ++i) {
        registry.registerObject(new MODEL::Object);
        expected.insert(qRgb(i % 256, i / 256, 0));
    }
    registry.updateBaseObjectIndexColors();
    for (const auto& [id, color] : registry.getBaseObjectIdColorMap())
        given.insert(qRgba(color.red(), color.green(), color.blue(), color.alpha()));
    EXPECT_EQ(given, expected);
}

} // namespace

#include "base/mesh/Line.h"
#include "base/mesh/Vertex.h"
#include "model/Object.h"
#include "tests/wrapper/MappingTest.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using MODEL::Object;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class NodeUpdate : public MappingTest {
protected:
    NodeUpdate() {
        for (const SmartPtr<Object>& object : {table, cup}) {
            object->setGeometry(square(material()));
            object->setLodGeometry(LOD_MIN_CUBE, square(material()));
        }
        mapping.mapAndAddNode(table.get(), ogre.scene.getRootSceneNode(), table);
        mapping.mapAndAddNode(cup.get(), cup, table);
    }

    Ogre::SceneNode& nodeOf(const SmartPtr<Object>& object) const { return *node(object->getObjectId()); }
    bool updateCup() { return update.updateNode(cup.get(), cup, table); }

    const SmartPtr<Object> table = new Object, cup = new Object;
};

} // namespace

TEST_F(NodeUpdate, HiddenObjectsStayInTheSceneOnlyForTheirShadow) {
    for (const bool visible : {false, true, false})
        for (const bool castsShadow : {false, true}) {
            SCOPED_TRACE(testing::Message() << "visible " << visible << ", casts shadow " << castsShadow);
            cup->setVisibility(visible);
            cup->getGeometry()->setShadowCaster(castsShadow);
            EXPECT_TRUE(updateCup());
            EXPECT_EQ(nodeOf(cup).getParent(), visible || castsShadow ? &nodeOf(table) : nullptr);
            EXPECT_EQ(entity(*cup)->getVisible(), visible);
        }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(NodeUpdate, AHiddenObjectIsShownAgainOnItsNewParent) {
    const SmartPtr<Object> shelf = new Object;
    mapping.mapAndAddNode(shelf.get(), ogre.scene.getRootSceneNode(), shelf);
    cup->setVisibility(false);
    cup->getGeometry()->setShadowCaster(false);
    ASSERT_TRUE(updateCup());
    cup->setVisibility(true);
    EXPECT_TRUE(update.updateNode(cup.get(), cup, shelf));
    EXPECT_EQ(nodeOf(cup).getParent(), &nodeOf(shelf));
}

TEST_F(NodeUpdate, OnlyAGivenNodeTakesAnObjectFromItsParent) {
    EXPECT_TRUE(update.updateNode(cup.get(), cup, cup));
    EXPECT_EQ(nodeOf(cup).getParent(), &nodeOf(table));
    EXPECT_TRUE(update.updateNode(cup.get(), ogre.scene.getRootSceneNode(), cup));
    EXPECT_EQ(nodeOf(cup).getParent(), ogre.scene.getRootSceneNode());
    EXPECT_THAT(messages(), ElementsAre(cup->getObjectId() + " is not child of " +
                                        ogre.scene.getRootSceneNode()->getName() + ", but child of " +
                                        table->getObjectId() + ". Removed it"));
}

TEST_F(NodeUpdate, ShowsTheChosenLevelOfDetail) {
    for (const E_Lod level : {LOD_MIN_CUBE, FULL}) {
        cup->setLod(level);
        EXPECT_TRUE(updateCup());
        EXPECT_THAT(nodeOf(cup).getChildren(),
                    ElementsAre(node(WRAPPER::lodNodeName(level, cup->getObjectId()))));
    }
}

TEST_F(NodeUpdate, RefusesAPlaceThatIsNone) {
    cup->setTranslation(BASE::Translation(0, DOUBLE_NAN, 0));
    EXPECT_FALSE(updateCup());
    EXPECT_EQ(nodeOf(cup).getPosition(), Ogre::Vector3::ZERO);
}

TEST_F(NodeUpdate, ReplacesLines) {
    const SmartPtr<BASE::Geometry> drawing = new BASE::Geometry;
    drawing->getVertexDataRef().setVertices({BASE::Vertex({0, 0, 0}), BASE::Vertex({1, 0, 0})});
    const auto show = [&](std::vector<BASE::Line> lines, bool build) {
        drawing->getLineDataRef().setLines(lines);
        return update.updateLines("Axis", table->getObjectId(), drawing->getLineDataRef(),
                                  drawing->getVertexDataRef(), build);
    };
    const BASE::Line line(0, 1), brokenLine(0, 2);
    EXPECT_TRUE(show({line}, true));
    EXPECT_TRUE(show({line, line}, true));
    ASSERT_TRUE(ogre.scene.hasManualObject("Axis_LineObject"));
    EXPECT_EQ(ogre.scene.getManualObject("Axis_LineObject")->getParentSceneNode(), &nodeOf(table));
    EXPECT_FALSE(show({line, brokenLine}, true));
    EXPECT_FALSE(ogre.scene.hasManualObject("Axis_LineObject"));
    EXPECT_TRUE(show({line}, true));
    EXPECT_TRUE(show({line}, false));
    EXPECT_FALSE(ogre.scene.hasManualObject("Axis_LineObject"));
}

#include "model/Object.h"
#include "tests/wrapper/MappingTest.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using MODEL::Object;
using testing::ElementsAre;

namespace {

class NodeMapping : public MappingTest {
protected:
    NodeMapping() {
        object->setGeometry(square(material()));
        object->setLodGeometry(LOD_MIN_CUBE, square(material()));
    }

    bool map() { return mapping.mapAndAddNode(object.get(), &parent, object); }

    Ogre::SceneNode& parent = *ogre.scene.getRootSceneNode()->createChildSceneNode();
    SmartPtr<Object> object = new Object;
    const std::string id = object->getObjectId();
};

} // namespace

TEST_F(NodeMapping, PlacesTheObjectAndHangsItsLevelsBelow) {
    object->setTranslation(BASE::Translation(1, 2, 3));
    object->setScaling(BASE::Scaling(4, 5, 6));
    object->setRotation(BASE::Rotation(E_AO_XYZ, 0, 90, 0));
    object->setLod(FULL);
    ASSERT_TRUE(map());

    ASSERT_THAT(parent.getChildren(), ElementsAre(node(id)));
    EXPECT_EQ(node(id)->getPosition(), Ogre::Vector3(1, 2, 3));
    EXPECT_EQ(node(id)->getScale(), Ogre::Vector3(4, 5, 6));
    EXPECT_TRUE((node(id)->getOrientation() * Ogre::Vector3::UNIT_X).positionEquals({0, 0, -1}));

    ASSERT_THAT(node(id)->getChildren(), ElementsAre(node("FULL" + id)));
    EXPECT_THAT(node("FULL" + id)->getAttachedObjects(),
                ElementsAre(ogre.scene.getEntity("Entity_FULL" + id)));
    ASSERT_TRUE(node("LOD_MIN_CUBE" + id));
    EXPECT_EQ(node("LOD_MIN_CUBE" + id)->getParent(), nullptr);
    EXPECT_TRUE(ogre.scene.hasEntity("Entity_LOD_MIN_CUBE" + id));
}

TEST_F(NodeMapping, HiddenObjectsStayInTheSceneOnlyForTheirShadow) {
    for (const bool visible : {false, true})
        for (const bool castsShadow : {false, true}) {
            SCOPED_TRACE(testing::Message() << "visible " << visible << ", casts shadow " << castsShadow);
            object->setVisibility(visible);
            object->getGeometry()->setShadowCaster(castsShadow);
            ASSERT_TRUE(map());
            EXPECT_EQ(node(id)->getParent(), visible || castsShadow ? &parent : nullptr);
            EXPECT_EQ(entity(*object)->getVisible(), visible);
            EXPECT_EQ(entity(*object)->getCastShadows(), castsShadow);
        }
}

TEST_F(NodeMapping, MappingAgainShowsTheNewShape) {
    ASSERT_TRUE(map());
    object->getGeometry()->getTriangleDataRef().setTriangles({BASE::Triangle(0, 1, 2)});
    ASSERT_TRUE(map());
    EXPECT_EQ(parent.numChildren(), 1);
    EXPECT_EQ(entity(*object)->getMesh()->getSubMesh(0)->indexData->indexCount, 3);
}

TEST_F(NodeMapping, RefusesWhatHasNoPlace) {
    object->setTranslation(BASE::Translation(0, DOUBLE_NAN, 0));
    EXPECT_FALSE(map());
    EXPECT_FALSE(node(id));

    const SmartPtr<Object> unmapped = new Object;
    EXPECT_FALSE(mapping.mapAndAddNode(object.get(), object, unmapped));
    EXPECT_FALSE(mapping.mapAndAddNode(nullptr, object, unmapped));
    EXPECT_FALSE(mapping.mapAndAddNode(object.get(), nullptr, object));
    EXPECT_THAT(messages(),
                ElementsAre("The place of " + id + " in the scene is not finite.",
                            "Could not map and add the given node because could not find parent scene node.",
                            "Could not map and add the given node because it is NULL.",
                            "Could not map and add the given node because it's ogre parent node is NULL."));
}

TEST_F(NodeMapping, ANameInUseIsFreedOnRequest) {
    ASSERT_TRUE(map());
    EXPECT_FALSE(mapping.checkAndClear(id, false));
    EXPECT_TRUE(node(id));
    EXPECT_TRUE(mapping.checkAndClear(id, true));
    EXPECT_FALSE(node(id));
    EXPECT_TRUE(mapping.checkAndClear(id, false));
}

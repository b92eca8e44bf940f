#include "tests/support/OgreScene.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

TEST(SceneLayout, AllMappingsShareOneTreeOfNodes) {
    TESTS::OgreScene ogre;
    UpdateMapping::getInstance();
    Ogre::SceneNode* const root = ogre.scene.getSceneNode("root_SceneNode");
    ForwardMapping::getInstance();
    BackwardMapping::getInstance();

    EXPECT_EQ(root->getParentSceneNode(), ogre.scene.getRootSceneNode());
    EXPECT_THAT(root->getChildren(), ElementsAre(ogre.scene.getSceneNode("ground_area_SceneNode"),
                                                 ogre.scene.getSceneNode("floorplan_SceneNode"),
                                                 ogre.scene.getSceneNode("wall_construction_SceneNode")));
}

TEST(SceneLayout, AHiddenNodeKeepsItsPlace) {
    TESTS::OgreScene ogre;
    Ogre::SceneNode& wall = *ogre.scene.createSceneNode("Wall");
    Ogre::SceneNode& otherWall = *ogre.scene.createSceneNode("OtherWall");
    Ogre::SceneNode& plane = *ogre.scene.createSceneNode("Plane");
    EXPECT_EQ(placeOf(plane), nullptr);

    placeNode(plane, wall, false);
    EXPECT_EQ(plane.getParent(), nullptr);
    EXPECT_EQ(placeOf(plane), &wall);
    EXPECT_THAT(nodesBelow(wall), ElementsAre(&plane));

    placeNode(plane, otherWall, false);
    EXPECT_EQ(placeOf(plane), &otherWall);
    EXPECT_THAT(nodesBelow(wall), IsEmpty());

    placeNode(plane, otherWall, true);
    EXPECT_EQ(plane.getParent(), &otherWall);
    EXPECT_THAT(nodesBelow(otherWall), ElementsAre(&plane));

    placeNode(plane, wall, true);
    Ogre::SceneNode& door = *wall.createChildSceneNode("Door");
    EXPECT_THAT(nodesBelow(wall), UnorderedElementsAre(&plane, &door));

    placeNode(plane, wall, false);
    ogre.scene.destroySceneNode(&wall);
    EXPECT_EQ(placeOf(plane), nullptr);
}

TEST(SceneLayout, APartnerIsKnownUntilItIsDestroyed) {
    TESTS::OgreScene ogre;
    Ogre::SceneNode& chair = *ogre.scene.createSceneNode("Chair");
    Ogre::SceneNode& box = *ogre.scene.createSceneNode("Box");
    EXPECT_EQ(partnerOf(chair), nullptr);
    notePartner(chair, box);
    EXPECT_EQ(partnerOf(chair), &box);
    ogre.scene.destroySceneNode(&box);
    EXPECT_EQ(partnerOf(chair), nullptr);
}

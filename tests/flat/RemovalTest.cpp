#include "base/registry/BaseRegistry.h"
#include "tests/flat/FlatTest.h"
#include "tests/support/inventory.h"
#include "wrapper/mapping/UpdateMapping.h"

using namespace Brenlix;
using TESTS::inventory;
using TESTS::Names;

namespace {

/// Images are kept for the next project. The rest is made once, by OGRE or for every scene.
bool mayStay(const std::string& name) {
    static const Names FIXTURES{"Material BRENLIX_CUBE_MAP_MATERIAL_NAME",
                                "Material PreloadMaterial",
                                "Material Fonts/OpenSansSemibold",
                                "node Construction_Light_Node",
                                "node Scene_Light_Node",
                                "node SkyBoxNode"};
    return name.rfind("Texture ", 0) == 0 || name.find(" Ogre/") != std::string::npos || FIXTURES.count(name);
}

using Removal = TESTS::Rendering;

} // namespace

TEST_F(Removal, AHundredFlatsLeaveNothingBehind) {
    const Names before = inventory(ogre.scene);
    TESTS::RecordedLog log;
    const auto liveInAFlat = [&](std::initializer_list<E_SceneState> states) {
        TESTS::Flat flat;
        for (const E_SceneState state : states) {
            flat.showDrawing(state == WALL_CONSTRUCTION_STATE);
            WRAPPER::UpdateMapping::getInstance()->changeSceneState(state);
            manager.renderFrame(true);
        }
    };
    ogre.cameraNode.setPosition(-200, 160, 0);

    liveInAFlat({STILL_STATE, WALL_CONSTRUCTION_STATE, MOVE_STATE});
    const Names afterFirst = inventory(ogre.scene);
    for (const std::string& name : afterFirst)
        EXPECT_TRUE(before.count(name) || mayStay(name)) << name;
    EXPECT_EQ(BASE::BaseRegistry::getInstance()->getNumOfPooledObjects(), 0);

    TESTS::Leftovers leftovers;
    for (int round = 2; round <= 100; ++round) {
        liveInAFlat({MOVE_STATE});
        ASSERT_EQ(inventory(ogre.scene).size(), afterFirst.size()) << round;
        leftovers.count(round, ogre);
    }
    EXPECT_LT(leftovers.bytes(), 500000);
    EXPECT_THAT(log.takeTexts(), testing::IsEmpty());
}

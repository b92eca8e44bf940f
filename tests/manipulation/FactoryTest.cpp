#include "tests/manipulation/Gestures.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {
namespace {

struct Picking : testing::Test, Gestures {
    Picking() {
        buildRoom();
        table = putOnFloor(box({100, 70, 100}), {0, 0});
        vase = putOnTop(box({20, 30, 20}), table);
        lookFromAbove();
        useTool(WorkSpace::E_IU_SELECT_OBJECT);
    }

    std::vector<ObjectPtr> selection() const {
        std::vector<ObjectPtr> objects;
        for (const BASE::BaseObjectPtr& object : workSpace.getAllSelected())
            objects.emplace_back(static_cast<MODEL::Object*>(object.get()));
        return objects;
    }

    ObjectPtr table, vase;
};

TEST_F(Picking, AClickSelectsOneObjectOrWhatLiesBehindIt) {
    click(pixelOfPlan({0, 0}));
    EXPECT_EQ(selection(), std::vector{vase});

    pressKey(Qt::Key_Shift);
    click(pixelOfPlan({0, 0}));
    releaseKey(Qt::Key_Shift);
    EXPECT_EQ(selection(), std::vector{table});

    click(pixelOfPlan({150, 100}));
    EXPECT_TRUE(selection().empty());

    useTool(WorkSpace::E_IU_NONE);
    doubleClick(pixelOfPlan({40, 40}));
    EXPECT_EQ(selection(), std::vector{table});
    EXPECT_EQ(leftBehind(), "");
}

} // namespace
} // namespace Brenlix::TESTS

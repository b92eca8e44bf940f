#include "wrapper/picking/BoxTree.h"

#include <gtest/gtest.h>
#include <random>
#include <set>

using Brenlix::WRAPPER::BoxTree;
using Ogre::Vector3;

TEST(BoxTree, FindsEveryBoxAlongARayAndFewOthers) {
    // On a coarse grid, so that many boxes are flat and many rays run along an axis or graze a face.
    std::mt19937 random(1);
    const auto onGrid = [&random](int steps) {
        return Vector3{float(random() % steps), float(random() % steps), float(random() % steps)};
    };
    const auto anyBox = [&] {
        const Vector3 min = onGrid(30) * 33.3f;
        return Ogre::AxisAlignedBox(min, min + onGrid(3) * 33.3f);
    };
    for (const size_t count : {0, 1, 5, 1000}) {
        BoxTree::Boxes boxes(count);
        std::generate(boxes.begin(), boxes.end(), anyBox);
        boxes.resize(count + count / 5); // some without any extent
        BoxTree tree(boxes);
        size_t numVisits = 0;
        for (int round = 0; round < 1000; ++round) {
            if (count > 0 && round % 20 == 0) {
                boxes[random() % boxes.size()] = anyBox();
                tree.refit(boxes);
            }
            const Ogre::Ray ray(onGrid(30) * 33.3f, (onGrid(3) - 1) * (round % 2 ? 0.3f : -1.0f));
            std::set<size_t> found;
            tree.forEachAlong(ray, [&found](size_t i) { EXPECT_TRUE(found.insert(i).second); });
            for (size_t i = 0; i < boxes.size(); ++i)
                ASSERT_TRUE(found.count(i) || !ray.intersects(boxes[i]).first) << count << ' ' << round;
            numVisits += found.size();
        }
        EXPECT_LT(numVisits / 1000, 60u);
    }
}

#include "base/math/BoundingBox2.h"
#include "base/math/BoundingBox3.h"
#include "globals/SmartPtr.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

template<typename Corner, typename Box, typename V>
void expectCorners(const Box& box, const std::vector<V>& corners) {
    for (std::size_t i = 0; i < corners.size(); ++i)
        EXPECT_EQ(box.getVertex(Corner(i + 1)), corners[i]) << "corner " << i + 1;
}

void expectCorners(const BoundingBox2& box, const std::vector<Vector2>& corners) {
    expectCorners<E_BoundingBox2VertexType, BoundingBox2, Vector2>(box, corners);
}

void expectCorners(const BoundingBox3& box, const std::vector<Vector3>& corners) {
    expectCorners<E_BoundingBox3VertexType, BoundingBox3, Vector3>(box, corners);
}

} // namespace

TEST(BoundingBox, TwoCornersSpanAnAxisAlignedBox) {
    BoundingBox2 box({1, 2}, {5, 7});
    expectCorners(box, {{1, 2}, {5, 2}, {5, 7}, {1, 7}});
    EXPECT_TRUE(box.isAxisAligned());
    EXPECT_EQ(box.getMaximum(), Vector2(5, 7));
    // Nothing sorts the corners, and they may come from the box itself.
    box.setAABoundings(box.getMaximum(), box.getMinimum());
    expectCorners(box, {{5, 7}, {1, 7}, {1, 2}, {5, 2}});

    const BoundingBox3 solid({0, 0, 0}, {1, 2, 3});
    expectCorners(solid,
                  {{0, 0, 0}, {0, 0, 3}, {1, 0, 3}, {1, 0, 0}, {0, 2, 0}, {0, 2, 3}, {1, 2, 3}, {1, 2, 0}});
    EXPECT_TRUE(solid.isAxisAligned());
    EXPECT_EQ(solid.getMaximum(), Vector3(1, 2, 3));
}

TEST(BoundingBox, OnlyMinimumAndMaximumMayMoveAlone) {
    for (int corner = 0; corner <= 9; ++corner) {
        SCOPED_TRACE(corner);
        BoundingBox2 box({1, 2}, {5, 7});
        box.setVertex({9, 9}, E_BoundingBox2VertexType(corner));
        EXPECT_EQ(box.getVertex(E_BoundingBox2VertexType(corner)),
                  corner >= 1 && corner <= 4 ? Vector2(9, 9) : Vector2());
        EXPECT_EQ(box.isAxisAligned(), corner != 2 && corner != 4);

        BoundingBox3 solid({1, 2, 3}, {5, 7, 8});
        solid.setVertex({9, 9, 9}, E_BoundingBox3VertexType(corner));
        EXPECT_EQ(solid.getVertex(E_BoundingBox3VertexType(corner)),
                  corner >= 1 && corner <= 8 ? Vector3(9, 9, 9) : Vector3());
        EXPECT_EQ(solid.isAxisAligned(), corner < 2 || corner == 7 || corner == 9);
    }
    EXPECT_FALSE(BoundingBox2().isAxisAligned());
    EXPECT_FALSE(BoundingBox2({0, 0}, {1, 0}, {1, 1}, {0, 1}).isAxisAligned());
}

TEST(BoundingBox, AssignmentKeepsTheHolders) {
    const SmartPtr<BoundingBox3> held(new BoundingBox3({0, 0, 0}, {1, 1, 1}));
    held->setAABoundings({0, 0, 0}, {2, 2, 2});
    *held = BoundingBox3({0, 0, 0}, {3, 3, 3});
    EXPECT_EQ(held->getRefCount(), 1);
    EXPECT_EQ(held->getMaximum(), Vector3(3, 3, 3));
}

#include "base/math/Scaling.h"
#include "base/math/Translation.h"

#include <gtest/gtest.h>

using namespace Brenlix::BASE;

namespace {

/// Exactly, where `==` allows a tolerance.
template<typename Placement>
void expectValues(const Placement& placement, double x, double y, double z) {
    EXPECT_EQ(placement[0], x);
    EXPECT_EQ(placement[1], y);
    EXPECT_EQ(placement[2], z);
}

} // namespace

TEST(Scaling, NoFactorReachesZero) {
    expectValues(Scaling(0, 2, -0.0), 1e-8, 2, 1e-8);
    expectValues(Scaling(-5e-9, 1, 1), -1e-8, 1, 1);
    expectValues(Scaling(1e-8, -1e-8, 2), 1e-8, -1e-8, 2);
    expectValues(Scaling(2, 3, 4) - Scaling(2, 3.5, -4), 1e-8, -0.5, 8);
    expectValues(Scaling(2, 3, 4) * 0.0, 1e-8, 1e-8, 1e-8);
    expectValues(Scaling(2, 3, 4) * -1e-9, -1e-8, -1e-8, -1e-8);
    Scaling flat;
    flat.setYScale(0);
    expectValues(flat, 1, 1e-8, 1);
}

TEST(Scaling, CopiesRepairWhatIndexedWritingBroke) {
    Scaling broken;
    broken[1] = 0;
    expectValues(broken, 1, 0, 1);
    expectValues(Scaling(broken), 1, 1e-8, 1);
    Scaling assigned;
    assigned = broken;
    expectValues(assigned, 1, 1e-8, 1);
    broken.validate();
    expectValues(broken, 1, 1e-8, 1);
}

TEST(Scaling, StretchesVectors) {
    EXPECT_EQ(Scaling(2, 3, 4) * Vector3(1, -1, 0.5f), Vector3(2, -3, 2));
}

TEST(Translation, AddsUp) {
    Translation translation = Translation(1, -2, 0) + Translation(1, 1, 1) * 2;
    expectValues(translation, 3, 0, 2);
    translation -= Translation(2, 2, 2);
    translation.neg();
    expectValues(translation, -1, 2, 0);
}

TEST(Translation, KeepsTheFloatsOfAVector) {
    const Translation translation(Vector3(0.1f, 0.2f, 0.3f));
    EXPECT_EQ(translation.xTrans(), 0.10000000149011612);
    EXPECT_EQ(translation.toVector3().z(), 0.3f);
}

template<typename Placement>
class Placements : public testing::Test {};
using PlacementTypes = testing::Types<Scaling, Translation>;
TYPED_TEST_SUITE(Placements, PlacementTypes);

TYPED_TEST(Placements, AreEqualWithinTheirTolerance) {
    EXPECT_TRUE(TypeParam(1, 1, 1) == TypeParam(1 + 5e-11, 1, 1));
    EXPECT_TRUE(TypeParam(1, 1, 1) != TypeParam(1 + 2e-10, 1, 1));
}

TYPED_TEST(Placements, DieOfAnIndexPastTheEnd) {
    EXPECT_DEATH(TypeParam()[3], "assertion failure");
}

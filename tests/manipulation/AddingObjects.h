#pragma once

#include "model/ModelParser.h"
#include "tests/manipulation/Drags.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

namespace ARTICLES {
enum : int {
    SOFA = 1001,
    ARMCHAIR,
    TABLE,
    SIDEBOARD,
    BOOKSHELF,
    TELEVISION,
    BED,
    NIGHTSTAND,
    WARDROBE,
    CHEST,
    DESK,
    BASE_UNIT,
    SINK,
    COOKER,
    FRIDGE,
    WALL_UNIT,
    HOOD,
    DINING_TABLE,
    CHAIR,
    BATH,
    SHOWER,
    TOILET,
    WASHBASIN,
    MIRROR,
    FLOOR_LAMP,
    TABLE_LAMP,
    PENDANT,
    RUG,
    PLANT,
    PICTURE,
    DOOR,
    WINDOW = 1033
};
}

/// Drops things of the catalog into a room, and tells how they stand.
struct AddingObjects : testing::Test, Drags {
    void TearDown() override { EXPECT_EQ(leftBehind(), ""); }

    std::vector<ObjectPtr> objects() const {
        const auto found = MODEL::ModelParser(floorplan()).parse().getFoundObjects();
        return {found.begin(), found.end()};
    }

    /// The one object that the drop adds.
    ObjectPtr add(const QUrl& url, const Vector3& point) {
        const std::vector<ObjectPtr> before = objects();
        EXPECT_TRUE(drop(url, point));
        EXPECT_EQ(objects().size(), before.size() + 1);
        for (const ObjectPtr& object : objects())
            if (std::count(before.begin(), before.end(), object) == 0) return object;
        throw std::runtime_error("Nothing has been added.");
    }

    static Vector3 centreOf(const ObjectPtr& object) { return object->getWorldMatrix() * Vector3(); }
    static Vector3 turned(const ObjectPtr& object, const Vector3& axis) {
        return object->getWorldMatrix() * axis - centreOf(object);
    }
    static Vector3 frontOf(const ObjectPtr& object) { return turned(object, {0, 0, 1}); }
    static void expectUprightFacing(const ObjectPtr& object, const Vector3& direction) {
        EXPECT_LT((turned(object, {0, 1, 0}) - Vector3(0, 1, 0)).length(), 0.001);
        EXPECT_LT((turned(object, {0, 0, 1}) - direction).length(), 0.001);
    }

    float floorLevel() const { return floor()->getWorldMin().y(); }
};

} // namespace Brenlix::TESTS

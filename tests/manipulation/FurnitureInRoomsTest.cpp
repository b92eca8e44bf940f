// Drags furniture of the catalog to random places in rooms of every shape. It has to end within the floor's
// outline, and under the pointer where there is room. Then drops everything that the catalog has on random
// pixels: whatever becomes of it has to make sense.
//
// FURNITURE_SEED, FURNITURE_DRAGS and FURNITURE_DROPS in the environment make other and longer runs.

#include "manipulation/objects/MoveObjectManipulator.h"
#include "manipulation/objects/PlaceFinder.h"
#include "model/ModelParser.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/UrlManager.h"
#include "tests/manipulation/FurnishedRoom.h"
#include "tests/support/fromEnvironment.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/footing.h"

#include <QPolygonF>
#include <QtMath>
#include <random>
#include <set>

namespace Brenlix::TESTS {
namespace {

using BASE::Vector2;
using BASE::Vector3;

constexpr int USUAL_DRAGS = 2000, USUAL_DROPS = 2000;
constexpr float ROUNDING = 0.05f; // centimetres

Workbench::Corners circle(int numCorners, float radius) {
    Workbench::Corners corners;
    for (int i = 0; i < numCorners; ++i) {
        const double angle = 2 * M_PI * (i + 0.5) / numCorners;
        corners.emplace_back(float(radius * std::cos(angle)), float(radius * std::sin(angle)));
    }
    return corners;
}

const std::pair<const char*, Workbench::Corners> ROOMS[] = {
    {"L", {{-250, -200}, {250, -200}, {250, 40}, {20, 40}, {20, 200}, {-250, 200}}},
    {"T", {{-250, -200}, {250, -200}, {250, 30}, {130, 30}, {130, 200}, {-120, 200}, {-120, 30}, {-250, 30}}},
    {"U", {{-250, -200}, {250, -200}, {250, 200}, {50, 200}, {50, 20}, {-50, 20}, {-50, 200}, {-250, 200}}},
    {"pillar",
     {{-250, -200}, {-40, -200}, {-40, -170}, {40, -170}, {40, -200}, {250, -200}, {250, 200}, {-250, 200}}},
    {"recess",
     {{-250, -150}, {-60, -150}, {-60, -200}, {50, -200}, {50, -150}, {250, -150}, {250, 200}, {-250, 200}}},
    {"bay",
     {{-250, -120},
      {-110, -120},
      {-60, -200},
      {60, -200},
      {110, -120},
      {250, -120},
      {250, 200},
      {-250, 200}}},
    {"octagon", circle(8, 230)},
    {"round", circle(40, 230)},
};

class FurnitureInRooms : public FurnishedRoom {
protected:
    /// Seen from above, smaller by `margin` on each side, as it would be at that place.
    static QPolygonF footprintOf(const ObjectPtr& object, const Vector2& place, float margin) {
        const Vector3 min = object->getGeometry()->getMin() + Vector3(margin, 0, margin);
        const Vector3 max = object->getGeometry()->getMax() - Vector3(margin, 0, margin);
        const Vector3 origin = centreOf(object);
        QPolygonF footprint;
        for (const auto& [x, z] :
             {std::pair(min.x(), min.z()), {max.x(), min.z()}, {max.x(), max.z()}, {min.x(), max.z()}}) {
            const Vector3 corner = object->getWorldMatrix() * Vector3(x, 0, z) - origin;
            footprint << QPointF(corner.x() + place.x(), corner.z() + place.y());
        }
        return footprint;
    }

    static Vector2 placeOf(const ObjectPtr& object) { return {centreOf(object).x(), centreOf(object).z()}; }

    bool fits(const ObjectPtr& object, const Vector2& place, float margin) const {
        return footprintOf(object, place, margin).subtracted(outline).isEmpty();
    }

    /// As a quick hand does it: in one leap. False when the pointer would leave the view.
    static bool dragTo(const ObjectPtr& object, const Vector2& target) {
        const QPoint from = pixelAt(object);
        const Vector3 grabbed = WRAPPER::BackwardMapping::getInstance()
                                    ->performRayCastFromScreen(from.x(), from.y(), {}, true, nullptr)
                                    .point;
        const Vector2 way = target - placeOf(object);
        const QPoint to = pixelOf(grabbed + Vector3(way.x(), 0, way.y()));
        if (!QRect(0, 0, WIDTH, HEIGHT).contains(to)) return false;

        const SmartPtr<MANIPULATION::MoveObjectManipulator> hand =
            new MANIPULATION::MoveObjectManipulator(object->getObjectId(), from);
        QMouseEvent move(QEvent::MouseMove, to, Qt::NoButton, Qt::LeftButton, {});
        EXPECT_TRUE(hand->init(&move));
        return hand->finish();
    }

    void build(const Workbench::Corners& corners) {
        workSpace.clear(true, 0);
        buildRoom(corners);
        outline.clear();
        for (const Vector2& corner : corners)
            outline << QPointF(corner.x(), corner.y());
    }

    // Drops

    std::set<BASE::BaseObject*> everything() const {
        const auto found = MODEL::ModelParser(floorplan()).parse().getFoundObjects();
        std::set<BASE::BaseObject*> objects;
        for (const ObjectPtr& object : found)
            objects.insert(object.get());
        return objects;
    }

    static bool belongsToWalls(int article) {
        const auto parents =
            ROZOZODOZERI::ModelHandler().getModelMetaData(QString::number(article))->getValidParents();
        return std::count(parents.begin(), parents.end(), E_VP_WALL) > 0;
    }

    /// What the user points at there; null in the sky.
    static BASE::BaseObjectPtr pointedAt(const QPoint& pixel) {
        const auto hit = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(
            pixel.x(), pixel.y(), {}, true, nullptr);
        return BASE::BaseRegistry::getInstance()->getObject(hit.objectId);
    }

    /// Null when it has been refused; the status line tells why then.
    ObjectPtr drop(int article, const QPoint& pixel) {
        using ROZOZODOZERI::UrlManager;
        StateHandler::getInstance()->newStatusMessage({}, E_ST_INFO, 0);
        const std::set<BASE::BaseObject*> before = everything();
        QMimeData data;
        data.setUrls({UrlManager::getInstance()->getUrl(UrlManager::E_UT_MODEL, QString::number(article))});
        if (dragEnter(data, pixel) && Gestures::dragTo(pixel))
            dropAt(pixel);
        else
            dragLeave();
        EXPECT_EQ(leftBehind(), "");
        for (BASE::BaseObject* const object : everything())
            if (before.count(object) == 0) return dynamic_cast<MODEL::Object*>(object);
        return nullptr;
    }

    /// Empty when it stands or hangs as furniture does.
    std::string faultOf(const ObjectPtr& object, const ObjectPtr& pointedAt) const {
        constexpr float UNEVEN = 3.1f; // centimetres
        const Vector3 min = object->getWorldMin(), max = object->getWorldMax();
        const auto low = float(floorplan()->getTranslation().yTrans());
        const auto high = low + float(WORKBENCH::ManipulationHelper::getRoomHeight(floorplan()));
        const BASE::BaseObjectPtr parent = object->getParent();
        if (min.y() < low - 1 || max.y() > high + 1) return "it reaches through the floor or the ceiling";
        if (dynamic_cast<MODEL::Wall*>(parent.get())) return {};
        if (!fits(object, placeOf(object), ROUNDING)) return "it cuts into a wall";
        if (parent == ceiling()) return high - max.y() < 1 ? "" : "it hangs in the air";
        if (const auto* const plane = dynamic_cast<MODEL::Plane*>(parent.get());
            plane && plane->getPlaneType() == MODEL::E_PLANE_INNERWALL)
            return {};
        if (parent == floor()) {
            if (min.y() - low > ROUNDING) return "it floats above the floor";
            // Walls go before furniture: they may push it back or turn it.
            const bool isFree = fits(object, placeOf(object), -1) && frontOf(object).z() > 0.99f;
            const bool isLower =
                max.y() - min.y() < 3 || (pointedAt && pointedAt->getWorldMin().y() > max.y() - 1);
            const bool isBeside = !pointedAt || isLower || !isFree || !overlap(object, pointedAt);
            return isBeside ? "" : "it cuts into what was pointed at";
        }
        const auto below = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
            {centreOf(object).x(), min.y() + UNEVEN, centreOf(object).z()}, {0, -1, 0}, true, {object}, true,
            nullptr);
        const bool isCarried = below.objectId == parent->getObjectId() && below.distance < 2 * UNEVEN;
        return isCarried ? "" : "it stands in the air";
    }

    /// Seen from above.
    static bool overlap(const ObjectPtr& a, const ObjectPtr& b) {
        constexpr float TOUCHING = 1; // centimetres
        return !footprintOf(a, placeOf(a), TOUCHING)
                    .intersected(footprintOf(b, placeOf(b), TOUCHING))
                    .isEmpty();
    }

    QPolygonF outline;
};

TEST_F(FurnitureInRooms, ItStandsInNoWallAndUnderThePointerWhereThereIsRoom) {
    enum {
        SOFA = 1001,
        ARMCHAIR,
        COFFEE_TABLE,
        BED = 1007,
        WARDROBE = 1009,
        DESK = 1011,
        BASE_UNIT,
        CHAIR = 1019
    };
    constexpr float MARGIN = 2, PIXEL = 2; // centimetres
    const int numDrags = fromEnvironment("FURNITURE_DRAGS", USUAL_DRAGS);
    std::mt19937 random(unsigned(fromEnvironment("FURNITURE_SEED", 1)));
    const auto between = [&random](float low, float high) {
        return std::uniform_real_distribution<float>(low, high)(random);
    };

    for (const auto& [name, corners] : ROOMS) {
        build(corners);
        lookFromAbove();
        for (const unsigned int article :
             {SOFA, ARMCHAIR, COFFEE_TABLE, BED, WARDROBE, DESK, BASE_UNIT, CHAIR}) {
            const ObjectPtr object = putOnFloor(catalogObject(article), {-100, 0});
            const int numHere = numDrags / int(std::size(ROOMS)) / 8;
            for (int drag = 0; drag < numHere;) {
                const double angle = 45 * std::uniform_int_distribution(0, 7)(random);
                object->setRotation({E_AO_YXY, 0, 0, angle});
                const Vector2 from = placeOf(object), target(between(-300, 300), between(-250, 250));
                if (!dragTo(object, target)) continue;
                ++drag;
                const Vector2 place = placeOf(object);
                const auto where = [&] {
                    std::ostringstream text;
                    text << name << ", article " << article << " turned by " << angle << " from " << from.x()
                         << ' ' << from.y() << " to " << target.x() << ' ' << target.y() << " ended at "
                         << place.x() << ' ' << place.y();
                    return text.str();
                };
                EXPECT_TRUE(fits(object, place, ROUNDING)) << where();
                EXPECT_TRUE(place.distance(target) < PIXEL || !fits(object, target, -MARGIN)) << where();
            }
            workSpace.deleteObject(object->getObjectId());
        }
    }
}

TEST_F(FurnitureInRooms, ItTurnsToAWallAndNotToAndFroBetweenTwo) {
    constexpr int SOFA = 1001, FARTHEST = 400, STEP = 2; // centimetres, a slow hand's
    constexpr int MOST_TURNS = 6;                        // on a way past a projecting corner, and back again
    for (const auto& [name, corners] : ROOMS) {
        build(corners);
        const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {-100, 0});
        const MANIPULATION::PlaceFinder places(sofa, false, floorplan());
        const Vector3 start = centreOf(sofa);
        for (int direction = 0; direction < 360; direction += 20) {
            const double angle = qDegreesToRadians(double(direction));
            int numTurns = 0;
            BASE::Rotation before;
            for (int way = 0; way < FARTHEST; way += STEP) {
                const Vector3 place(start.x() + float(way * std::cos(angle)), 0,
                                    start.z() + float(way * std::sin(angle)));
                const BASE::Rotation now = places.placeOn(*floor(), place).pose.rotation;
                numTurns += now != before;
                before = now;
            }
            EXPECT_LE(numTurns, MOST_TURNS) << name << ", towards " << direction << " degrees";
        }
    }
}

TEST_F(FurnitureInRooms, LookingForAPlaceMovesNothing) {
    constexpr int SOFA = 1001;
    build(ROOMS[0].second);
    const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {-100, 0});
    const std::string before = describe();
    BASE::Pose wanted = sofa->getPose();
    wanted.translation = wanted.translation + BASE::Translation(-150, 0, 0);
    const WORKBENCH::Stand stand = WORKBENCH::findStand(sofa, wanted, true);
    EXPECT_EQ(stand.footing, WORKBENCH::Footing::PUSHED);
    EXPECT_EQ(describe(), before);
    EXPECT_TRUE(TOOLBOX::CollisionHandler::getInstance()->getCurrentCollidingPlaneIds().empty());

    WORKBENCH::standAt(sofa, stand);
    EXPECT_THAT(frontOf(sofa), isAbout({1, 0, 0}, 0.01f));
    EXPECT_NEAR(sofa->getWorldMin().x(), -250, 0.1);
}

TEST_F(FurnitureInRooms, WhatASlantedWallPushesOffASideboardStandsInFrontOfIt) {
    enum { COFFEE_TABLE = 1003, SIDEBOARD, DESK = 1011 };
    build(circle(8, 230));
    const ObjectPtr sideboard = putOnFloor(catalogObject(SIDEBOARD), {100, -90});
    const Vector3 min = sideboard->getWorldMin(), max = sideboard->getWorldMax();
    lookFrom({-100, 400, 100}, centreOf(sideboard));
    int numOnFloor = 0;
    for (const int article : {COFFEE_TABLE, DESK})
        for (float x = min.x() + 10; x < max.x(); x += 10)
            for (float z = min.z() + 7; z < max.z(); z += 7) {
                const ObjectPtr table = drop(article, pixelOf({x, max.y(), z}));
                if (!table) continue;
                EXPECT_EQ(faultOf(table, sideboard), "") << article << " at " << x << ", " << z;
                numOnFloor += table->getParent() == floor().get();
                undo();
            }
    EXPECT_GT(numOnFloor, 0);
}

TEST_F(FurnitureInRooms, WhatAnArmchairCannotCarryStandsBesideItAlsoWhereAWallTurnsIt) {
    enum { SOFA = 1001, ARMCHAIR, SIDEBOARD = 1004 };
    build({{-250, -200}, {250, -200}, {250, 200}, {-250, 200}});
    for (const Vector2& place : {Vector2(0, 0), {-200, -100}, {205, 155}, {0, -155}}) {
        const ObjectPtr armchair = putOnFloor(catalogObject(ARMCHAIR), place);
        for (const Vector3& eye : {Vector3(0, 900, 1), Vector3(-500, 600, 600), Vector3(0, 165, 190)}) {
            SCOPED_TRACE(testing::Message() << place.x() << ", " << place.y() << " from " << eye.y());
            lookFrom(eye, centreOf(armchair));
            for (const int article : {SOFA, ARMCHAIR, SIDEBOARD}) {
                const ObjectPtr thing = drop(article, pixelAt(armchair));
                ASSERT_TRUE(thing);
                EXPECT_EQ(thing->getParent(), floor().get());
                EXPECT_FALSE(overlap(thing, armchair)) << article;
                undo();
            }
        }
        workSpace.deleteObject(armchair->getObjectId());
    }

    lookFromAbove();
    workSpace.setObjectRelocation(true);
    const ObjectPtr armchair = putOnFloor(catalogObject(ARMCHAIR), {0, 0});
    const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {-200, 0});
    sofa->setRotation({E_AO_YXY, 0, 0, 90});
    EXPECT_TRUE(dragTo(sofa, {0, 0}));
    EXPECT_FALSE(overlap(sofa, armchair));
    EXPECT_LT(placeOf(sofa).length(), 100) << "close to it";
}

TEST_F(FurnitureInRooms, WhateverIsDroppedAnywhereMakesSense) {
    enum {
        TABLE = 1003,
        SIDEBOARD,
        BOOKSHELF,
        TELEVISION,
        BED,
        WARDROBE = 1009,
        TABLE_LAMP = 1026,
        FIRST = 1001,
        LAST = 1034
    };
    const int seed = fromEnvironment("FURNITURE_SEED", 1);
    const int numDrops = fromEnvironment("FURNITURE_DROPS", USUAL_DROPS) / int(std::size(ROOMS));
    std::mt19937 random{unsigned(seed)};
    const auto between = [&random](int low, int high) {
        return std::uniform_int_distribution(low, high)(random);
    };

    for (const auto& [name, corners] : ROOMS) {
        const bool isSmall = std::string(name) == "octagon" || std::string(name) == "round";
        build(corners);
        putOnFloor(catalogObject(WARDROBE), {-110, -88});
        putOnTop(catalogObject(TELEVISION), putOnFloor(catalogObject(SIDEBOARD), {100, -90}));
        putOnTop(catalogObject(TABLE_LAMP), putOnFloor(catalogObject(TABLE), {0, -20}));
        for (int drop = 0; drop < numDrops; ++drop) {
            if (drop % 5 == 0) {
                const Vector3 target(float(between(-250, 250)), float(between(0, 200)),
                                     float(between(-200, 200)));
                if (between(0, 2) == 0)
                    lookFromAbove();
                else if (between(0, 1) == 0)
                    lookFrom({float(between(-500, 500)), 600, 600}, {0, 0, 0});
                else
                    lookFrom({float(between(-190, 190)), 165, 15}, target);
            }
            int article = between(FIRST, LAST);
            if (article == BED && isSmall) article = TABLE; // it has no room beside all that
            const QPoint pixel(between(0, WIDTH - 1), between(0, HEIGHT - 1));
            const BASE::BaseObjectPtr target = pointedAt(pixel);
            const ObjectPtr object = this->drop(article, pixel);
            const std::string where = "FURNITURE_SEED=" + std::to_string(seed) + ", drop " +
                                      std::to_string(drop) + " into the " + name + ": article " +
                                      std::to_string(article) + " on " +
                                      (target ? target->getObjectId() : "the sky");
            if (object) {
                EXPECT_EQ(faultOf(object, dynamic_cast<MODEL::Object*>(target.get())), "") << where;
                undo();
            } else {
                const std::string reason = statusMessage().toStdString();
                EXPECT_TRUE(!target || reason.find("::") != std::string::npos) << where << ": " << reason;
                EXPECT_TRUE(belongsToWalls(article) || reason.find("zu groß") == std::string::npos) << where;
            }
        }
    }
}

} // namespace
} // namespace Brenlix::TESTS

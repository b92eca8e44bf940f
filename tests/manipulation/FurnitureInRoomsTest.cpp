// Drags furniture of the catalog to random places in rooms of every shape. It has to end within the floor's
// outline, and under the pointer where there is room.
//
// FURNITURE_SEED and FURNITURE_DRAGS in the environment make other and longer runs.

#include "manipulation/objects/MoveObjectManipulator.h"
#include "tests/manipulation/FurnishedRoom.h"
#include "workbench/commands/ManipulationHelper.h"

#include <QPolygonF>
#include <QtMath>
#include <random>

namespace Brenlix::TESTS {
namespace {

using BASE::Vector2;
using BASE::Vector3;

constexpr int USUAL_DRAGS = 2000;

int fromEnvironment(const char* name, int usual) {
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : usual;
}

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
    constexpr float ROUNDING = 0.05f, MARGIN = 2, PIXEL = 2; // centimetres
    const int numDrags = fromEnvironment("FURNITURE_DRAGS", USUAL_DRAGS);
    std::mt19937 random(unsigned(fromEnvironment("FURNITURE_SEED", 1)));
    const auto between = [&random](float low, float high) {
        return std::uniform_real_distribution<float>(low, high)(random);
    };

    for (const auto& [name, corners] : ROOMS) {
        workSpace.clear(true, 0);
        buildRoom(corners);
        lookFromAbove();
        outline.clear();
        for (const Vector2& corner : corners)
            outline << QPointF(corner.x(), corner.y());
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
    constexpr int MOST_TURNS = 4;                        // on a way past a projecting corner
    for (const auto& [name, corners] : ROOMS) {
        workSpace.clear(true, 0);
        buildRoom(corners);
        const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {-100, 0});
        const BASE::Translation start = sofa->getTranslation();
        for (int direction = 0; direction < 360; direction += 20) {
            const double angle = qDegreesToRadians(double(direction));
            int numTurns = 0;
            sofa->setRotation({});
            for (int way = 0; way < FARTHEST; way += STEP) {
                const Vector3 front = frontOf(sofa);
                sofa->setTranslation(start +
                                     BASE::Translation(way * std::cos(angle), 0, way * std::sin(angle)));
                WORKBENCH::ManipulationHelper::settle(sofa, true);
                numTurns += front * frontOf(sofa) < 0.99f;
            }
            EXPECT_LE(numTurns, MOST_TURNS) << name << ", towards " << direction << " degrees";
        }
    }
}

} // namespace
} // namespace Brenlix::TESTS

#include "app/view/firstViews.h"

#include <QMatrix4x4>
#include <QtMath>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

/// What is so many centimetres before the camera, `turn` degrees beside the middle of its picture.
QPointF aheadOf(const NAVIGATION::AdjustmentSettings& camera, double turn, double distance = 60) {
    const double yaw = qDegreesToRadians(camera.yaw + turn);
    return {camera.x + distance * std::sin(yaw), camera.z - distance * std::cos(yaw)};
}

} // namespace

TEST(FirstViews, ShowTheWholeRoomAndStandInIt) {
    constexpr float HEIGHT = 270, ASPECT_RATIO = 1.8f;
    const QPolygonF rooms[] = {
        QRectF(-100, -75, 200, 150),
        QRectF(700, -1400, 300, 1200),
        QRectF(-1500, -1500, 3000, 3000), // the camera can't go far enough
        QPolygonF({{0, 0}, {900, 0}, {900, 200}, {200, 200}, {200, 900}, {0, 900}}),
        QPolygonF({{-300, -270}, {300, -270}, {300, 70}, {40, 70}, {40, 270}, {-300, 270}}),
        QPolygonF({{0, 0}, {320, 0}, {320, 205}, {285, 205}, {285, 240}, {0, 240}}), // a pillar
    };
    for (const QPolygonF& room : rooms) {
        SCOPED_TRACE(room.boundingRect().width());
        const NAVIGATION::AdjustmentSettings camera = overviewOf(room, HEIGHT, ASPECT_RATIO, {});
        QMatrix4x4 toScreen;
        toScreen.perspective(float(camera.fieldOfView), ASPECT_RATIO, 10, 15000);
        toScreen.rotate(float(camera.pitch), 1, 0, 0);
        toScreen.rotate(float(camera.yaw), 0, 1, 0);
        toScreen.translate(-QVector3D(float(camera.x), float(camera.y), float(camera.z)));
        float reach = 0;
        for (const QPointF& corner : room)
            for (const float y : {0.0f, HEIGHT}) {
                const QVector3D seen = toScreen * QVector3D(float(corner.x()), y, float(corner.y()));
                reach = std::max({reach, std::abs(seen.x()), std::abs(seen.y())});
            }
        EXPECT_LT(reach, 1);
        EXPECT_GT(reach, 0.8);

        const NAVIGATION::AdjustmentSettings plan = planOf(room, ASPECT_RATIO, {});
        QRectF seen(0, 0, plan.orthographicWidth, plan.orthographicHeight);
        seen.moveCenter({plan.x, plan.z});
        EXPECT_TRUE(seen.contains(room.boundingRect()));
        constexpr double WALL = 20;
        EXPECT_GT(room.boundingRect().top() - WALL - seen.top(), 0.07 * seen.height()) << "for the headline";

        const NAVIGATION::AdjustmentSettings walker = viewInto(room, {}, {-550, 170, -550});
        for (const double turn : {-40, 0, 40})
            EXPECT_TRUE(room.containsPoint(aheadOf(walker, turn), Qt::OddEvenFill)) << "turned by " << turn;
        constexpr double NO_WALL_TO_SEE_THROUGH = 30;
        for (int turn = 0; turn < 360; turn += 30)
            EXPECT_TRUE(room.containsPoint(aheadOf(walker, turn, NO_WALL_TO_SEE_THROUGH), Qt::OddEvenFill))
                << "turned by " << turn;
    }
}

TEST(FirstViews, DoNotStandBehindACupboard) {
    const QPolygonF kitchen({{0, 0}, {420, 0}, {420, 180}, {300, 180}, {300, 330}, {0, 330}});
    const std::vector<QRectF> fridge = {{300, 0, 120, 70}};
    const std::vector<QRectF> everyCorner = {
        {0, 0, 60, 160}, {300, 0, 120, 70}, {240, 270, 60, 60}, {0, 240, 160, 90}};
    for (const std::vector<QRectF>& cupboards : {fridge, everyCorner}) {
        const NAVIGATION::AdjustmentSettings walker = viewInto(kitchen, cupboards, {-550, 170, -550});
        for (const QRectF& cupboard : cupboards) {
            EXPECT_FALSE(cupboard.contains(walker.x, walker.z));
            for (const double turn : {-40, 0, 40})
                EXPECT_FALSE(cupboard.contains(aheadOf(walker, turn))) << "turned by " << turn;
        }
    }
}

#include "app/view/firstViews.h"

#include "globals/settings/PresetManager.h"
#include "workbench/showroom/standpoint.h"

#include <QLineF>
#include <QVector3D>
#include <QtMath>

#include <algorithm>
#include <cmath>
#include <limits>

namespace Brenlix {

using NAVIGATION::AdjustmentSettings;

namespace {

constexpr float MARGIN = 1.08f; ///< the view is so much larger than the room's picture
const QVector3D UP(0, 1, 0);
const QVector3D TO_OVERVIEW = QVector3D(0.38f, 0.85f, 1).normalized();

double yawOf(double x, double z) {
    return qRadiansToDegrees(std::atan2(x, -z));
}

/// How far a point lies from the middle of a view along `ahead`, as if the view were square.
float offCentre(const QVector3D& point, const QVector3D& ahead, double aspectRatio) {
    const QVector3D right = QVector3D::crossProduct(ahead, UP).normalized();
    return MARGIN * std::max(std::abs(QVector3D::dotProduct(point, right)) / float(aspectRatio),
                             std::abs(QVector3D::dotProduct(point, QVector3D::crossProduct(right, ahead))));
}

QVector3D keepInNavigationCube(const QVector3D& position) {
    const auto keep = [](float value, E_PresetValue min, E_PresetValue max) {
        return std::clamp(value, PresetManager::getPreset(min).toFloat(),
                          PresetManager::getPreset(max).toFloat());
    };
    return {keep(position.x(), E_PV_MIN_CUBE_X, E_PV_MAX_CUBE_X),
            keep(position.y(), E_PV_MIN_CUBE_Y, E_PV_MAX_CUBE_Y),
            keep(position.z(), E_PV_MIN_CUBE_Z, E_PV_MAX_CUBE_Z)};
}

/// Away from its walls. Outside the room where these turn outwards.
QPointF placeInCorner(const QPolygonF& room, int corner) {
    constexpr double FROM_WALLS = 70; // centimetres
    QLineF before(room[corner], room[(corner + room.size() - 1) % room.size()]);
    QLineF after(room[corner], room[(corner + 1) % room.size()]);
    const double step = std::min({FROM_WALLS, before.length() / 4, after.length() / 4});
    before.setLength(step);
    after.setLength(step);
    return before.p2() + after.p2() - room[corner];
}

/// Its distance, in a view that begins and points as the line does. The outlines are those of the room and of
/// what stands in it.
double nearestWallIn(const QLineF& view, const std::vector<QPolygonF>& outlines) {
    constexpr double BEYOND_EVERY_WALL = 1e5; // centimetres
    double nearest = BEYOND_EVERY_WALL;
    for (const double turn : {-40, -20, 0, 20, 40}) {
        QLineF ray = view;
        ray.setAngle(view.angle() + turn);
        ray.setLength(BEYOND_EVERY_WALL);
        for (const QPolygonF& outline : outlines)
            for (int corner = 0; corner < outline.size(); ++corner) {
                const QLineF wall(outline[corner], outline[(corner + 1) % outline.size()]);
                QPointF end;
                if (ray.intersects(wall, &end) == QLineF::BoundedIntersection)
                    nearest = std::min(nearest, QLineF(view.p1(), end).length());
            }
    }
    return nearest;
}

} // namespace

AdjustmentSettings overviewOf(const QPolygonF& room, double height, double aspectRatio,
                              AdjustmentSettings camera) {
    const QPointF middle = room.boundingRect().center();
    const QVector3D centre(float(middle.x()), float(height / 3), float(middle.y()));
    std::vector<QVector3D> corners;
    for (const QPointF& corner : room)
        for (const double y : {0.0, height})
            corners.emplace_back(float(corner.x()), float(y), float(corner.y()));

    auto slope = float(std::tan(qDegreesToRadians(camera.fieldOfView / 2)));
    float distance = 0;
    for (const QVector3D& corner : corners)
        distance = std::max(distance, offCentre(corner - centre, -TO_OVERVIEW, aspectRatio) / slope +
                                          QVector3D::dotProduct(corner - centre, TO_OVERVIEW));

    // Where the camera may not go far enough, it takes a wider view.
    const QVector3D position = keepInNavigationCube(centre + distance * TO_OVERVIEW);
    const QVector3D ahead = (centre - position).normalized();
    for (const QVector3D& corner : corners)
        slope = std::max(slope, offCentre(corner - position, ahead, aspectRatio) /
                                    std::max(QVector3D::dotProduct(corner - position, ahead), 1.0f));

    camera.x = position.x();
    camera.y = position.y();
    camera.z = position.z();
    camera.yaw = yawOf(ahead.x(), ahead.z());
    camera.pitch = qRadiansToDegrees(std::asin(-ahead.y()));
    camera.fieldOfView = std::min<double>(2 * qRadiansToDegrees(std::atan(slope)),
                                          PresetManager::getPreset(E_PV_FLIGHT_NAV_FOV_MAX).toDouble());
    return camera;
}

AdjustmentSettings viewInto(const QPolygonF& room, const std::vector<QRectF>& obstacles,
                            AdjustmentSettings camera) {
    // What was furnished from above is seen best from the same side: each centimetre that the view goes that
    // way counts like so much more distance from the nearest wall.
    constexpr double SAME_SIDE = 0.3;
    constexpr double SPACE = 40; // centimetres; much closer, the eye would see through a wall
    const QPointF towardsOverview(TO_OVERVIEW.x(), TO_OVERVIEW.z());
    std::vector<QPolygonF> outlines(obstacles.begin(), obstacles.end());
    outlines.push_back(room);
    double best = -std::numeric_limits<double>::infinity();
    for (int corner = 0; corner < room.size(); ++corner) {
        const QPointF place = WORKBENCH::standpointIn(room, placeInCorner(room, corner), obstacles, SPACE);
        for (const QPointF& target : room) {
            const QLineF view(place, target);
            const double quality = nearestWallIn(view, outlines) -
                                   SAME_SIDE * QPointF::dotProduct(target - place, towardsOverview);
            if (quality <= best) continue;
            best = quality;
            camera.x = place.x();
            camera.z = place.y();
            camera.yaw = yawOf(view.dx(), view.dy());
        }
    }
    return camera;
}

bool isBlocked(const AdjustmentSettings& walker, const std::vector<QRectF>& obstacles) {
    constexpr double CLOSE = 60; // centimetres
    const QPointF place(walker.x, walker.z);
    const double yaw = qDegreesToRadians(walker.yaw);
    const QLineF view(place, place + QPointF(std::sin(yaw), -std::cos(yaw)));
    return std::any_of(obstacles.begin(), obstacles.end(),
                       [&place](const QRectF& obstacle) { return obstacle.contains(place); }) ||
           nearestWallIn(view, {obstacles.begin(), obstacles.end()}) < CLOSE;
}

AdjustmentSettings planOf(const QPolygonF& room, double aspectRatio, AdjustmentSettings camera) {
    constexpr double WALLS_AND_MARGIN = 100; // centimetres, on both sides together
    constexpr double WITH_HEADLINE = 1.15;   // unit and area stand above the plan, also in a low window
    const QRectF bounds = room.boundingRect();
    camera.x = bounds.center().x();
    camera.z = bounds.center().y();
    camera.orthographicHeight = std::max(WITH_HEADLINE * (bounds.height() + WALLS_AND_MARGIN),
                                         (bounds.width() + WALLS_AND_MARGIN) / aspectRatio);
    camera.orthographicWidth = camera.orthographicHeight * aspectRatio;
    return camera;
}

} // namespace Brenlix

#include "workbench/showroom/standpoint.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Brenlix::WORKBENCH {

namespace {

constexpr double ENOUGH_SPACE = 80; // on all sides, in centimetres

double distanceToWall(const QPointF& place, const QPointF& begin, const QPointF& end) {
    const QPointF wall = end - begin, way = place - begin;
    const double length = QPointF::dotProduct(wall, wall);
    const double share = length > 0 ? std::clamp(QPointF::dotProduct(way, wall) / length, 0.0, 1.0) : 0;
    const QPointF rest = way - share * wall;
    return std::hypot(rest.x(), rest.y());
}

double distanceTo(const QRectF& obstacle, const QPointF& place) {
    return std::hypot(std::max({obstacle.left() - place.x(), place.x() - obstacle.right(), 0.0}),
                      std::max({obstacle.top() - place.y(), place.y() - obstacle.bottom(), 0.0}));
}

/// To the nearest thing in the way; negative outside the room.
double spaceAround(const QPointF& place, const QPolygonF& room, const std::vector<QRectF>& obstacles) {
    if (!room.containsPoint(place, Qt::OddEvenFill)) return -1;
    double space = ENOUGH_SPACE;
    for (int corner = 0; corner < room.size(); ++corner)
        space = std::min(space, distanceToWall(place, room[corner], room[(corner + 1) % room.size()]));
    for (const QRectF& obstacle : obstacles)
        space = std::min(space, distanceTo(obstacle, place));
    return space;
}

} // namespace

QPointF standpointIn(const QPolygonF& room, const QPointF& middle, const std::vector<QRectF>& obstacles) {
    constexpr double STEP = 20;
    constexpr double NEARNESS = 0.01; // a metre more to the middle counts like a centimetre less of space
    const double spaceInMiddle = spaceAround(middle, room, obstacles);
    if (spaceInMiddle >= ENOUGH_SPACE) return middle;
    QPointF result = middle;
    double best = spaceInMiddle < 0 ? -std::numeric_limits<double>::infinity() : spaceInMiddle;
    const QRectF bounds = room.boundingRect();
    for (double x = bounds.left() + STEP / 2; x < bounds.right(); x += STEP)
        for (double y = bounds.top() + STEP / 2; y < bounds.bottom(); y += STEP) {
            const double space = spaceAround({x, y}, room, obstacles);
            const double quality = space - NEARNESS * std::hypot(x - middle.x(), y - middle.y());
            if (space < 0 || quality <= best) continue;
            best = quality;
            result = {x, y};
        }
    return result;
}

} // namespace Brenlix::WORKBENCH

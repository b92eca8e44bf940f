#include "workbench/showroom/standpoint.h"

#include <QLineF>
#include <QtMath>

#include <algorithm>
#include <cmath>
#include <limits>

namespace Brenlix::WORKBENCH {

namespace {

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

/// To the nearest thing in the way, but no more than `enough`; negative outside the room.
double spaceAround(const QPointF& place, const QPolygonF& room, const std::vector<QRectF>& obstacles,
                   double enough) {
    if (!room.containsPoint(place, Qt::OddEvenFill)) return -1;
    double space = enough;
    for (int corner = 0; corner < room.size(); ++corner)
        space = std::min(space, distanceToWall(place, room[corner], room[(corner + 1) % room.size()]));
    for (const QRectF& obstacle : obstacles)
        space = std::min(space, distanceTo(obstacle, place));
    return space;
}

/// The larger something appears, and the nearer to the middle of the view, the more it counts.
double furnitureInView(const QLineF& view, const std::vector<QRectF>& furniture) {
    constexpr double DROP = 130; // centimetres from the eyes down to most furniture
    double sum = 0;
    for (const QRectF& each : furniture) {
        const QLineF way(view.p1(), each.center());
        const double distance = std::hypot(way.length(), DROP),
                     size = std::hypot(each.width(), each.height());
        const double ahead = std::cos(qDegreesToRadians(view.angleTo(way))) * way.length() / distance;
        sum += size / (size + distance) * std::pow(std::max(ahead, 0.0), 4);
    }
    return sum;
}

bool isBehindWall(const QPointF& target, const QPointF& place, const QPolygonF& room) {
    const QLineF way(place, target);
    for (int corner = 0; corner < room.size(); ++corner)
        if (way.intersects({room[corner], room[(corner + 1) % room.size()]}, nullptr) ==
            QLineF::BoundedIntersection)
            return true;
    return false;
}

} // namespace

QPointF standpointIn(const QPolygonF& room, const QPointF& wish, const std::vector<QRectF>& obstacles,
                     double space) {
    constexpr double STEP = 20;
    constexpr double NEARNESS = 0.01; // a metre more to the wish counts like a centimetre less of space
    const double spaceAtWish = spaceAround(wish, room, obstacles, space);
    if (spaceAtWish >= space) return wish;
    QPointF result = wish;
    double best = spaceAtWish < 0 ? -std::numeric_limits<double>::infinity() : spaceAtWish;
    const QRectF bounds = room.boundingRect();
    for (double x = bounds.left() + STEP / 2; x < bounds.right(); x += STEP)
        for (double y = bounds.top() + STEP / 2; y < bounds.bottom(); y += STEP) {
            const double spaceHere = spaceAround({x, y}, room, obstacles, space);
            const double quality = spaceHere - NEARNESS * std::hypot(x - wish.x(), y - wish.y());
            if (spaceHere < 0 || quality <= best) continue;
            best = quality;
            result = {x, y};
        }
    return result;
}

QPointF firstLookFrom(const QPointF& place, const QPolygonF& room, std::vector<QRectF> furniture) {
    const auto isHidden = [&](const QRectF& each) { return isBehindWall(each.center(), place, room); };
    furniture.erase(std::remove_if(furniture.begin(), furniture.end(), isHidden), furniture.end());
    const auto distance = [&place](const QPointF& point) { return QLineF(place, point).length(); };
    const auto farthest = std::max_element(room.begin(), room.end(), [&](const QPointF& a, const QPointF& b) {
        return distance(a) < distance(b);
    });
    QPointF result = farthest == room.end() ? place : *farthest;
    double best = 0;
    for (const QRectF& target : furniture) {
        const double inView = furnitureInView(QLineF(place, target.center()), furniture);
        if (target.contains(place) || inView <= best) continue;
        best = inView;
        result = target.center();
    }
    return result;
}

} // namespace Brenlix::WORKBENCH

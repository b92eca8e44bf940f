#include "toolbox/FreePlaces.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::TOOLBOX {

namespace {

constexpr double TOUCHING = FreePlaces::TOUCHING;

/// Furniture fits between walls that are narrower by this: less than what touches, so that a place that was
/// found is still free after rounding.
constexpr double PLAY = TOUCHING / 2;

gp_XY turnedRight(const gp_XY& direction) {
    return {direction.Y(), -direction.X()};
}

/// Counter-clockwise.
std::vector<gp_XY> convexHull(std::vector<gp_XY> points) {
    std::sort(points.begin(), points.end(),
              [](const gp_XY& a, const gp_XY& b) { return a.X() != b.X() ? a.X() < b.X() : a.Y() < b.Y(); });
    std::vector<gp_XY> hull;
    for (int half = 0; half < 2; ++half) {
        const size_t first = hull.size();
        for (const gp_XY& point : points) {
            while (hull.size() > first + 1 &&
                   (hull.back() - hull[hull.size() - 2]).Crossed(point - hull.back()) <= 0)
                hull.pop_back();
            hull.push_back(point);
        }
        hull.pop_back(); // the other half begins with it
        std::reverse(points.begin(), points.end());
    }
    return hull;
}

} // namespace

FreePlaces::FreePlaces(const std::vector<Wall>& walls, const std::vector<gp_XY>& footprint) : m_walls(walls) {
    const std::vector<gp_XY> hull = convexHull(footprint);
    std::vector<gp_XY> normals; // into the footprint
    for (size_t i = 0; i < hull.size(); ++i) {
        const gp_XY edge = hull[(i + 1) % hull.size()] - hull[i];
        if (edge.Modulus() > PLAY) normals.push_back(turnedRight(edge).Reversed() / edge.Modulus());
        m_centre += hull[i] / double(hull.size());
    }

    for (const Wall& wall : walls) {
        const gp_XY along = (wall.end - wall.start).Normalized(), across = turnedRight(along);
        Polygon& grown = m_grownWalls.emplace_back();
        const auto addSide = [&](const gp_XY& normal) {
            double nearest = INFINITY;
            for (const gp_XY& corner : hull)
                nearest = std::min(nearest, normal * corner);
            grown.push_back({normal, std::max(normal * wall.start, normal * wall.end) - nearest});
        };
        for (const gp_XY& normal : {across, across.Reversed(), along, along.Reversed()})
            addSide(normal);
        for (const gp_XY& normal : normals)
            addSide(normal);
    }
}

double FreePlaces::depthIn(const Polygon& grownWall, const gp_XY& way) {
    double depth = INFINITY;
    for (const Side& side : grownWall)
        depth = std::min(depth, side.distance - side.normal * way);
    return depth;
}

std::vector<size_t> FreePlaces::wallsCutAt(const gp_XY& way) const {
    std::vector<size_t> walls;
    for (size_t i = 0; i < m_grownWalls.size(); ++i)
        if (depthIn(m_grownWalls[i], way) > TOUCHING) walls.push_back(i);
    return walls;
}

/// The walls go once round a place in the room, and not at all round one outside. A small gap between two of
/// them makes no difference. What has no depth may lie flat on a wall.
bool FreePlaces::isInRoom(const gp_XY& way) const {
    const gp_XY place = m_centre + way;
    double turn = 0;
    for (const Wall& wall : m_walls) {
        const gp_XY start = wall.start - place, end = wall.end - place;
        const double area = start.Crossed(end);
        if (start * end < 0 && std::abs(area) < TOUCHING * (end - start).Modulus()) return true;
        turn += std::atan2(area, start * end);
    }
    return m_walls.empty() || std::abs(turn) > M_PI;
}

bool FreePlaces::isFree(const gp_XY& way) const {
    return wallsCutAt(way).empty() && isInRoom(way);
}

FreePlaces::Stretch FreePlaces::stretchIn(const Polygon& grownWall, const gp_XY& start,
                                          const gp_XY& direction, double depth) {
    constexpr double PARALLEL = 1e-9; // sine of the angle
    Stretch stretch{-INFINITY, INFINITY};
    for (const Side& side : grownWall) {
        const double slope = side.normal * direction;
        const double room = side.distance - depth - side.normal * start;
        if (slope > PARALLEL)
            stretch.to = std::min(stretch.to, room / slope);
        else if (slope < -PARALLEL)
            stretch.from = std::max(stretch.from, room / slope);
        else if (room < 0)
            return {INFINITY, -INFINITY};
    }
    return stretch;
}

std::optional<gp_XY> FreePlaces::nearest() const {
    if (isFree({0, 0})) return gp_XY(0, 0);

    // The nearest one lies on the edge of a grown wall, and this place on the inner side of that edge.
    struct Edge {
        gp_XY start, direction;
        Stretch stretch;
        double distance;
    };
    std::vector<Edge> edges;
    for (const Polygon& grownWall : m_grownWalls)
        for (const Side& side : grownWall) {
            if (side.distance <= 0) continue;
            const gp_XY foot = side.normal * side.distance, direction = turnedRight(side.normal);
            const Stretch stretch = stretchIn(grownWall, foot, direction, -PLAY);
            if (stretch.from > stretch.to) continue;
            const double toEdge = std::clamp(0.0, stretch.from, stretch.to);
            edges.push_back({foot, direction, stretch, std::hypot(side.distance, toEdge)});
        }
    std::sort(edges.begin(), edges.end(),
              [](const Edge& a, const Edge& b) { return a.distance < b.distance; });

    std::optional<gp_XY> nearest;
    for (const Edge& edge : edges) {
        if (nearest && nearest->Modulus() <= edge.distance) break;
        const std::optional<gp_XY> place =
            nearestAlong(edge.start, edge.direction, edge.stretch.from, edge.stretch.to);
        if (place && (!nearest || place->Modulus() < nearest->Modulus())) nearest = place;
    }
    return nearest;
}

std::optional<gp_XY> FreePlaces::nearestAlong(const gp_XY& start, const gp_XY& direction, double least,
                                              double most) const {
    std::vector<Stretch> blocked;
    std::vector<double> candidates = {std::clamp(0.0, least, most)};
    for (const Polygon& grownWall : m_grownWalls) {
        const Stretch stretch = stretchIn(grownWall, start, direction, PLAY);
        if (!(stretch.from < stretch.to)) continue;
        blocked.push_back(stretch);
        const Stretch touching = stretchIn(grownWall, start, direction, 0);
        for (const double end : {touching.from, touching.to})
            if (least <= end && end <= most) candidates.push_back(end);
    }
    std::sort(candidates.begin(), candidates.end(),
              [](double a, double b) { return std::abs(a) < std::abs(b); });
    for (const double candidate : candidates) {
        const bool isBlocked = std::any_of(blocked.begin(), blocked.end(), [&](const Stretch& stretch) {
            return stretch.from < candidate && candidate < stretch.to;
        });
        const gp_XY place = start + direction * candidate;
        if (!isBlocked && isInRoom(place)) return place;
    }
    return {};
}

} // namespace Brenlix::TOOLBOX

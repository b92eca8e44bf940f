#include "mesher/outlines.h"

#include <ElSLib.hxx>
#include <algorithm>
#include <cmath>
#include <gp_Pln.hxx>
#include <gp_XY.hxx>

namespace Brenlix::MESHER {

namespace {

/// Points that are closer are one point for the solid modeller.
constexpr double TOLERANCE = 1e-7;

struct Edge {
    Edge(const gp_XY& start, const gp_XY& end) : from(start), length((end - start).Modulus()) {
        direction = (end - start) / length;
    }

    /// Along the edge, and to its left.
    gp_XY place(const gp_XY& point) const { return {direction * (point - from), direction ^ (point - from)}; }

    bool touches(const gp_XY& point) const {
        const gp_XY at = place(point);
        return std::abs(at.Y()) <= TOLERANCE && at.X() >= -TOLERANCE && at.X() <= length + TOLERANCE;
    }

    gp_XY from;
    gp_XY direction;
    double length;
};

/// An outline in its own plane. Numbers of corners and edges run round it; edge i starts at corner i.
class Outline {
public:
    explicit Outline(const std::vector<gp_Pnt>& points);

    bool isMeshable() const;

private:
    size_t size() const { return m_corners.size(); }
    const gp_XY& corner(size_t i) const { return m_corners[i % size()]; }
    const gp_XY& cornerBefore(size_t i) const { return corner(i + size() - 1); }

    bool lieOnEachOther(size_t a, size_t b) const;
    bool cross(size_t a, size_t b) const;
    bool passesThrough(size_t corner, size_t edge) const;

    std::vector<gp_XY> m_corners;
    std::vector<Edge> m_edges;
};

/// Whether `direction` lies in the angle that opens counter-clockwise from `first` to `last`.
bool liesBetween(const gp_XY& first, const gp_XY& last, const gp_XY& direction) {
    if ((first ^ last) > 0) return (first ^ direction) > 0 && (direction ^ last) > 0;
    return !((last ^ direction) > 0 && (direction ^ first) > 0);
}

/// Leaves the outline empty when it has no plane of its own, or equal neighbours.
Outline::Outline(const std::vector<gp_Pnt>& points) {
    if (points.size() < 3) return;
    const gp_Pnt origin = points.front();
    gp_Vec area; // twice the outline's, along its normal
    double perimeter = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const gp_Vec from(origin, points[i]);
        const gp_Vec to(origin, points[(i + 1) % points.size()]);
        const double length = (to - from).Magnitude();
        if (!(length > TOLERANCE)) return;
        area += from ^ to;
        perimeter += length;
    }
    if (!(area.Magnitude() > perimeter * TOLERANCE) || !std::isfinite(perimeter)) return;

    const gp_Pln plane(origin, gp_Dir(area));
    for (const gp_Pnt& point : points) {
        double x, y;
        ElSLib::Parameters(plane, point, x, y);
        m_corners.emplace_back(x, y);
    }
    for (size_t i = 0; i < size(); ++i)
        m_edges.emplace_back(corner(i), corner(i + 1));
}

bool Outline::lieOnEachOther(size_t a, size_t b) const {
    const gp_XY from = m_edges[a].place(corner(b)), to = m_edges[a].place(corner(b + 1));
    if (std::abs(from.Y()) > TOLERANCE || std::abs(to.Y()) > TOLERANCE) return false;
    const auto [first, last] = std::minmax({from.X(), to.X()});
    return std::min(last, m_edges[a].length) - std::max(first, 0.0) > TOLERANCE;
}

bool Outline::cross(size_t a, size_t b) const {
    const auto separates = [this](size_t edge, size_t other) {
        const auto [low, high] =
            std::minmax({m_edges[edge].place(corner(other)).Y(), m_edges[edge].place(corner(other + 1)).Y()});
        return low < -TOLERANCE && high > TOLERANCE;
    };
    return separates(a, b) && separates(b, a);
}

/// Whether the outline, where a corner of it touches one of its edges, goes on on the other side.
bool Outline::passesThrough(size_t i, size_t edge) const {
    if (!m_edges[edge].touches(corner(i))) return false;
    const gp_XY end = corner(edge + 1) - corner(i);
    if (end.Modulus() <= TOLERANCE) return false; // the next edge starts here, and it is asked, too
    gp_XY start = corner(edge) - corner(i);
    if (start.Modulus() <= TOLERANCE) start = cornerBefore(edge) - corner(i);

    const gp_XY before = cornerBefore(i) - corner(i), after = corner(i + 1) - corner(i);
    return liesBetween(start, end, before) != liesBetween(start, end, after);
}

bool Outline::isMeshable() const {
    for (size_t a = 0; a < size(); ++a) {
        for (size_t b = 0; b < size(); ++b) {
            if (a == b) continue;
            if (lieOnEachOther(a, b)) return false;
            const bool neighbours = (a + 1) % size() == b || (b + 1) % size() == a;
            if (!neighbours && (cross(a, b) || passesThrough(a, b))) return false;
        }
    }
    return size() > 0;
}

} // namespace

bool isMeshable(const std::vector<gp_Pnt>& points) {
    return Outline(points).isMeshable();
}

} // namespace Brenlix::MESHER

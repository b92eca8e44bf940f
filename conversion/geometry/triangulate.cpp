#include "conversion/geometry/triangulate.h"

#include "conversion/geometry/Polygon2d.h"

#include <numeric>

namespace Brenlix::CONVERSION {

using BASE::Vector2;

namespace {

constexpr float NOTHING = 1e-10f;
constexpr float GRAZING = 0.01f; ///< a product of two distances from a line

/// Positive on the left of the line from a to b.
float distanceFromLine(const Vector2& a, const Vector2& b, const Vector2& point) {
    const float length = a.distance(b);
    return length > 0.0f ? (b - a).cross(point - a) / length : 0.0f;
}

class EarClipper {
public:
    EarClipper(const Polygon2d& polygon, bool asOneContour)
        : m_polygon(polygon), m_contours(polygon.contours()), m_isBridgeEnd(polygon.numVertices()) {
        const bool hasHoles = !asOneContour && m_contours.size() > 1;
        m_outline.resize(hasHoles ? m_contours.front().size : polygon.numVertices());
        std::iota(m_outline.begin(), m_outline.end(), 0);
        if (!hasHoles || !joinHole(1)) return;
        for (size_t hole = 2; hole < m_contours.size(); ++hole)
            joinHole(hole);
    }

    void clip(std::vector<Triangle>& triangles) {
        size_t tip = 1;
        for (size_t misses = 0; m_outline.size() > 3 && misses <= m_outline.size(); tip %= m_outline.size()) {
            const float value = clipCorner(tip, triangles);
            misses = value >= 0.0f ? 0 : misses + 1;
            if (value >= 0.0f)
                m_outline.erase(m_outline.begin() + tip);
            else
                ++tip;
        }
        if (m_outline.size() == 3) clipCorner(1, triangles);
    }

private:
    struct Bridge {
        size_t position; ///< in the outline
        int holeVertex;
        float length;
    };

    const Vector2& at(int index) const { return m_polygon.vertex(index); }

    /// Makes the hole a part of the outline, by a bridge that is walked there and back.
    bool joinHole(size_t hole) {
        const std::optional<Bridge> bridge = shortestBridge(hole);
        if (!bridge) return false;
        const Polygon2d::Contour& contour = m_contours[hole];
        std::vector<int> detour = {bridge->holeVertex};
        for (int i = 0; i < contour.size; ++i)
            detour.push_back(contour.next(detour.back()));
        detour.push_back(m_outline[bridge->position]);
        m_isBridgeEnd[detour.front()] = m_isBridgeEnd[detour.back()] = true;
        m_outline.insert(m_outline.begin() + bridge->position + 1, detour.begin(), detour.end());
        m_searchStart = bridge->position + 1 + detour.size();
        return true;
    }

    std::optional<Bridge> shortestBridge(size_t hole) const {
        const bool isFirst = hole == 1;
        std::optional<Bridge> shortest;
        for (size_t step = 0; step < m_outline.size(); ++step) {
            const size_t position = (m_searchStart + step) % m_outline.size();
            const int from = m_outline[position];
            if (m_isBridgeEnd[from]) continue;
            for (int to = m_contours[hole].first; to < m_contours[hole].end(); ++to) {
                const float length = at(from).distance(at(to));
                if (shortest && length >= shortest->length) continue;
                if (crossesContours(from, to, isFirst ? 0 : hole) || (!isFirst && crossesOutline(from, to)))
                    continue;
                shortest = Bridge{position, to, length};
            }
        }
        return shortest;
    }

    /// Whether the segment from a to c crosses the edge from p to q.
    bool crosses(int a, int c, int p, int q, bool touchingCounts) const {
        if (p == a || p == c || q == a || q == c) return false;
        const float d1 = distanceFromLine(at(a), at(c), at(p)), d2 = distanceFromLine(at(a), at(c), at(q));
        if (d1 * d2 > 0.0f) return false;
        const float e1 = distanceFromLine(at(p), at(q), at(a)), e2 = distanceFromLine(at(p), at(q), at(c));
        if (!touchingCounts && std::min({std::abs(d1), std::abs(d2), std::abs(e1), std::abs(e2)}) < NOTHING)
            return false;
        return e1 * e2 <= 0.0f && (std::abs(d1 * d2) >= GRAZING || std::abs(e1 * e2) >= GRAZING);
    }

    bool crossesContours(int a, int c, size_t firstContour) const {
        for (size_t k = firstContour; k < m_contours.size(); ++k)
            for (int i = m_contours[k].first; i < m_contours[k].end(); ++i)
                if (crosses(a, c, i, m_contours[k].next(i), true)) return true;
        return false;
    }

    bool crossesOutline(int a, int c) const {
        for (size_t i = 0; i < m_outline.size(); ++i)
            if (crosses(a, c, m_outline[i], m_outline[(i + 1) % m_outline.size()], false)) return true;
        return false;
    }

    /// Appends the corner's triangle if it is an ear, and answers its value.
    float clipCorner(size_t tip, std::vector<Triangle>& triangles) const {
        const size_t size = m_outline.size();
        const Triangle corner = {m_outline[(tip + size - 1) % size], m_outline[tip],
                                 m_outline[(tip + 1) % size]};
        const float value = valueOf(corner);
        if (value > 0.0f) triangles.push_back(corner);
        return value;
    }

    /// Positive for an ear, zero for a corner without area, else negative.
    float valueOf(const Triangle& corner) const {
        const Vector2 &a = at(corner[0]), &b = at(corner[1]), &c = at(corner[2]);
        const float twiceTheArea = (b - a).cross(c - a);
        if (std::abs(twiceTheArea) < NOTHING) return 0.0f;
        if (twiceTheArea < 0.0f) return twiceTheArea;
        const bool coversAVertex = std::any_of(m_outline.begin(), m_outline.end(), [&](int index) {
            const Vector2& p = at(index);
            return (b - a).cross(p - a) >= 0.0f && (c - b).cross(p - b) >= 0.0f &&
                   (a - c).cross(p - c) >= 0.0f && p != a && p != b && p != c;
        });
        return coversAVertex || crossesOutline(corner[0], corner[2]) ? -1.0f : twiceTheArea;
    }

    const Polygon2d& m_polygon;
    const std::vector<Polygon2d::Contour> m_contours;
    std::vector<bool> m_isBridgeEnd; ///< these stand twice in the outline
    std::vector<int> m_outline;      ///< what is left to clip
    size_t m_searchStart = 0;
};

} // namespace

int triangulate(const Polygon2d& polygon, std::vector<Triangle>& triangles, bool asOneContour) {
    const size_t before = triangles.size();
    EarClipper(polygon, asOneContour).clip(triangles);
    return static_cast<int>(triangles.size() - before);
}

int triangulate(const Polygon2d& polygon, Triangle* triangles, bool asOneContour) {
    std::vector<Triangle> found;
    const int count = triangulate(polygon, found, asOneContour);
    std::copy(found.begin(), found.end(), triangles);
    return count;
}

} // namespace Brenlix::CONVERSION

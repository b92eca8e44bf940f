#include "conversion/geometry/Polygon2d.h"

#include <array>
#include <map>

namespace Brenlix::CONVERSION {

using BASE::Vector2;

namespace {

/// Where a piece of one polygon's boundary lies in the other polygon.
///
/// Coming from far away along the line of an edge, the place changes by an exclusive or: with `INSIDE` where
/// the other boundary crosses the line, with `ALONG` where it meets the line on the left, with `AGAINST` on
/// the right. A vertex on the line with neighbours on both sides so counts as one crossing.
enum Place { OUTSIDE = 0, INSIDE = 1, ALONG = 2, AGAINST = 3 };

struct Piece {
    int from, to; ///< points
};
using Pieces = std::vector<Piece>;
using PiecesByPlace = std::array<Pieces, 4>;

/// Products of floats are exact as doubles, so points that lie on a line are found to.
struct Offset {
    Offset(const Vector2& from, const Vector2& to)
        : x(double(to.x()) - from.x()), y(double(to.y()) - from.y()) {}
    double cross(const Offset& other) const { return x * other.y - y * other.x; }
    double dot(const Offset& other) const { return x * other.x + y * other.y; }

    double x, y;
};

/// Two polygons whose edges are cut where they meet the other's boundary.
class Overlay {
public:
    Overlay(const Polygon2d& first, const Polygon2d& second) {
        a = classify(first, second);
        b = classify(second, first);
    }

    /// The closed chains that the pieces make; those that don't close are dropped.
    std::vector<std::vector<Vector2>> assemble(Pieces pieces) const {
        pieces.erase(
            std::remove_if(pieces.begin(), pieces.end(), [](const Piece& p) { return p.from == p.to; }),
            pieces.end());
        // Where contours touch, a chain has to begin, or it would run through both.
        constexpr int BRANCHING = 3;
        std::vector<int> degrees(m_points.size());
        std::optional<int> branch;
        for (const Piece& piece : pieces) {
            ++degrees[piece.to];
            if (++degrees[piece.from] == BRANCHING) branch = piece.from;
        }
        std::vector<std::vector<Vector2>> chains;
        for (; !pieces.empty(); branch.reset())
            if (auto chain = takeChain(branch.value_or(pieces.front().from), pieces, degrees); !chain.empty())
                chains.push_back(std::move(chain));
        return chains;
    }

    PiecesByPlace a, b;

private:
    struct Cut {
        int point;
        int change = 0; ///< of the place
    };

    int pointAt(const Vector2& position) {
        constexpr float SAME_POINT = 0.01f;
        for (int i = static_cast<int>(m_points.size()) - 1; i >= 0; --i)
            if (m_points[i].distance(position) < SAME_POINT) return i;
        m_points.push_back(position);
        return static_cast<int>(m_points.size()) - 1;
    }

    template<typename Function>
    static void forEachEdge(const Polygon2d& polygon, Function visit) {
        for (const Polygon2d::Contour& contour : polygon.contours())
            for (int i = contour.first; i < contour.end(); ++i)
                visit(polygon.vertex(i), polygon.vertex(contour.next(i)));
    }

    PiecesByPlace classify(const Polygon2d& own, const Polygon2d& other) {
        PiecesByPlace pieces;
        forEachEdge(own, [&](const Vector2& start, const Vector2& end) {
            const std::map<double, Cut> cuts = cutEdge(start, end, other);
            int place = OUTSIDE;
            for (auto from = cuts.begin(), to = std::next(from); to != cuts.end(); ++from, ++to) {
                place ^= from->second.change;
                pieces[place].push_back({from->second.point, to->second.point});
            }
        });
        return pieces;
    }

    /// By their positions from 0 to 1. The two ends take up what happens on the line before and behind them.
    std::map<double, Cut> cutEdge(const Vector2& start, const Vector2& end, const Polygon2d& other) {
        std::map<double, Cut> cuts = {{0.0, {pointAt(start)}}, {1.0, {pointAt(end)}}};
        const auto enter = [&](double position, const Vector2& point, Place change) {
            position = position > 0.0 ? std::min(position, 1.0) : 0.0;
            if (cuts.count(position) == 0) cuts[position] = {pointAt(point)};
            cuts[position].change ^= change;
        };
        const Offset edge(start, end);
        forEachEdge(other, [&](const Vector2& p, const Vector2& q) {
            const double sideP = Offset(start, p).cross(edge),
                         sideQ = Offset(start, q).cross(edge); // > 0: right
            if (sideP * sideQ < 0.0) {
                const Offset crossing(p, q);
                enter(Offset(start, p).cross(crossing) / edge.cross(crossing),
                      p + (q - p) * float(sideP / (sideP - sideQ)), INSIDE);
            } else if ((sideP == 0.0) != (sideQ == 0.0)) {
                const Vector2& onLine = sideP == 0.0 ? p : q;
                enter(Offset(start, onLine).dot(edge) / edge.dot(edge), onLine,
                      sideP + sideQ > 0.0 ? AGAINST : ALONG);
            }
        });
        return cuts;
    }

    std::vector<Vector2> takeChain(int start, Pieces& pieces, std::vector<int>& degrees) const {
        std::vector<Vector2> chain;
        int reached = start;
        do {
            const auto next = std::find_if(pieces.begin(), pieces.end(),
                                           [reached](const Piece& p) { return p.from == reached; });
            if (next == pieces.end()) return {};
            chain.push_back(m_points[reached]);
            --degrees[reached];
            reached = next->to;
            --degrees[reached];
            pieces.erase(next);
        } while (reached != start || degrees[start] % 2 != 0);
        return chain;
    }

    std::vector<Vector2> m_points;
};

Pieces reversed(Pieces pieces) {
    for (Piece& piece : pieces)
        std::swap(piece.from, piece.to);
    return pieces;
}

Pieces joined(std::initializer_list<Pieces> lists) {
    Pieces all;
    for (const Pieces& list : lists)
        all.insert(all.end(), list.begin(), list.end());
    return all;
}

Pieces boundaryOf(const Overlay& overlay, Polygon2d::Operation operation) {
    const PiecesByPlace &a = overlay.a, &b = overlay.b;
    if (operation == Polygon2d::Intersection) return joined({a[INSIDE], a[ALONG], b[INSIDE]});
    if (operation == Polygon2d::Union) return joined({a[OUTSIDE], b[OUTSIDE], a[ALONG]});
    return joined({a[OUTSIDE], reversed(b[INSIDE]), a[AGAINST]});
}

} // namespace

int Polygon2d::boolean(const Polygon2d& a, const Polygon2d& b, Operation operation, bool) {
    if (operation == Unsupported) return 0;
    if (a.numContours() == 0 || b.numContours() == 0) {
        if (operation == Intersection)
            clear();
        else
            *this = operation == Union && a.numContours() == 0 ? b : a;
        return numVertices();
    }

    const Overlay overlay(a, b);
    std::vector<Points> ordered;
    for (const Points& chain : overlay.assemble(boundaryOf(overlay, operation))) {
        Polygon2d alone;
        alone.append(chain);
        ordered.insert(alone.area() >= 0.0 ? ordered.begin() : ordered.end(), chain);
    }
    clear();
    for (const Points& chain : ordered)
        append(chain);
    return numVertices();
}

Polygon2d::TestResult Polygon2d::checkAgainstPoly(const Polygon2d& other) const {
    if (m_sizes.empty() || m_sizes.front() == 0) return Invalid;
    const Overlay overlay(*this, other);
    const auto own = [&overlay](Place place) { return !overlay.a[place].empty(); };
    const auto others = [&overlay](Place place) { return !overlay.b[place].empty(); };
    if (!own(OUTSIDE) && !own(AGAINST) && !others(INSIDE)) return Inside;
    if (own(INSIDE) || own(ALONG)) return Overlapping;
    if (own(AGAINST)) return Touching;
    return others(INSIDE) || others(ALONG) ? Contains : Outside;
}

} // namespace Brenlix::CONVERSION

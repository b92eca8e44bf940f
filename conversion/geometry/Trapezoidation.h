#pragma once

#include "conversion/geometry/seidel.h"

namespace Brenlix::CONVERSION {

/// The plane, cut by segments and by a horizontal wall from each of their ends to the next segment on either
/// side, with a query structure that finds the trapezoid around a point.
///
/// The order of points tilts the plane by a trifle, so no two vertices are at the same height. Everything
/// counts from 1, and 0 stands for none. Segment i runs from vertex i to the next one of its contour.
class Trapezoidation {
public:
    enum Side { LEFT, RIGHT };

    struct Trapezoid {
        std::array<int, 2> segments = {}; ///< by side
        int top = 0, bottom = 0;          ///< the vertices whose walls end it
        int leaf = 0;                     ///< its node
    };

    /// Adds the segments of a contour, without inserting them.
    void addContour(const std::vector<point_t>& points);

    int numSegments() const { return static_cast<int>(m_vertices.size()) - 1; }
    const point_t& point(int vertex) const { return m_vertices[vertex].point; }
    int endOf(int segment) const { return m_vertices[segment].next; }
    bool runsDown(int segment) const { return _greater_than(point(segment), point(endOf(segment))); }
    const std::vector<Trapezoid>& trapezoids() const { return m_trapezoids; }

    void restart(); ///< with the empty plane
    void insert(int segment);
    /// Looks up the ends of the segments that are still out, so that their insertion need not begin at the
    /// root.
    void locateRemaining();

    int locate(const point_t& point, const point_t& other, int node) const; ///< see `locate_endpoint`

private:
    static constexpr int ROOT = 1;

    struct Vertex {
        point_t point;
        int next = 0;
        std::array<int, 2> below =
            {}; ///< the trapezoids under its left and its right wall; none while it is out

        // Of its segment.
        bool isInserted = false;
        std::array<int, 2> roots = {ROOT, ROOT}; ///< where the searches for its start and its end begin
    };

    struct Node {
        enum Kind { LEAF, VERTEX, SEGMENT };
        Kind kind = LEAF;
        int subject = 0;                  ///< a trapezoid, a vertex or a segment
        std::array<int, 2> children = {}; ///< above and below a vertex, left and right of a segment
    };

    Side sideOf(const point_t& point, int segment) const;
    void insertVertex(int vertex, int other, int root);
    bool thread(int segment, int bottom, int trapezoid);
    int addTrapezoid(Trapezoid trapezoid);
    int addLeaf(int trapezoid);

    std::vector<Vertex> m_vertices{1};
    std::vector<Trapezoid> m_trapezoids;
    std::vector<Node> m_nodes;
};

/// Twice the area of the triangle; positive when it runs counter-clockwise.
double turnOf(const point_t& a, const point_t& b, const point_t& c);

} // namespace Brenlix::CONVERSION

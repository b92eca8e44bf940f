#pragma once

#include "base/math/Vector2.h"

#include <functional>
#include <optional>
#include <vector>

namespace Brenlix::CONVERSION {

/// A polygon of several closed contours, one after the other in one list of vertices. Contours that run
/// counter-clockwise (with y up) are outer ones, the others are holes.
///
/// Indices of vertices count through all contours and are not checked unless a comment says so. Tolerances
/// are absolute: two directions are parallel when their cross product is at most 0.01, whatever their
/// lengths.
class Polygon2d {
public:
    using Vector2 = BASE::Vector2;

    enum Winding { CounterClockwise = 1, Clockwise = 2 };
    enum Operation { Intersection = 0, Union = 1, Unsupported = 2, Difference = 3 };
    enum TestResult { Invalid = -1, Outside = 1, Touching = 2, Inside = 3, Contains = 4, Overlapping = 5 };

    /// The stretch of the vertices that is one contour.
    struct Contour {
        int end() const { return first + size; }
        int next(int index) const { return index + 1 == end() ? first : index + 1; }
        int previous(int index) const { return (index == first ? end() : index) - 1; }

        int first, size;
    };

    explicit Polygon2d(int numVertices = 0, int numContours = 0) { setParams(numVertices, numContours); }

    // Storage. Add the vertices of a contour and then its size; or set the counts, and fill in the zeros.
    void setParams(int numVertices, int numContours);
    void setVertexNum(int count) { m_vertices.resize(count); }
    void setContourNum(int count) { m_sizes.resize(count); }
    void addVertex(const Vector2& vertex) { m_vertices.push_back(vertex); }
    void addContour(int size) { m_sizes.push_back(size); }
    void clear() { setParams(0, 0); }
    void removeVertex(int index);   ///< with its contour when it is the last one there; checked
    void removeVertices(int count); ///< the last ones; the sizes of the contours stay
    void removeContour(int index);  ///< checked

    int numVertices() const { return static_cast<int>(m_vertices.size()); }
    int numContours() const { return static_cast<int>(m_sizes.size()); }
    Vector2& vertex(int index) { return m_vertices[index]; }
    const Vector2& vertex(int index) const { return m_vertices[index]; }
    int& contour(int index) { return m_sizes[index]; } ///< its size
    int contour(int index) const { return m_sizes[index]; }
    Vector2* vertexPtr() { return m_vertices.data(); }
    int* contoursPtr() { return m_sizes.data(); }
    std::vector<Contour> contours() const; ///< cut to the vertices that there are

    void move(const Vector2& offset);
    void rotate(double radians);
    void scale(double x, double y);

    // Areas are negative for holes.
    double contourArea(int first, int size) const;
    double area() const;
    Winding abs(Winding wanted); ///< reverses all contours if need be; answers the winding that it had

    // Points. Searches answer -1 when no vertex is nearer than the tolerance.
    bool isInside(const Vector2& point) const; ///< of an odd number of contours
    int find(const Vector2& point, double tolerance) const;
    int find(const Vector2& point, int& firstOfContour, int& contour, double tolerance) const;
    int findContour(const Vector2& point, double tolerance) const;

    /// The distance is negative beside an edge, on its right.
    void getNearestSegment(const Vector2& point, int& start, int& end, double& distance) const;
    /// The edge that begins at the vertex, in its own direction or against it; checked.
    void getOrientedEdge(int index, Vector2& start, Vector2& end, Vector2& direction, bool forwards) const;
    /// How far to go from the vertex in a direction of length 1 to be `distance` away from the vertex's edge.
    double getLengthAtVector(int index, int contour, const Vector2& direction, double distance) const;
    /// Where the vertex would be if its two edges moved to their left by `distance`.
    void getLengthAtVector(Vector2& corner, int index, int contour, double distance) const;
    /// How far the vertices reach from the point, or from the first vertex, against the direction and with
    /// it. Answers the sum.
    double getWidth(const Vector2& point, const Vector2& direction, double& negative, double& positive) const;
    double getWidth(const Vector2& direction, double& negative, double& positive) const;

    // Snapping moves the point, and answers whether anything was within the tolerance.
    /// With `cross` also to the x of one vertex together with the y of another.
    bool snapToVertex(Vector2& point, double tolerance, bool cross) const;
    /// To a vertex, else to an edge or, without `clamp`, its line; else, with `axes`, to an x and a y of
    /// vertices. With the largest double as tolerance, vertices have no precedence.
    bool snap(Vector2& point, double tolerance, bool clamp, bool axes) const;

    // Whether a segment crosses an edge; `s` tells where, from 0 at its start to 1 at its end.
    bool checkAgainstLine(const Vector2& start, const Vector2& direction) const;
    bool checkAgainstLine(const Vector2& start, const Vector2& direction, double& s) const;
    bool checkAgainstLine(int start, const Vector2& direction, double& s) const; ///< but for the vertex's own
    bool checkLineCrossing(const Vector2& a, const Vector2& b) const; ///< not in its first or last hundredth
    bool checkLineCrossing(const Vector2& a, const Vector2& b, double& s) const;
    bool checkCrossings() const; ///< of two edges that are no neighbours
    /// Pulls `b` back to the first edge behind `a`. True when the whole line, not just the segment, meets
    /// one.
    bool clip(const Vector2& a, Vector2& b) const;

    // Contours that lose their last vertex to these two are removed.
    void optimize();             ///< removes vertices where a contour turns by less than 0.1
    void weld(double tolerance); ///< removes vertices that lie this near to the one before

    void shrink(double distance);            ///< moves all edges to their left, into the polygon
    void shrink(double distance, int index); ///< only the edge that begins at this vertex; checked
    void generateBoundary(const Polygon2d& source, double distance); ///< becomes the source, grown

    // Pieces: an outer contour with its holes. Without an outer contour `normalize` changes nothing.
    void getFirstContour(const Polygon2d& source); ///< becomes its first outer contour, or empty
    void getFirstHole(const Polygon2d& source);    ///< the same for a hole, which is reversed
    int normalize(Polygon2d& rest);       ///< keeps the first piece; answers the contours of the rest
    void normalize(const Vector2& point); ///< keeps the last piece around the point, else the largest
    void
    split(const std::function<void(Polygon2d&)>& take); ///< holes that are in no piece come last, together

    /// Becomes the result, outer contours first, and answers its number of vertices. An operand may be this
    /// polygon. Points less than 0.01 apart become one. `Unsupported` answers 0 and changes nothing.
    int boolean(const Polygon2d& a, const Polygon2d& b, Operation operation, bool = false);
    int operator&=(const Polygon2d& other) { return boolean(*this, other, Intersection); }
    int operator|=(const Polygon2d& other) { return boolean(*this, other, Union); }
    int operator%=(const Polygon2d& other) { return boolean(*this, other, Unsupported); }
    int operator-=(const Polygon2d& other) { return boolean(*this, other, Difference); }

    /// How this polygon lies to the other. Of two equal ones, each is inside.
    TestResult checkAgainstPoly(const Polygon2d& other) const;
    TestResult operator&(const Polygon2d& other) const { return checkAgainstPoly(other); }

    void debug_out() const; ///< to the active log

private:
    using Points = std::vector<Vector2>;

    struct Edge {
        int from, to;
    };

    /// Where the lines p + s d and q + t e meet.
    struct Meeting {
        double s, t;
    };
    static std::optional<Meeting> intersect(const Vector2& p, const Vector2& d, const Vector2& q,
                                            const Vector2& e);

    std::vector<Edge> edges() const; ///< those of a contour begin with the one from its last vertex
    Vector2 directionOf(const Edge& edge) const { return vertex(edge.to) - vertex(edge.from); }
    std::optional<Contour> contourOf(int index) const;
    double areaOf(const Contour& contour) const { return contourArea(contour.first, contour.size); }
    Points pointsOf(const Contour& contour) const;
    void append(const Points& contour);
    /// Replaces each contour by what the function leaves of it.
    void changeContours(const std::function<void(Points&)>& change);

    /// The sides of the contour on the right of the point; with `touching`, also those through it.
    int countCrossings(const Vector2& point, const Contour& contour, bool touching) const;
    bool isInside(const Vector2& point, const Contour& contour) const;
    bool snapToAxes(Vector2& point, double tolerance) const;
    /// The first edge that the segment crosses, of those that count.
    bool findCrossing(const Vector2& start, const Vector2& direction, double& s,
                      const std::function<bool(const Edge&, double s)>& counts) const;
    /// The piece of an outer contour; all other contours go to `rest`.
    Polygon2d extract(size_t outer, Polygon2d& rest) const;

    Points m_vertices;
    std::vector<int> m_sizes; ///< of the contours
};

} // namespace Brenlix::CONVERSION

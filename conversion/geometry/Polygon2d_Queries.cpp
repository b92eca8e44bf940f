#include "conversion/geometry/Polygon2d.h"

#include <limits>

namespace Brenlix::CONVERSION {

using BASE::Vector2;

namespace {

constexpr double PARALLEL = 0.01;    ///< the largest cross product of two such directions
constexpr double SEGMENT_END = 0.01; ///< the share of a segment's length where it only touches

/// Keeps the nearest of the candidates within a tolerance; the first one of equals.
template<typename Value>
class Nearest {
public:
    explicit Nearest(double tolerance) : m_distance(tolerance) {}

    void offer(const Value& candidate, double distance) {
        if (!(m_best ? distance < m_distance : distance <= m_distance)) return;
        m_best = candidate;
        m_distance = distance;
    }

    /// False, and no change, when there is none.
    bool storeIn(Value& value) const {
        if (m_best) value = *m_best;
        return m_best.has_value();
    }

private:
    double m_distance;
    std::optional<Value> m_best;
};

/// How far to go in a direction to be `distance` away from a line; both directions have length 1.
double lengthFor(const Vector2& line, const Vector2& direction, double distance) {
    const double cosine = line * direction;
    return distance / std::sqrt(1.0 - cosine * cosine);
}

} // namespace

std::optional<Polygon2d::Meeting> Polygon2d::intersect(const Vector2& p, const Vector2& d, const Vector2& q,
                                                       const Vector2& e) {
    const double denominator = e.cross(d);
    if (std::abs(denominator) <= PARALLEL) return std::nullopt;
    return Meeting{e.cross(q - p) / denominator, d.cross(q - p) / denominator};
}

// Points

int Polygon2d::countCrossings(const Vector2& point, const Contour& contour, bool touching) const {
    int count = 0;
    for (int i = contour.first; i < contour.end(); ++i) {
        const Vector2 &from = vertex(contour.previous(i)), &to = vertex(i);
        if ((from.y() > point.y()) == (to.y() > point.y())) continue;
        const float x = (from.x() - to.x()) * (point.y() - to.y()) / (from.y() - to.y()) + to.x();
        count += touching ? x >= point.x() : x > point.x();
    }
    return count;
}

bool Polygon2d::isInside(const Vector2& point) const {
    int count = 0;
    for (const Contour& contour : contours())
        count += countCrossings(point, contour, true);
    return count % 2 == 1;
}

bool Polygon2d::isInside(const Vector2& point, const Contour& contour) const {
    return countCrossings(point, contour, false) % 2 == 1;
}

int Polygon2d::find(const Vector2& point, double tolerance) const {
    for (int i = 0; i < numVertices(); ++i)
        if (vertex(i).distance(point) < tolerance) return i;
    return -1;
}

int Polygon2d::find(const Vector2& point, int& firstOfContour, int& contour, double tolerance) const {
    const int index = find(point, tolerance);
    const std::vector<Contour> all = contours();
    for (size_t k = 0; index >= 0 && k < all.size(); ++k) {
        if (index >= all[k].end()) continue;
        firstOfContour = all[k].first;
        contour = static_cast<int>(k);
        return index;
    }
    return -1;
}

int Polygon2d::findContour(const Vector2& point, double tolerance) const {
    int first = 0, contour = -1;
    find(point, first, contour, tolerance);
    return contour;
}

void Polygon2d::getNearestSegment(const Vector2& point, int& start, int& end, double& distance) const {
    start = end = -1;
    distance = 0.0;
    for (const Edge& edge : edges()) {
        const Vector2 along = directionOf(edge).normalized();
        const Vector2 fromStart = point - vertex(edge.from), fromEnd = point - vertex(edge.to);
        double own = along.cross(fromStart);
        if (fromEnd * along > 0.0f) own = fromEnd.length();
        if (fromStart * along < 0.0f || along.squared() == 0.0f) own = fromStart.length();
        if (start >= 0 && std::abs(own) >= std::abs(distance)) continue;
        start = edge.from;
        end = edge.to;
        distance = own;
    }
}

void Polygon2d::getOrientedEdge(int index, Vector2& start, Vector2& end, Vector2& direction,
                                bool forwards) const {
    const std::optional<Contour> contour = contourOf(index);
    if (!contour) return;
    start = vertex(index);
    end = vertex(contour->next(index));
    if (!forwards) std::swap(start, end);
    direction = end - start;
}

double Polygon2d::getLengthAtVector(int index, int contour, const Vector2& direction, double distance) const {
    return lengthFor(directionOf({index, contours()[contour].next(index)}).normalized(), direction, distance);
}

void Polygon2d::getLengthAtVector(Vector2& corner, int index, int contour, double distance) const {
    const Contour own = contours()[contour];
    const Vector2 in = directionOf({own.previous(index), index}).normalized();
    const Vector2 out = directionOf({index, own.next(index)}).normalized();
    const Vector2 bisector = (in + out).getOrthogonal().normalized();
    corner = vertex(index) + bisector * float(lengthFor(out, bisector, distance));
}

double Polygon2d::getWidth(const Vector2& point, const Vector2& direction, double& negative,
                           double& positive) const {
    negative = positive = 0.0;
    for (const Vector2& corner : m_vertices) {
        const double reach = (corner - point) * direction;
        negative = std::max(negative, -reach);
        positive = std::max(positive, reach);
    }
    return negative + positive;
}

double Polygon2d::getWidth(const Vector2& direction, double& negative, double& positive) const {
    return getWidth(m_vertices.empty() ? Vector2() : vertex(0), direction, negative, positive);
}

// Snapping

bool Polygon2d::snapToVertex(Vector2& point, double tolerance, bool cross) const {
    Nearest<Vector2> nearest(tolerance);
    for (const Vector2& corner : m_vertices)
        nearest.offer(corner, corner.distance(point));
    for (size_t i = 0; cross && i < m_vertices.size(); ++i) {
        for (const Vector2& other : m_vertices) {
            const Vector2 crossing(m_vertices[i].x(), other.y());
            nearest.offer(crossing, crossing.distance(point));
        }
    }
    return nearest.storeIn(point);
}

bool Polygon2d::snap(Vector2& point, double tolerance, bool clamp, bool axes) const {
    if (tolerance != std::numeric_limits<double>::max() && snapToVertex(point, tolerance, false)) return true;
    Nearest<Vector2> nearest(tolerance);
    for (const Edge& edge : edges()) {
        const Vector2 &from = vertex(edge.from), &to = vertex(edge.to),
                      along = directionOf(edge).normalized();
        Vector2 foot = from + along * ((point - from) * along);
        if (clamp && (point - to) * along >= 0.0f) foot = to;
        if (clamp && (point - from) * along <= 0.0f) foot = from;
        nearest.offer(foot, foot.distance(point));
    }
    return nearest.storeIn(point) || (axes && snapToAxes(point, tolerance));
}

bool Polygon2d::snapToAxes(Vector2& point, double tolerance) const {
    bool snapped = false;
    for (const unsigned int axis : {0, 1}) {
        Nearest<float> nearest(tolerance);
        for (const Vector2& corner : m_vertices)
            nearest.offer(corner[axis], std::abs(corner[axis] - point[axis]));
        snapped |= nearest.storeIn(point[axis]);
    }
    return snapped;
}

// Segments

bool Polygon2d::findCrossing(const Vector2& start, const Vector2& direction, double& s,
                             const std::function<bool(const Edge&, double)>& counts) const {
    const auto isWithin = [](double parameter) { return parameter >= 0.0 && parameter <= 1.0; };
    for (const Edge& edge : edges()) {
        const std::optional<Meeting> meeting =
            intersect(start, direction, vertex(edge.from), directionOf(edge));
        if (!meeting || !isWithin(meeting->s) || !isWithin(meeting->t) || !counts(edge, meeting->s)) continue;
        s = meeting->s;
        return true;
    }
    return false;
}

bool Polygon2d::checkAgainstLine(const Vector2& start, const Vector2& direction) const {
    double s = 0.0;
    return checkAgainstLine(start, direction, s);
}

bool Polygon2d::checkAgainstLine(const Vector2& start, const Vector2& direction, double& s) const {
    return findCrossing(start, direction, s, [](const Edge&, double) { return true; });
}

bool Polygon2d::checkAgainstLine(int start, const Vector2& direction, double& s) const {
    return findCrossing(vertex(start), direction, s,
                        [start](const Edge& edge, double) { return edge.from != start && edge.to != start; });
}

bool Polygon2d::checkLineCrossing(const Vector2& a, const Vector2& b) const {
    double s = 0.0;
    return checkLineCrossing(a, b, s);
}

bool Polygon2d::checkLineCrossing(const Vector2& a, const Vector2& b, double& s) const {
    return findCrossing(a, b - a, s,
                        [](const Edge&, double at) { return at > SEGMENT_END && at < 1.0 - SEGMENT_END; });
}

bool Polygon2d::checkCrossings() const {
    const std::vector<Edge> all = edges();
    return std::any_of(all.begin(), all.end(), [this](const Edge& own) {
        double s = 0.0;
        return findCrossing(vertex(own.from), directionOf(own), s, [&own](const Edge& other, double) {
            return other.from != own.from && other.to != own.from && other.from != own.to;
        });
    });
}

bool Polygon2d::clip(const Vector2& a, Vector2& b) const {
    bool meets = false;
    double first = 1.0;
    for (const Edge& edge : edges()) {
        const std::optional<Meeting> meeting = intersect(a, b - a, vertex(edge.from), directionOf(edge));
        if (!meeting || meeting->t <= 0.0 || meeting->t >= 1.0) continue;
        meets = true;
        if (meeting->s > SEGMENT_END) first = std::min(first, meeting->s);
    }
    if (meets) b = a + (b - a) * float(first);
    return meets;
}

} // namespace Brenlix::CONVERSION

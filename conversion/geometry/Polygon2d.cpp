#include "conversion/geometry/Polygon2d.h"

#include "globals/logging/logging.h"

#include <sstream>

namespace Brenlix::CONVERSION {

using BASE::Vector2;

// Storage

void Polygon2d::setParams(int numVertices, int numContours) {
    setVertexNum(numVertices);
    setContourNum(numContours);
}

void Polygon2d::removeVertex(int index) {
    if (index < 0 || index >= numVertices()) return;
    m_vertices.erase(m_vertices.begin() + index);
    for (auto size = m_sizes.begin(); size != m_sizes.end(); ++size) {
        index -= *size;
        if (index >= 0) continue;
        if (--*size == 0) m_sizes.erase(size);
        return;
    }
}

void Polygon2d::removeVertices(int count) {
    setVertexNum(numVertices() - std::clamp(count, 0, numVertices()));
}

void Polygon2d::removeContour(int index) {
    if (index < 0 || index >= numContours()) return;
    const Contour removed = contours()[index];
    m_vertices.erase(m_vertices.begin() + removed.first, m_vertices.begin() + removed.end());
    m_sizes.erase(m_sizes.begin() + index);
}

std::vector<Polygon2d::Contour> Polygon2d::contours() const {
    std::vector<Contour> all;
    for (const int size : m_sizes) {
        const int first = all.empty() ? 0 : all.back().end();
        all.push_back({first, std::clamp(size, 0, numVertices() - first)});
    }
    return all;
}

std::vector<Polygon2d::Edge> Polygon2d::edges() const {
    std::vector<Edge> all;
    for (const Contour& contour : contours())
        for (int i = contour.first; i < contour.end(); ++i)
            all.push_back({contour.previous(i), i});
    return all;
}

std::optional<Polygon2d::Contour> Polygon2d::contourOf(int index) const {
    for (const Contour& contour : contours())
        if (index >= contour.first && index < contour.end()) return contour;
    return std::nullopt;
}

Polygon2d::Points Polygon2d::pointsOf(const Contour& contour) const {
    return Points(m_vertices.begin() + contour.first, m_vertices.begin() + contour.end());
}

void Polygon2d::append(const Points& contour) {
    if (contour.empty()) return;
    m_vertices.insert(m_vertices.end(), contour.begin(), contour.end());
    addContour(static_cast<int>(contour.size()));
}

void Polygon2d::changeContours(const std::function<void(Points&)>& change) {
    Polygon2d changed;
    for (const Contour& contour : contours()) {
        Points points = pointsOf(contour);
        change(points);
        changed.append(points);
    }
    *this = std::move(changed);
}

// Placement and orientation

void Polygon2d::move(const Vector2& offset) {
    for (Vector2& point : m_vertices)
        point += offset;
}

void Polygon2d::rotate(double radians) {
    const double cosine = std::cos(radians), sine = std::sin(radians);
    for (Vector2& point : m_vertices)
        point.set(float(point.x() * cosine - point.y() * sine), float(point.x() * sine + point.y() * cosine));
}

void Polygon2d::scale(double x, double y) {
    for (Vector2& point : m_vertices)
        point.set(float(point.x() * x), float(point.y() * y));
}

double Polygon2d::contourArea(int first, int size) const {
    const Contour contour{first, size};
    double sum = 0.0;
    for (int i = first; i < contour.end(); ++i) {
        const Vector2& before = vertex(contour.previous(i));
        sum += 0.5 * ((before.x() - vertex(i).x()) * (before.y() + vertex(i).y()));
    }
    return sum;
}

double Polygon2d::area() const {
    double sum = 0.0;
    for (const Contour& contour : contours())
        sum += areaOf(contour);
    return sum;
}

Polygon2d::Winding Polygon2d::abs(Winding wanted) {
    const Winding winding = area() >= 0.0 ? CounterClockwise : Clockwise;
    if (winding == wanted) return winding;
    for (const Contour& contour : contours())
        std::reverse(m_vertices.begin() + contour.first, m_vertices.begin() + contour.end());
    return winding;
}

// Cleaning and offsetting

void Polygon2d::optimize() {
    constexpr float SMALLEST_TURN = 0.1f, SHORTEST_EDGE = 0.01f;
    changeContours([](Points& points) {
        for (size_t i = 0; i < points.size();) {
            const size_t next = (i + 1) % points.size();
            const Vector2 a = points[i], b = points[next], c = points[(i + 2) % points.size()];
            const float turn = (b - a).normalized().cross(c - a);
            if (std::abs(turn) < SMALLEST_TURN || a.distance(b) < SHORTEST_EDGE ||
                b.distance(c) < SHORTEST_EDGE)
                points.erase(points.begin() + next);
            else
                ++i;
        }
    });
}

void Polygon2d::weld(double tolerance) {
    changeContours([tolerance](Points& points) {
        for (size_t i = 0; i < points.size(); ++i) {
            const size_t next = (i + 1) % points.size();
            if (points[i].distance(points[next]) <= tolerance) points.erase(points.begin() + next);
        }
    });
}

void Polygon2d::shrink(double distance) {
    const auto toTheLeft = [distance](const Vector2& edge) {
        return edge.normalized().getOrthogonal() * float(distance);
    };
    const Points old = m_vertices;
    for (const Contour& contour : contours()) {
        for (int i = contour.first; i < contour.end(); ++i) {
            const Vector2 before = old[contour.previous(i)], in = old[i] - before,
                          out = old[contour.next(i)] - old[i];
            const Vector2 onIn = before + toTheLeft(in), onOut = old[i] + toTheLeft(out);
            const std::optional<Meeting> meeting = intersect(onIn, in, onOut, out);
            vertex(i) = meeting ? onIn + in * float(meeting->s) : onOut;
        }
    }
}

void Polygon2d::shrink(double distance, int index) {
    const std::optional<Contour> contour = contourOf(index);
    if (!contour) return;
    const int next = contour->next(index);
    const Vector2 along = directionOf({index, next}).normalized();
    const Vector2 onMoved = vertex(index) + along.getOrthogonal() * float(distance);
    const auto slide = [&](int end, int neighbour) {
        const std::optional<Meeting> meeting =
            intersect(onMoved, along, vertex(end), directionOf({end, neighbour}));
        return meeting ? onMoved + along * float(meeting->s) : vertex(end);
    };
    const Vector2 newStart = slide(index, contour->previous(index));
    vertex(next) = slide(next, contour->next(next));
    vertex(index) = newStart;
}

void Polygon2d::generateBoundary(const Polygon2d& source, double distance) {
    *this = source;
    shrink(-distance);
}

// Pieces

void Polygon2d::getFirstContour(const Polygon2d& source) {
    Polygon2d found;
    for (const Contour& contour : source.contours())
        if (found.numContours() == 0 && source.areaOf(contour) > 0.0) found.append(source.pointsOf(contour));
    *this = std::move(found);
}

void Polygon2d::getFirstHole(const Polygon2d& source) {
    *this = source;
    changeContours([](Points& points) { std::reverse(points.begin(), points.end()); });
    getFirstContour(*this);
}

Polygon2d Polygon2d::extract(size_t outer, Polygon2d& rest) const {
    const std::vector<Contour> all = contours();
    Polygon2d piece, others;
    piece.append(pointsOf(all[outer]));
    std::vector<Contour> holes;
    for (size_t k = 0; k < all.size(); ++k) {
        if (k == outer) continue;
        const auto surrounds = [&](const Contour& contour) {
            return isInside(vertex(all[k].first), contour);
        };
        // A hole within a hole belongs to an island there.
        const bool isOwn = areaOf(all[k]) < 0.0 && surrounds(all[outer]) &&
                           std::none_of(holes.begin(), holes.end(), surrounds);
        if (isOwn) holes.push_back(all[k]);
        (isOwn ? piece : others).append(pointsOf(all[k]));
    }
    rest = std::move(others);
    return piece;
}

int Polygon2d::normalize(Polygon2d& rest) {
    const std::vector<Contour> all = contours();
    const auto outer =
        std::find_if(all.begin(), all.end(), [this](const Contour& c) { return areaOf(c) > 0.0; });
    if (outer == all.end()) return 0;
    *this = extract(outer - all.begin(), rest);
    return rest.numContours();
}

void Polygon2d::normalize(const Vector2& point) {
    const std::vector<Contour> all = contours();
    std::optional<size_t> around, largest;
    for (size_t k = 0; k < all.size(); ++k) {
        if (areaOf(all[k]) <= 0.0) continue;
        if (isInside(point, all[k])) around = k;
        if (!largest || areaOf(all[k]) > areaOf(all[*largest])) largest = k;
    }
    Polygon2d rest;
    if (largest) *this = extract(around.value_or(*largest), rest);
}

void Polygon2d::split(const std::function<void(Polygon2d&)>& take) {
    if (numContours() == 1) return take(*this);
    for (Polygon2d piece = *this; piece.numContours() > 0;) {
        Polygon2d rest;
        piece.normalize(rest);
        take(piece);
        piece = std::move(rest);
    }
}

void Polygon2d::debug_out() const {
    logStatus("num_contours = " + std::to_string(numContours()));
    int number = 0;
    for (const Contour& contour : contours()) {
        logStatus("[contour " + std::to_string(number++) + "]");
        for (int i = contour.first; i < contour.end(); ++i) {
            std::ostringstream line;
            line << "[vertex " << i << "]" << vertex(i).x() << ", " << vertex(i).y();
            logStatus(line.str());
        }
    }
}

} // namespace Brenlix::CONVERSION

#include "conversion/geometry/Trapezoidation.h"

#include <iostream>

namespace Brenlix::CONVERSION {

namespace {

constexpr int ABOVE = 0, BELOW = 1;

} // namespace

double turnOf(const point_t& a, const point_t& b, const point_t& c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

void Trapezoidation::addContour(const std::vector<point_t>& points) {
    const int first = numSegments() + 1, size = static_cast<int>(points.size());
    for (int i = 0; i < size; ++i)
        m_vertices.push_back({points[i], first + (i + 1) % size});
}

void Trapezoidation::restart() {
    for (Vertex& vertex : m_vertices)
        vertex = {vertex.point, vertex.next};
    m_trapezoids.assign(1, {});
    m_nodes.assign(1, {});
    addTrapezoid({});
}

void Trapezoidation::insert(int segment) {
    Vertex& start = m_vertices[segment];
    const int end = start.next;
    start.isInserted = true;
    insertVertex(segment, end, start.roots[0]);
    insertVertex(end, segment, start.roots[1]);

    const bool down = runsDown(segment);
    const int top = down ? segment : end, bottom = down ? end : segment;
    const int first = locate(point(top), point(bottom), start.roots[down ? 0 : 1]);
    if (first < 0 || m_trapezoids[first].top != top || !thread(segment, bottom, first))
        std::cerr << "add_segment: error\n";
}

void Trapezoidation::locateRemaining() {
    const auto descend = [this](int& root, int vertex, int other) {
        const int trapezoid = locate(point(vertex), point(other), root);
        if (trapezoid > 0) root = m_trapezoids[trapezoid].leaf;
    };
    for (int segment = 1; segment <= numSegments(); ++segment) {
        Vertex& start = m_vertices[segment];
        if (start.isInserted) continue;
        descend(start.roots[0], segment, start.next);
        descend(start.roots[1], start.next, segment);
    }
}

int Trapezoidation::locate(const point_t& sought, const point_t& other, int node) const {
    // No way down is longer than the table, unless a polygon that crosses itself has tied a knot into it.
    for (size_t steps = 0; node >= ROOT && size_t(node) < m_nodes.size() && steps < m_nodes.size(); ++steps) {
        const auto& [kind, subject, children] = m_nodes[node];
        if (kind == Node::LEAF) return subject;
        const bool isOnIt = _equal_to(sought, point(subject)) ||
                            (kind == Node::SEGMENT && _equal_to(sought, point(endOf(subject))));
        const point_t& deciding = isOnIt ? other : sought;
        if (kind == Node::SEGMENT)
            node = children[sideOf(deciding, subject)];
        else
            node = children[_greater_than(deciding, point(subject)) ? ABOVE : BELOW];
    }
    std::cerr << "locate_endpoint: invalid node\n";
    return -1;
}

Trapezoidation::Side Trapezoidation::sideOf(const point_t& sought, int segment) const {
    const double turn = turnOf(point(segment), point(endOf(segment)), sought);
    return (runsDown(segment) ? turn < 0.0 : turn > 0.0) ? LEFT : RIGHT;
}

/// Cuts the trapezoid around the vertex in two. The upper one keeps the number.
void Trapezoidation::insertVertex(int vertex, int other, int root) {
    if (m_vertices[vertex].below[LEFT] != 0) return;
    const int upper = locate(point(vertex), point(other), root);
    if (upper < 0) return;
    const Trapezoid whole = m_trapezoids[upper];
    const int lower = addTrapezoid({whole.segments, vertex, whole.bottom});
    m_trapezoids[upper].bottom = vertex;
    m_vertices[vertex].below = {lower, lower};
    const int upperLeaf = addLeaf(upper);
    m_nodes[whole.leaf] = {Node::VERTEX, vertex, {upperLeaf, m_trapezoids[lower].leaf}};
}

/// Cuts the trapezoids along the segment, from the first one down. The segment also cuts short the walls that
/// it passes: on the side of their vertex a new trapezoid begins, on the other side the one from above goes
/// on.
bool Trapezoidation::thread(int segment, int bottom, int trapezoid) {
    std::array<int, 2> parts = {}; // on the two sides of the segment
    for (int steps = 0; steps < numSegments(); ++steps) {
        const Trapezoid whole = m_trapezoids[trapezoid];
        std::array<int, 2>& underTop = m_vertices[whole.top].below;
        const auto partOn = [&](Side side) {
            Trapezoid part = whole;
            part.segments[1 - side] = segment;
            return part;
        };
        // The part that begins here keeps the number, so the walls above still lead to it.
        const Side begins = steps == 0 ? LEFT : sideOf(point(whole.top), segment);
        m_trapezoids[parts[begins] = trapezoid] = partOn(begins);
        addLeaf(trapezoid);
        if (steps == 0) {
            parts[RIGHT] = addTrapezoid(partOn(RIGHT));
            if (underTop[RIGHT] == trapezoid) underTop[RIGHT] = parts[RIGHT];
        }
        m_trapezoids[parts[1 - begins]].bottom = whole.bottom;
        m_nodes[whole.leaf] = {
            Node::SEGMENT, segment, {m_trapezoids[parts[LEFT]].leaf, m_trapezoids[parts[RIGHT]].leaf}};

        if (whole.bottom == bottom) return true;
        if (whole.bottom == 0) return false;
        trapezoid = m_vertices[whole.bottom].below[1 - sideOf(point(whole.bottom), segment)];
    }
    return false;
}

int Trapezoidation::addTrapezoid(Trapezoid trapezoid) {
    m_trapezoids.push_back(trapezoid);
    const int number = static_cast<int>(m_trapezoids.size()) - 1;
    addLeaf(number);
    return number;
}

int Trapezoidation::addLeaf(int trapezoid) {
    m_nodes.push_back({Node::LEAF, trapezoid});
    return m_trapezoids[trapezoid].leaf = static_cast<int>(m_nodes.size()) - 1;
}

} // namespace Brenlix::CONVERSION

#include "conversion/geometry/seidel.h"

#include "conversion/geometry/Trapezoidation.h"

#include <QFile>
#include <QTextStream>
#include <iostream>

namespace Brenlix::CONVERSION {

namespace {

constexpr double TOLERANCE = 1e-7;
constexpr int SMALLEST_CONTOUR = 3;

/// A monotone polygon with one segment for a side: its vertices from the top of the segment to its bottom.
struct Mountain {
    std::vector<int> vertices;
    bool isRightOfSegment;
};

struct Steps {
    Trapezoidation plane;
    int lastChosen = 0, numToChoose = 0;
    std::vector<Mountain> mountains;
    std::vector<Triangle> triangles;
};

thread_local Steps s_steps;

/// The stack holds the part of the chain that still bends away from the inside.
void sweep(const Mountain& mountain, const Trapezoidation& plane, std::vector<Triangle>& triangles) {
    std::vector<int> stack;
    for (const int next : mountain.vertices) {
        for (; stack.size() >= 2; stack.pop_back()) {
            Triangle corner = {stack[stack.size() - 2], stack.back(), next};
            if (mountain.isRightOfSegment) std::swap(corner[0], corner[2]);
            if (!(turnOf(plane.point(corner[0]), plane.point(corner[1]), plane.point(corner[2])) > 0.0))
                break;
            triangles.push_back({corner[0] - 1, corner[1] - 1, corner[2] - 1});
        }
        stack.push_back(next);
    }
}

const std::vector<Triangle>& triangulateAll(int numContours, const int* contourSizes,
                                            const BASE::Vector2* vertices) {
    s_steps = {};
    for (int k = 0; k < numContours; ++k) {
        if (contourSizes[k] < SMALLEST_CONTOUR) return s_steps.triangles;
        std::vector<point_t> points;
        for (int i = 0; i < contourSizes[k]; ++i, ++vertices)
            points.push_back({vertices->x(), vertices->y()});
        s_steps.plane.addContour(points);
    }
    const int n = s_steps.plane.numSegments();
    construct_trapezoids(n);
    triangulate_monotone_polygons(n, monotonate_trapezoids(n));
    return s_steps.triangles;
}

bool readContour(QTextStream& stream, Trapezoidation& plane) {
    int size = 0;
    stream >> size;
    std::vector<point_t> points;
    for (int i = 0; i < size && stream.status() == QTextStream::Ok; ++i) {
        point_t& point = points.emplace_back();
        stream >> point.x >> point.y;
    }
    plane.addContour(points);
    return size >= SMALLEST_CONTOUR && stream.status() == QTextStream::Ok;
}

} // namespace

int triangulate_polygon(int numContours, const int* contourSizes, const BASE::Vector2* vertices,
                        std::vector<Triangle>& triangles) {
    const std::vector<Triangle>& found = triangulateAll(numContours, contourSizes, vertices);
    triangles.insert(triangles.end(), found.begin(), found.end());
    return static_cast<int>(found.size());
}

int triangulate_polygon(int numContours, const int* contourSizes, const BASE::Vector2* vertices,
                        int (*triangles)[3]) {
    const std::vector<Triangle>& found = triangulateAll(numContours, contourSizes, vertices);
    // A polygon that crosses itself can give more than there is room for.
    const int count =
        std::min(static_cast<int>(found.size()), s_steps.plane.numSegments() + 2 * (numContours - 2));
    for (int i = 0; i < count; ++i)
        std::copy(found[i].begin(), found[i].end(), triangles[i]);
    return std::max(count, 0);
}

bool _greater_than(const point_t& a, const point_t& b) {
    return std::abs(a.y - b.y) > TOLERANCE ? a.y > b.y : a.x > b.x;
}

bool _greater_than_equal_to(const point_t& a, const point_t& b) {
    return !_less_than(a, b);
}

bool _less_than(const point_t& a, const point_t& b) {
    return _greater_than(b, a);
}

bool _equal_to(const point_t& a, const point_t& b) {
    return std::abs(a.x - b.x) <= TOLERANCE && std::abs(a.y - b.y) <= TOLERANCE;
}

int math_logstar_n(int n) {
    int count = -1;
    for (double value = n; value >= 1.0; value = std::log2(value))
        ++count;
    return count;
}

int math_N(int n, int h) {
    double value = n;
    for (int i = 0; i < h; ++i)
        value = std::log2(value);
    return value > 0.0 ? static_cast<int>(std::ceil(n / value)) : n;
}

int read_segments(const char* fileName, int* genus) {
    QFile file(QFile::decodeName(fileName));
    if (!file.open(QIODevice::ReadOnly)) {
        std::cerr << fileName << ": " << file.errorString().toStdString() << '\n';
        return -1;
    }
    QTextStream stream(&file); // reads numbers with a point in every locale
    stream.setIntegerBase(10);
    int numContours = 0;
    stream >> numContours;
    if (numContours <= 0) return -1;
    Steps read;
    for (int k = 0; k < numContours; ++k)
        if (!readContour(stream, read.plane)) return -1;
    s_steps = std::move(read);
    *genus = numContours - 1;
    return s_steps.plane.numSegments();
}

void generate_random_ordering(int numSegments) {
    s_steps.lastChosen = 0;
    s_steps.numToChoose = numSegments;
}

int choose_segment() {
    return s_steps.lastChosen < s_steps.numToChoose ? ++s_steps.lastChosen : 0;
}

void construct_trapezoids(int numSegments) {
    Trapezoidation& plane = s_steps.plane;
    const int n = std::min(numSegments, plane.numSegments());
    const auto insertUpTo = [&](int count) {
        while (s_steps.lastChosen < std::min(count, n))
            plane.insert(choose_segment());
    };
    plane.restart();
    generate_random_ordering(n);
    for (int phase = 1; phase <= math_logstar_n(n); ++phase) {
        insertUpTo(math_N(n, phase));
        plane.locateRemaining();
    }
    insertUpTo(n);
}

int locate_endpoint(const point_t& point, const point_t& other, int node) {
    return s_steps.plane.locate(point, other, node);
}

// A diagonal from the top vertex of each inner trapezoid to its bottom one leaves a half at each of its two
// segments. The halves along one segment make a mountain.
int monotonate_trapezoids(int) {
    const Trapezoidation& plane = s_steps.plane;
    std::vector<std::vector<int>> chains(plane.numSegments() + 1);
    for (const Trapezoidation::Trapezoid& trapezoid : plane.trapezoids()) {
        const auto [left, right] = trapezoid.segments;
        if (left == 0 || right == 0 || trapezoid.bottom == 0 || !plane.runsDown(left)) continue;
        chains[left].push_back(trapezoid.bottom);
        chains[right].push_back(trapezoid.bottom);
    }

    s_steps.mountains.clear();
    for (int segment = 1; segment <= plane.numSegments(); ++segment) {
        std::vector<int>& chain = chains[segment];
        if (chain.size() < 2) continue;
        std::stable_sort(chain.begin(), chain.end(),
                         [&plane](int a, int b) { return _greater_than(plane.point(a), plane.point(b)); });
        const bool runsDown = plane.runsDown(segment);
        chain.insert(chain.begin(), runsDown ? segment : plane.endOf(segment));
        s_steps.mountains.push_back({std::move(chain), runsDown});
    }
    return static_cast<int>(s_steps.mountains.size());
}

int triangulate_monotone_polygons(int, int numPolygons) {
    s_steps.triangles.clear();
    for (int i = 0; i < std::min(numPolygons, static_cast<int>(s_steps.mountains.size())); ++i)
        sweep(s_steps.mountains[i], s_steps.plane, s_steps.triangles);
    return static_cast<int>(s_steps.triangles.size());
}

} // namespace Brenlix::CONVERSION

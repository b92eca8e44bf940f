#pragma once

#include "base/math/Vector2.h"
#include "conversion/geometry/Triangle.h"

#include <vector>

// Seidel's triangulation: a polygon is cut into trapezoids, these are joined to monotone polygons, and each
// of those is triangulated in one sweep.

namespace Brenlix::CONVERSION {

/// Appends the triangles and answers their number; the same input always gives the same triangles.
///
/// The contours follow each other in `vertices`: the outer one counter-clockwise, then the holes clockwise.
/// They have three vertices at least, and neither cross nor touch.
int triangulate_polygon(int numContours, const int* contourSizes, const BASE::Vector2* vertices,
                        std::vector<Triangle>& triangles);

/// The same into an array with room for one triangle for each vertex and two for each hole.
int triangulate_polygon(int numContours, const int* contourSizes, const BASE::Vector2* vertices,
                        int (*triangles)[3]);

struct point_t {
    double x = 0.0, y = 0.0;
};

// The order of points: by y, and by x where y differs by 1e-7 at most.
bool _greater_than(const point_t& a, const point_t& b);
bool _greater_than_equal_to(const point_t& a, const point_t& b);
bool _less_than(const point_t& a, const point_t& b);
bool _equal_to(const point_t& a, const point_t& b);

/// How often log2 can be applied to n with a result of 1 at least; -1 below 1.
int math_logstar_n(int n);
/// The number of segments that are in after phase h: n by the h-fold log2 of n, rounded up.
int math_N(int n, int h);

// The single steps. They work on the polygon that this thread has last read or triangulated. Segments,
// trapezoids and the nodes of the query structure count from 1; node 1 is the root.

/// The file holds the number of contours, and for each its number of vertices and their coordinates. Answers
/// the number of segments, or -1; `genus` becomes the number of holes.
int read_segments(const char* fileName, int* genus);

void generate_random_ordering(int numSegments); ///< it is their own order, so that results can be repeated
int choose_segment();                           ///< the next one of that order; 0 after the last

void construct_trapezoids(int numSegments);

/// The trapezoid around the point; from a point of the polygon, the one towards `other`. -1 for a bad node.
int locate_endpoint(const point_t& point, const point_t& other, int node);

int monotonate_trapezoids(int numSegments);                          ///< answers the number of polygons
int triangulate_monotone_polygons(int numVertices, int numPolygons); ///< answers the number of triangles

} // namespace Brenlix::CONVERSION

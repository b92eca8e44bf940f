#pragma once

#include "conversion/geometry/Triangle.h"

#include <vector>

namespace Brenlix::CONVERSION {

class Polygon2d;

/// Triangulates by clipping ears, appends the triangles and answers their number.
///
/// The first contour is the outer one and runs counter-clockwise, the others are its holes; with
/// `asOneContour` all vertices are one. A hole that no straight line reaches is ignored, corners without area
/// give no triangle, and a polygon that runs out of ears gives those found so far.
int triangulate(const Polygon2d& polygon, std::vector<Triangle>& triangles, bool asOneContour);

/// The same into an array with room for one triangle for each vertex and two for each hole.
int triangulate(const Polygon2d& polygon, Triangle* triangles, bool asOneContour);

} // namespace Brenlix::CONVERSION

#pragma once

#include "base/math/Vector3.h"
#include "base/mesh/Triangle.h"

#include <vector>

namespace Brenlix::MESHER {

/// A plane surface, before it becomes part of a geometry.
struct SurfaceMesh {
    std::vector<BASE::Vector3> points;
    std::vector<BASE::Triangle> triangles;
};

/// Cuts the face in a BREP file into triangles with edges of about half a metre. The larger its `area`, the
/// longer that may take. False when there is no face in the file; throws when the mesher gives up.
///
/// Netgen needs more libraries than all the rest of the program. So nothing links this one: the toolbox opens
/// it and looks this name up.
extern "C" bool meshFile(const char* fileName, double area, SurfaceMesh& mesh);

} // namespace Brenlix::MESHER

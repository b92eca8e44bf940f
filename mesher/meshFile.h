#pragma once

#include "mesher/Mesher.h"

namespace Brenlix::MESHER {

/// Has Netgen cut the face in a BREP file into triangles. The larger its `area`, the longer that may take.
/// False when there is no face in the file; throws when the mesher gives up.
bool meshFile(const char* fileName, double area, SurfaceMesh& mesh);

} // namespace Brenlix::MESHER

#pragma once

#include "mesher/Mesher.h"

namespace Brenlix::MESHER {

/// See the class Mesher.
std::optional<SurfaceMesh> meshFace(const TopoDS_Face& face);

} // namespace Brenlix::MESHER

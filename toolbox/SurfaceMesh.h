#pragma once

#include "base/mesh/Triangle.h"

#include <TopoDS_Face.hxx>
#include <optional>
#include <vector>

class QString;

namespace Brenlix::TOOLBOX {

/// A plane surface as the mesher made it, before it becomes part of a geometry.
struct SurfaceMesh {
    std::vector<BASE::Vector3> points;
    std::vector<BASE::Triangle> triangles;
};

/// Cuts a face into triangles with edges of about half a metre. Nothing, and a line in the log, when that
/// fails. `Triangulation::getInstance` comes first.
std::optional<SurfaceMesh> meshFace(const TopoDS_Face& face);

/// For the mesher, and for whoever looks for an error in a shape.
bool writeShape(const TopoDS_Shape& shape, const QString& fileName);

} // namespace Brenlix::TOOLBOX

#pragma once

#include "mesher/meshFile.h"

#include <TopoDS_Face.hxx>
#include <optional>

class QString;

namespace Brenlix::TOOLBOX {

using MESHER::SurfaceMesh;

/// Cuts a face into triangles with edges of about half a metre. Nothing, and a line in the log, when that
/// fails.
std::optional<SurfaceMesh> meshFace(const TopoDS_Face& face);

/// Opens the mesher in the background: its libraries take a fifth of a second, for which `meshFace` would
/// wait.
void prepareMesher();

/// For the mesher, and for whoever looks for an error in a shape.
bool writeShape(const TopoDS_Shape& shape, const QString& fileName);

} // namespace Brenlix::TOOLBOX

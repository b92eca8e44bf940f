#pragma once

#include "tools/catalog/Line.h"
#include "tools/catalog/Mesh.h"

namespace Brenlix::CATALOG {

/// The shape that a line of a model describes, with all its copies. See resources/catalog/README.md.
Mesh buildShape(const Line& line);

} // namespace Brenlix::CATALOG

#pragma once

#include "tools/catalog/Line.h"

#include <QImage>
#include <QMap>

namespace Brenlix::CATALOG {

/// The six faces of a sky with clouds, hills and a line of trees, by the endings of their files ("_up").
/// Below, the land goes on from the edge of the ground.
QMap<QString, QImage> paintSky(const Line& line, const Colour& land);

} // namespace Brenlix::CATALOG

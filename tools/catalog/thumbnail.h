#pragma once

#include "tools/catalog/Model.h"

namespace Brenlix::CATALOG {

constexpr int THUMBNAIL_PIXELS = 256;

/// A three-quarter view in soft light, drawn without a screen. What stands throws a shadow on the floor.
QImage drawThumbnail(const Model& model, bool stands);

} // namespace Brenlix::CATALOG

#pragma once

#include <QString>

namespace Brenlix::COMMANDS {

/// Copies a PNG, JPEG or BMP to where the renderer finds it: upright, opaque, and no larger than a texture
/// may be. Answers the name for `CreateGroundPlotCmd`, or an empty one when that fails.
QString importGroundPlot(const QString& path);

} // namespace Brenlix::COMMANDS

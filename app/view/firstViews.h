#pragma once

#include "navigation/AdjustmentSettings.h"

#include <QPolygonF>
#include <vector>

/// Where the cameras stand until the user moves them. The room is given by its corners (x and z of the scene)
/// and its height, in centimetres; what doesn't depend on it is taken from `camera`.
namespace Brenlix {

/// The whole room from above, turned little against its plan. `aspectRatio` is the view's width to its
/// height.
NAVIGATION::AdjustmentSettings overviewOf(const QPolygonF& room, double height, double aspectRatio,
                                          NAVIGATION::AdjustmentSettings camera);

/// From a corner of the room across it, with no wall and no obstacle close in the picture.
NAVIGATION::AdjustmentSettings viewInto(const QPolygonF& room, const std::vector<QRectF>& obstacles,
                                        NAVIGATION::AdjustmentSettings camera);

/// Whether he stands in an obstacle, or looks at one from close by.
bool isBlocked(const NAVIGATION::AdjustmentSettings& walker, const std::vector<QRectF>& obstacles);

/// The whole room, straight from above.
NAVIGATION::AdjustmentSettings planOf(const QPolygonF& room, double aspectRatio,
                                      NAVIGATION::AdjustmentSettings camera);

} // namespace Brenlix

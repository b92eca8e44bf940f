#pragma once

#include <QPolygonF>
#include <vector>

namespace Brenlix::WORKBENCH {

/// Where to stand in a room to look around: in its middle, or near to that where a wall or an obstacle would
/// be in the way. A place beside the outline is never taken. In centimetres, seen from above.
QPointF standpointIn(const QPolygonF& room, const QPointF& middle, const std::vector<QRectF>& obstacles);

/// What to look at first from there: where most furniture is in view, or else the farthest corner.
QPointF firstLookFrom(const QPointF& place, const QPolygonF& room, const std::vector<QRectF>& furniture);

} // namespace Brenlix::WORKBENCH

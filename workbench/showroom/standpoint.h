#pragma once

#include <QPolygonF>
#include <vector>

namespace Brenlix::WORKBENCH {

/// Where to stand in a room to look around: at `wish`, or near to it where a wall or an obstacle would be
/// closer than `space`. A place beside the outline is never taken. In centimetres, seen from above.
QPointF standpointIn(const QPolygonF& room, const QPointF& wish, const std::vector<QRectF>& obstacles,
                     double space);

/// What to look at first from there: where most furniture is in view, or else the farthest corner.
QPointF firstLookFrom(const QPointF& place, const QPolygonF& room, std::vector<QRectF> furniture);

} // namespace Brenlix::WORKBENCH

#include "toolbox/ModelHelper.h"

#include "globals/Constants.h"
#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "model/WallPoint.h"

namespace Brenlix::TOOLBOX {

namespace {

bool isBetweenLevels(const MODEL::Floorplan& floorplan, double height) {
    double lowest = DOUBLE_INF;
    double highest = -DOUBLE_INF;
    for (const SmartPtr<MODEL::Level>& level : floorplan.getLevels()) {
        if (!level) continue;
        lowest = std::min(lowest, level->getHeight());
        highest = std::max(highest, level->getHeight());
    }
    return lowest <= height && height <= highest;
}

/// Whether a ray from the point along x crosses the segment. A corner on the ray counts as lying below it, so
/// that a ring which passes the ray there crosses it once, and one which only touches it never or twice.
bool crossesRay(double x, double y, const BASE::Vector2& start, const BASE::Vector2& end) {
    const double startY = start.y(), endY = end.y();
    if ((startY > y) == (endY > y)) return false;
    return x < start.x() + (y - startY) / (endY - startY) * (double(end.x()) - start.x());
}

} // namespace

bool ModelHelper::isCameraInsideFloorplan(SmartPtr<MODEL::Floorplan> floorplan, BASE::Vector3 position) {
    if (!floorplan || !isBetweenLevels(*floorplan, position.y())) return false;

    bool inside = false;
    for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls()) {
        if (!wall || !wall->getStartPoint() || !wall->getEndPoint()) return false;
        // The plan's y axis is the world's z axis.
        if (crossesRay(position.x(), position.z(), wall->getStartPoint()->getPos(),
                       wall->getEndPoint()->getPos()))
            inside = !inside;
    }
    return inside;
}

std::set<SmartPtr<MODEL::Plane>, Compare<MODEL::Plane>>
ModelHelper::setFloorplanOuterWallsVisible(SmartPtr<MODEL::Floorplan> floorplan, bool visible) {
    std::set<SmartPtr<MODEL::Plane>, Compare<MODEL::Plane>> changed;
    if (!floorplan) return changed;
    for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls()) {
        if (!wall) continue;
        for (const SmartPtr<MODEL::Plane>& plane : wall->getPlanesByType(MODEL::E_PLANE_OUTERWALL)) {
            if (plane->getVisibility() == visible) continue;
            plane->setVisibility(visible);
            changed.insert(plane);
        }
    }
    return changed;
}

} // namespace Brenlix::TOOLBOX

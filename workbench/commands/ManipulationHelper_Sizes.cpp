// How large objects are, and may be.

#include "workbench/commands/ManipulationHelper.h"

#include "globals/progress/StateHandler.h"
#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Room.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/objectTree.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::WORKBENCH {

using BASE::Scaling;
using BASE::Vector3;

namespace {

Scaling raiseThinnestAxis(Scaling scaling, const Vector3& extent) {
    constexpr double THINNEST = 0.01; // centimetres
    const auto thousandths = [&](unsigned int axis) { return std::trunc(scaling[axis] * 1000 + 0.5); };
    const bool isUniform = thousandths(0) == thousandths(1) && thousandths(1) == thousandths(2);

    for (const unsigned int axis : {0, 1, 2}) {
        const double least = std::min<double>(THINNEST, extent[axis]);
        if (!(scaling[axis] * extent[axis] < least)) continue;
        const double factor = least / extent[axis];
        scaling[axis] = factor;
        return isUniform ? Scaling(factor, factor, factor) : scaling;
    }
    return scaling;
}

} // namespace

bool ManipulationHelper::calculateScaling(const ObjectPtr& object, const Scaling& start, unsigned int startX,
                                          unsigned int startY, unsigned int x, unsigned int y, bool fine,
                                          Scaling& result, double wallHeight) {
    const float pixelsPerUnit = fine ? 400.0f : 200.0f;
    // Pixels are unsigned, but a pointer that is held may leave the view on any side.
    const float step = static_cast<float>(static_cast<int>(x + y - startX - startY)) / pixelsPerUnit;
    const auto grown = [step](double factor) { return std::max(factor + step, 0.0); };
    const double startDepth = start.zScale();
    const bool keepsDepth = MODEL::isOpening(*object);

    result =
        Scaling(grown(start.xScale()), grown(start.yScale()), keepsDepth ? startDepth : grown(startDepth));
    if (isObjectBiggerThanWallHeight(object, result, wallHeight)) return false;
    result = checkDimensionTooSmall(object, result);
    if (keepsDepth) result.setZScale(startDepth);
    return true;
}

Scaling ManipulationHelper::checkDimensionTooSmall(const ObjectPtr& object, const Scaling& scaling) {
    constexpr float SHORTEST_DIAGONAL = 2.5f; // centimetres
    const Vector3 extent = extentOf(*object);
    const Scaling raised = raiseThinnestAxis(scaling, extent);

    const BASE::Matrix4x4 toWorld =
        object->getWorldMatrix() * BASE::Matrix4x4(object->getScaling()).inverted() * BASE::Matrix4x4(raised);
    const bool shrinks = std::min({raised.xScale(), raised.yScale(), raised.zScale()}) < 1;
    const bool vanishes = (toWorld * extent).distance(toWorld * Vector3()) < SHORTEST_DIAGONAL;
    return shrinks && vanishes ? object->getScaling() : raised;
}

double ManipulationHelper::getRoomHeight(const SmartPtr<MODEL::Floorplan>& floorplan) {
    if (!floorplan || floorplan->getRooms().empty()) return DOUBLE_INF;
    const MODEL::Room& room = *floorplan->getRooms().front();
    if (!room.getCeiling() || !room.getGround()) return DOUBLE_INF;
    const SmartPtr<MODEL::Level> top = room.getCeiling()->getLevel(), bottom = room.getGround()->getLevel();
    return top && bottom ? top->getHeight() - bottom->getHeight() : DOUBLE_INF;
}

bool ManipulationHelper::isObjectBiggerThanWallHeight(const ObjectPtr& object, const Scaling& scaling,
                                                      double wallHeight) {
    constexpr double TOLERANCE = 0.01; // centimetres
    const double available = wallHeight - heightOfCarrier(object);
    const Scaling present = object->getScaling();
    object->setScaling(scaling);
    const float height = object->getWorldMax().y() - object->getWorldMin().y();
    object->setScaling(present);

    if (!(height > static_cast<float>(available + TOLERANCE))) return false;
    constexpr int MESSAGE_TIME_MS = 5000;
    StateHandler::getInstance()->newStatusMessage(QObject::tr("Maximale Objekthöhe erreicht."), E_ST_INFO,
                                                  MESSAGE_TIME_MS);
    return true;
}

bool ManipulationHelper::calculateScalingTo(const std::string& objectId, double width, double height,
                                            double depth, double& x, double& y, double& z) {
    const ObjectPtr object = findObject(objectId);
    if (!object) return false;
    const Vector3 extent = extentOf(*object);
    const auto factor = [&](unsigned int axis, double size) {
        return extent[axis] > 0 ? size / extent[axis] : object->getScaling()[axis];
    };
    x = factor(0, width);
    y = factor(1, height);
    z = factor(2, depth);
    return true;
}

} // namespace Brenlix::WORKBENCH

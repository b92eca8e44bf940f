// How far objects are from what lies around them.

#include "workbench/commands/ManipulationHelper.h"

#include "model/BreakthroughObject.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/distances.h"
#include "toolbox/standingSpace.h"
#include "workbench/commands/footing.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::WORKBENCH {

using BASE::Scaling;
using BASE::Translation;
using BASE::Vector3;
using TOOLBOX::Distances;

namespace {

/// In the frame of the plane on which the distances were measured.
Vector3 wayToDistance(const Distances& present, E_DirectionType direction, double distance) {
    const auto way = [](double x, double y, double z) { return Translation(x, y, z).toVector3(); };
    switch (direction) {
    case E_DT_NORTH:
        return way(0, 0, distance - present.north);
    case E_DT_EAST:
        return way(present.east - distance, 0, 0);
    case E_DT_SOUTH:
        return way(0, 0, present.south - distance);
    case E_DT_WEST:
        return way(distance - present.west, 0, 0);
    case E_DT_PARENT:
        return way(0, distance - present.parent, 0);
    }
    return {};
}

Translation placeOnObject(MODEL::Object& object, MODEL::Object& below, const Distances& present,
                          E_DirectionType direction, double distance) {
    const Vector3 way = wayToDistance(present, direction, distance);
    const Scaling& scaling = below.getScaling();
    // Furniture has the north at its front, and walls at their low end.
    Translation step(way.x() / scaling.xScale(), way.y() / scaling.yScale(), -way.z() / scaling.zScale());
    if (direction != E_DT_PARENT && object.getGeometry() && below.getGeometry()) {
        // Sideways it stays on its top or board. What is larger than that can reach beyond one side or the
        // other.
        const unsigned int axis = direction == E_DT_WEST || direction == E_DT_EAST ? 0 : 2;
        const TOOLBOX::StandingSpace space = TOOLBOX::findStandingSpace(object, below);
        const double toMin = space.min[axis] - object.getNodeMin()[axis];
        const double toMax = space.max[axis] - object.getNodeMax()[axis];
        step[axis] = std::clamp(step[axis], std::min(toMin, toMax), std::max(toMin, toMax));
    }
    return object.getTranslation() + step;
}

Translation placeOnSurface(MODEL::Object& object, Distances present, E_DirectionType direction,
                           double distance) {
    const std::optional<MODEL::E_PlaneType> surface = surfaceBelow(object);
    // The measurement drops the sign here, and can't tell floating from sinking in.
    if (surface == MODEL::E_PLANE_GROUND || surface == MODEL::E_PLANE_BOTTOMCEILING)
        present.parent = object.getNodeMin().y();
    if (surface == MODEL::E_PLANE_GROUND && direction != E_DT_PARENT && distance == 0) {
        const Vector3 extent = object.getMax() - object.getMin();
        distance = (direction == E_DT_NORTH || direction == E_DT_SOUTH ? extent.z() : extent.x()) / 2;
    }

    Vector3 way = wayToDistance(present, direction, distance);
    // A door or window is measured on the wall's inner face, but stands in the wall.
    auto* const wall = dynamic_cast<MODEL::Wall*>(object.getParent());
    if (wall && MODEL::isOpening(object)) {
        const std::vector<SmartPtr<MODEL::Plane>> faces = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL);
        if (!faces.empty())
            way = wall->getWorldMatrix().inverted() * faces.front()->getWorldMatrix() * way -
                  faces.front()->getTranslation().toVector3();
    }
    return object.getTranslation() + way;
}

} // namespace

Translation ManipulationHelper::checkObjectTooDeep(const ObjectPtr& object, const Scaling&, double height) {
    return object->getTranslation() + Translation(0, height - object->getNodeMin().y(), 0);
}

Translation ManipulationHelper::calculateTranslationByParam(const ObjectPtr& object,
                                                            E_DirectionType direction, double distance) {
    const std::optional<Distances> present = TOOLBOX::findDistances(*object);
    if (!present || direction < E_DT_NORTH || direction > E_DT_PARENT) return object->getTranslation();

    auto* const below = dynamic_cast<MODEL::Object*>(object->getParent());
    const Translation place = below ? placeOnObject(*object, *below, *present, direction, distance)
                                    : placeOnSurface(*object, *present, direction, distance);
    const bool isFinite = std::isfinite(place.xTrans() + place.yTrans() + place.zTrans());
    return isFinite ? place : object->getTranslation();
}

} // namespace Brenlix::WORKBENCH

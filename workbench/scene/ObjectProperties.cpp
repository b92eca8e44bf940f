#include "workbench/scene/ObjectProperties.h"

#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/distances.h"

namespace Brenlix::WORKBENCH {

using MODEL::Object;

namespace {

/// The wall, ground or ceiling of a room that has this parent as one of its faces; else the parent itself.
const BASE::BaseObject& structureOf(BASE::BaseObject& parent) {
    const SmartPtr<MODEL::Plane> plane = dynamic_cast<MODEL::Plane*>(&parent);
    const SmartPtr<MODEL::Room> room = plane ? plane->getRoom() : nullptr;
    if (!room) return parent;
    // The faces of ground and ceiling have the room as their parent.
    const SmartPtr<MODEL::RoomStructure> wall = dynamic_cast<MODEL::Wall*>(plane->getParent());
    using Structures = std::initializer_list<SmartPtr<MODEL::RoomStructure>>;
    for (const auto& each : Structures{wall, room->getGround(), room->getCeiling()})
        if (each && each->inList(plane)) return *each;
    return parent;
}

bool readDistances(Object& object, ObjectProperties& properties) {
    const std::optional<TOOLBOX::Distances> distances = TOOLBOX::findDistances(object);
    if (!distances) return false;
    properties.distNorth = distances->north;
    properties.distEast = distances->east;
    properties.distSouth = distances->south;
    properties.distWest = distances->west;
    properties.distParent = distances->parent;
    return true;
}

/// Needs the sizes and the distances.
void describePlacement(const SmartPtr<Object>& object, ObjectProperties& properties) {
    const bool isInWall = dynamic_cast<MODEL::Wall*>(object->getParent());
    const auto* plane = dynamic_cast<MODEL::Plane*>(object->getParent());
    const bool isUpright = isInWall || (plane && plane->getPlaneType() == MODEL::E_PLANE_INNERWALL);

    double width = 0, length = 0, height = 0;
    if (isInWall) {
        width = properties.sizeX;
        length = properties.sizeY;
    } else if (object->getParent()) {
        TOOLBOX::MeasurementHandler::getInstance()->calculateObjectDimensionOnParent(object, width, length,
                                                                                     height);
    }
    properties.parentKind = isUpright ? "Wall" : "Other";
    properties.objectSizeWestEast = width;
    properties.objectSizeSouthNorth = length;
    // On walls the distances end at the object's edges, elsewhere at its origin.
    properties.parentSizeWestEast = properties.distWest + properties.distEast + (isUpright ? width : 0);
    properties.parentSizeSouthNorth = properties.distSouth + properties.distNorth + (isUpright ? length : 0);
}

} // namespace

ObjectProperties describeObject(const SmartPtr<Object>& object, bool isScaleable) {
    ObjectProperties properties;
    properties.scaleable = isScaleable;
    TOOLBOX::MeasurementHandler* measurement = TOOLBOX::MeasurementHandler::getInstance();
    measurement->update(object);
    if (!readDistances(*object, properties)) {
        logWarning("Attribute left, right, top or bottom doesn't exist.");
        return {};
    }
    properties.objectId = object->getObjectId();
    properties.objectName = object->getName();
    properties.catalogId = object->getCatalogId();
    properties.breakthrough = MODEL::isOpening(*object);
    properties.numChildObjects = static_cast<int>(object->getObjects().size());
    if (BASE::BaseObject* const parent = object->getParent()) {
        properties.parentName = parent->getName();
        properties.structureName = structureOf(*parent).getName();
    }
    measurement->calculateObjectDimension(object, properties.sizeX, properties.sizeZ, properties.sizeY);
    properties.firstRot = object->getRotation().firstRot();
    properties.secondRot = object->getRotation().secondRot();
    properties.thirdRot = object->getRotation().thirdRot();
    describePlacement(object, properties);
    return properties;
}

} // namespace Brenlix::WORKBENCH

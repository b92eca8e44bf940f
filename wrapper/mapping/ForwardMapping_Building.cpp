#include "base/scene/Geometry.h"
#include "globals/logging/logging.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/EndStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/Window.h"
#include "wrapper/mapping/FlushSurfaces.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/forEachChild.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/ShadowTargetListener.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

template<typename T>
Ogre::SceneNode* ForwardMapping::mapBelow(const SmartPtr<BASE::BaseObject>& parent, const SmartPtr<T>& object,
                                          QString kind, const std::string& meshGroup) {
    const QString failure = "Could not map and add the given " + kind + " because ";
    if (!object || !parent) {
        logError(failure + kind.replace(' ', '_') + " or parent is invalid.");
        return nullptr;
    }
    m_meshGroup = meshGroup;
    Ogre::SceneNode* const node = mapAndAddNode(object.get(), object, parent);
    if (!node) logError(failure + "the creation of the ogre node failed.");
    return node;
}

bool ForwardMapping::mapAndAddRoomStructure(SmartPtr<MODEL::RoomStructure> structure,
                                            Ogre::SceneNode* parent) {
    if (!structure || !parent) {
        logError("Could not map and add the given structure because the structure or the parent scene node "
                 "is invalid.");
        return false;
    }
    m_meshGroup = Ogre::RGN_DEFAULT;
    if (!mapAndAddNode(structure.get(), parent, structure)) {
        logError(
            "Could not map and add the given room structure because the creation of the ogre node failed.");
        return false;
    }
    const bool planes = forEachChild(structure->getPlanes(), "A plane has not been mapped and added.",
                                     [&](const auto& plane) { return mapAndAddPlane(plane, structure); });
    const bool breakthroughs = forEachChild(
        structure->getBreakthroughs(), "An breakthrough has not been mapped and added.",
        [&](const auto& breakthrough) { return mapAndAddBreakthrough(breakthrough, structure); });
    const bool objects = forEachChild(
        structure->getBreakthroughObjects(), "An breakthrough object has not been mapped and added.",
        [&](const auto& object) { return mapAndAddBreakthroughObject(object, structure); });
    return planes && breakthroughs && objects;
}

bool ForwardMapping::mapStructureBelow(const SmartPtr<BASE::BaseObject>& parent,
                                       const SmartPtr<MODEL::RoomStructure>& structure,
                                       const std::string& kind) {
    const std::string failure = "Could not map and add the given " + kind + " because ";
    if (!structure || !parent) {
        logError(failure + kind + " or parent is invalid.");
        return false;
    }
    if (!m_layout.scene.hasSceneNode(parent->getObjectId())) {
        logError(failure + "could not find parent scene node.");
        return false;
    }
    if (mapAndAddRoomStructure(structure, m_layout.scene.getSceneNode(parent->getObjectId()))) return true;
    logWarning("A " + kind + " has not been mapped and added.");
    return false;
}

bool ForwardMapping::mapAndAddWall(SmartPtr<MODEL::Wall> wall, SmartPtr<BASE::BaseObject> parent) {
    if (!mapStructureBelow(parent, wall, "wall")) return false;
    m_layout.root._update(true, false);
    return true;
}

bool ForwardMapping::mapAndAddCeiling(SmartPtr<MODEL::Ceiling> ceiling, SmartPtr<BASE::BaseObject> parent) {
    return mapStructureBelow(parent, ceiling, "ceiling");
}

bool ForwardMapping::mapAndAddGround(SmartPtr<MODEL::Ground> ground, SmartPtr<BASE::BaseObject> parent) {
    return mapStructureBelow(parent, ground, "ground");
}

bool ForwardMapping::mapAndAddRoom(SmartPtr<MODEL::Room> room, SmartPtr<BASE::BaseObject> parent) {
    Walls mapped;
    return mapRoom(room, parent, mapped);
}

bool ForwardMapping::mapRoom(const SmartPtr<MODEL::Room>& room, const SmartPtr<BASE::BaseObject>& parent,
                             Walls& mapped) {
    if (!mapBelow(parent, room, "room", Ogre::RGN_DEFAULT)) return false;

    // Walls, ground and ceiling are siblings of the room in the scene.
    const bool walls =
        forEachChild(room->getWalls(), "A wall has not been mapped and added.", [&](const auto& wall) {
            if (mapped.count(wall.get())) return true;
            if (!mapAndAddWall(wall, parent)) return false;
            mapped.insert(wall.get());
            return true;
        });
    const bool ground = mapAndAddGround(room->getGround(), parent);
    if (!ground) logWarning("A ground has not been mapped and added.");
    const bool ceiling = mapAndAddCeiling(room->getCeiling(), parent);
    if (!ceiling) logWarning("A ceiling has not been mapped and added.");
    return walls && ground && ceiling;
}

bool ForwardMapping::mapAndAddPlane(SmartPtr<MODEL::Plane> plane, SmartPtr<BASE::BaseObject> parent) {
    Ogre::SceneNode* const node = mapBelow(parent, plane, "plane", Ogre::RGN_DEFAULT);
    if (!node) return false;

    const bool extrusions =
        forEachChild(plane->getExtrusionObjects(), "An extrusion object has not been mapped and added.",
                     [&](const auto& extrusion) { return mapAndAddExtrusionObject(extrusion, plane); });
    const bool objects = forEachChild(plane->getObjects(), "An object has not been mapped and added.",
                                      [&](const auto& object) { return mapAndAddObject(object, plane); });
    const bool areas = forEachChild(plane->getTextureAreas(), "A texture area has not been mapped and added.",
                                    [&](const auto& area) { return mapAndAddTextureArea(area, plane); });
    const bool strips = forEachChild(plane->getEndStrips(), "An end strip has not been mapped and added.",
                                     [&](const auto& strip) { return mapAndAddRoomStructure(strip, node); });
    if (ShadowTargetListener* const listener =
            SceneRenderingManager::getInstance()->getShadowTargetListener())
        listener->addPlane(plane);
    return extrusions && objects && areas && strips;
}

bool ForwardMapping::mapAndAddBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough,
                                           SmartPtr<BASE::BaseObject> parent) {
    return mapBelow(parent, breakthrough, "breakthrough", MESH_GROUP) &&
           forEachChild(breakthrough->getFillPlanes(), "A plane has not been mapped and added.",
                        [&](const auto& plane) { return mapAndAddPlane(plane, breakthrough); });
}

bool ForwardMapping::mapAndAddExtrusionObject(SmartPtr<MODEL::ExtrusionObject> object,
                                              SmartPtr<BASE::BaseObject> parent) {
    return mapBelow(parent, object, "extrusion object", MESH_GROUP) &&
           forEachChild(object->getPlanes(), "A plane has not been mapped and added.",
                        [&](const auto& plane) { return mapAndAddPlane(plane, object); });
}

bool ForwardMapping::mapAndAddObject(SmartPtr<MODEL::Object> object, SmartPtr<BASE::BaseObject> parent) {
    if (object && parent && !object->getGeometry()) {
        logError("Could not map and add the given object because its geometry is NULL.");
        return false;
    }
    Ogre::SceneNode* const node = mapBelow(parent, object, "object", Ogre::RGN_DEFAULT);
    if (!node) return false;
    FlushSurfaces::add(*node);
    return forEachChild(object->getObjects(), "An object has not been mapped and added.",
                        [&](const auto& child) { return mapAndAddObject(child, object); });
}

bool ForwardMapping::mapAndAddTextureArea(SmartPtr<MODEL::TextureArea> area,
                                          SmartPtr<BASE::BaseObject> parent) {
    return mapBelow(parent, area, "texture area", Ogre::RGN_DEFAULT) &&
           forEachChild(area->getTextureAreas(), "A texture area has not been mapped and added.",
                        [&](const auto& child) { return mapAndAddTextureArea(child, area); });
}

bool ForwardMapping::mapAndAddBreakthroughObject(SmartPtr<MODEL::BreakthroughObject> object,
                                                 SmartPtr<BASE::BaseObject> parent) {
    if (!object || !mapAndAddObject(object, parent)) return false;
    const std::vector<SmartPtr<MODEL::Breakthrough>> breakthroughs = object->getBreakthroughs();
    for (const SmartPtr<MODEL::Breakthrough>& breakthrough : breakthroughs)
        if (!mapAndAddBreakthrough(breakthrough, object)) {
            logWarning("An breakthrough has not been mapped and added.");
            return false;
        }
    return true;
}

bool ForwardMapping::mapAndAddDoor(SmartPtr<MODEL::Door> door, SmartPtr<BASE::BaseObject> parent) {
    return mapAndAddBreakthroughObject(door, parent);
}

bool ForwardMapping::mapAndAddWindow(SmartPtr<MODEL::Window> window, SmartPtr<BASE::BaseObject> parent) {
    return mapAndAddBreakthroughObject(window, parent);
}

bool ForwardMapping::mapAndAddGroundArea(SmartPtr<MODEL::GroundArea> area) {
    return mapArea(area, m_layout.groundArea, "ground area");
}

bool ForwardMapping::mapAndAddConstructionArea(SmartPtr<MODEL::GroundArea> area) {
    return mapArea(area, m_layout.wallConstruction, "construction area");
}

bool ForwardMapping::mapArea(const SmartPtr<MODEL::GroundArea>& area, Ogre::SceneNode& parent,
                             const std::string& kind) {
    if (!area) return false;
    m_meshGroup = Ogre::RGN_DEFAULT;
    if (mapAndAddNode(area.get(), &parent, area)) return true;
    logError("Could not map and add the given " + kind + " because the creation of the ogre node failed.");
    return false;
}

} // namespace Brenlix::WRAPPER

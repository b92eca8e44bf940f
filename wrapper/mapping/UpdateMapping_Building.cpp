#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/EndStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/Window.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/mapping/forEachChild.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/scene/objectState.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

ForwardMapping& forward() {
    return *ForwardMapping::getInstance();
}

} // namespace

bool UpdateMapping::updateFloorplan(SmartPtr<MODEL::Floorplan> floorplan, bool rebuild) {
    if (!floorplan) return false;
    if (rebuild)
        return mapAgain("floorplan", forward().removeFloorplan(floorplan),
                        [&] { return forward().mapAndAddFloorplan(floorplan); });
    if (!updateNode(floorplan.get(), &m_layout.floorplan, floorplan))
        return fail("Could not update the given floorplan node");

    const bool lights = forEachChild(floorplan->getLights(), "A light has not been updated correctly.",
                                     [&](const auto& light) { return updateLight(light); });
    const bool walls = forEachChild(floorplan->getWalls(), "A room structure has not been updated correctly.",
                                    [&](const auto& wall) { return updateRoomStructure(wall, false); });
    const bool rooms = forEachChild(floorplan->getRooms(), "A room has not been updated correctly.",
                                    [&](const auto& room) { return updateRoom(room, false); });
    return lights && walls && rooms;
}

bool UpdateMapping::updateRoom(SmartPtr<MODEL::Room> room, bool rebuild) {
    if (!room) return false;
    const bool walls = forEachChild(room->getWalls(), "A wall has not been updated correctly.",
                                    [&](const auto& wall) { return updateWall(wall, rebuild); });
    const bool ground = updateGround(room->getGround(), rebuild);
    if (!ground) logWarning("A room has not been updated correctly.");
    const bool ceiling = updateCeiling(room->getCeiling(), rebuild);
    if (!ceiling) logWarning("A room has not been updated correctly.");
    Q_EMIT updatedBaseObject(room);
    return walls && ground && ceiling;
}

Ogre::SceneNode* UpdateMapping::findParent(const MODEL::RoomStructure& structure) const {
    const std::string id = structure.getObjectId();
    Ogre::SceneNode* const parent =
        m_layout.scene.hasSceneNode(id) ? placeOf(*m_layout.scene.getSceneNode(id)) : nullptr;
    if (!parent) logError("Could not find the node " + id);
    return parent;
}

bool UpdateMapping::updateWall(SmartPtr<MODEL::Wall> wall, bool rebuild) {
    if (!wall) return false;
    const Ogre::SceneNode* const parent = findParent(*wall);
    if (!parent) return false;
    if (rebuild) {
        const SmartPtr<BASE::BaseObject> parentObject =
            BASE::BaseRegistry::getInstance()->getObject(parent->getName());
        return mapAgain("wall", forward().removeWall(wall),
                        [&] { return forward().mapAndAddWall(wall, parentObject); });
    }
    if (!updatePart(wall, false)) return false;
    m_layout.root._update(true, false);
    return true;
}

bool UpdateMapping::updateGround(SmartPtr<MODEL::Ground> ground, bool rebuild) {
    return updatePart(ground, rebuild);
}

bool UpdateMapping::updateCeiling(SmartPtr<MODEL::Ceiling> ceiling, bool rebuild) {
    return updatePart(ceiling, rebuild);
}

bool UpdateMapping::updatePart(const SmartPtr<MODEL::RoomStructure>& structure, bool rebuild) {
    if (!structure) return false;
    if (updateRoomStructure(structure, rebuild)) return true;
    logWarning("A room structure has not been updated correctly.");
    return false;
}

bool UpdateMapping::updateRoomStructure(SmartPtr<MODEL::RoomStructure> structure, bool rebuild) {
    if (!structure) return false;
    Ogre::SceneNode* const parent = findParent(*structure);
    if (!parent) return false;
    if (rebuild)
        return mapAgain("room structure", forward().removeRoomStructure(structure),
                        [&] { return forward().mapAndAddRoomStructure(structure, parent); });
    if (!updateNode(structure.get(), parent, structure))
        return fail("Could not update the given room structure node ");

    const bool planes = forEachChild(structure->getPlanes(), "A plane has not been updated correctly.",
                                     [&](const auto& plane) { return updatePlane(plane, false); });
    const bool breakthroughs =
        forEachChild(structure->getBreakthroughs(), "An breakthrough has not been mapped and added.",
                     [&](const auto& breakthrough) { return updateBreakthrough(breakthrough, false); });
    const bool objects =
        forEachChild(structure->getBreakthroughObjects(), "An object has not been mapped and added.",
                     [&](const auto& object) { return updateObject(object, false); });
    Q_EMIT updatedBaseObject(structure);
    return planes && breakthroughs && objects;
}

template<typename T>
SmartPtr<BASE::BaseObject> UpdateMapping::beginBelowParent(const SmartPtr<T>& object,
                                                           const std::string& kind) {
    if (!object) return nullptr;
    if (!object->getParent())
        logError("Could not update " + kind + ": " + object->getObjectId() + ", because it has no parent");
    return object->getParent();
}

bool UpdateMapping::updatePlane(SmartPtr<MODEL::Plane> plane, bool rebuild) {
    const SmartPtr<BASE::BaseObject> parent = beginBelowParent(plane, "plane");
    if (!parent) return false;
    if (rebuild)
        return mapAgain("plane", forward().removePlane(plane),
                        [&] { return forward().mapAndAddPlane(plane, parent); });
    if (!m_layout.scene.hasSceneNode(plane->getObjectId()))
        return fail("Could not update plane: " + plane->getObjectId() +
                    ", because it has no ogre scene node");
    if (!updateNode(plane.get(), plane, parent)) return fail("Could not update the given plane node ");

    const bool extrusions =
        forEachChild(plane->getExtrusionObjects(), "An extrusion object has not been updated correctly.",
                     [&](const auto& extrusion) { return updateExtrusionObject(extrusion, false); });
    const bool objects = forEachChild(plane->getObjects(), "An object has not been updated correctly.",
                                      [&](const auto& object) { return updateObject(object, false); });
    const bool areas =
        forEachChild(plane->getTextureAreas(), "A texture area has not been updated correctly.",
                     [&](const auto& area) { return updateTextureArea(area, false); });
    const bool strips = forEachChild(plane->getEndStrips(), "An end strip has not been mapped and added.",
                                     [&](const auto& strip) { return updateRoomStructure(strip, false); });
    m_layout.root._update(true, false);
    Q_EMIT updatedBaseObject(plane);
    return extrusions && objects && areas && strips;
}

bool UpdateMapping::updatePlaneSurface(SmartPtr<MODEL::Plane> plane) {
    if (!plane) return false;
    const std::string id = plane->getObjectId();
    if (!m_layout.scene.hasSceneNode(id))
        return fail("Could not update plane: " + id + ", because it has no ogre scene node");

    Ogre::SceneNode& node = *m_layout.scene.getSceneNode(id);
    for (const E_Lod level : {FULL, LOD_MIN_CUBE})
        forward().removeNode(lodNodeName(level, id));
    forward().m_meshGroup = Ogre::RGN_DEFAULT;
    forward().mapAndAddLodGeometries(id, plane.get(), &node);
    for (const E_Lod level : {FULL, LOD_MIN_CUBE})
        if (plane->getLodGeometry(level))
            m_layout.scene.getSceneNode(lodNodeName(level, id))->setVisible(plane->getVisibility());
    return true;
}

bool UpdateMapping::updateBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough, bool rebuild) {
    const SmartPtr<BASE::BaseObject> parent = beginBelowParent(breakthrough, "the breakthrough");
    if (!parent) return false;
    if (rebuild) {
        forward().removeBreakthrough(breakthrough);
        return forward().mapAndAddBreakthrough(breakthrough, parent) ||
               fail("The breakthrough could not be added.");
    }
    if (!updateNode(breakthrough.get(), breakthrough, parent))
        return fail("Could not update the given breakthrough node ");
    return forEachChild(breakthrough->getFillPlanes(), "A plane has not been updated correctly.",
                        [&](const auto& plane) { return updatePlane(plane, false); });
}

bool UpdateMapping::updateExtrusionObject(SmartPtr<MODEL::ExtrusionObject> object, bool rebuild) {
    const SmartPtr<BASE::BaseObject> parent = beginBelowParent(object, "the extrusion object");
    if (!parent) return false;
    if (rebuild)
        return mapAgain("extrusion", forward().removeExtrusionObject(object),
                        [&] { return forward().mapAndAddExtrusionObject(object, parent); });
    if (!updateNode(object.get(), object, parent))
        return fail("Could not update the given extrusion object node ");
    return forEachChild(object->getPlanes(), "An extrusion object has not been updated correctly.",
                        [&](const auto& plane) { return updatePlane(plane, false); });
}

bool UpdateMapping::updateObject(SmartPtr<MODEL::Object> object, bool rebuild) {
    const SmartPtr<BASE::BaseObject> parent = beginBelowParent(object, "the object");
    if (!parent) return false;
    if (rebuild) {
        if (!mapAgain("object", forward().removeObject(object),
                      [&] { return forward().mapAndAddObject(object, parent); }))
            return false;
        showAsSelected(object);
        return true;
    }
    if (!updateNode(object.get(), object, parent)) return fail("Could not update the given object node ");

    const std::vector<SmartPtr<MODEL::Object>> children = object->getObjects();
    for (const SmartPtr<MODEL::Object>& child : children)
        if (!updateObject(child, false)) return false;
    // Its own branch only: from the root, the bounds of all its neighbours would be gathered at every step.
    m_layout.scene.getSceneNode(object->getObjectId())->_update(true, false);
    Q_EMIT updatedBaseObject(object);
    return true;
}

void UpdateMapping::showAsSelected(const SmartPtr<MODEL::Object>& object) {
    if (!object->existAttributeGroup(OBJECT_STATE)) return;
    BASE::AttributeGroup& state = object->getAttributeGroup(OBJECT_STATE);
    if (!state.existAttribute(IS_SELECTED)) return;
    const double isSelected = state.getAttribute(IS_SELECTED).getNumValue();
    if (isSelected == 1) updateSystemGlow(object, BASE::E_SG_SELECTED);
    if (isSelected == 0) updateSystemGlow(object, BASE::E_SG_OFF);
}

bool UpdateMapping::updateTextureArea(SmartPtr<MODEL::TextureArea> area, bool rebuild) {
    const SmartPtr<BASE::BaseObject> parent = beginBelowParent(area, "the texture area");
    if (!parent) return false;
    if (rebuild)
        return mapAgain("texture area", forward().removeTextureArea(area),
                        [&] { return forward().mapAndAddTextureArea(area, parent); });
    if (!updateNode(area.get(), area, parent)) return fail("Could not update the given texture area node ");
    const bool areas = forEachChild(area->getTextureAreas(), "A texture area has not been updated correctly.",
                                    [&](const auto& child) { return updateTextureArea(child, false); });
    Q_EMIT updatedBaseObject(area);
    return areas;
}

bool UpdateMapping::updateBreakthroughObject(SmartPtr<MODEL::BreakthroughObject> object, bool rebuild) {
    if (!updateObject(object, rebuild)) return false;
    const std::vector<SmartPtr<MODEL::Breakthrough>> breakthroughs = object->getBreakthroughs();
    for (const SmartPtr<MODEL::Breakthrough>& breakthrough : breakthroughs)
        if (!updateBreakthrough(breakthrough, rebuild)) return false;
    return true;
}

bool UpdateMapping::updateDoor(SmartPtr<MODEL::Door> door, bool rebuild) {
    return updateBreakthroughObject(door, rebuild);
}

bool UpdateMapping::updateWindow(SmartPtr<MODEL::Window> window, bool rebuild) {
    return updateBreakthroughObject(window, rebuild);
}

bool UpdateMapping::updateGroundArea(SmartPtr<MODEL::GroundArea> area, bool rebuild) {
    if (!area) return false;
    if (rebuild)
        return mapAgain("ground area", forward().removeGroundArea(area),
                        [&] { return forward().mapAndAddGroundArea(area); });
    return updateNode(area.get(), &m_layout.groundArea, area) ||
           fail("Could not update the given ground area node ");
}

bool UpdateMapping::updateConstructionArea(SmartPtr<MODEL::GroundArea> area, bool rebuild, bool) {
    if (!area) return false;
    if (rebuild)
        return mapAgain("construction area", forward().removeConstructionArea(area),
                        [&] { return forward().mapAndAddConstructionArea(area); });
    return updateNode(area.get(), &m_layout.wallConstruction, area) ||
           fail("Could not update the given construction area node ");
}

} // namespace Brenlix::WRAPPER

#pragma once

#include "globals/SmartPtr.h"
#include "wrapper/scene/SceneLayout.h"

#include <QString>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace Brenlix::BASE {
class BaseObject;
class Geometry;
class Light;
class Line;
class MaterialLayer;
class Node;
class Vertex;
} // namespace Brenlix::BASE

namespace Brenlix::MODEL {
class Breakthrough;
class BreakthroughObject;
class Ceiling;
class Door;
class ExtrusionObject;
class Floorplan;
class Ground;
class GroundArea;
class Object;
class Plane;
class Room;
class RoomStructure;
class TextureArea;
class Wall;
class Window;
} // namespace Brenlix::MODEL

namespace Brenlix::WIDGETS {
class OverlayWidget;
class Widget;
} // namespace Brenlix::WIDGETS

namespace Brenlix::WRAPPER {

class MeshBuffers;

/// Puts the building, its lights and its guides into the scene, and takes them out again.
///
/// Everything is found again by the names of `SceneNames.h`, so mapping an object once more replaces what is
/// there. What fails is logged and answered with false; the rest is mapped all the same. For the thread of
/// the user interface only.
class ForwardMapping {
public:
    /// The scene has to be there before the first call.
    static ForwardMapping* getInstance();
    ForwardMapping(const ForwardMapping&) = delete;
    ForwardMapping& operator=(const ForwardMapping&) = delete;

    // The building. A parent has to be mapped before its children.
    bool mapAndAddFloorplan(SmartPtr<MODEL::Floorplan> floorplan);
    bool mapAndAddRoom(SmartPtr<MODEL::Room> room, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddWall(SmartPtr<MODEL::Wall> wall, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddCeiling(SmartPtr<MODEL::Ceiling> ceiling, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddGround(SmartPtr<MODEL::Ground> ground, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddPlane(SmartPtr<MODEL::Plane> plane, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddBreakthroughObject(SmartPtr<MODEL::BreakthroughObject> object,
                                     SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddDoor(SmartPtr<MODEL::Door> door, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddWindow(SmartPtr<MODEL::Window> window, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddObject(SmartPtr<MODEL::Object> object, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddExtrusionObject(SmartPtr<MODEL::ExtrusionObject> object, SmartPtr<BASE::BaseObject> parent);
    bool mapAndAddTextureArea(SmartPtr<MODEL::TextureArea> area, SmartPtr<BASE::BaseObject> parent);

    bool mapAndAddGroundArea(SmartPtr<MODEL::GroundArea> area);
    bool mapAndAddConstructionArea(SmartPtr<MODEL::GroundArea> area);
    bool mapAndAddLight(SmartPtr<BASE::Light> light);

    // Guides and labels.
    bool mapAndAddWidget(SmartPtr<WIDGETS::Widget> widget);
    /// `isRoot` marks a label that lies in no other one. `parentId` is the id of the label around it.
    bool mapAndAddOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> widget, bool materialByName, bool isRoot,
                                std::string parentId);
    bool removeOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> widget, bool isRoot, std::string parentId);

    // These take everything below the object with it. False for null only.
    bool removeFloorplan(SmartPtr<MODEL::Floorplan> floorplan);
    bool removeRoom(SmartPtr<MODEL::Room> room);
    bool removeWall(SmartPtr<MODEL::Wall> wall);
    bool removeCeiling(SmartPtr<MODEL::Ceiling> ceiling);
    bool removeGround(SmartPtr<MODEL::Ground> ground);
    bool removePlane(SmartPtr<MODEL::Plane> plane);
    bool removeBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough);
    bool removeObject(SmartPtr<MODEL::Object> object);
    bool removeExtrusionObject(SmartPtr<MODEL::ExtrusionObject> object);
    bool removeTextureArea(SmartPtr<MODEL::TextureArea> area);
    bool removeGroundArea(SmartPtr<MODEL::GroundArea> area);
    bool removeConstructionArea(SmartPtr<MODEL::GroundArea> area);
    bool removeWidget(SmartPtr<WIDGETS::Widget> widget);

    /// True when the light was in the scene. The sun and the light for drawing walls are not found by id.
    bool removeLight(SmartPtr<BASE::Light> light);
    bool removeLight(std::string lightId);

    /// Drops the generated materials of the geometry and its children, with their mirrors, unless another
    /// object wears them. False for null only.
    bool removeMaterial(SmartPtr<BASE::Geometry> geometry);

    /// Forgets all meshes, textures, mirrors and generated materials. What is still in the scene stays as it
    /// is.
    bool removeAllResources();

    /// Creates the nodes of a mapped node's levels of detail, with their geometries. Always true.
    bool mapAndAddLodGeometries(std::string objectId, BASE::Node* node, Ogre::SceneNode* sceneNode);

protected:
    ForwardMapping();

    // The new scene node, or null.
    Ogre::SceneNode* mapAndAddNode(BASE::Node* node, Ogre::SceneNode* parent,
                                   SmartPtr<BASE::BaseObject> object);
    Ogre::SceneNode* mapAndAddNode(BASE::Node* node, SmartPtr<BASE::BaseObject> object,
                                   SmartPtr<BASE::BaseObject> parent);

    /// Whether no node or entity of the scene has that name. With `clear`, what has it is removed.
    bool checkAndClear(std::string name, bool clear);

    /// Meshes of transparent geometries, and whether they cast shadows.
    using TransparentMeshes = std::vector<std::pair<Ogre::MeshPtr, bool>>;
    bool mapAndAddGeometry(std::string nodeName, SmartPtr<BASE::Geometry> geometry, Ogre::SceneNode* node);
    bool createSubMesh(SmartPtr<BASE::Geometry> geometry, Ogre::MeshPtr mesh, TransparentMeshes& transparent);
    void prepareMesh(SmartPtr<BASE::Geometry> geometry, Ogre::MeshPtr mesh);
    bool mapAndAddMaterial(std::vector<SmartPtr<BASE::MaterialLayer>> layers);
    unsigned int getNumTriangles(SmartPtr<MODEL::Floorplan> floorplan);

    /// One object of glowing lines in the colour of the first.
    bool mapAndAddLines(std::string name, std::vector<BASE::Line> lines, std::vector<BASE::Vertex> vertices,
                        Ogre::SceneNode* parent);

    bool mapAndAddRoomStructure(SmartPtr<MODEL::RoomStructure> structure, Ogre::SceneNode* parent);
    bool removeRoomStructure(SmartPtr<MODEL::RoomStructure> structure);

    /// Destroys the scene node with everything below it, its meshes, and materials that nobody else uses.
    bool removeNode(std::string name);

private:
    friend class UpdateMapping; ///< removes room structures and maps them again

    /// The new node of the object, with its failures logged. `kind` is what the log calls it.
    template<typename T>
    Ogre::SceneNode* mapBelow(const SmartPtr<BASE::BaseObject>& parent, const SmartPtr<T>& object,
                              QString kind, const std::string& meshGroup);
    bool mapStructureBelow(const SmartPtr<BASE::BaseObject>& parent,
                           const SmartPtr<MODEL::RoomStructure>& structure, const std::string& kind);
    bool mapArea(const SmartPtr<MODEL::GroundArea>& area, Ogre::SceneNode& parent, const std::string& kind);

    /// Leaves out walls that are mapped already, and adds the others to them.
    using Walls = std::set<const MODEL::Wall*>;
    bool mapRoom(const SmartPtr<MODEL::Room>& room, const SmartPtr<BASE::BaseObject>& parent, Walls& mapped);

    bool removeLightByName(const std::string& name);

    SceneLayout m_layout;

    /// What is being mapped; its class decides about the materials of its meshes. Valid only meanwhile.
    BASE::BaseObject* m_currentObject = nullptr;

    std::string m_meshGroup; ///< where its meshes are created

    MeshBuffers* m_buffers = nullptr; ///< of the floor plan that is being mapped; else each mesh has its own
};

} // namespace Brenlix::WRAPPER

#pragma once

#include "base/materials/MaterialTypes.h"
#include "base/registry/BaseObject.h"
#include "globals/Constants.h"
#include "wrapper/scene/SceneLayout.h"

#include <QObject>
#include <functional>
#include <string>

namespace Brenlix::BASE {
class Color;
class Geometry;
class Light;
class LineDataRef;
class Material;
class Node;
class Vector3;
class VertexDataRef;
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

class RenderCapabilities;

/// Keeps the scene in step with the building, its lights and its guides after they were mapped.
///
/// With `rebuild` an object is taken out of the scene and mapped again with everything below it: the only way
/// in which a changed mesh gets there. Without, its place, its visibility and its colours follow, and those
/// of its children. For the thread of the user interface only.
class UpdateMapping : public QObject {
    Q_OBJECT

public:
    /// The scene has to be there before the first call.
    static UpdateMapping* getInstance();
    ~UpdateMapping() override;

    // The building. False when the object or a part of it could not be updated.
    bool updateFloorplan(SmartPtr<MODEL::Floorplan> floorplan, bool rebuild);
    bool updateRoom(SmartPtr<MODEL::Room> room, bool rebuild);
    bool updateWall(SmartPtr<MODEL::Wall> wall, bool rebuild);
    bool updateGround(SmartPtr<MODEL::Ground> ground, bool rebuild);
    bool updateCeiling(SmartPtr<MODEL::Ceiling> ceiling, bool rebuild);
    bool updatePlane(SmartPtr<MODEL::Plane> plane, bool rebuild);
    /// Rebuilds the plane's own mesh and materials, and leaves alone what stands or hangs on it.
    bool updatePlaneSurface(SmartPtr<MODEL::Plane> plane);
    bool updateBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough, bool rebuild);
    bool updateBreakthroughObject(SmartPtr<MODEL::BreakthroughObject> object, bool rebuild);
    bool updateDoor(SmartPtr<MODEL::Door> door, bool rebuild);
    bool updateWindow(SmartPtr<MODEL::Window> window, bool rebuild);
    bool updateExtrusionObject(SmartPtr<MODEL::ExtrusionObject> object, bool rebuild);
    bool updateObject(SmartPtr<MODEL::Object> object, bool rebuild);
    bool updateTextureArea(SmartPtr<MODEL::TextureArea> area, bool rebuild);
    bool updateGroundArea(SmartPtr<MODEL::GroundArea> area, bool rebuild);
    /// The last argument makes no difference.
    bool updateConstructionArea(SmartPtr<MODEL::GroundArea> area, bool rebuild, bool);

    /// Shows the level of detail that the object has now, and looks at nothing else.
    bool updateLevelOfDetail(const SmartPtr<MODEL::Object>& object);

    bool updateLight(SmartPtr<BASE::Light> light);
    bool updateMaterial(SmartPtr<BASE::Material> material);

    /// Replaces the lines of that name below a node. Without `build`, they only go.
    bool updateLines(std::string name, std::string parentNodeName, BASE::LineDataRef lines,
                     BASE::VertexDataRef vertices, bool build);

    // Guides and labels; see `ForwardMapping::mapAndAddOverlayWidget`.
    bool updateWidget(SmartPtr<WIDGETS::Widget> widget, bool rebuild);
    bool updateOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> widget, bool materialByName, bool isRoot,
                             std::string parentId);

    // The scene as a whole.
    void changeSceneState(E_SceneState state);
    void updateSkyDayNightBlend(double blend); ///< from 0, night, to 1, day
    void updateSystemGlow(SmartPtr<BASE::BaseObject> object, BASE::E_SystemGlowColor color);
    void updateMainCameraPosition(BASE::Vector3 position);
    void showBoundingBox(std::string nodeName, bool show);
    void setRenderCapabilities(const RenderCapabilities& capabilities);

Q_SIGNALS:
    /// The object was brought up to date in place, or its material was.
    void updatedBaseObject(BASE::BaseObjectPtr object);

protected:
    UpdateMapping();

    bool updateRoomStructure(SmartPtr<MODEL::RoomStructure> structure, bool rebuild);

    bool updateNode(BASE::Node* node, Ogre::SceneNode* parent, SmartPtr<BASE::BaseObject> object);
    /// Stays below its present parent. The given one counts when the node is to be shown again.
    bool updateNode(BASE::Node* node, SmartPtr<BASE::BaseObject> object, SmartPtr<BASE::BaseObject> parent);

    // The flags and the index make no difference.
    bool updateLodGeometries(std::string objectId, BASE::Node* node, bool, bool);
    bool updateGeometry(std::string name, SmartPtr<BASE::Geometry> geometry, bool, bool, int);

    void updateSystemGlow(SmartPtr<BASE::Geometry> geometry, BASE::Color color, double factor);

private:
    static bool fail(const std::string& message); ///< logs it; always false

    /// Ends a rebuild after the object was taken out of the scene, with the failures logged.
    static bool mapAgain(const std::string& kind, bool isRemoved, const std::function<bool()>& map);

    /// What the object stands on, and the start of its update. Logs that there is nothing.
    template<typename T>
    SmartPtr<BASE::BaseObject> beginBelowParent(const SmartPtr<T>& object, const std::string& kind);

    /// The scene node below which the structure hangs, or would hang if it were shown. Logs that there is
    /// none.
    Ogre::SceneNode* findParent(const MODEL::RoomStructure& structure) const;

    /// `updateRoomStructure` with a warning when it fails.
    bool updatePart(const SmartPtr<MODEL::RoomStructure>& structure, bool rebuild);

    void showAsSelected(const SmartPtr<MODEL::Object>& object); ///< when it is, after it was mapped again

    void showLights(bool drawsWalls);
    void showReflections(bool active);

    SceneLayout m_layout;

    /// What is being updated; its class decides which materials follow. Valid only meanwhile.
    BASE::BaseObject* m_currentObject = nullptr;

    bool m_useShadows = false; ///< whether the graphics card and the user want shadows
};

} // namespace Brenlix::WRAPPER

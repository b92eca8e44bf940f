#include "workbench/scene/UpdateHandler.h"

#include "base/materials/Material.h"
#include "base/scene/Light.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/EndStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/Window.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/scene/collisionGlow.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <type_traits>

namespace Brenlix::WORKBENCH {

using namespace MODEL;
using BASE::BaseObject;
using WRAPPER::ForwardMapping;
using WRAPPER::UpdateMapping;

namespace {

template<typename T>
T* as(const T_AffectedObj& change) {
    return dynamic_cast<T*>(change.first.get());
}

bool changesInPlace(E_UpdateOperationType operation) {
    return operation == E_UOT_UPDATE || operation == E_UOT_REBUILD;
}

/// What the object hangs below in the scene; null when there is nothing.
template<typename T>
BaseObject* parentOf(const T& object) {
    if constexpr (std::is_base_of_v<RoomStructure, T> || std::is_same_v<T, Room> ||
                  std::is_same_v<T, Breakthrough>)
        return dynamic_cast<BaseObject*>(object.getParentNode());
    else
        return object.getParent();
}

/// The three calls of the mappings for the objects of exactly one class.
template<typename T, auto update, auto add, auto remove>
struct Route {
    static bool takes(const BaseObject& object) { return object.isExactlyClass(T::getRTTIst()); }

    /// False when the object is to be added and has nothing to hang below.
    static bool follow(const T_AffectedObj& change) {
        const SmartPtr<T> object = as<T>(change);
        ForwardMapping& forward = *ForwardMapping::getInstance();
        if (changesInPlace(change.second)) {
            if constexpr (std::is_invocable_v<decltype(update), UpdateMapping, SmartPtr<T>>)
                (UpdateMapping::getInstance()->*update)(object);
            else
                (UpdateMapping::getInstance()->*update)(object, change.second == E_UOT_REBUILD);
        } else if (change.second == E_UOT_REMOVE) {
            (forward.*remove)(object);
        } else if (change.second == E_UOT_ADD) {
            if constexpr (std::is_invocable_v<decltype(add), ForwardMapping, SmartPtr<T>>)
                (forward.*add)(object);
            else if (BaseObject* const parent = parentOf(*object))
                (forward.*add)(object, parent);
            else
                return false;
        }
        return true;
    }
};

struct Row {
    template<typename R>
    constexpr Row(R) : takes(R::takes), follow(R::follow) {}

    bool (*takes)(const BaseObject&);
    bool (*follow)(const T_AffectedObj&);
};

using U = UpdateMapping;
using F = ForwardMapping;
constexpr bool (F::*REMOVE_LIGHT)(SmartPtr<BASE::Light>) = &F::removeLight;

// Strips are missing: they are drawn with their planes.
constexpr Row ROUTES[] = {
    Route<Object, &U::updateObject, &F::mapAndAddObject, &F::removeObject>(),
    Route<BreakthroughObject, &U::updateBreakthroughObject, &F::mapAndAddBreakthroughObject,
          &F::removeObject>(),
    Route<Window, &U::updateWindow, &F::mapAndAddWindow, &F::removeObject>(),
    Route<Door, &U::updateDoor, &F::mapAndAddDoor, &F::removeObject>(),
    Route<Breakthrough, &U::updateBreakthrough, &F::mapAndAddBreakthrough, &F::removeBreakthrough>(),
    Route<Plane, &U::updatePlane, &F::mapAndAddPlane, &F::removePlane>(),
    Route<Wall, &U::updateWall, &F::mapAndAddWall, &F::removeWall>(),
    Route<GroundArea, &U::updateGroundArea, &F::mapAndAddGroundArea, &F::removeGroundArea>(),
    Route<TextureArea, &U::updateTextureArea, &F::mapAndAddTextureArea, &F::removeTextureArea>(),
    Route<Ground, &U::updateGround, &F::mapAndAddGround, &F::removeGround>(),
    Route<Ceiling, &U::updateCeiling, &F::mapAndAddCeiling, &F::removeCeiling>(),
    Route<Room, &U::updateRoom, &F::mapAndAddRoom, &F::removeRoom>(),
    Route<ExtrusionObject, &U::updateExtrusionObject, &F::mapAndAddExtrusionObject,
          &F::removeExtrusionObject>(),
    Route<BASE::Light, &U::updateLight, &F::mapAndAddLight, REMOVE_LIGHT>(),
    Route<Floorplan, &U::updateFloorplan, &F::mapAndAddFloorplan, &F::removeFloorplan>(),
};

void followOverlay(WIDGETS::OverlayWidget* overlay, E_UpdateOperationType operation) {
    OverlayWidgetManager& overlays = *OverlayWidgetManager::getInstance();
    if (changesInPlace(operation)) overlays.updateOverlayWidget(overlay);
    if (operation == E_UOT_ADD) overlays.addOverlayWidget(overlay, false);
    if (operation == E_UOT_REMOVE) overlays.removeOverlayWidget(overlay);
}

void followWidget(WIDGETS::Widget* widget, E_UpdateOperationType operation) {
    if (changesInPlace(operation))
        UpdateMapping::getInstance()->updateWidget(widget, operation == E_UOT_REBUILD);
    if (operation == E_UOT_ADD) WidgetManager::getInstance()->addWidget(widget, false);
    if (operation == E_UOT_REMOVE) WidgetManager::getInstance()->removeWidget(widget);
}

/// False when the scene can't follow.
bool followInScene(const T_AffectedObj& change) {
    for (const Row& route : ROUTES)
        if (route.takes(*change.first)) return route.follow(change);

    if (auto* const overlay = as<WIDGETS::OverlayWidget>(change))
        followOverlay(overlay, change.second);
    else if (auto* const widget = as<WIDGETS::Widget>(change))
        followWidget(widget, change.second);
    else if (auto* const material = as<BASE::Material>(change); material && changesInPlace(change.second))
        UpdateMapping::getInstance()->updateMaterial(material);
    return true;
}

} // namespace

UpdateHandler* UpdateHandler::s_instance = nullptr;

UpdateHandler* UpdateHandler::getInstance() {
    if (!s_instance) s_instance = new UpdateHandler;
    return s_instance;
}

void UpdateHandler::updateObject(T_AffectedObj aobj, bool update_frame) {
    updateScene(aobj);
    updateCollision(aobj);
    updateBreakthroughCollision(aobj);
    updateMeasurement(aobj);
    Q_EMIT objectUpdated(aobj.first);
    if (update_frame) updateRenderFrame();
}

void UpdateHandler::updateScene(T_AffectedObj aobj) {
    if (!aobj.first || !followInScene(aobj)) return;
    Scene* const scene = Scene::getActive();
    if (scene && scene->selection.isSelected(aobj.first)) scene->selection.select(aobj.first);
}

void UpdateHandler::updateCollision(T_AffectedObj aobj) {
    TOOLBOX::CollisionHandler& collisions = *TOOLBOX::CollisionHandler::getInstance();
    const bool changes = changesInPlace(aobj.second);
    const bool comes = aobj.second == E_UOT_ADD;
    const bool goes = aobj.second == E_UOT_REMOVE;
    if (auto* const plane = as<Plane>(aobj)) {
        if (changes) collisions.updatePlane(plane);
        if (comes) collisions.addPlane(SmartPtr<Plane>(plane));
        if (goes) collisions.removePlane(plane);
    } else if (auto* const object = as<Object>(aobj)) {
        if (changes) collisions.updateObject(object);
        if (comes) collisions.addObject(object);
        if (goes) collisions.removeObject(object);
    } else if (auto* const floorplan = as<Floorplan>(aobj)) {
        if (changes || goes) collisions.removeAll();
        if (changes || comes) collisions.addFloorplan(floorplan);
    }
}

void UpdateHandler::updateBreakthroughCollision(T_AffectedObj aobj) {
    TOOLBOX::BreakthroughCollisionHandler& openings = *TOOLBOX::BreakthroughCollisionHandler::getInstance();
    if (auto* const strip = as<EndStrip>(aobj)) {
        if (aobj.second == E_UOT_ADD) openings.addEndStrip(strip);
        if (aobj.second == E_UOT_REMOVE) openings.removeEndStrip(strip);
    } else if (auto* const floorplan = as<Floorplan>(aobj)) {
        if (aobj.second == E_UOT_ADD) openings.addFloorplan(floorplan);
        if (aobj.second == E_UOT_REMOVE) openings.clear();
    }
}

void UpdateHandler::updateMeasurement(T_AffectedObj aobj) {
    TOOLBOX::MeasurementHandler& measurement = *TOOLBOX::MeasurementHandler::getInstance();
    if (auto* const floorplan = as<Floorplan>(aobj)) {
        if (aobj.second == E_UOT_ADD) measurement.addFloorplan(floorplan);
        if (aobj.second == E_UOT_REMOVE) measurement.clear();
    } else if (auto* const plane = as<Plane>(aobj)) {
        if (aobj.second == E_UOT_ADD) measurement.addPlane(plane);
    } else if (auto* const object = as<Object>(aobj)) {
        if (changesInPlace(aobj.second) || aobj.second == E_UOT_ADD) measurement.update(object);
    }
}

void UpdateHandler::updateRenderFrame() {
    Scene* const scene = Scene::getActive();
    if (!scene) return;
    scene->selection.updateSymbols(true);
    updateCollisionGlow();
    scene->selection.updateProperties();
    scene->states.triggerRendering();
}

} // namespace Brenlix::WORKBENCH

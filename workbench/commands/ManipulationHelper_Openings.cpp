// Doors and windows: opening and closing their walls.

#include "workbench/commands/ManipulationHelper.h"

#include "model/Floorplan.h"
#include "model/Room.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/DeleteBreakthroughHelper.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/reveals.h"
#include "workbench/project/Project.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <optional>

namespace Brenlix::WORKBENCH {

namespace {

struct Site {
    SmartPtr<MODEL::Floorplan> floorplan;
    SmartPtr<MODEL::Ground> ground; ///< lists the boards along the wall
};

/// Nothing when the command or the object is of no use, or when the floor plan is withheld or has no room.
std::optional<Site> findSite(const TOOLBOX::BreakthroughHelper& helper,
                             const COMMANDS::ObjectBreakthroughCmd* command, unsigned int token) {
    if (!helper.isValid() || !command || !command->isValid()) return {};
    const SmartPtr<MODEL::Floorplan> floorplan =
        WorkSpace::getActiveWorkspace()->getProject()->getFloorplan(token);
    if (!floorplan) return {};

    SmartPtr<MODEL::Room> room = helper.getParentPlane()->getRoom();
    if (!room && !floorplan->getRooms().empty()) room = floorplan->getRooms().front();
    if (!room || !room->getGround()) return {};
    return Site{floorplan, room->getGround()};
}

/// The materials of the wall are about to be copied, and the copies would keep a collision's mark for ever.
void removeGlow(const TOOLBOX::BreakthroughHelper& helper) {
    WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(helper.getParentPlane(), BASE::E_SG_OFF);
}

void fill(COMMANDS::ObjectBreakthroughCmd& command, const TOOLBOX::BreakthroughHelper& helper,
          const Site& site, const BASE::Translation& translation) {
    command.setPlanes(helper.getParentPlane(), helper.getOppositePlane());
    command.setParentWall(helper.getParentWall());
    command.setOriginalGeoms(helper.getOriginalParentGeom(), helper.getOriginalOppositeGeom());
    command.setNewGeoms(helper.getNewParentGeom(), helper.getNewOppositeGeom());
    command.setTranslation(translation);
    command.setGround(site.ground);
    command.setFloorplan(site.floorplan);
}

void dress(const MODEL::Plane& reveal, const SmartPtr<MODEL::Plane>& pattern) {
    const SmartPtr<BASE::Geometry> geometry = reveal.getGeometry();
    const SmartPtr<BASE::Material> worn = COMMANDS::materialOf(pattern);
    if (!geometry || !worn) return;
    const SmartPtr<BASE::Material> material = worn->createCopy();
    geometry->setMaterialLayers({new BASE::MaterialLayer(material, 0)});
    TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(geometry, material);
}

/// The toolbox has made the reveals like the wall. Before that the object may have had another opening.
void dressReveals(const MODEL::Breakthrough& opening, const MODEL::Breakthrough* previous) {
    const std::vector<SmartPtr<MODEL::Plane>>& reveals = opening.getFillPlanes();
    const bool isAlike = previous && previous->getFillPlanes().size() == reveals.size();
    for (size_t i = 0; i < reveals.size(); ++i) {
        const SmartPtr<MODEL::Plane> floor = COMMANDS::floorAt(*reveals[i]);
        const SmartPtr<MODEL::Plane> old = isAlike ? previous->getFillPlanes()[i] : nullptr;
        const bool isOwn = old && !COMMANDS::follows(old, previous->getFrontPlane());
        const bool wasFloor = isOwn && COMMANDS::continuesFloor(old);
        if (floor && (!isOwn || wasFloor))
            dress(*reveals[i], floor);
        else if (!wasFloor)
            dress(*reveals[i], old);
    }
}

/// The toolbox has divided the boards for an opening that it could not finish, and joined them again. Where
/// it had taken one away, a new one stands now.
void recoverBoards(const COMMANDS::WallBoards& before, const SmartPtr<MODEL::Plane>& face,
                   const SmartPtr<MODEL::Plane>& oppositeFace) {
    ModelRegistry& registry = Scene::getActive()->registry;
    before.unregisterFrom(registry);
    before.restoreLooks();
    WRAPPER::UpdateMapping::getInstance()->updatePlane(face, true);
    COMMANDS::WallBoards(face, oppositeFace).registerWith(registry);
}

} // namespace

bool ManipulationHelper::buildObjectBreakthrough(const ObjectPtr& object,
                                                 COMMANDS::BuildObjectBreakthroughCmd* command,
                                                 COMMANDS::DeleteObjectBreakthroughCmd* previous,
                                                 unsigned int token, bool moveIntoWall) {
    TOOLBOX::BuildBreakthroughHelper helper(object);
    const std::optional<Site> site = findSite(helper, command, token);
    if (!site) return false;

    const SmartPtr<MODEL::Plane> face = helper.getParentPlane(), oppositeFace = helper.getOppositePlane();
    const COMMANDS::WallBoards boards(face, oppositeFace);
    if (!helper.validate(site->ground)) return false;
    removeGlow(helper);
    if (!helper.calculate() || !helper.processMaterials()) {
        recoverBoards(boards, face, oppositeFace);
        return false;
    }

    fill(*command, helper, *site, moveIntoWall ? helper.getTranslation() : object->getTranslation());
    command->setBreakthrough(helper.getBreakthrough());
    command->setOriginalBoards(boards);
    dressReveals(*helper.getBreakthrough(), previous ? previous->getBreakthrough().get() : nullptr);
    command->redo();
    return true;
}

bool ManipulationHelper::buildObjectBreakthrough(const ObjectPtr& object,
                                                 COMMANDS::BuildObjectBreakthroughCmd* command,
                                                 COMMANDS::DeleteObjectBreakthroughCmd* previous,
                                                 unsigned int token, BASE::Translation& translation) {
    if (!buildObjectBreakthrough(object, command, previous, token, true)) return false;
    translation = object->getTranslation();
    return true;
}

bool ManipulationHelper::deleteObjectBreakthrough(const ObjectPtr& object,
                                                  COMMANDS::DeleteObjectBreakthroughCmd* command,
                                                  unsigned int token, bool moveOutOfWall) {
    TOOLBOX::DeleteBreakthroughHelper helper(object);
    const std::optional<Site> site = findSite(helper, command, token);
    if (!site || !helper.validate(site->ground)) return false;
    removeGlow(helper);
    if (!helper.calculate() || !helper.processMaterials()) return false;

    fill(*command, helper, *site, moveOutOfWall ? helper.getTranslation() : object->getTranslation());
    command->setBreakthroughsToDelete(helper.getBreakthroughsToDelete());
    command->redo();
    return true;
}

} // namespace Brenlix::WORKBENCH

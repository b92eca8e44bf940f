#include "base/registry/BaseRegistry.h"
#include "globals/logging/logging.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/picking/MeshTriangles.h"
#include "wrapper/picking/SceneEntities.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// The outer faces of walls and ceilings can't: one looks through them into the rooms.
bool canBePicked(MODEL::E_PlaneType type) {
    switch (type) {
    case MODEL::E_PLANE_BOTTOMEXTCEILING:
    case MODEL::E_PLANE_SIDECEILING:
    case MODEL::E_PLANE_TOPCEILING:
    case MODEL::E_PLANE_OUTERWALL:
    case MODEL::E_PLANE_OUTERBOTTOMEXT:
    case MODEL::E_PLANE_OUTERTOPEXT:
    case MODEL::E_PLANE_OUTERSIDEEXT:
    case MODEL::E_PLANE_CAPFRONT:
    case MODEL::E_PLANE_CAPBACK:
        return false;
    default:
        return true;
    }
}

/// What an object looks like in full, also while only its box is drawn: what is put on a bed would come to
/// rest in the air otherwise.
Ogre::Entity& inFull(const Ogre::SceneManager& scene, const BASE::BaseObject* object, Ogre::Entity& shown) {
    if (!object || shown.getName() != entityName(lodNodeName(LOD_MIN_CUBE, object->getObjectId())))
        return shown;
    const std::string name = entityName(lodNodeName(FULL, object->getObjectId()));
    return scene.hasEntity(name) ? *scene.getEntity(name) : shown;
}

} // namespace

S_RayCastResult BackwardMapping::performRayCastFromScreen(unsigned int x, unsigned int y, Objects ignored,
                                                          bool exactTriangles,
                                                          const BASE::ClassRecord* classFilter) {
    const Ogre::RenderTarget* const window = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    if (!window) {
        logError("Render Window not found.");
        return {};
    }
    const std::optional<Ogre::Ray> ray = rayThrough(x, y, window->getWidth(), window->getHeight());
    if (!ray) return {};
    return performRayCast(*ray, true, std::move(ignored), exactTriangles, classFilter);
}

S_RayCastResult BackwardMapping::performRayCastFromScene(BASE::Vector3 origin, BASE::Vector3 direction,
                                                         bool excludeListed, Objects objects,
                                                         bool exactTriangles,
                                                         const BASE::ClassRecord* classFilter) {
    return performRayCast({toOgre(origin), toOgre(direction)}, excludeListed, std::move(objects),
                          exactTriangles, classFilter);
}

S_RayCastResult BackwardMapping::searchIntersectionRayCastFromScreen(unsigned int x, unsigned int y,
                                                                     Objects candidates,
                                                                     bool exactTriangles) {
    const std::optional<Ogre::Ray> ray = rayThroughView(x, y);
    if (!ray) return {};
    return performRayCast(*ray, false, std::move(candidates), exactTriangles, nullptr);
}

S_RayCastResult BackwardMapping::performRayCast(Ogre::Ray ray, bool excludeListed, Objects objects,
                                                bool exactTriangles, const BASE::ClassRecord* classFilter) {
    const auto passes = [&](BASE::BaseObject& object) {
        const bool isListed = std::find(objects.begin(), objects.end(), &object) != objects.end();
        const auto* const plane = dynamic_cast<MODEL::Plane*>(&object);
        return isListed != excludeListed && (!plane || canBePicked(plane->getPlaneType())) &&
               (!classFilter || object.isDerivedFromClass(classFilter));
    };
    // Boxes are too coarse for surfaces with openings.
    const auto isSurface = [](BASE::BaseObject& object) {
        return dynamic_cast<MODEL::Plane*>(&object) || dynamic_cast<MODEL::GroundArea*>(&object);
    };

    S_RayCastResult best;
    const auto isNearer = [&best](float distance) { return !best.hit || distance <= best.distance; };
    for (const SceneEntities::Meeting& entry : SceneEntities::getInstance().along(m_layout.scene, ray)) {
        // Who stands within the box of a piece of furniture means what lies behind it.
        const bool isWithinBest = !exactTriangles && best.distance <= 0;
        if (!isNearer(entry.distance) && !isWithinBest) break;

        Ogre::Entity& entity = *entry.entity;
        const Ogre::SceneNode& node = *entity.getParentSceneNode();
        const SmartPtr<BASE::BaseObject> object =
            BASE::BaseRegistry::getInstance()->getObject(translateNodeName(node.getName()));
        if (object && !passes(*object)) continue;
        float distance = entry.distance;
        if (exactTriangles || (object && isSurface(*object))) {
            const std::optional<float> hit =
                trianglesOf(inFull(m_layout.scene, object.get(), entity)).intersect(ray, node);
            if (!hit || !isNearer(*hit)) continue;
            distance = *hit;
        }
        // What nobody knows hides what is behind it, and is then left out of the answer by its name.
        best = {true, distance, object ? node.getName() : entity.getName(), toBase(ray.getPoint(distance)),
                object ? object->getRTTI()->getName() : ""};
    }
    return renameRayCastResult(best);
}

S_RayCastResult BackwardMapping::renameRayCastResult(S_RayCastResult result) {
    for (const std::string& prefix : E_LodNames)
        if (result.objectId.compare(0, prefix.size(), prefix) == 0) {
            result.objectId.erase(0, prefix.size());
            return result;
        }
    return {};
}

std::string BackwardMapping::translateNodeName(std::string nodeName) {
    for (const std::string& prefix : E_LodNames) {
        if (nodeName.size() < prefix.size()) return nodeName;
        if (nodeName.compare(0, prefix.size(), prefix) == 0) return nodeName.substr(prefix.size());
    }
    return {};
}

} // namespace Brenlix::WRAPPER

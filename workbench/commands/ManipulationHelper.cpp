// Grabbing objects, and pushing them out of the walls.

#include "workbench/commands/ManipulationHelper.h"

#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "model/Object.h"
#include "toolbox/Toolboxhelpers.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/picking/BackwardMapping.h"

namespace Brenlix::WORKBENCH {

using BASE::Vector3;

namespace {

WRAPPER::S_RayCastResult pickParent(const MODEL::Object& object, unsigned int x, unsigned int y) {
    if (!object.getParent()) return {};
    return WRAPPER::BackwardMapping::getInstance()->searchIntersectionRayCastFromScreen(
        x, y, {object.getParent()}, true);
}

/// The middle of the side with which the object touches its parent, in the world.
std::optional<Vector3> anchorOf(const SmartPtr<MODEL::Object>& object) {
    const SmartPtr<BASE::BoundingBox3> box = TOOLBOX::Toolboxhelpers::getDerivedBoundingBox(object);
    if (!box) return {};
    const auto meanFrom = [&box](int first) {
        Vector3 sum;
        for (int corner = first; corner <= BASE::E_BB3_TOP_UPPER_LEFT; ++corner)
            sum += box->getVertex(BASE::E_BoundingBox3VertexType(corner));
        return sum * (1.0f / static_cast<float>(BASE::E_BB3_TOP_UPPER_LEFT + 1 - first));
    };

    const std::optional<MODEL::E_PlaneType> surface = surfaceBelow(*object);
    if (surface == MODEL::E_PLANE_INNERWALL) return meanFrom(BASE::E_BB3_BOTTOM_UPPER_LEFT);
    const Vector3 middle = meanFrom(BASE::E_BB3_BOTTOM_LOWER_LEFT);
    if (surface == MODEL::E_PLANE_BOTTOMCEILING)
        return Vector3(middle.x(), object->getWorldMax().y(), middle.z());
    if (surface == MODEL::E_PLANE_GROUND || dynamic_cast<MODEL::Object*>(object->getParent()))
        return Vector3(middle.x(), object->getWorldMin().y(), middle.z());
    return {};
}

} // namespace

bool ManipulationHelper::calculateStartPoint(const ObjectPtr& object, unsigned int x, unsigned int y,
                                             Vector3& point) {
    const WRAPPER::S_RayCastResult pick = pickParent(*object, x, y);
    if (!pick.hit) return false;
    point = pick.point;
    WRAPPER::BackwardMapping::getInstance()->transformWorldVectorToScene(point,
                                                                         object->getParent()->getObjectId());
    return true;
}

bool ManipulationHelper::calculateOffset(const ObjectPtr& object, unsigned int x, unsigned int y,
                                         Vector3& offset) {
    const WRAPPER::S_RayCastResult pick = pickParent(*object, x, y);
    if (!pick.hit) {
        logWarning("Ray Cast wasn't successful in calculate offset");
        return false;
    }
    BASE::Matrix4x4 toWorld;
    const bool hasFrame = TOOLBOX::Toolboxhelpers::getWorldMatrixOfBaseObject(object->getParent(), toWorld);
    offset = hasFrame ? toWorld.inverted() * pick.point - object->getTranslation().toVector3() : Vector3();
    return hasFrame;
}

bool ManipulationHelper::calculateGhostOffsets(const ObjectPtr& object, double x, double y,
                                               BASE::Vector2& screenOffset, Vector3& surfaceOffset) {
    const std::optional<Vector3> anchor = anchorOf(object);
    if (!anchor) return false;

    WRAPPER::BackwardMapping& view = *WRAPPER::BackwardMapping::getInstance();
    double anchorX = -1, anchorY = -1;
    view.projectPointOnScreen(*anchor, anchorX, anchorY);
    const bool isOnScreen =
        anchorX >= 0 && anchorX < view.getScreenWidth() && anchorY >= 0 && anchorY < view.getScreenHeight();
    if (!isOnScreen || !calculateOffset(object, static_cast<unsigned int>(anchorX),
                                        static_cast<unsigned int>(anchorY), surfaceOffset))
        return false;
    screenOffset = BASE::Vector2(static_cast<float>(x - anchorX), static_cast<float>(y - anchorY));
    return true;
}

void ManipulationHelper::checkAndSetObjectSelection(const std::string& objectId) {
    Scene* const scene = Scene::getActive();
    if (!scene) return;
    const ObjectPtr object = findObject(objectId);
    for (const ObjectPtr& selected : std::vector(scene->selection.getObjects()))
        if (selected != object) scene->selection.deselect(selected);
    if (!scene->selection.isSelected(object)) scene->selection.select(object);
}

// Collisions

bool ManipulationHelper::checkCollisionAndTranslateAndRotateIfNecessary(const ObjectPtr& object,
                                                                        bool adjustRotation) {
    return settle(object, adjustRotation) == Footing::PUSHED;
}

void ManipulationHelper::adjustRotationAfterCollisionWithInnerPlane(
    const ObjectPtr& object, const std::vector<std::string>& planeIds) {
    for (const std::string& id : planeIds)
        if (turnToWall(object, id)) return;
}

} // namespace Brenlix::WORKBENCH

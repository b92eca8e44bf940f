#include "workbench/scene/modelQueries.h"

#include "base/views/Camera.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "navigation/Navigation.h"
#include "toolbox/ModelHelper.h"

namespace Brenlix::WORKBENCH {

namespace {

bool isPlaneOfType(const std::string& name, MODEL::E_PlaneType type) {
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObjectByName(name);
    const auto* const plane = dynamic_cast<MODEL::Plane*>(object.get());
    return !name.empty() && plane && plane->getPlaneType() == type;
}

} // namespace

bool isCameraInsideFloorplan(const BASE::Camera* camera, const SmartPtr<MODEL::Floorplan>& floorplan) {
    return camera && floorplan && !camera->isOrthographic() &&
           TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan, camera->getPositon());
}

bool isNavigationInsideFloorplan(const NAVIGATION::Navigation* navigation,
                                 const SmartPtr<MODEL::Floorplan>& floorplan) {
    if (!navigation || !floorplan || navigation->getMetapher() == NAVIGATION::E_NM_SATELLITE) return false;
    const QVector3D position = navigation->getCameraPosition();
    return TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan,
                                                         {position.x(), position.y(), position.z()});
}

bool isCeilingPlane(const std::string& planeName) {
    return isPlaneOfType(planeName, MODEL::E_PLANE_BOTTOMCEILING);
}

bool isGroundPlane(const std::string& planeName) {
    return isPlaneOfType(planeName, MODEL::E_PLANE_GROUND);
}

bool isInnerPlane(const std::string& planeName) {
    return isPlaneOfType(planeName, MODEL::E_PLANE_INNERWALL);
}

bool isObjectDerivedFrom(const std::string& objectId, const std::string& className) {
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObject(objectId);
    return object && object->isDerivedFromClass(className);
}

} // namespace Brenlix::WORKBENCH

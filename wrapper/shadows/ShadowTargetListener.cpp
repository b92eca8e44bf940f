#include "wrapper/shadows/ShadowTargetListener.h"

#include "model/Plane.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WRAPPER {

namespace {

bool castsShadow(int type) {
    return type >= MODEL::E_PLANE_GROUND && type <= MODEL::E_PLANE_OUTERSIDEEXT;
}

/// These look the same to shadow textures as to the view.
bool isLeftAlone(int type) {
    return (type >= 0 && type <= MODEL::E_PLANE_ENDSTRIP) || type == MODEL::E_PLANE_BOTTOMWALL ||
           (type >= MODEL::E_PLANE_CAPFRONT && type <= MODEL::E_PLANE_INNERENDSTRIP);
}

} // namespace

ShadowTargetListener::ShadowTargetListener() : updateMapping(UpdateMapping::getInstance()) {}

ShadowTargetListener::~ShadowTargetListener() = default;

void ShadowTargetListener::addPlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane || isLeftAlone(plane->getPlaneType()) || !registeredPlanes.insert(plane).second) return;
    planesById[plane->getObjectId()] = plane;
}

void ShadowTargetListener::removePlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane || registeredPlanes.erase(plane) == 0) return;
    planesById.erase(plane->getObjectId());
    switchedPlanes.erase(plane);
}

void ShadowTargetListener::removePlaneById(std::string id) {
    const auto entry = planesById.find(id);
    if (entry == planesById.end()) return;
    const SmartPtr<MODEL::Plane> plane = entry->second;
    planesById.erase(entry);
    removePlane(plane);
}

void ShadowTargetListener::clear() {
    registeredPlanes.clear();
    planesById.clear();
    switchedPlanes.clear();
}

void ShadowTargetListener::shadowTextureCasterPreViewProj(Ogre::Light*, Ogre::Camera*, size_t) {
    if (casterVisibilityApplied) return;
    for (const SmartPtr<MODEL::Plane>& plane : registeredPlanes)
        if (plane->getVisibility() != castsShadow(plane->getPlaneType())) switchedPlanes.insert(plane);
    switchPlanes();
    casterVisibilityApplied = true;
}

void ShadowTargetListener::shadowTexturesUpdated(size_t) {
    // Comes with each frame, also when no shadow was drawn.
    if (!casterVisibilityApplied) return;
    switchPlanes();
    switchedPlanes.clear();
    casterVisibilityApplied = false;
}

void ShadowTargetListener::switchPlanes() {
    for (const SmartPtr<MODEL::Plane>& plane : switchedPlanes) {
        plane->setVisibility(!plane->getVisibility());
        updateMapping->updatePlane(plane, false);
    }
}

} // namespace Brenlix::WRAPPER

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

ShadowTargetListener::ShadowTargetListener() : m_updateMapping(UpdateMapping::getInstance()) {}

ShadowTargetListener::~ShadowTargetListener() = default;

void ShadowTargetListener::addPlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane || isLeftAlone(plane->getPlaneType()) || !m_registeredPlanes.insert(plane).second) return;
    m_planesById[plane->getObjectId()] = plane;
}

void ShadowTargetListener::removePlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane || m_registeredPlanes.erase(plane) == 0) return;
    m_planesById.erase(plane->getObjectId());
    m_switchedPlanes.erase(plane);
}

void ShadowTargetListener::removePlaneById(std::string id) {
    const auto entry = m_planesById.find(id);
    if (entry == m_planesById.end()) return;
    const SmartPtr<MODEL::Plane> plane = entry->second;
    m_planesById.erase(entry);
    removePlane(plane);
}

void ShadowTargetListener::clear() {
    m_registeredPlanes.clear();
    m_planesById.clear();
    m_switchedPlanes.clear();
}

void ShadowTargetListener::shadowTextureCasterPreViewProj(Ogre::Light*, Ogre::Camera*, size_t) {
    if (m_casterVisibilityApplied) return;
    for (const SmartPtr<MODEL::Plane>& plane : m_registeredPlanes)
        if (plane->getVisibility() != castsShadow(plane->getPlaneType())) m_switchedPlanes.insert(plane);
    switchPlanes();
    m_casterVisibilityApplied = true;
}

void ShadowTargetListener::shadowTexturesUpdated(size_t) {
    // Comes with each frame, also when no shadow was drawn.
    if (!m_casterVisibilityApplied) return;
    switchPlanes();
    m_switchedPlanes.clear();
    m_casterVisibilityApplied = false;
}

void ShadowTargetListener::switchPlanes() {
    for (const SmartPtr<MODEL::Plane>& plane : m_switchedPlanes) {
        plane->setVisibility(!plane->getVisibility());
        m_updateMapping->updatePlane(plane, false);
    }
}

} // namespace Brenlix::WRAPPER

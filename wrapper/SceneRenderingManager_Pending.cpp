#include "model/Plane.h"
#include "widgets/SceneOverlayWidget.h"
#include "widgets/ScreenOverlayWidget.h"
#include "wrapper/CubicShadowCameraSetup.h"
#include "wrapper/DirectionalShadowCameraSetup.h"
#include "wrapper/FpsPerformanceListener.h"
#include "wrapper/GraphicsHardwareTest.h"
#include "wrapper/ImageRenderer.h"
#include "wrapper/OverlayFrameListener.h"
#include "wrapper/ReflectionTargetListener.h"
#include "wrapper/SceneRenderingManager.h"
#include "wrapper/ShadowTargetListener.h"
#include "wrapper/UpdateMapping.h"

// Weak bodies of what isn't built yet: see MaterialGenerator_Pending.cpp.
#define PENDING __attribute__((weak))

namespace Brenlix::WRAPPER {

PENDING bool SceneRenderingManager::addLight(Ogre::Light*) {
    return {};
}
PENDING bool SceneRenderingManager::removeLight(Ogre::Light*) {
    return {};
}
PENDING bool SceneRenderingManager::removeLight(std::string) {
    return {};
}
PENDING void SceneRenderingManager::removeAllLight() {}
PENDING Ogre::Light* SceneRenderingManager::getLight(unsigned int) {
    return {};
}
PENDING Ogre::Light* SceneRenderingManager::getLight(std::string) {
    return {};
}
PENDING void SceneRenderingManager::setAmbientLight(BASE::Color, bool) {}
PENDING BASE::Color SceneRenderingManager::getAmbientLight(bool) {
    return {};
}
PENDING void SceneRenderingManager::setSunDerivedAmbientLightFactor(double) {}
PENDING void SceneRenderingManager::setSunDerivedLightFactor(double) {}
PENDING void SceneRenderingManager::updateLightsBrightness() {}
PENDING void SceneRenderingManager::setupShadowTechnique() {}
PENDING void SceneRenderingManager::prepareShadows() {}
PENDING ReflectionTargetListener* SceneRenderingManager::createNewReflectionListener(std::string) {
    return {};
}
PENDING ReflectionTargetListener* SceneRenderingManager::getReflectionListener(std::string) {
    return {};
}
PENDING bool SceneRenderingManager::removeListener(std::string) {
    return {};
}
PENDING bool SceneRenderingManager::removeAllReflectionListener() {
    return {};
}
PENDING void SceneRenderingManager::registerOverlay(SmartPtr<WIDGETS::OverlayWidget>) {}
PENDING void SceneRenderingManager::unregisterOverlay(SmartPtr<WIDGETS::OverlayWidget>) {}
PENDING void SceneRenderingManager::updateLightFactor(double) {}
PENDING void SceneRenderingManager::updateAmbientLightFactor(double) {}
PENDING void SceneRenderingManager::registerShadowCameraSetups() {}
PENDING void SceneRenderingManager::unregisterShadowCameraSetups() {}
PENDING void SceneRenderingManager::scaleDiffuseLight() {}
PENDING OverlayFrameListener::OverlayFrameListener() {}
PENDING OverlayFrameListener::~OverlayFrameListener() {}
PENDING void OverlayFrameListener::addOverlay(SmartPtr<WIDGETS::OverlayWidget>) {}
PENDING void OverlayFrameListener::removeOverlay(SmartPtr<WIDGETS::OverlayWidget>) {}
PENDING void OverlayFrameListener::setRenderCamera(Ogre::Camera*) {}
PENDING void OverlayFrameListener::restoreMainCamera() {}
PENDING void OverlayFrameListener::preRenderTargetUpdate(const Ogre::RenderTargetEvent&) {}
PENDING void OverlayFrameListener::postRenderTargetUpdate(const Ogre::RenderTargetEvent&) {}
PENDING ReflectionTargetListener::ReflectionTargetListener() {}
PENDING ReflectionTargetListener::~ReflectionTargetListener() {}
PENDING void ReflectionTargetListener::initialize(Ogre::SceneNode*, Ogre::Camera*, Ogre::Camera*,
                                                  std::string) {}
PENDING void ReflectionTargetListener::preRenderTargetUpdate(const Ogre::RenderTargetEvent&) {}
PENDING void ReflectionTargetListener::postRenderTargetUpdate(const Ogre::RenderTargetEvent&) {}
PENDING ShadowTargetListener::ShadowTargetListener() {}
PENDING ShadowTargetListener::~ShadowTargetListener() {}
PENDING void ShadowTargetListener::addPlane(SmartPtr<MODEL::Plane>) {}
PENDING void ShadowTargetListener::removePlane(SmartPtr<MODEL::Plane>) {}
PENDING void ShadowTargetListener::removePlaneById(std::string) {}
PENDING void ShadowTargetListener::clear() {}
PENDING void ShadowTargetListener::shadowTexturesUpdated(size_t) {}
PENDING void ShadowTargetListener::shadowTextureCasterPreViewProj(Ogre::Light*, Ogre::Camera*, size_t) {}
PENDING void CubicShadowCameraSetup::getShadowCamera(const Ogre::SceneManager*, const Ogre::Camera*,
                                                     const Ogre::Viewport*, const Ogre::Light*, Ogre::Camera*,
                                                     size_t) const {}
PENDING void DirectionalShadowCameraSetup::getShadowCamera(const Ogre::SceneManager*, const Ogre::Camera*,
                                                           const Ogre::Viewport*, const Ogre::Light*,
                                                           Ogre::Camera*, size_t) const {}

} // namespace Brenlix::WRAPPER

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

// Weak bodies of what isn't built yet: see MaterialGenerator_Pending.cpp.
#define PENDING __attribute__((weak))

namespace Brenlix::WRAPPER {

PENDING SceneRenderingManager* SceneRenderingManager::getInstance() {
    return {};
}
PENDING void SceneRenderingManager::initialize() {}
PENDING void SceneRenderingManager::renderFrame(bool) {}
PENDING void SceneRenderingManager::triggerOneFrame() {}
PENDING void SceneRenderingManager::setRenderContinuous(bool) {}
PENDING void SceneRenderingManager::enableRendering() {}
PENDING void SceneRenderingManager::disableRendering() {}
PENDING void SceneRenderingManager::renderWindowResized(int, int) {}
PENDING void SceneRenderingManager::setupPhotoCamera(BASE::Camera*) {}
PENDING void SceneRenderingManager::updateRenderImages(bool) {}
PENDING void SceneRenderingManager::clearRenderImages() {}
PENDING void SceneRenderingManager::setSceneState(E_SceneState) {}
PENDING void SceneRenderingManager::addSSAOCompositor() {}
PENDING void SceneRenderingManager::addGlowCompositor() {}
PENDING void SceneRenderingManager::enableSSAOCompositor(bool, bool) {}
PENDING void SceneRenderingManager::enableGlowCompositor(bool, bool) {}
PENDING void SceneRenderingManager::enableRefractionCompositor(bool, bool) {}
PENDING void SceneRenderingManager::removeSSAOCompositor() {}
PENDING void SceneRenderingManager::removeGlowCompositor() {}
PENDING void SceneRenderingManager::removeRefractionCompositor() {}
PENDING QMap<E_GraphicOption, QVariant> SceneRenderingManager::getGraphicOptions() {
    return {};
}
PENDING void SceneRenderingManager::setGraphicOptions(const QMap<E_GraphicOption, QVariant>&) {}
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
PENDING void SceneRenderingManager::handlePerformanceDecrease() {}
PENDING void SceneRenderingManager::handlePerformanceIncrease() {}
PENDING SceneRenderingManager::SceneRenderingManager() {}
PENDING SceneRenderingManager::~SceneRenderingManager() {}
PENDING void SceneRenderingManager::renderingFrameStarted() {}
PENDING void SceneRenderingManager::renderingFrameFinished() {}
PENDING void SceneRenderingManager::updateLightFactor(double) {}
PENDING void SceneRenderingManager::updateAmbientLightFactor(double) {}
PENDING void SceneRenderingManager::registerShadowCameraSetups() {}
PENDING void SceneRenderingManager::unregisterShadowCameraSetups() {}
PENDING int SceneRenderingManager::getHardwareMaxAntialiasing() const {
    return {};
}
PENDING bool SceneRenderingManager::validateRenderTextures() {
    return {};
}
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

PENDING bool ImageRenderer::initialize() {
    return {};
}
PENDING void ImageRenderer::setRenderCapabilities(const RenderCapabilities&) {}
PENDING void ImageRenderer::setSceneState(E_SceneState) {}
PENDING QImage ImageRenderer::getCameraImage(BASE::Camera*, unsigned int, E_OffscreenImage, Values) const {
    return {};
}
PENDING QImage ImageRenderer::getCameraImage(BASE::Camera*, unsigned int, unsigned int, E_OffscreenImage,
                                             Values) const {
    return {};
}
PENDING QImage ImageRenderer::getCameraImage(Ogre::Camera*, unsigned int, unsigned int, E_OffscreenImage,
                                             Values) const {
    return {};
}
PENDING QImage ImageRenderer::getImageFromRenderTarget(Ogre::RenderTarget*) const {
    return {};
}
PENDING void ImageRenderer::setupCamera(Ogre::Camera*, BASE::Camera*) const {}
PENDING void ImageRenderer::checkRttSize(unsigned int&, unsigned int&) const {}

PENDING FpsPerformanceListener::FpsPerformanceListener() {}
PENDING void FpsPerformanceListener::addFrameRateSample(int, double) {}
PENDING void FpsPerformanceListener::handleRenderingStarted(E_SceneState) {}
PENDING void FpsPerformanceListener::handleRenderingFinished(E_SceneState) {}

} // namespace Brenlix::WRAPPER

#include "widgets/OverlayWidget.h"
#include "wrapper/labels/OverlayFrameListener.h"
#include "wrapper/rendering/ReflectionTargetListener.h"
#include "wrapper/rendering/SceneRenderingManager.h"

namespace Brenlix::WRAPPER {

ReflectionTargetListener* SceneRenderingManager::createNewReflectionListener(std::string name) {
    ReflectionTargetListener*& listener = m_reflectionListeners[name];
    if (!listener) listener = new ReflectionTargetListener;
    return listener;
}

ReflectionTargetListener* SceneRenderingManager::getReflectionListener(std::string name) {
    const auto entry = m_reflectionListeners.find(name);
    return entry == m_reflectionListeners.end() ? nullptr : entry->second;
}

bool SceneRenderingManager::removeListener(std::string name) {
    delete getReflectionListener(name);
    return m_reflectionListeners.erase(name) > 0;
}

bool SceneRenderingManager::removeAllReflectionListener() {
    for (const auto& [name, listener] : m_reflectionListeners)
        delete listener;
    m_reflectionListeners.clear();
    return true;
}

void SceneRenderingManager::drawMirrors(const Ogre::Camera& viewer) {
    for (const auto& [name, listener] : m_reflectionListeners)
        listener->drawFor(viewer, m_capabilities.getOffscreenAntialiasing());
}

void SceneRenderingManager::registerOverlay(SmartPtr<WIDGETS::OverlayWidget> widget) {
    if (m_overlayFrameListener) m_overlayFrameListener->addOverlay(widget);
}

void SceneRenderingManager::unregisterOverlay(SmartPtr<WIDGETS::OverlayWidget> widget) {
    if (m_overlayFrameListener) m_overlayFrameListener->removeOverlay(widget);
}

} // namespace Brenlix::WRAPPER

#include "widgets/OverlayWidget.h"
#include "wrapper/labels/OverlayFrameListener.h"
#include "wrapper/rendering/SceneRenderingManager.h"

namespace Brenlix::WRAPPER {

ReflectionTargetListener* SceneRenderingManager::createNewReflectionListener(std::string name) {
    return m_mirrors.take(name);
}

ReflectionTargetListener* SceneRenderingManager::getReflectionListener(std::string name) {
    return m_mirrors.find(name);
}

bool SceneRenderingManager::removeListener(std::string name) {
    return m_mirrors.remove(name);
}

bool SceneRenderingManager::removeAllReflectionListener() {
    m_mirrors.clear();
    return true;
}

void SceneRenderingManager::registerOverlay(SmartPtr<WIDGETS::OverlayWidget> widget) {
    if (m_overlayFrameListener) m_overlayFrameListener->addOverlay(widget);
}

void SceneRenderingManager::unregisterOverlay(SmartPtr<WIDGETS::OverlayWidget> widget) {
    if (m_overlayFrameListener) m_overlayFrameListener->removeOverlay(widget);
}

} // namespace Brenlix::WRAPPER

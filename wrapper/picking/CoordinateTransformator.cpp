#include "wrapper/picking/CoordinateTransformator.h"

#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

BASE::Vector2 projectPoint(const Ogre::Camera& camera, const BASE::Vector3& point) {
    const Ogre::Vector3 position =
        camera.getProjectionMatrix() * (Ogre::Matrix4(camera.getViewMatrix()) * toOgre(point));
    return {position.x * 0.5f + 0.5f, 1 - (position.y * 0.5f + 0.5f)};
}

CoordinateTransformator::CoordinateTransformator() : m_root(Ogre::Root::getSingletonPtr()) {
    if (m_root && m_root->hasSceneManager(SCENE_MANAGER)) m_scene = m_root->getSceneManager(SCENE_MANAGER);
    if (m_scene && m_scene->hasCamera(MAIN_CAMERA)) m_camera = m_scene->getCamera(MAIN_CAMERA);
}

BASE::Vector3 CoordinateTransformator::transformViewportToScene(unsigned int x, unsigned int y,
                                                                double depth) {
    const Ogre::Viewport* const view = m_camera ? findViewport(*m_camera) : nullptr;
    if (!view) return {};
    const Ogre::Vector2 size = inDesktopPixels(view->getActualWidth(), view->getActualHeight());
    const Ogre::Ray ray = m_camera->getCameraToViewportRay(float(x) / size.x, float(y) / size.y);
    return toBase(ray.getPoint(float(depth)));
}

BASE::Vector3 CoordinateTransformator::transformWorldToCam(BASE::Vector3 vector) {
    return m_camera ? toBase(m_camera->getDerivedOrientation() * toOgre(vector)) : BASE::Vector3();
}

BASE::Vector2 CoordinateTransformator::transformWorldToViewport(BASE::Vector3 point) {
    const Ogre::Viewport* const view = m_camera ? findViewport(*m_camera) : nullptr;
    if (!view) return {-1, -1};
    const Ogre::Vector3 offset = toOgre(point) - m_camera->getDerivedPosition();
    if (offset.dotProduct(m_camera->getDerivedDirection()) <= 0) return {-1, -1};
    const BASE::Vector2 position = projectPoint(*m_camera, point);
    const Ogre::Vector2 size = inDesktopPixels(view->getActualWidth(), view->getActualHeight());
    return {std::trunc(position.x() * size.x), std::trunc(position.y() * size.y)};
}

} // namespace Brenlix::WRAPPER

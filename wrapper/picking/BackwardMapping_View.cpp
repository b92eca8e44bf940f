#include "base/views/Camera.h"
#include "globals/logging/logging.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/picking/CoordinateTransformator.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreFontManager.h>
#include <OgreOverlayManager.h>

namespace Brenlix::WRAPPER {

Ogre::Camera* BackwardMapping::findCamera() const {
    if (m_layout.scene.hasCamera(MAIN_CAMERA)) return m_layout.scene.getCamera(MAIN_CAMERA);
    logError("Camera not found.");
    return nullptr;
}

Ogre::Viewport* BackwardMapping::findView() const {
    const Ogre::Camera* const camera = findCamera();
    if (!camera) return nullptr;
    Ogre::Viewport* view = findViewport(*camera);
    // While a photo is shown, the view belongs to its camera.
    if (!view && m_layout.scene.hasCamera(PHOTO_CAMERA))
        view = findViewport(*m_layout.scene.getCamera(PHOTO_CAMERA));
    if (!view) logError("Could not resolve Viewport.");
    return view;
}

std::optional<Ogre::Ray> BackwardMapping::rayThrough(unsigned int x, unsigned int y, unsigned int width,
                                                     unsigned int height) const {
    const Ogre::Camera* const camera = findCamera();
    const Ogre::Vector2 size = inDesktopPixels(int(width), int(height));
    if (!camera || x > size.x || y > size.y) return std::nullopt;
    return camera->getCameraToViewportRay(float(double(x) / size.x), float(double(y) / size.y));
}

std::optional<Ogre::Ray> BackwardMapping::rayThroughView(unsigned int x, unsigned int y) const {
    const Ogre::Viewport* const view = findView();
    if (!view) return std::nullopt;
    return rayThrough(x, y, unsigned(view->getActualWidth()), unsigned(view->getActualHeight()));
}

Ogre::Vector2 BackwardMapping::viewSize() const {
    if (const Ogre::Viewport* const view = findView())
        return inDesktopPixels(view->getActualWidth(), view->getActualHeight());
    const Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    return {float(overlays.getViewportWidth()), float(overlays.getViewportHeight())};
}

BASE::Vector3 BackwardMapping::getCameraPosition() {
    const Ogre::Camera* const camera = findCamera();
    return camera ? toBase(camera->getDerivedPosition()) : BASE::Vector3();
}

BASE::Vector3 BackwardMapping::getCameraDirection() {
    const Ogre::Camera* const camera = findCamera();
    return camera ? toBase(camera->getDerivedDirection()) : BASE::Vector3();
}

BASE::Vector3 BackwardMapping::getCameraRealUp() {
    const Ogre::Camera* const camera = findCamera();
    return camera ? toBase(camera->getRealUp()) : BASE::Vector3();
}

BASE::Vector3 BackwardMapping::getCameraRealRight() {
    const Ogre::Camera* const camera = findCamera();
    return camera ? toBase(camera->getRealRight()) : BASE::Vector3();
}

BASE::Vector2 BackwardMapping::getCameraOrthoSize() {
    const Ogre::Camera* const camera =
        m_layout.scene.hasCamera(MAIN_CAMERA) ? m_layout.scene.getCamera(MAIN_CAMERA) : nullptr;
    if (!camera || camera->getProjectionType() != Ogre::PT_ORTHOGRAPHIC) return {-1, -1};
    return {camera->getOrthoWindowWidth(), camera->getOrthoWindowHeight()};
}

BASE::Vector3 BackwardMapping::getCameraToViewportRay(unsigned int x, unsigned int y) {
    const std::optional<Ogre::Ray> ray = rayThroughView(x, y);
    return ray ? toBase(ray->getDirection()) : BASE::Vector3();
}

BASE::Vector3 BackwardMapping::getCameraToViewportRayOrgin(unsigned int x, unsigned int y) {
    const std::optional<Ogre::Ray> ray = rayThroughView(x, y);
    return ray ? toBase(ray->getOrigin()) : BASE::Vector3();
}

BASE::Matrix4x4 BackwardMapping::getProjectionMatrixFromCamera(const BASE::Camera& camera) {
    Ogre::SceneNode node(&m_layout.scene);
    Ogre::Camera target("tmp_camera", &m_layout.scene);
    node.attachObject(&target);
    convertBaseCameraToOgreCamera(camera, &target);
    return toBase(target.getProjectionMatrix());
}

BASE::Matrix4x4 BackwardMapping::getViewMatrixFromCamera(const BASE::Camera& camera) {
    Ogre::SceneNode node(&m_layout.scene);
    Ogre::Camera target("tmp_camera", &m_layout.scene);
    node.attachObject(&target);
    convertBaseCameraToOgreCamera(camera, &target);
    return toBase(target.getViewMatrix());
}

void BackwardMapping::convertBaseCameraToOgreCamera(const BASE::Camera& source, Ogre::Camera* target) {
    copyView(source, *target);
    if (const Ogre::Camera* const camera = findCamera()) {
        target->setNearClipDistance(camera->getNearClipDistance());
        target->setFarClipDistance(camera->getFarClipDistance());
    }
    target->setAspectRatio(float(source.getAspectRatio()));
}

int BackwardMapping::getScreenWidth() {
    return findView() ? qRound(viewSize().x) : -1;
}

int BackwardMapping::getScreenHeight() {
    return findView() ? qRound(viewSize().y) : -1;
}

QSize BackwardMapping::getDrawnSize() {
    const Ogre::Viewport* const view = findView();
    return view ? QSize(view->getActualWidth(), view->getActualHeight()) : QSize();
}

BASE::Vector2 BackwardMapping::projectPointOnScreen(BASE::Vector3 point) {
    const Ogre::Camera* const camera = findCamera();
    return camera ? projectPoint(*camera, point) : BASE::Vector2();
}

void BackwardMapping::projectPointOnScreen(BASE::Vector3 point, double& x, double& y) {
    const BASE::Vector2 position = projectPointOnScreen(point);
    const Ogre::Vector2 size = viewSize();
    x = position.x() * double(size.x);
    y = position.y() * double(size.y);
}

BASE::Vector2 BackwardMapping::getTextSize(std::string text, std::string fontName,
                                           unsigned int characterHeight) {
    const Ogre::FontPtr font = Ogre::FontManager::getSingleton().getByName(fontName, FONT_GROUP);
    if (!font) return {-1, -1};
    font->load();

    const Ogre::Vector2 view = viewSize();
    const float spaceWidth = 5.0f * view.x / view.y;
    float widest = 0, width = 0;
    unsigned int numLines = 1;
    for (const unsigned int character : QString::fromStdString(text).toUcs4()) {
        constexpr unsigned int SPACE = ' ', LINE_FEED = '\n', CARRIAGE_RETURN = '\r', NEXT_LINE = 0x85;
        if (character == LINE_FEED || character == CARRIAGE_RETURN || character == NEXT_LINE) {
            ++numLines;
            widest = std::max(widest, width);
            width = 0; // the overlays draw the sign for the new line, so it counts
        }
        width += character == SPACE ? spaceWidth : characterHeight * font->getGlyphAspectRatio(character);
    }
    return {std::max(widest, width), float(numLines * characterHeight)};
}

} // namespace Brenlix::WRAPPER

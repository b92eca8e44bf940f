#include "wrapper/labels/OverlayFrameListener.h"

#include "widgets/ImageWidget.h"
#include "widgets/SceneOverlayWidget.h"
#include "widgets/ScreenOverlayWidget.h"
#include "widgets/TextWidget.h"
#include "wrapper/labels/LabelElements.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>
#include <OgreTextAreaOverlayElement.h>
#include <QString>

namespace Brenlix::WRAPPER {

using namespace WIDGETS;

namespace {

template<typename Widget>
auto find(std::vector<SmartPtr<Widget>>& widgets, const std::string& id) {
    return std::find_if(widgets.begin(), widgets.end(),
                        [&id](const SmartPtr<Widget>& widget) { return widget->getObjectId() == id; });
}

template<typename Widget>
void add(std::vector<SmartPtr<Widget>>& widgets, OverlayWidget& widget) {
    Widget* const placed = dynamic_cast<Widget*>(&widget);
    if (placed && find(widgets, widget.getObjectId()) == widgets.end()) widgets.push_back(placed);
}

template<typename Widget>
void remove(std::vector<SmartPtr<Widget>>& widgets, const std::string& id) {
    if (const auto entry = find(widgets, id); entry != widgets.end()) widgets.erase(entry);
}

Ogre::Vector2 sizeOf(const OverlayWidget& widget) {
    return {widget.getWidth(), widget.getHeight()};
}

Ogre::OverlayElement* findContent(const OverlayWidget& widget) {
    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    const std::string name = contentName(widget);
    return overlays.hasOverlayElement(name) ? overlays.getOverlayElement(name) : nullptr;
}

void formatText(Ogre::OverlayElement& element, const TextWidget& text) {
    element.setMetricsMode(Ogre::GMM_PIXELS);
    element.setDimensions(text.getTextWidth(), text.getTextHeight());
    if (auto* const area = dynamic_cast<Ogre::TextAreaOverlayElement*>(&element)) {
        area->setCharHeight(float(text.getCharHeight()));
        area->setSpaceWidth(measureBlank(text));
    }
}

/// Puts the label there, with what is in it: its content and the labels that stand on it.
void layOut(const OverlayWidget& widget, Ogre::OverlayElement& panel, Ogre::OverlayElement& content,
            const Ogre::Vector2& position) {
    const Ogre::Vector2 size = sizeOf(widget);
    place(panel, position, size);
    if (const auto* const text = dynamic_cast<const TextWidget*>(&widget)) {
        formatText(content, *text);
        content.setPosition(frameWidth(*text), frameWidth(*text));
    } else if (const auto* const image = dynamic_cast<const ImageWidget*>(&widget)) {
        const bool isFramed = widget.getPrintType() == E_OPT_SCREEN;
        place(content, Ogre::Vector2(isFramed ? frameWidth(*image) : 0), size);
    }
    for (const SmartPtr<OverlayWidget>& child : widget.getChilds()) {
        Ogre::OverlayElement* const childPanel = findPanel(child->getObjectId());
        if (!child->isVisible() || !childPanel) continue;
        childPanel->setMetricsMode(Ogre::GMM_PIXELS);
        childPanel->setPosition(child->getParentPosition().x(), child->getParentPosition().y());
    }
}

void follow(const SceneOverlayWidget& widget, const Ogre::Camera& camera, const Ogre::Vector2& view) {
    Ogre::OverlayElement* const panel = findPanel(widget.getObjectId());
    Ogre::OverlayElement* const content = findContent(widget);
    if (!widget.isVisible() || !panel || !content) return;
    const Ogre::Vector3 point = camera.getViewMatrix() * toOgre(widget.getPosition());
    const Ogre::Vector3 onScreen = camera.getProjectionMatrix() * point;
    const Ogre::Vector2 centre = Ogre::Vector2(0.5f + 0.5f * onScreen.x, 0.5f - 0.5f * onScreen.y) * view;
    layOut(widget, *panel, *content, centre - 0.5f * sizeOf(widget));
    const bool isBehindCamera = point.z > 0;
    if (isBehindCamera)
        panel->hide();
    else
        panel->show();
}

void keepInPlace(const ScreenOverlayWidget& widget, const Ogre::Vector2& view) {
    Ogre::OverlayElement* const panel = findPanel(widget.getObjectId());
    Ogre::OverlayElement* const content = findContent(widget);
    if (!widget.isVisible() || !panel || !content) return;
    const Ogre::Vector2 position(widget.getPosition().x(), widget.getPosition().y());
    layOut(widget, *panel, *content, (view - sizeOf(widget)) * position);
}

/// Of the target that is being drawn, or else of the window.
Ogre::Viewport* findViewport(Ogre::RenderTarget* target, const Ogre::Camera& camera) {
    for (unsigned short i = 0; target && i < target->getNumViewports(); ++i)
        if (target->getViewport(i)->getCamera() == &camera) return target->getViewport(i);
    return WRAPPER::findViewport(camera);
}

} // namespace

OverlayFrameListener::OverlayFrameListener() {
    if (Ogre::Root* const root = Ogre::Root::getSingletonPtr())
        m_scene = root->getSceneManager(SCENE_MANAGER);
    restoreMainCamera();
}

OverlayFrameListener::~OverlayFrameListener() = default;

void OverlayFrameListener::addOverlay(SmartPtr<OverlayWidget> widget) {
    if (!widget || widget->getMediaType() == E_OMT_NONE) return;
    if (widget->getName() == "STATIC_RENDER_DEBUG_OVERLAY")
        m_debugOverlay = dynamic_cast<ScreenOverlayWidget*>(widget.get());
    if (widget->getPrintType() == E_OPT_SCREEN) add(m_screenOverlays, *widget);
    if (widget->getPrintType() == E_OPT_SCENE) add(m_sceneOverlays, *widget);
}

void OverlayFrameListener::removeOverlay(SmartPtr<OverlayWidget> widget) {
    if (!widget) return;
    remove(m_sceneOverlays, widget->getObjectId());
    remove(m_screenOverlays, widget->getObjectId());
}

void OverlayFrameListener::setRenderCamera(Ogre::Camera* camera) {
    m_camera = camera;
}

void OverlayFrameListener::restoreMainCamera() {
    m_camera = m_scene && m_scene->hasCamera(MAIN_CAMERA) ? m_scene->getCamera(MAIN_CAMERA) : nullptr;
}

void OverlayFrameListener::preRenderTargetUpdate(const Ogre::RenderTargetEvent& event) {
    if (!m_scene || !m_camera) return;
    const Ogre::Viewport* const viewport = findViewport(event.source, *m_camera);
    if (!viewport) return;
    const Ogre::Vector2 view = inDesktopPixels(viewport->getActualWidth(), viewport->getActualHeight());
    if (const float aspectRatio = view.x / view.y; aspectRatio != m_aspectRatio) {
        for (const SmartPtr<ScreenOverlayWidget>& widget : m_screenOverlays)
            if (auto* const text = dynamic_cast<TextWidget*>(widget.get())) measure(*text);
        m_aspectRatio = aspectRatio;
    }
    for (const SmartPtr<SceneOverlayWidget>& widget : m_sceneOverlays)
        follow(*widget, *m_camera, view);
    for (const SmartPtr<ScreenOverlayWidget>& widget : m_screenOverlays)
        keepInPlace(*widget, view);
}

void OverlayFrameListener::postRenderTargetUpdate(const Ogre::RenderTargetEvent& event) {
    auto* const text = dynamic_cast<TextWidget*>(m_debugOverlay.get());
    if (!m_scene || !m_camera || !text || !event.source) return;
    const Ogre::RenderTarget::FrameStats& statistics = event.source->getStatistics();
    text->setText(QString("TrisCount: %1. Avg. FPS: %2")
                      .arg(statistics.triangleCount)
                      .arg(double(statistics.avgFPS), 0, 'f', 2)
                      .toStdString());
    measure(*text);
    if (Ogre::OverlayElement* const element = findContent(*m_debugOverlay)) {
        formatText(*element, *text);
        element->setCaption(text->getText());
    }
}

} // namespace Brenlix::WRAPPER

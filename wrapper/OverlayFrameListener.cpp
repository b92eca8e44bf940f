#include "wrapper/OverlayFrameListener.h"

#include "widgets/ImageWidget.h"
#include "widgets/SceneOverlayWidget.h"
#include "widgets/ScreenOverlayWidget.h"
#include "widgets/TextWidget.h"
#include "wrapper/BackwardMapping.h"
#include "wrapper/OgreCompat.h"
#include "wrapper/SceneNames.h"

#include <Ogre.h>
#include <OgreOverlayManager.h>
#include <OgreTextAreaOverlayElement.h>
#include <QString>

namespace Brenlix::WRAPPER {

using namespace WIDGETS;

namespace {

constexpr float SPACE_WIDTH = 10; ///< in pixels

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

Ogre::OverlayElement* findElement(Ogre::OverlayManager& overlays, const std::string& name) {
    return overlays.hasOverlayElement(name) ? overlays.getOverlayElement(name) : nullptr;
}

/// What the label consists of on the screen.
struct Elements {
    Elements(Ogre::OverlayManager& overlays, const OverlayWidget& widget) {
        const std::string& id = widget.getObjectId();
        frame = findElement(overlays, styleElementName(id));
        if (widget.getMediaType() == E_OMT_TEXT) content = findElement(overlays, textElementName(id));
        if (widget.getMediaType() == E_OMT_IMAGE) content = findElement(overlays, imageElementName(id));
    }

    Ogre::OverlayElement* frame = nullptr;
    Ogre::OverlayElement* content = nullptr;
};

void place(Ogre::OverlayElement& element, float x, float y, float width, float height) {
    element.setMetricsMode(Ogre::GMM_PIXELS);
    element.setPosition(x, y);
    element.setDimensions(width, height);
}

void formatText(Ogre::OverlayElement& element, const TextWidget& text) {
    element.setMetricsMode(Ogre::GMM_PIXELS);
    element.setDimensions(text.getTextWidth(), text.getTextHeight());
    if (auto* const area = dynamic_cast<Ogre::TextAreaOverlayElement*>(&element)) {
        area->setCharHeight(float(text.getCharHeight()));
        area->setSpaceWidth(SPACE_WIDTH);
    }
}

float frameWidth(const LabelBox& box) {
    return float(box.getBorderWidth() + box.getPadding() + box.getMargin());
}

/// The content has its place relative to the frame, and so have the labels that stand on this one.
void layOutInside(Ogre::OverlayManager& overlays, OverlayWidget& widget, Ogre::OverlayElement& content,
                  bool isImageFramed) {
    if (const auto* const text = dynamic_cast<const TextWidget*>(&widget)) {
        formatText(content, *text);
        content.setPosition(frameWidth(*text), frameWidth(*text));
    } else if (const auto* const image = dynamic_cast<const ImageWidget*>(&widget)) {
        const float inset = isImageFramed ? frameWidth(*image) : 0;
        place(content, inset, inset, widget.getWidth(), widget.getHeight());
    }
    for (const SmartPtr<OverlayWidget>& child : widget.getChilds()) {
        Ogre::OverlayElement* const frame = findElement(overlays, styleElementName(child->getObjectId()));
        if (!child->isVisible() || !frame) continue;
        frame->setMetricsMode(Ogre::GMM_PIXELS);
        frame->setPosition(child->getParentPosition().x(), child->getParentPosition().y());
    }
}

void layOut(Ogre::OverlayManager& overlays, SceneOverlayWidget& widget, const Ogre::Camera& camera,
            const Ogre::Vector2& view) {
    const Elements elements(overlays, widget);
    if (!widget.isVisible() || !elements.frame || !elements.content) return;
    const Ogre::Vector3 point = camera.getViewMatrix() * toOgre(widget.getPosition());
    const Ogre::Vector3 onScreen = camera.getProjectionMatrix() * point;
    const float width = widget.getWidth(), height = widget.getHeight();
    place(*elements.frame, (onScreen.x * 0.5f + 0.5f) * view.x - width * 0.5f,
          (0.5f - onScreen.y * 0.5f) * view.y - height * 0.5f, width, height);
    const bool isBehindCamera = point.z > 0;
    if (isBehindCamera)
        elements.frame->hide();
    else
        elements.frame->show();
    layOutInside(overlays, widget, *elements.content, false);
}

void layOut(Ogre::OverlayManager& overlays, ScreenOverlayWidget& widget, const Ogre::Vector2& view) {
    const Elements elements(overlays, widget);
    if (!widget.isVisible() || !elements.frame || !elements.content) return;
    const float width = widget.getWidth(), height = widget.getHeight();
    place(*elements.frame, (view.x - width) * widget.getPosition().x(),
          (view.y - height) * widget.getPosition().y(), width, height);
    layOutInside(overlays, widget, *elements.content, true);
}

void measure(BackwardMapping& mapping, TextWidget& text) {
    const BASE::Vector2 size = mapping.getTextSize(text.getText(), text.getFontName(), text.getCharHeight());
    text.setTextWidth(size.x());
    text.setTextHeight(size.y());
}

/// Of the target that is being drawn, or else of the window.
Ogre::Viewport* findViewport(Ogre::RenderTarget* target, const Ogre::Camera& camera) {
    for (unsigned short i = 0; target && i < target->getNumViewports(); ++i)
        if (target->getViewport(i)->getCamera() == &camera) return target->getViewport(i);
    return WRAPPER::findViewport(camera);
}

} // namespace

OverlayFrameListener::OverlayFrameListener()
    : m_overlays(Ogre::OverlayManager::getSingletonPtr()), m_backwardMapping(BackwardMapping::getInstance()) {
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
    if (!m_overlays || !m_scene || !m_camera) return;
    const Ogre::Viewport* const viewport = findViewport(event.source, *m_camera);
    if (!viewport) return;
    const Ogre::Vector2 view(float(viewport->getActualWidth()), float(viewport->getActualHeight()));
    if (const float aspectRatio = view.x / view.y; aspectRatio != m_aspectRatio) {
        for (const SmartPtr<ScreenOverlayWidget>& widget : m_screenOverlays)
            if (auto* const text = dynamic_cast<TextWidget*>(widget.get()))
                measure(*m_backwardMapping, *text);
        m_aspectRatio = aspectRatio;
    }
    for (const SmartPtr<SceneOverlayWidget>& widget : m_sceneOverlays)
        layOut(*m_overlays, *widget, *m_camera, view);
    for (const SmartPtr<ScreenOverlayWidget>& widget : m_screenOverlays)
        layOut(*m_overlays, *widget, view);
}

void OverlayFrameListener::postRenderTargetUpdate(const Ogre::RenderTargetEvent& event) {
    auto* const text = dynamic_cast<TextWidget*>(m_debugOverlay.get());
    if (!m_overlays || !m_scene || !m_camera || !text || !event.source) return;
    const Ogre::RenderTarget::FrameStats& statistics = event.source->getStatistics();
    text->setText(QString("TrisCount: %1. Avg. FPS: %2")
                      .arg(statistics.triangleCount)
                      .arg(double(statistics.avgFPS), 0, 'f', 2)
                      .toStdString());
    measure(*m_backwardMapping, *text);
    if (Ogre::OverlayElement* const element =
            findElement(*m_overlays, textElementName(m_debugOverlay->getObjectId()))) {
        formatText(*element, *text);
        element->setCaption(text->getText());
    }
}

} // namespace Brenlix::WRAPPER

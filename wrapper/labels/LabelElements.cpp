#include "wrapper/labels/LabelElements.h"

#include "globals/logging/logging.h"
#include "widgets/ImageWidget.h"
#include "widgets/SceneOverlayWidget.h"
#include "widgets/ScreenOverlayWidget.h"
#include "widgets/TextWidget.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreFontManager.h>
#include <OgreOverlay.h>
#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>
#include <OgreTextAreaOverlayElement.h>

namespace Brenlix::WRAPPER {

namespace {

Ogre::Vector2 toOgre(const BASE::Vector2& vector) {
    return {vector.x(), vector.y()};
}

void show(Ogre::OverlayElement& element, bool visible) {
    if (visible)
        element.show();
    else
        element.hide();
}

/// Where the label stands in the view, from 0 to 1.
BASE::Vector2 positionInView(const WIDGETS::OverlayWidget* label) {
    if (const auto* const onScreen = dynamic_cast<const WIDGETS::ScreenOverlayWidget*>(label))
        return onScreen->getPosition();
    if (const auto* const inScene = dynamic_cast<const WIDGETS::SceneOverlayWidget*>(label))
        return BackwardMapping::getInstance()->projectPointOnScreen(inScene->getPosition());
    return {};
}

/// In pixels. Before each frame, the labels are put where they belong then.
Ogre::Vector2 firstPosition(const WIDGETS::OverlayWidget& label, const Ogre::Vector2& size, bool isRoot) {
    Ogre::Vector2 position = Ogre::Vector2::ZERO;
    if (!isRoot) {
        const Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
        const Ogre::Vector2 view(overlays.getViewportWidth(), overlays.getViewportHeight());
        position = toOgre(positionInView(label.getParent())) * view + toOgre(label.getParentPosition());
    }
    if (label.getPrintType() == WIDGETS::E_OPT_SCENE) position -= 0.5f * size;
    return position;
}

void showText(const WIDGETS::TextWidget& text, Ogre::TextAreaOverlayElement& element) {
    element.setCharHeight(float(text.getCharHeight()));
    if (Ogre::FontManager::getSingleton().resourceExists(text.getFontName(), FONT_GROUP)) {
        element.setFontName(text.getFontName(), FONT_GROUP);
        element.setSpaceWidth(measureBlank(text));
    } else {
        logError("The font of a label is missing: " + text.getFontName());
    }
    Ogre::ColourValue color = WRAPPER::toOgre(text.getTextColor());
    color.a = float(text.getTextVisibility());
    element.setColour(color);
    // By way of Qt, for OGRE refuses texts that are no proper UTF-8.
    element.setCaption(Ogre::UTFString(QString::fromStdString(text.getText()).toStdString()));
    show(element, text.isTextVisible());
}

} // namespace

Ogre::OverlayContainer* findPanel(const std::string& labelId) {
    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    const std::string name = styleElementName(labelId);
    return overlays.hasOverlayElement(name)
               ? static_cast<Ogre::OverlayContainer*>(overlays.getOverlayElement(name))
               : nullptr;
}

std::string contentName(const WIDGETS::OverlayWidget& label) {
    if (dynamic_cast<const WIDGETS::TextWidget*>(&label)) return textElementName(label.getObjectId());
    if (dynamic_cast<const WIDGETS::ImageWidget*>(&label)) return imageElementName(label.getObjectId());
    return {};
}

void place(Ogre::OverlayElement& element, const Ogre::Vector2& position, const Ogre::Vector2& size) {
    element.setMetricsMode(Ogre::GMM_PIXELS);
    element.setPosition(position.x, position.y);
    element.setDimensions(size.x, size.y);
}

float frameWidth(const WIDGETS::LabelBox& box) {
    return float(box.getBorderWidth()) + float(box.getPadding()) + float(box.getMargin());
}

void measure(WIDGETS::TextWidget& text) {
    const BASE::Vector2 size =
        BackwardMapping::getInstance()->getTextSize(text.getText(), text.getFontName(), text.getCharHeight());
    text.setTextWidth(size.x());
    text.setTextHeight(size.y());
}

float measureBlank(const WIDGETS::TextWidget& text) {
    const BASE::Vector2 size =
        BackwardMapping::getInstance()->getTextSize(" ", text.getFontName(), text.getCharHeight());
    return std::max(size.x(), 0.0f);
}

void showLabel(SmartPtr<WIDGETS::OverlayWidget> label, bool materialByName, bool isRoot) {
    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    Ogre::OverlayContainer& panel = *findPanel(label->getObjectId());
    Ogre::OverlayElement& content = *overlays.getOverlayElement(contentName(*label));

    auto* const text = dynamic_cast<WIDGETS::TextWidget*>(label.get());
    if (text) measure(*text);
    const Ogre::Vector2 size(label->getWidth(), label->getHeight());
    place(panel, firstPosition(*label, size, isRoot), size);
    const float frame = frameWidth(dynamic_cast<const WIDGETS::LabelBox&>(*label));
    if (text) {
        place(content, {frame, frame}, {text->getTextWidth(), text->getTextHeight()});
        showText(*text, static_cast<Ogre::TextAreaOverlayElement&>(content));
    } else {
        place(content, {frame, frame}, {size.x, size.x});
    }
    if (const Ogre::MaterialPtr material =
            MaterialGenerator(false).createOverlayMaterial(label, materialByName))
        panel.setMaterial(material);

    show(panel, label->isVisible());
    if (!isRoot) return;
    Ogre::Overlay& overlay = *overlays.getByName(overlayName(label->getObjectId()));
    if (label->isVisible())
        overlay.show();
    else
        overlay.hide();
}

} // namespace Brenlix::WRAPPER

#pragma once

#include "globals/SmartPtr.h"

#include <OgreVector.h>
#include <string>

namespace Ogre {
class OverlayContainer;
class OverlayElement;
} // namespace Ogre

namespace Brenlix::WIDGETS {
class LabelBox;
class OverlayWidget;
class TextWidget;
} // namespace Brenlix::WIDGETS

// What a label consists of in OGRE: a panel, and in it a text or an image.
namespace Brenlix::WRAPPER {

/// The panel of the label with that id, or null.
Ogre::OverlayContainer* findPanel(const std::string& labelId);

/// The name of its text or image; empty for a label that shows nothing.
std::string contentName(const WIDGETS::OverlayWidget& label);

/// In pixels.
void place(Ogre::OverlayElement& element, const Ogre::Vector2& position, const Ogre::Vector2& size);

/// What surrounds the content on every side, in pixels.
float frameWidth(const WIDGETS::LabelBox& box);

/// Stores in the label how large its text is drawn.
void measure(WIDGETS::TextWidget& text);

/// In pixels. Blanks have to be drawn as wide as they are measured, or the text outgrows its panel.
float measureBlank(const WIDGETS::TextWidget& text);

/// Measures the text, and shows panel and content as the label is now. Both have to exist. For `isRoot` and
/// `materialByName` see `ForwardMapping::mapAndAddOverlayWidget`.
void showLabel(SmartPtr<WIDGETS::OverlayWidget> label, bool materialByName, bool isRoot);

} // namespace Brenlix::WRAPPER

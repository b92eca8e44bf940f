#pragma once

#include "globals/SmartPtr.h"

#include <OgrePrerequisites.h>

#include <string>

namespace Ogre {
class OverlayContainer;
class OverlayElement;
} // namespace Ogre

namespace Brenlix::WIDGETS {
class OverlayWidget;
}

// What a label consists of in OGRE: a panel, and in it a text or an image.
namespace Brenlix::WRAPPER {

/// The panel of the label with that id, or null.
Ogre::OverlayContainer* findPanel(const std::string& labelId);

/// The name of its text or image; empty for a label that shows nothing.
std::string contentName(const WIDGETS::OverlayWidget& label);

/// Measures the text, and shows panel and content as the label is now. Both have to exist. For `isRoot` and
/// `materialByName` see `ForwardMapping::mapAndAddOverlayWidget`.
void showLabel(SmartPtr<WIDGETS::OverlayWidget> label, bool materialByName, bool isRoot);

} // namespace Brenlix::WRAPPER

#pragma once

#include "wrapper/scene/SceneLayout.h"

namespace Brenlix::WIDGETS {
class Widget;
}

namespace Brenlix::WRAPPER {

/// The node below which the guide belongs. It decides whether the guide is shown while walls are drawn or
/// while rooms are furnished.
Ogre::SceneNode& groupOf(const WIDGETS::Widget& guide, const SceneLayout& layout);

/// `copyPlacement` for a guide. The marker of a light points with its -z axis where the light shines.
bool copyGuidePlacement(const WIDGETS::Widget& guide, Ogre::SceneNode& node);

} // namespace Brenlix::WRAPPER

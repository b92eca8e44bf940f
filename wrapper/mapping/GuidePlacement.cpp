#include "wrapper/mapping/GuidePlacement.h"

#include "widgets/LightWidget.h"
#include "wrapper/scene/OgreValues.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

Ogre::SceneNode& groupOf(const WIDGETS::Widget& guide, const SceneLayout& layout) {
    return guide.getWidgetResourceType() == WIDGETS::E_WRT_OWN_GEOMETRY ? layout.wallConstruction
                                                                        : layout.floorplan;
}

bool copyGuidePlacement(const WIDGETS::Widget& guide, Ogre::SceneNode& node) {
    if (!copyPlacement(guide, node)) return false;
    const auto* const light = dynamic_cast<const WIDGETS::LightWidget*>(&guide);
    if (!light || !isFinite(toOgre(light->getDirection()))) return true;
    node.resetOrientation();
    node.setDirection(toOgre(light->getDirection()));
    return true;
}

} // namespace Brenlix::WRAPPER

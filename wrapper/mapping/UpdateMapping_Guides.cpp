#include "widgets/Widget.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/GuidePlacement.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

bool UpdateMapping::updateWidget(SmartPtr<WIDGETS::Widget> widget, bool rebuild) {
    if (!widget) return false;
    if (rebuild) {
        ForwardMapping& forward = *ForwardMapping::getInstance();
        return mapAgain("widget", forward.removeWidget(widget),
                        [&] { return forward.mapAndAddWidget(widget); });
    }
    // The scene graph is left to the next frame or pick: its update visits every guide.
    Ogre::SceneNode& group = groupOf(*widget, m_layout);
    Ogre::SceneNode& node = takeNode(group, widget->getObjectId());
    if (!copyGuidePlacement(*widget, node)) return false;
    updateLodGeometries(widget->getObjectId(), widget.get(), false, false);
    placeNode(node, group, widget->getVisibility());
    node.setVisible(widget->getVisibility());
    return true;
}

} // namespace Brenlix::WRAPPER

#include "globals/logging/logging.h"
#include "widgets/Widget.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/GuidePlacement.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

bool ForwardMapping::mapAndAddWidget(SmartPtr<WIDGETS::Widget> widget) {
    if (!widget || !widget->getGeometry()) {
        logError("Could not map and add the given widget because widget or widget geometry is invalid.");
        return false;
    }
    removeWidget(widget);
    const std::string id = widget->getObjectId();
    Ogre::SceneNode* const node = m_layout.scene.createSceneNode(id);
    if (!copyGuidePlacement(*widget, *node)) {
        m_layout.scene.destroySceneNode(node);
        return false;
    }
    placeNode(*node, groupOf(*widget, m_layout), widget->getVisibility());
    m_meshGroup = MESH_GROUP;
    return mapAndAddLodGeometries(id, widget.get(), node);
}

} // namespace Brenlix::WRAPPER

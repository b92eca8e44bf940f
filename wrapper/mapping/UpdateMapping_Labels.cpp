#include "widgets/OverlayWidget.h"
#include "wrapper/labels/LabelElements.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/scene/SceneNames.h"

#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>

namespace Brenlix::WRAPPER {

bool UpdateMapping::updateOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> widget, bool materialByName,
                                        bool isRoot, std::string parentId) {
    if (!widget) return false;
    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    const std::string id = widget->getObjectId();
    if (isRoot && !overlays.getByName(overlayName(id))) return false;
    if (!isRoot && !findPanel(parentId))
        return fail("Could not find the parent overlay container: " + styleElementName(parentId));

    const std::string content = contentName(*widget);
    if (content.empty()) return false;
    const Ogre::OverlayContainer* const panel = findPanel(id);
    if (!panel) return fail("Could not find the style overlay container: " + styleElementName(id));
    if (!overlays.hasOverlayElement(content)) {
        const char* const kind = widget->getMediaType() == WIDGETS::E_OMT_TEXT ? "text" : "image";
        return fail(std::string("Could not find the ") + kind + " overlay container: " + content);
    }
    showLabel(widget, materialByName, isRoot);

    const std::vector<SmartPtr<WIDGETS::OverlayWidget>> children = widget->getChilds();
    for (const SmartPtr<WIDGETS::OverlayWidget>& child : children)
        if (panel->getChildren().count(styleElementName(child->getObjectId())))
            updateOverlayWidget(child, materialByName, false, id);
        else
            ForwardMapping::getInstance()->mapAndAddOverlayWidget(child, materialByName, false, id);
    return true;
}

} // namespace Brenlix::WRAPPER

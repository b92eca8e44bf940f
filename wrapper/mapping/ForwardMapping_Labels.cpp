#include "globals/logging/logging.h"
#include "widgets/OverlayWidget.h"
#include "wrapper/labels/LabelElements.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreOverlay.h>
#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>

namespace Brenlix::WRAPPER {

bool ForwardMapping::mapAndAddOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> widget, bool materialByName,
                                            bool isRoot, std::string parentId) {
    if (!widget) {
        logError("Could not map and add the given overlay widget because widget is null.");
        return false;
    }
    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    const std::string id = widget->getObjectId();
    checkAndClear(id, true);
    if (isRoot ? overlays.getByName(overlayName(id)) != nullptr : findPanel(id) != nullptr)
        removeOverlayWidget(widget, isRoot, parentId);

    Ogre::OverlayContainer* const parent = isRoot ? nullptr : findPanel(parentId);
    if (!isRoot && !parent) {
        logError("Could not find the parent overlay container: " + styleElementName(parentId));
        return false;
    }
    Ogre::Overlay* const overlay = isRoot ? overlays.create(overlayName(id)) : nullptr;

    const std::string content = contentName(*widget);
    if (!content.empty()) {
        const char* const type = widget->getMediaType() == WIDGETS::E_OMT_TEXT ? "TextArea" : "BorderPanel";
        auto* const panel = static_cast<Ogre::OverlayContainer*>(
            overlays.createOverlayElement("BorderPanel", styleElementName(id)));
        panel->addChild(overlays.createOverlayElement(type, content));
        if (isRoot)
            overlay->add2D(panel);
        else
            parent->addChild(panel);
        showLabel(widget, materialByName, isRoot);
        if (isRoot) SceneRenderingManager::getInstance()->registerOverlay(widget);
    }
    const std::vector<SmartPtr<WIDGETS::OverlayWidget>> children = widget->getChilds();
    for (const SmartPtr<WIDGETS::OverlayWidget>& child : children)
        mapAndAddOverlayWidget(child, materialByName, false, id);
    return true;
}

bool ForwardMapping::removeOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> widget, bool isRoot,
                                         std::string parentId) {
    if (!widget) return false;
    const std::string id = widget->getObjectId();
    bool isComplete = true;
    const auto reportMissing = [&isComplete](const std::string& name) {
        logError("Could not remove overlay" + name + " because it does not exist");
        isComplete = false;
    };
    const std::vector<SmartPtr<WIDGETS::OverlayWidget>> children = widget->getChilds();
    for (const SmartPtr<WIDGETS::OverlayWidget>& child : children)
        if (!removeOverlayWidget(child, false, id)) isComplete = false;

    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    Ogre::Overlay* const overlay = isRoot ? overlays.getByName(overlayName(id)) : nullptr;
    if (isRoot && !overlay) reportMissing(": " + overlayName(id));
    if (!isRoot && !findPanel(parentId)) reportMissing(" child container: " + styleElementName(parentId));

    Ogre::MaterialManager& materials = Ogre::MaterialManager::getSingleton();
    if (const Ogre::MaterialPtr material = materials.getByName(materialName(id))) materials.remove(material);

    if (overlay) overlays.destroy(overlay);
    const std::string content = contentName(*widget);
    if (content.empty()) {
        isComplete = false;
    } else if (Ogre::OverlayContainer* const panel = findPanel(id)) {
        if (overlays.hasOverlayElement(content))
            overlays.destroyOverlayElement(content);
        else
            reportMissing(" text element: " + content);
        overlays.destroyOverlayElement(panel);
    } else {
        reportMissing(" style element: " + styleElementName(id));
    }
    SceneRenderingManager::getInstance()->unregisterOverlay(widget);
    return isComplete;
}

} // namespace Brenlix::WRAPPER

#include "workbench/scene/OverlayWidgetManager.h"

#include "widgets/AreaOverlayWidget.h"
#include "workbench/scene/widgetLists.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using namespace WIDGETS;
using Overlay = SmartPtr<OverlayWidget>;

static bool removeFromScene(const Overlay& overlay) {
    return WRAPPER::ForwardMapping::getInstance()->removeOverlayWidget(overlay, true, {});
}

OverlayWidgetManager* OverlayWidgetManager::getInstance() {
    static OverlayWidgetManager* const instance = new OverlayWidgetManager;
    return instance;
}

void OverlayWidgetManager::initialize() {
    buildStaticOverlays();
}

bool OverlayWidgetManager::addOverlayWidget(Overlay overlay, bool isStatic) {
    Overlays& list = isStatic ? m_staticOverlays : m_overlays;
    if (!overlay || contains(list, overlay)) return false;
    if (!WRAPPER::ForwardMapping::getInstance()->mapAndAddOverlayWidget(overlay, false, true, {}))
        return false;
    list.push_back(overlay);
    return true;
}

bool OverlayWidgetManager::removeOverlayWidget(Overlay overlay) {
    Overlays& list = contains(m_overlays, overlay) ? m_overlays : m_staticOverlays;
    const auto listed = std::find(list.begin(), list.end(), overlay);
    if (listed == list.end() || !removeFromScene(overlay)) return false;
    list.erase(listed);
    return true;
}

bool OverlayWidgetManager::removeOverlayWidget(const std::string& id) {
    return removeOverlayWidget(firstOf(getAllOverlayWidgets(), hasId(id)));
}

bool OverlayWidgetManager::removeAllOverlayWidgets() {
    bool isComplete = true;
    for (const Overlay& overlay : getAllOverlayWidgets())
        isComplete &= removeFromScene(overlay);
    m_overlays.clear();
    m_staticOverlays.clear();
    return isComplete;
}

void OverlayWidgetManager::clear(bool alsoStatic, const std::set<const BASE::ClassRecord*>& keep) {
    const auto removeUnlessKept = [&keep](const Overlay& overlay) {
        if (keep.count(overlay->getRTTI())) return false;
        removeFromScene(overlay);
        return true;
    };
    eraseIf(m_overlays, removeUnlessKept);
    if (alsoStatic) eraseIf(m_staticOverlays, removeUnlessKept);
}

void OverlayWidgetManager::showOverlayWidget(const std::string& id, bool visible) {
    const Overlay overlay = getOverlayWidgetById(id);
    if (!overlay || overlay->isVisible() == visible) return;
    overlay->setVisible(visible);
    updateOverlayWidget(overlay);
}

void OverlayWidgetManager::showOverlayWidget(Overlay overlay, bool visible) {
    if (overlay) showOverlayWidget(overlay->getObjectId(), visible);
}

bool OverlayWidgetManager::updateOverlayWidget(Overlay overlay) {
    return overlay && WRAPPER::UpdateMapping::getInstance()->updateOverlayWidget(overlay, false, true, {});
}

bool OverlayWidgetManager::updateOverlayWidgetById(const std::string& id) {
    return updateOverlayWidget(getOverlayWidgetById(id));
}

bool OverlayWidgetManager::updateOverlayWidgetByName(const std::string& name) {
    return updateOverlayWidget(getWidgetByName(name));
}

unsigned int OverlayWidgetManager::getNumOverlayWidgets() const {
    return static_cast<unsigned int>(m_overlays.size() + m_staticOverlays.size());
}

OverlayWidgetManager::Overlays OverlayWidgetManager::getAllOverlayWidgets() const {
    Overlays all = m_overlays;
    all.insert(all.end(), m_staticOverlays.begin(), m_staticOverlays.end());
    return all;
}

OverlayWidgetManager::Overlays OverlayWidgetManager::getWidgetByType(E_OverlayWidgetType type) const {
    return allOf(getAllOverlayWidgets(),
                 [type](const Overlay& overlay) { return overlay->getOverlayWidgetType() == type; });
}

OverlayWidgetManager::Overlays OverlayWidgetManager::getWidgetByType(E_OverlayMediaType type) const {
    return allOf(getAllOverlayWidgets(),
                 [type](const Overlay& overlay) { return overlay->getMediaType() == type; });
}

OverlayWidgetManager::Overlays OverlayWidgetManager::getWidgetByType(E_OverlayPrintType type) const {
    return allOf(getAllOverlayWidgets(),
                 [type](const Overlay& overlay) { return overlay->getPrintType() == type; });
}

OverlayWidgetManager::Overlays
OverlayWidgetManager::getWidgetByType(const BASE::ClassRecord* exactClass) const {
    return allOf(getAllOverlayWidgets(), isOfClass(exactClass));
}

Overlay OverlayWidgetManager::getOverlayWidgetById(const std::string& id) const {
    const Overlay overlay = firstOf(m_overlays, hasId(id));
    return overlay ? overlay : firstOf(m_staticOverlays, hasName(id));
}

Overlay OverlayWidgetManager::getWidgetByName(const std::string& name) const {
    const Overlay overlay = firstOf(m_overlays, hasName(name));
    return overlay ? overlay : firstOf(m_staticOverlays, hasName(name));
}

SmartPtr<AreaOverlayWidget> OverlayWidgetManager::getAreaLabel() const {
    return dynamic_cast<AreaOverlayWidget*>(firstOf(m_staticOverlays, hasName(AREA_LABEL)).get());
}

bool OverlayWidgetManager::hasOverlayWidget(Overlay overlay) const {
    return contains(m_overlays, overlay) || contains(m_staticOverlays, overlay);
}

bool OverlayWidgetManager::hasOverlayWidgetWithId(const std::string& id) const {
    return bool(firstOf(getAllOverlayWidgets(), hasId(id)));
}

bool OverlayWidgetManager::hasOverlayWidgetWithName(const std::string& name) const {
    return bool(getWidgetByName(name));
}

} // namespace Brenlix::WORKBENCH

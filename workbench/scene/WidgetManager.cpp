#include "workbench/scene/WidgetManager.h"

#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "widgets/WidgetFactory.h"
#include "workbench/scene/widgetLists.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using namespace WIDGETS;

static bool removeFromScene(const SmartPtr<Widget>& widget) {
    return WRAPPER::ForwardMapping::getInstance()->removeWidget(widget);
}

WidgetManager* WidgetManager::getInstance() {
    static WidgetManager* const instance = new WidgetManager;
    return instance;
}

bool WidgetManager::addWidget(SmartPtr<Widget> widget, bool isStatic) {
    if (!widget || !widget->getGeometry()) return false;
    if (!WRAPPER::ForwardMapping::getInstance()->mapAndAddWidget(widget)) return false;
    (isStatic ? m_staticWidgets : m_widgets).push_back(widget);
    return true;
}

bool WidgetManager::addLightWidget(SmartPtr<LightWidget> widget, SmartPtr<BASE::Light> light) {
    if (!widget || !light || hasWidget(widget)) return false;
    widget->setTranslation(light->getPosition());
    if (light->isVisible())
        widget->addState(E_WS_ACTIVE);
    else
        widget->removeState(E_WS_ACTIVE);
    if (light->getLightType() == SPOT) widget->setDirection(light->getDirection());

    if (!addWidget(widget, false)) return false;
    m_lightWidgets.emplace(light->getObjectId(), widget);
    return true;
}

void WidgetManager::createLightWidgets(const std::vector<SmartPtr<BASE::Light>>& lights) {
    for (const SmartPtr<BASE::Light>& light : lights) {
        const E_LightType type = light->getLightType();
        if (type != POINT && type != SPOT) continue;
        addLightWidget(createGuide<LightWidget>(type == SPOT ? E_WT_SPOT_LIGHT : E_WT_OMNI_LIGHT), light);
    }
}

bool WidgetManager::updateWidget(SmartPtr<Widget> widget, bool rebuild) {
    if (!widget) return false;
    if (auto* const marker = dynamic_cast<LightWidget*>(widget.get())) {
        const SmartPtr<BASE::BaseObject> light =
            BASE::BaseRegistry::getInstance()->getObject(getLightIdFromLightWidget(marker));
        if (light && light->isExactlyClass(BASE::Light::getRTTIst()))
            marker->setLightColor(static_cast<BASE::Light&>(*light).getLightColor(true));
    }
    return WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, rebuild);
}

bool WidgetManager::updateWidgetById(const std::string& id, bool rebuild) {
    return updateWidget(getWidgetById(id), rebuild);
}

bool WidgetManager::updateWidgetByName(const std::string& name, bool rebuild) {
    return updateWidget(getWidgetByName(name), rebuild);
}

bool WidgetManager::removeWidget(SmartPtr<Widget> widget) {
    if (!widget || isStatic(widget)) return false;
    m_lightWidgets.erase(getLightIdFromLightWidget(dynamic_cast<LightWidget*>(widget.get())));

    const auto listed = std::find(m_widgets.begin(), m_widgets.end(), widget);
    if (listed == m_widgets.end()) return false;
    m_widgets.erase(listed);
    return removeFromScene(widget);
}

bool WidgetManager::removeLightWidget(SmartPtr<BASE::Light> light) {
    const SmartPtr<Widget> widget = getLightWidgetFromLight(light);
    return hasWidget(widget) && removeWidget(widget);
}

bool WidgetManager::removeAllWidgets() {
    return removeAllWidgets(std::set<const BASE::ClassRecord*>());
}

bool WidgetManager::removeAllWidgets(E_WidgetType type) {
    return removeWidgetsIf(
        [&](const SmartPtr<Widget>& widget) { return widget->getWidgetType() == type && !isStatic(widget); });
}

bool WidgetManager::removeAllWidgets(const std::set<const BASE::ClassRecord*>& keep) {
    m_lightWidgets.clear();
    return removeWidgetsIf(
        [&keep](const SmartPtr<Widget>& widget) { return !keep.count(widget->getRTTI()); });
}

void WidgetManager::removeAllWidgetsByType(E_WidgetType type) {
    removeAllWidgets(type);
    if (type == E_WT_OMNI_LIGHT || type == E_WT_SPOT_LIGHT) m_lightWidgets.clear();
}

bool WidgetManager::removeWidgetsIf(const std::function<bool(const SmartPtr<Widget>&)>& matches) {
    bool isComplete = true;
    eraseIf(m_widgets, [&](const SmartPtr<Widget>& widget) {
        if (!matches(widget)) return false;
        isComplete &= removeFromScene(widget);
        return true;
    });
    return isComplete;
}

WidgetManager::Widgets WidgetManager::getAllWidgets(E_WidgetType type,
                                                    SmartPtr<BASE::BaseObject> parent) const {
    return allOf(getWidgetByType(type), [&parent](const SmartPtr<Widget>& widget) {
        return parent && widget->getParent() == parent;
    });
}

WidgetManager::Widgets WidgetManager::getWidgetByType(E_WidgetType type) const {
    return allOf(m_widgets,
                 [type](const SmartPtr<Widget>& widget) { return widget->getWidgetType() == type; });
}

WidgetManager::Widgets WidgetManager::getWidgetByType(const BASE::ClassRecord* exactClass) const {
    return allOf(m_widgets, isOfClass(exactClass));
}

SmartPtr<Widget> WidgetManager::getWidgetById(const std::string& id) const {
    return firstOf(m_widgets, hasId(id));
}

SmartPtr<Widget> WidgetManager::getWidgetByName(const std::string& name) const {
    const SmartPtr<Widget> widget = firstOf(m_widgets, hasName(name));
    return widget ? widget : firstOf(m_staticWidgets, hasName(name));
}

std::string WidgetManager::getLightIdFromLightWidget(SmartPtr<LightWidget> widget) const {
    for (const auto& [lightId, marker] : m_lightWidgets)
        if (marker == widget) return lightId;
    return {};
}

SmartPtr<LightWidget> WidgetManager::getLightWidgetFromLight(SmartPtr<BASE::Light> light) const {
    const auto found = light ? m_lightWidgets.find(light->getObjectId()) : m_lightWidgets.end();
    return found == m_lightWidgets.end() ? nullptr : found->second;
}

bool WidgetManager::hasWidget(SmartPtr<Widget> widget) const {
    return contains(m_widgets, widget);
}

bool WidgetManager::hasWidgetWithId(const std::string& id) const {
    return bool(getWidgetById(id));
}

bool WidgetManager::hasWidgetWithName(const std::string& name) const {
    return bool(firstOf(m_widgets, hasName(name)));
}

bool WidgetManager::isStatic(const SmartPtr<Widget>& widget) const {
    return contains(m_staticWidgets, widget);
}

} // namespace Brenlix::WORKBENCH

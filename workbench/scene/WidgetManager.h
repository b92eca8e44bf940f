#pragma once

#include "widgets/LightWidget.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Light;
}

namespace Brenlix::WORKBENCH {

/// The guides that stand in the scene: registering one puts it there, removing takes it out again.
///
/// Static widgets stay for as long as the program runs, and only `getWidgetByName` finds them. The manager
/// also knows which widget marks which light.
class WidgetManager {
public:
    using Widgets = std::vector<SmartPtr<WIDGETS::Widget>>; ///< in the order of registration

    static WidgetManager* getInstance();
    WidgetManager(const WidgetManager&) = delete;
    WidgetManager& operator=(const WidgetManager&) = delete;

    /// False for a widget that can't be mapped. One that is added twice is listed twice.
    bool addWidget(SmartPtr<WIDGETS::Widget> widget, bool isStatic);
    /// Gives the widget the light's place, direction and switch. A light keeps the widget that it has.
    bool addLightWidget(SmartPtr<WIDGETS::LightWidget> widget, SmartPtr<BASE::Light> light);
    /// For the point and spot lights among them.
    void createLightWidgets(const std::vector<SmartPtr<BASE::Light>>& lights);

    /// The widget of a light takes its colour first.
    bool updateWidget(SmartPtr<WIDGETS::Widget> widget, bool rebuild);
    bool updateWidgetById(const std::string& id, bool rebuild);
    bool updateWidgetByName(const std::string& name, bool rebuild);

    bool removeWidget(SmartPtr<WIDGETS::Widget> widget);
    bool removeWidget(const std::string&) { return false; } ///< widgets are not removed by id
    bool removeLightWidget(SmartPtr<BASE::Light> light);

    bool removeAllWidgets();
    bool removeAllWidgets(WIDGETS::E_WidgetType type);
    /// All but those of exactly these classes. Forgets the lights of the widgets that stay, too.
    bool removeAllWidgets(const std::set<const BASE::ClassRecord*>& keep);
    /// For either type of light widget, forgets the lights of both.
    void removeAllWidgetsByType(WIDGETS::E_WidgetType type);

    unsigned int getNumWidgets() const { return static_cast<unsigned int>(m_widgets.size()); }
    Widgets getAllWidgets() const { return m_widgets; }
    Widgets getAllWidgets(WIDGETS::E_WidgetType type) const { return getWidgetByType(type); }
    Widgets getAllWidgets(WIDGETS::E_WidgetType type, SmartPtr<BASE::BaseObject> parent) const;
    Widgets getWidgetByType(WIDGETS::E_WidgetType type) const;
    Widgets getWidgetByType(const BASE::ClassRecord* exactClass) const;
    Widgets getLightWidgets() const { return getWidgetByType(WIDGETS::LightWidget::getRTTIst()); }

    // Null or empty when there is none.
    SmartPtr<WIDGETS::Widget> getWidgetById(const std::string& id) const;
    SmartPtr<WIDGETS::Widget> getWidgetByName(const std::string& name) const;
    std::string getLightIdFromLightWidget(SmartPtr<WIDGETS::LightWidget> widget) const;
    SmartPtr<WIDGETS::LightWidget> getLightWidgetFromLight(SmartPtr<BASE::Light> light) const;

    bool hasWidget(SmartPtr<WIDGETS::Widget> widget) const;
    bool hasWidgetWithId(const std::string& id) const;
    bool hasWidgetWithName(const std::string& name) const;

protected:
    WidgetManager() = default;

private:
    bool isStatic(const SmartPtr<WIDGETS::Widget>& widget) const;
    /// False when the scene has refused to let one go.
    bool removeWidgetsIf(const std::function<bool(const SmartPtr<WIDGETS::Widget>&)>& matches);

    Widgets m_widgets;
    Widgets m_staticWidgets;
    std::map<std::string, SmartPtr<WIDGETS::LightWidget>> m_lightWidgets; ///< by the id of the light
};

} // namespace Brenlix::WORKBENCH

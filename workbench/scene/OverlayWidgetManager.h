#pragma once

#include "widgets/OverlayWidget.h"

#include <set>
#include <string>
#include <vector>

namespace Brenlix::WIDGETS {
class AreaOverlayWidget;
}

namespace Brenlix::WORKBENCH {

/// The labels and gizmos that are drawn over the scene: registering one shows it, removing takes it away.
///
/// Static overlays stay for as long as the program runs. Where an operation takes an id, they answer to their
/// name instead, except in `removeOverlayWidget` and `hasOverlayWidgetWithId`.
class OverlayWidgetManager {
public:
    using Overlays = std::vector<SmartPtr<WIDGETS::OverlayWidget>>; ///< the static ones last

    // The names of the static overlays that `initialize` builds.
    static constexpr const char* AREA_LABEL = "AreaOverlayWidget";
    static constexpr const char* UNIT_LABEL = "MeasurementUnitOverlayWidget";
    static constexpr const char* MOVE_GIZMO = "MoveOverlayWidget";
    static constexpr const char* ROTATE_GIZMO = "RotateOverlayWidget";
    static constexpr const char* SCALE_GIZMO = "ScaleOverlayWidget";
    static constexpr const char* SCALE_REFUSED_GIZMO = "ScalePermitedOverlayWidget";

    static OverlayWidgetManager* getInstance();
    OverlayWidgetManager(const OverlayWidgetManager&) = delete;
    OverlayWidgetManager& operator=(const OverlayWidgetManager&) = delete;

    void initialize(); ///< once, when the scene is there

    /// False for one that is in that list already, or can't be mapped.
    bool addOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> overlay, bool isStatic);

    bool removeOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> overlay);
    bool removeOverlayWidget(const std::string& id);
    bool removeAllOverlayWidgets(); ///< the static ones too
    /// Removes all but those of exactly these classes.
    void clear(bool alsoStatic, const std::set<const BASE::ClassRecord*>& keep);

    // Overlays are not removed by kind.
    bool removeAllWidgets(WIDGETS::E_OverlayMediaType) { return false; }
    bool removeAllWidgets(WIDGETS::E_OverlayPrintType) { return false; }
    bool removeAllWidgets(WIDGETS::E_OverlayWidgetType) { return false; }

    void showOverlayWidget(const std::string& id, bool visible);
    void showOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> overlay, bool visible); ///< by its id

    /// Shows the overlay as it is now.
    bool updateOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> overlay);
    bool updateOverlayWidgetById(const std::string& id);
    bool updateOverlayWidgetByName(const std::string& name);

    /// Says in the unit label what the user measures walls in now, in the present language.
    void updateUnitLabel();
    void updateLanguage() {} ///< the construction space translates the labels

    unsigned int getNumOverlayWidgets() const;
    Overlays getAllOverlayWidgets() const;
    Overlays getAllOverlayWidgets(WIDGETS::E_OverlayWidgetType type) const { return getWidgetByType(type); }
    Overlays getWidgetByType(WIDGETS::E_OverlayWidgetType type) const;
    Overlays getWidgetByType(WIDGETS::E_OverlayMediaType type) const;
    Overlays getWidgetByType(WIDGETS::E_OverlayPrintType type) const;
    Overlays getWidgetByType(const BASE::ClassRecord* exactClass) const;

    // Null when there is none.
    SmartPtr<WIDGETS::OverlayWidget> getOverlayWidgetById(const std::string& id) const;
    SmartPtr<WIDGETS::OverlayWidget> getWidgetByName(const std::string& name) const;
    SmartPtr<WIDGETS::AreaOverlayWidget> getAreaLabel() const;

    bool hasOverlayWidget(SmartPtr<WIDGETS::OverlayWidget> overlay) const;
    bool hasOverlayWidgetWithId(const std::string& id) const;
    bool hasOverlayWidgetWithName(const std::string& name) const;

protected:
    OverlayWidgetManager() = default;

    void buildStaticOverlays();

private:
    void addStaticOverlay(SmartPtr<WIDGETS::OverlayWidget> overlay, const char* name, bool visible,
                          bool materialByName);

    Overlays m_overlays;
    Overlays m_staticOverlays;
};

} // namespace Brenlix::WORKBENCH

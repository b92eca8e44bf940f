#pragma once

#include "base/math/Vector3.h"
#include "model/Level.h"
#include "workbench/floorconstruct/ConstructioSpaceStaticElements.h"

#include <QObject>
#include <memory>

namespace Brenlix::FLOORCONSTRUCT {
class FloorConstruct;
class GuiStateDelegate;
} // namespace Brenlix::FLOORCONSTRUCT

namespace Brenlix::WORKBENCH {

class ConstructionSpaceUpdateEventHandler;

/// The home of the one floor plan that the user draws, with the levels between which its room is built, the
/// preview of the drawing tools and the line to the panels.
class ConstructionSpace : public QObject {
    Q_OBJECT

public:
    static ConstructionSpace* getInstance();
    ~ConstructionSpace() override;

    void initialize(); ///< once, after the workspace has set up its scene

    /// Takes the drawing out of the scene and starts an empty one, with the preset measures.
    void clear();

    SmartPtr<FLOORCONSTRUCT::FloorConstruct> getFloorConstruct() const; ///< always the same
    FLOORCONSTRUCT::GuiStateDelegate* getGuiStateDelegate() const { return m_guiStateDelegate.get(); }
    ConstructionSpaceUpdateEventHandler* getUpdateEventHandler() const { return m_updateEventHandler.get(); }
    const ConstructioSpaceStaticElements& getStaticElements() const { return m_staticElements; }

    // A level that was set to null is made anew.
    SmartPtr<MODEL::Level> getBottomLevel();
    SmartPtr<MODEL::Level> getTopLevel();
    void setBottomLevel(SmartPtr<MODEL::Level> level) { m_bottomLevel = level; }
    void setTopLevel(SmartPtr<MODEL::Level> level); ///< the room takes its height
    void placeLevels();                             ///< below and above the room as it is drawn

    /// Above the centroid of the floor, at two thirds of the room's height; the origin below three corners.
    /// New lamps hang there.
    BASE::Vector3 getRoomCenter() const;
    static BASE::Vector3 getRoomCenter(const std::vector<BASE::Vector2>& corners, double height);

    void enableSnapping(bool enable) { m_snappingEnabled = enable; }
    bool isSnappingEnabled() const { return m_snappingEnabled; }

    void updateGuiData();  ///< sends the measures of what is selected to the panels
    void updateRoomData(); ///< sends those of the room, which are shown whatever is selected
    void updateLanguage();

protected Q_SLOTS:
    void updateMeasurementUnit();

protected:
    ConstructionSpace();

    void removeFloorConstructElements();

private:
    void createStaticWidgets();

    static ConstructionSpace* s_instance;

    SmartPtr<MODEL::Level> m_bottomLevel;
    SmartPtr<MODEL::Level> m_topLevel;
    bool m_snappingEnabled = true;
    SmartPtr<FLOORCONSTRUCT::FloorConstruct> m_floorConstruct;
    std::unique_ptr<FLOORCONSTRUCT::GuiStateDelegate> m_guiStateDelegate;
    ConstructioSpaceStaticElements m_staticElements;
    std::unique_ptr<ConstructionSpaceUpdateEventHandler> m_updateEventHandler;
};

} // namespace Brenlix::WORKBENCH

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
    FLOORCONSTRUCT::GuiStateDelegate* getGuiStateDelegate() const { return _guiStateDelegate.get(); }
    ConstructionSpaceUpdateEventHandler* getUpdateEventHandler() const { return _updateEventHandler.get(); }
    const ConstructioSpaceStaticElements& getStaticElements() const { return _staticElements; }

    // A level that was set to null is made anew.
    SmartPtr<MODEL::Level> getBottomLevel();
    SmartPtr<MODEL::Level> getTopLevel();
    void setBottomLevel(SmartPtr<MODEL::Level> level) { _bottomLevel = level; }
    void setTopLevel(SmartPtr<MODEL::Level> level); ///< the room takes its height

    /// Above the centroid of the floor, at two thirds of the room's height; the origin below three corners.
    BASE::Vector3 getRoomCenter() const;

    void enableSnapping(bool enable) { _snappingEnabled = enable; }
    bool isSnappingEnabled() const { return _snappingEnabled; }

    /// Sends the measures of what is selected to the panels.
    void updateGuiData();
    void updateLanguage();

protected Q_SLOTS:
    void updateMeasurementUnit();

protected:
    ConstructionSpace();

    void removeFloorConstructElements();

private:
    void createStaticWidgets();

    static ConstructionSpace* _instance;

    SmartPtr<MODEL::Level> _bottomLevel;
    SmartPtr<MODEL::Level> _topLevel;
    bool _snappingEnabled = true;
    SmartPtr<FLOORCONSTRUCT::FloorConstruct> _floorConstruct;
    std::unique_ptr<FLOORCONSTRUCT::GuiStateDelegate> _guiStateDelegate;
    ConstructioSpaceStaticElements _staticElements;
    std::unique_ptr<ConstructionSpaceUpdateEventHandler> _updateEventHandler;
};

} // namespace Brenlix::WORKBENCH

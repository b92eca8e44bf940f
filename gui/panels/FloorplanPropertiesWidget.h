#pragma once

#include "globals/options/FloorplanOptions.h"
#include "gui/panels/BasePropertiesWidget.h"

namespace Brenlix::GUI {

class RoomPropertiesWidget;
class WallPointPropertiesWidget;
class WallPropertiesWidget;

/// The panel for drawing walls. It has a section each for the room, a wall and a wall point, and enables the
/// one that fits the selection.
class FloorplanPropertiesWidget : public BasePropertiesWidget {
    Q_OBJECT

public:
    explicit FloorplanPropertiesWidget(QWidget* parent);

    RoomPropertiesWidget* getRoomPropertiesWidget() const { return m_room; }
    WallPropertiesWidget* getWallPropertiesWidget() const { return m_wall; }
    WallPointPropertiesWidget* getWallPointPropertiesWidget() const { return m_wallPoint; }

protected:
    void setFloorplanSelection(E_FloorplanSelectionType selection);

    bool handlesOption(int option) const override;
    bool hasOptionFramedSignalSystem(int option) const override;
    void setOptionImpl(int option, const QString& id, const QVariant& value) override;

private:
    RoomPropertiesWidget* const m_room;
    WallPropertiesWidget* const m_wall;
    WallPointPropertiesWidget* const m_wallPoint;
};

} // namespace Brenlix::GUI

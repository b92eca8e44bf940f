#include "gui/panels/FloorplanPropertiesWidget.h"

#include "gui/controls/ScrollColumn.h"
#include "gui/controls/SectionHeader.h"
#include "gui/panels/RoomPropertiesWidget.h"
#include "gui/panels/WallPointPropertiesWidget.h"
#include "gui/panels/WallPropertiesWidget.h"

namespace Brenlix::GUI {

FloorplanPropertiesWidget::FloorplanPropertiesWidget(QWidget* parent)
    : BasePropertiesWidget(parent), m_room(new RoomPropertiesWidget(this)),
      m_wall(new WallPropertiesWidget(this)), m_wallPoint(new WallPointPropertiesWidget(this)) {
    setObjectName("wid_floorplan_settings");
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    const auto header = [this](BasePropertiesWidget* section, const char* title) {
        addChild(section);
        return withText(new SectionHeader(this, section), title);
    };
    new ScrollColumn(this, {5, header(m_room, QT_TR_NOOP("Grundrissoptionen")), m_room, //
                            10, header(m_wall, QT_TR_NOOP("Wandsegment")), m_wall,      //
                            10, header(m_wallPoint, QT_TR_NOOP("Wandpunkt")), m_wallPoint});
    setFloorplanSelection(E_FS_NOTHING);
}

void FloorplanPropertiesWidget::setFloorplanSelection(E_FloorplanSelectionType selection) {
    if (selection < E_FS_NOTHING || selection > E_FS_ROOM) return;
    // A field that is disabled commits what was typed into it, which was meant for the old selection.
    const QSignalBlocker quietRoom(m_room), quietWall(m_wall), quietWallPoint(m_wallPoint);
    m_room->setEnabled(selection == E_FS_NOTHING || selection == E_FS_ROOM);
    m_wall->setEnabled(selection == E_FS_WALL);
    m_wallPoint->setEnabled(selection == E_FS_WALL_POINT);
}

bool FloorplanPropertiesWidget::handlesOption(int option) const {
    return option == E_FO_SELECTION;
}

bool FloorplanPropertiesWidget::hasOptionFramedSignalSystem(int) const {
    return false;
}

void FloorplanPropertiesWidget::setOptionImpl(int, const QString&, const QVariant& value) {
    setFloorplanSelection(E_FloorplanSelectionType(value.toInt()));
}

} // namespace Brenlix::GUI

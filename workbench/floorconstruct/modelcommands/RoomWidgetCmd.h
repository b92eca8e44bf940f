#pragma once

#include "widgets/RoomWidget.h"
#include "workbench/floorconstruct/modelcommands/WidgetCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// A change to the floor of the closed room in the floor plan.
class RoomWidgetCmd : public WidgetCmd {
public:
    explicit RoomWidgetCmd(SmartPtr<WIDGETS::RoomWidget> widget)
        : WidgetCmd(widget), m_roomGeometry(widget->getRoomGeometry()) {}

    SmartPtr<WIDGETS::RoomWidget> getRoomWidget() const { return widgetAs<WIDGETS::RoomWidget>(); }

    void setPreRoomGeometry(SmartPtr<BASE::Geometry> geometry) {
        m_roomGeometry.pre = geometry;
        setPreGeometry(geometry);
    }
    void setPostRoomGeometry(SmartPtr<BASE::Geometry> geometry) {
        m_roomGeometry.post = geometry;
        setPostGeometry(geometry);
    }

protected:
    void apply(Side side) override {
        m_roomGeometry.apply(side, *getRoomWidget(), &WIDGETS::RoomWidget::setRoomGeometry);
        WidgetCmd::apply(side);
    }

private:
    PrePost<SmartPtr<BASE::Geometry>> m_roomGeometry;
};

} // namespace Brenlix::MODELCOMMANDS

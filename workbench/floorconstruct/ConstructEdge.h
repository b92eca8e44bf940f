#pragma once

#include "globals/options/FloorplanOptions.h"
#include "model/Wall.h"
#include "widgets/BaseBoardWidget.h"
#include "widgets/WallLengthOverlayWidget.h"
#include "widgets/WallWidget.h"

namespace Brenlix::FLOORCONSTRUCT {

/// A wall of the drawing, with its wall of the model and the widgets that show it. Each may be null.
///
/// A sketch shows the thin wall line, a closed room the wall and its base board.
class ConstructEdge : public SmartObject {
public:
    ConstructEdge() = default;
    /// Mind the order: the line comes before the wall.
    ConstructEdge(SmartPtr<MODEL::Wall> wall, SmartPtr<WIDGETS::WallWidget> wallLineWidget,
                  SmartPtr<WIDGETS::WallWidget> wallWidget,
                  SmartPtr<WIDGETS::BaseBoardWidget> baseBoardWidget,
                  SmartPtr<WIDGETS::WallLengthOverlayWidget> lengthOverlay)
        : m_wall(wall), m_wallWidget(wallWidget), m_wallLineWidget(wallLineWidget),
          m_baseBoardWidget(baseBoardWidget), m_lengthOverlay(lengthOverlay) {}

    SmartPtr<MODEL::Wall> getWall() const { return m_wall; }
    void setWall(SmartPtr<MODEL::Wall> wall) { m_wall = wall; }
    SmartPtr<WIDGETS::WallWidget> getWallWidget() const { return m_wallWidget; }
    void setWallWidget(SmartPtr<WIDGETS::WallWidget> widget) { m_wallWidget = widget; }
    SmartPtr<WIDGETS::WallWidget> getWallLineWidget() const { return m_wallLineWidget; }
    void setWallLineWidget(SmartPtr<WIDGETS::WallWidget> widget) { m_wallLineWidget = widget; }
    SmartPtr<WIDGETS::BaseBoardWidget> getBaseBoardWidget() const { return m_baseBoardWidget; }
    void setBaseBoardWidget(SmartPtr<WIDGETS::BaseBoardWidget> widget) { m_baseBoardWidget = widget; }
    SmartPtr<WIDGETS::WallLengthOverlayWidget> getLengthOverlay() const { return m_lengthOverlay; }
    void setLengthOverlay(SmartPtr<WIDGETS::WallLengthOverlayWidget> overlay) { m_lengthOverlay = overlay; }

    bool isSelected() const { return m_selected; }
    void setSelected(bool selected) { m_selected = selected; }
    E_ConstructEdgeReference getReference() const { return m_reference; }
    void setReference(E_ConstructEdgeReference reference) { m_reference = reference; }

private:
    SmartPtr<MODEL::Wall> m_wall;
    SmartPtr<WIDGETS::WallWidget> m_wallWidget;
    SmartPtr<WIDGETS::WallWidget> m_wallLineWidget;
    SmartPtr<WIDGETS::BaseBoardWidget> m_baseBoardWidget;
    SmartPtr<WIDGETS::WallLengthOverlayWidget> m_lengthOverlay;
    bool m_selected = false;
    E_ConstructEdgeReference m_reference = E_CER_CENTER;
};

} // namespace Brenlix::FLOORCONSTRUCT

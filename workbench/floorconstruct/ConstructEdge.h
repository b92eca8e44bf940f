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
        : _wall(wall), _wallWidget(wallWidget), _wallLineWidget(wallLineWidget),
          _baseBoardWidget(baseBoardWidget), _lengthOverlay(lengthOverlay) {}

    SmartPtr<MODEL::Wall> getWall() const { return _wall; }
    void setWall(SmartPtr<MODEL::Wall> wall) { _wall = wall; }
    SmartPtr<WIDGETS::WallWidget> getWallWidget() const { return _wallWidget; }
    void setWallWidget(SmartPtr<WIDGETS::WallWidget> widget) { _wallWidget = widget; }
    SmartPtr<WIDGETS::WallWidget> getWallLineWidget() const { return _wallLineWidget; }
    void setWallLineWidget(SmartPtr<WIDGETS::WallWidget> widget) { _wallLineWidget = widget; }
    SmartPtr<WIDGETS::BaseBoardWidget> getBaseBoardWidget() const { return _baseBoardWidget; }
    void setBaseBoardWidget(SmartPtr<WIDGETS::BaseBoardWidget> widget) { _baseBoardWidget = widget; }
    SmartPtr<WIDGETS::WallLengthOverlayWidget> getLengthOverlay() const { return _lengthOverlay; }
    void setLengthOverlay(SmartPtr<WIDGETS::WallLengthOverlayWidget> overlay) { _lengthOverlay = overlay; }

    bool isSelected() const { return _selected; }
    void setSelected(bool selected) { _selected = selected; }
    E_ConstructEdgeReference getReference() const { return _reference; }
    void setReference(E_ConstructEdgeReference reference) { _reference = reference; }

private:
    SmartPtr<MODEL::Wall> _wall;
    SmartPtr<WIDGETS::WallWidget> _wallWidget;
    SmartPtr<WIDGETS::WallWidget> _wallLineWidget;
    SmartPtr<WIDGETS::BaseBoardWidget> _baseBoardWidget;
    SmartPtr<WIDGETS::WallLengthOverlayWidget> _lengthOverlay;
    bool _selected = false;
    E_ConstructEdgeReference _reference = E_CER_CENTER;
};

} // namespace Brenlix::FLOORCONSTRUCT

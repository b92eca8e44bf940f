#pragma once

#include "base/math/Vector2.h"
#include "model/WallPoint.h"
#include "widgets/AngleOverlayWidget.h"
#include "widgets/WallPointWidget.h"

namespace Brenlix::FLOORCONSTRUCT {

/// A corner of the drawing, with its point of the model and the widgets that show it. Each may be null.
///
/// The corner lies on the inner faces of its walls; in a closed room the model's point lies on their centre
/// lines.
class ConstructPoint : public SmartObject {
public:
    ConstructPoint() = default;
    ConstructPoint(const BASE::Vector2& position, SmartPtr<MODEL::WallPoint> wallPoint,
                   SmartPtr<WIDGETS::WallPointWidget> widget, SmartPtr<WIDGETS::AngleOverlayWidget> overlay)
        : _constructionPoint(position), _wallPoint(wallPoint), _wallPointWidget(widget),
          _angleOverlay(overlay) {}

    const BASE::Vector2& getConstructionPoint() const { return _constructionPoint; }
    void setConstructionPoint(const BASE::Vector2& position) { _constructionPoint = position; }

    SmartPtr<MODEL::WallPoint> getWallPoint() const { return _wallPoint; }
    void setWallPoint(SmartPtr<MODEL::WallPoint> wallPoint) { _wallPoint = wallPoint; }
    SmartPtr<WIDGETS::WallPointWidget> getWallPointWidget() const { return _wallPointWidget; }
    void setWallPointWidget(SmartPtr<WIDGETS::WallPointWidget> widget) { _wallPointWidget = widget; }
    SmartPtr<WIDGETS::AngleOverlayWidget> getAngleOverlay() const { return _angleOverlay; }
    void setAngleOverlay(SmartPtr<WIDGETS::AngleOverlayWidget> overlay) { _angleOverlay = overlay; }

    bool isSelected() const { return _selected; }
    void setSelected(bool selected) { _selected = selected; }
    /// It stays in place when the length or the angle of the selected wall changes.
    bool isReference() const { return _reference; }
    void setReference(bool reference) { _reference = reference; }

private:
    BASE::Vector2 _constructionPoint;
    SmartPtr<MODEL::WallPoint> _wallPoint;
    SmartPtr<WIDGETS::WallPointWidget> _wallPointWidget;
    SmartPtr<WIDGETS::AngleOverlayWidget> _angleOverlay;
    bool _selected = false;
    bool _reference = false;
};

} // namespace Brenlix::FLOORCONSTRUCT

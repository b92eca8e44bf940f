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
        : m_constructionPoint(position), m_wallPoint(wallPoint), m_wallPointWidget(widget),
          m_angleOverlay(overlay) {}

    const BASE::Vector2& getConstructionPoint() const { return m_constructionPoint; }
    void setConstructionPoint(const BASE::Vector2& position) { m_constructionPoint = position; }

    SmartPtr<MODEL::WallPoint> getWallPoint() const { return m_wallPoint; }
    void setWallPoint(SmartPtr<MODEL::WallPoint> wallPoint) { m_wallPoint = wallPoint; }
    SmartPtr<WIDGETS::WallPointWidget> getWallPointWidget() const { return m_wallPointWidget; }
    void setWallPointWidget(SmartPtr<WIDGETS::WallPointWidget> widget) { m_wallPointWidget = widget; }
    SmartPtr<WIDGETS::AngleOverlayWidget> getAngleOverlay() const { return m_angleOverlay; }
    void setAngleOverlay(SmartPtr<WIDGETS::AngleOverlayWidget> overlay) { m_angleOverlay = overlay; }

    bool isSelected() const { return m_selected; }
    void setSelected(bool selected) { m_selected = selected; }
    /// It stays in place when the length or the angle of the selected wall changes.
    bool isReference() const { return m_reference; }
    void setReference(bool reference) { m_reference = reference; }

private:
    BASE::Vector2 m_constructionPoint;
    SmartPtr<MODEL::WallPoint> m_wallPoint;
    SmartPtr<WIDGETS::WallPointWidget> m_wallPointWidget;
    SmartPtr<WIDGETS::AngleOverlayWidget> m_angleOverlay;
    bool m_selected = false;
    bool m_reference = false;
};

} // namespace Brenlix::FLOORCONSTRUCT

#pragma once

#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// A corner of the drawing, before and after a change.
class ConstructPointCmd : public PrePostCmd {
public:
    explicit ConstructPointCmd(SmartPtr<FLOORCONSTRUCT::ConstructPoint> point);

    SmartPtr<FLOORCONSTRUCT::ConstructPoint> getConstructPoint() const { return m_point; }

    void setPreConstructPointPos(const BASE::Vector2& position) { m_position.pre = position; }
    void setPostConstructPointPos(const BASE::Vector2& position) { m_position.post = position; }
    void setPreWallPoint(SmartPtr<MODEL::WallPoint> point) { m_wallPoint.pre = point; }
    void setPostWallPoint(SmartPtr<MODEL::WallPoint> point) { m_wallPoint.post = point; }
    void setPreWallPointWidget(SmartPtr<WIDGETS::WallPointWidget> widget) { m_wallPointWidget.pre = widget; }
    void setPostWallPointWidget(SmartPtr<WIDGETS::WallPointWidget> widget) {
        m_wallPointWidget.post = widget;
    }
    void setPreAngleOverlay(SmartPtr<WIDGETS::AngleOverlayWidget> overlay) { m_angleOverlay.pre = overlay; }
    void setPostAngleOverlay(SmartPtr<WIDGETS::AngleOverlayWidget> overlay) { m_angleOverlay.post = overlay; }
    void setPreSelect(bool selected) { m_selected.pre = selected; }
    void setPostSelect(bool selected) { m_selected.post = selected; }
    void setPreReference(bool reference) { m_reference.pre = reference; }
    void setPostReference(bool reference) { m_reference.post = reference; }

protected:
    void apply(Side side) override;

private:
    SmartPtr<FLOORCONSTRUCT::ConstructPoint> m_point;
    PrePost<BASE::Vector2> m_position;
    PrePost<SmartPtr<MODEL::WallPoint>> m_wallPoint;
    PrePost<SmartPtr<WIDGETS::WallPointWidget>> m_wallPointWidget;
    PrePost<SmartPtr<WIDGETS::AngleOverlayWidget>> m_angleOverlay;
    PrePost<bool> m_selected;
    PrePost<bool> m_reference;
};

} // namespace Brenlix::MODELCOMMANDS

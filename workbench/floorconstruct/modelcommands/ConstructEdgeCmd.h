#pragma once

#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// A wall of the drawing, before and after a change.
class ConstructEdgeCmd : public PrePostCmd {
public:
    explicit ConstructEdgeCmd(SmartPtr<FLOORCONSTRUCT::ConstructEdge> edge);

    SmartPtr<FLOORCONSTRUCT::ConstructEdge> getConstructEdge() const { return m_edge; }

    void setPreWall(SmartPtr<MODEL::Wall> wall) { m_wall.pre = wall; }
    void setPostWall(SmartPtr<MODEL::Wall> wall) { m_wall.post = wall; }
    void setPreWallLineWidget(SmartPtr<WIDGETS::WallWidget> widget) { m_wallLineWidget.pre = widget; }
    void setPostWallLineWidget(SmartPtr<WIDGETS::WallWidget> widget) { m_wallLineWidget.post = widget; }
    void setPreWallWidget(SmartPtr<WIDGETS::WallWidget> widget) { m_wallWidget.pre = widget; }
    void setPostWallWidget(SmartPtr<WIDGETS::WallWidget> widget) { m_wallWidget.post = widget; }
    void setPreLengthOverlay(SmartPtr<WIDGETS::WallLengthOverlayWidget> overlay) {
        m_lengthOverlay.pre = overlay;
    }
    void setPostLengthOverlay(SmartPtr<WIDGETS::WallLengthOverlayWidget> overlay) {
        m_lengthOverlay.post = overlay;
    }
    void setPreSelect(bool selected) { m_selected.pre = selected; }
    void setPostSelect(bool selected) { m_selected.post = selected; }
    void setPreReference(E_ConstructEdgeReference reference) { m_reference.pre = reference; }
    void setPostReference(E_ConstructEdgeReference reference) { m_reference.post = reference; }

protected:
    void apply(Side side) override;

private:
    SmartPtr<FLOORCONSTRUCT::ConstructEdge> m_edge;
    PrePost<SmartPtr<MODEL::Wall>> m_wall;
    PrePost<SmartPtr<WIDGETS::WallWidget>> m_wallLineWidget;
    PrePost<SmartPtr<WIDGETS::WallWidget>> m_wallWidget;
    PrePost<SmartPtr<WIDGETS::WallLengthOverlayWidget>> m_lengthOverlay;
    PrePost<bool> m_selected;
    PrePost<E_ConstructEdgeReference> m_reference;
};

} // namespace Brenlix::MODELCOMMANDS

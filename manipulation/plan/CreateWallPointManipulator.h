#pragma once

#include "manipulation/plan/BaseWallPointManipulator.h"
#include "workbench/floorconstruct/ConstructioSpaceStaticElements.h"
#include "workbench/floorconstruct/snapping/CreateSnapper.h"

class QMouseEvent;

namespace Brenlix::MANIPULATION {

/// The pen of the floor plan. A click appends a corner to the chain, inserts one into a wall, or closes the
/// chain at its first corner. In between, a preview shows what the next click will do.
class CreateWallPointManipulator : public BaseWallPointManipulator {
public:
    CreateWallPointManipulator();

    QString getManipulationName() const override;

protected:
    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override { return abort(); }
    using BaseWallPointManipulator::finishManipulation;
    void pauseManipulation() override;
    void updateManipulation() override;

private:
    using SnapResult = FLOORCONSTRUCT::Snapper::SnapResult;

    struct Pointer {
        QPoint pixel;
        bool control;                ///< angles count from the last wall
        BASE::Vector2 position = {}; ///< on the plan, once it has been snapped
    };
    struct Click {
        BASE::Vector2 position;  ///< of the pointer: the corner may have snapped to another place
        unsigned int numCorners; ///< with the one that it has drawn
    };

    // The preview
    void handleMouseMove(const QMouseEvent& event);
    bool handleControlKey(bool down);
    void rememberPointer(const QMouseEvent& event);
    std::optional<SnapResult> snapPointer(); ///< nothing where a click would draw nothing
    bool isTaken(const BASE::Vector2& position) const;
    void handleMousePosChanged();
    void showPreviewPoint(const SnapResult& snap);
    void showPreviewWall(bool visible);
    void hidePreviewElements();

    // What a click commits
    bool handleMouseLeftPressed(const QMouseEvent& event);
    void addCorner(unsigned int index, const BASE::Vector2& position);
    void closeFloorConstruct();

    const WORKBENCH::ConstructioSpaceStaticElements& m_preview;
    FLOORCONSTRUCT::CreateSnapper m_snapper;
    std::optional<Pointer> m_pointer; ///< where it was seen last
    std::optional<Click> m_lastClick; ///< that drew a corner
    bool m_hasPreview = false;
};

} // namespace Brenlix::MANIPULATION

#pragma once

#include "widgets/SnapLineWidget.h"
#include "workbench/floorconstruct/snapping/Snapper.h"

#include <optional>

namespace Brenlix::FLOORCONSTRUCT {

/// Snaps while a corner, or the middle of a wall, is dragged: back to the base point, where it started; or
/// onto one of four move lines that run from there; or, for a corner, into line with another corner.
class MoveSnapper : public Snapper {
public:
    explicit MoveSnapper(SmartPtr<FloorConstruct> floorConstruct);
    ~MoveSnapper() override;

    /// At the start of each move, of the corner (`point`) or of the wall with that index. Its lines are
    /// hidden.
    void initialize(SmartPtr<FloorConstruct> floorConstruct, unsigned int index, bool point, bool relative);
    void updateSnapLines(bool relative);

    /// Uses the lines as they were last updated, and shows the alignment line that is nearest.
    SnapResult snap(const BASE::Vector2& position, bool relative) override;

    const BASE::Vector2& getBasePoint() const { return m_basePoint; }
    /// The two unit vectors along which the move lines run; none when there is nothing to move.
    std::vector<BASE::Vector2> getSnapingDirections(bool relative) const;

    void showSnapLines(bool show); ///< shows the move lines; hides all
    void finish() { showSnapLines(false); }

private:
    SnapResult performeSnapPoint(const BASE::Vector2& position);
    SnapResult performeSnapEdge(const BASE::Vector2& position) const;
    /// Onto the nearest of the lines, if that is near enough.
    static SnapResult snapToNearest(const std::vector<BASE::Line2>& lines, const BASE::Vector2& position);

    BASE::Vector2 corner(int steps) const; ///< counted from the index
    void updateMoveSnapLines(const std::vector<BASE::Vector2>& directions);
    void updateOrthogonalSnapLines(const std::vector<BASE::Vector2>& directions, bool relative);
    /// From `count` other corners, going round in steps of 1 or -1, at right angles to the move line.
    void addOrthogonalSnapLines(const BASE::Vector2& direction, int step, unsigned int count);
    void showOrthogonalSnapLine(std::optional<unsigned int> index);
    void removeWidgets();

    unsigned int m_index = 0;
    bool m_movingPoint = true;
    BASE::Vector2 m_basePoint;
    BASE::Vector2 m_edgeVector; ///< of the moved wall, or of the only one

    std::vector<BASE::Line2> m_moveSnapLines;
    std::vector<BASE::Line2> m_orthogonalSnapLines;
    std::vector<BASE::Vector2> m_orthogonalSnapPoints; ///< where these end on the move lines

    // Null before the first move. One widget serves all alignment lines, as only one is ever shown.
    std::vector<SmartPtr<WIDGETS::SnapLineWidget>> m_moveSnapLineWidgets;
    SmartPtr<WIDGETS::SnapLineWidget> m_orthogonalSnapLineWidget;
    std::optional<unsigned int> m_shownOrthogonalSnapLine;
};

} // namespace Brenlix::FLOORCONSTRUCT

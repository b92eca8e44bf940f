#pragma once

#include "widgets/BaseBoardWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"
#include "workbench/floorconstruct/ChangeLog.h"
#include "workbench/floorconstruct/FloorConstruct.h"

#include <set>

namespace Brenlix::FLOORCONSTRUCT {

class ShapeGenerator;

/// Decides whether a room can be built from the drawing, and marks in red what stands in the way.
///
/// It remembers which marks it has changed, until the command pusher makes commands of that.
class Validator {
public:
    using Indices = std::set<unsigned int>;

    Validator() = default; ///< only to be assigned to
    explicit Validator(SmartPtr<FloorConstruct> floorConstruct);

    /// Stops at the first check that fails. Less than three points pass, and change nothing.
    bool validate();
    void refresh() {} ///< nothing to do: the points are counted when they are needed

    // What the last validation found.
    bool hasSuperimposedPoints() const { return m_lastError == SUPERIMPOSED_POINTS; }
    bool hasSharpLines() const { return m_lastError == SHARP_LINES; }
    bool hasCuttedWalls() const { return m_lastError == CUTTED_WALLS || m_lastError == THICK_WALLS; }
    bool hasCuttedBaseBoards() const { return m_lastError == CUTTED_BASE_BOARDS; }
    bool hasValidGround() const { return m_lastError == NO_FAULT || hasCuttedBaseBoards(); }
    const Indices& getSharpEdgeIds() const { return m_sharpEdgeIds; }
    /// In a modal box, with what follows from it; nothing when the drawing passed.
    void printLastErrorMessage(const QString& consequence = {}) const;

    void clearWidgetErrorStates();
    /// Takes back all changes of marks that it remembers, and forgets them.
    void restoreErrorStates();

protected:
    friend class CmdPusher;

    const ChangeLog<WIDGETS::WallPointWidget>& getWallPointWidgetErrorChanges() const {
        return m_wallPointErrorChanges;
    }
    const ChangeLog<WIDGETS::WallWidget>& getWallWidgetErrorChanges() const { return m_wallErrorChanges; }
    const ChangeLog<WIDGETS::WallWidget>& getWallLineWidgetErrorChanges() const {
        return m_wallLineErrorChanges;
    }
    const ChangeLog<WIDGETS::BaseBoardWidget>& getBaseBoardWidgetErrorChanges() const {
        return m_baseBoardErrorChanges;
    }
    void clearErrorChanges(); ///< forgets them; the marks stay

private:
    enum Fault {
        NO_FAULT,
        SUPERIMPOSED_POINTS,
        SHARP_LINES,
        CUTTED_WALLS,
        THICK_WALLS, ///< they cross although their lines in the drawing don't
        CUTTED_BASE_BOARDS
    };

    Fault findFault();
    // True when the drawing passes.
    bool checkSuperimposedPoints();
    bool checkSharpLines();
    bool checkCuttedWalls(const ShapeGenerator& shapes);
    bool checkCuttedBaseBoards(const ShapeGenerator& shapes);

    SmartPtr<FloorConstruct> m_floorConstruct;
    Fault m_lastError = NO_FAULT;
    Indices m_sharpEdgeIds;

    ChangeLog<WIDGETS::WallPointWidget> m_wallPointErrorChanges;
    ChangeLog<WIDGETS::WallWidget> m_wallErrorChanges;
    ChangeLog<WIDGETS::WallWidget> m_wallLineErrorChanges;
    ChangeLog<WIDGETS::BaseBoardWidget> m_baseBoardErrorChanges;
};

} // namespace Brenlix::FLOORCONSTRUCT

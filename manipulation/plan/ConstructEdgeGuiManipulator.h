#pragma once

#include "globals/options/FloorplanOptions.h"

#include <QString>
#include <QVariant>
#include <memory>

namespace Brenlix::MANIPULATION {

/// Carries out the panel's edits of the selected wall. Each is one undo step; none starts without a selected
/// wall, or while the workspace is locked.
class ConstructEdgeGuiManipulator {
public:
    ConstructEdgeGuiManipulator();
    ~ConstructEdgeGuiManipulator();

    // For `E_FO_WALL_ANGLE`, `E_FO_WALL_LENGTH` and `E_FO_WALL_POSITION`: a start, any number of values, a
    // finish. The drawing follows each value, and the workspace is locked meanwhile.
    void startOption(int option, const QString& id);
    void setOption(const QVariant& value);
    void finishOption();

    /// For `E_FO_WALL_REFERENCE` and `E_FO_CYCLE_WALL`, which are complete with this call.
    void setOption(int option, const QString& id, const QVariant& value);

private:
    class WallEdit;

    static void editWallReferenceChange(E_ConstructEdgeReference reference);
    static void editCycleWall(E_CycleDirectionType direction);

    std::unique_ptr<WallEdit> m_edit; ///< null between edits
};

} // namespace Brenlix::MANIPULATION

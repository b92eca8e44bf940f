#pragma once

#include "globals/options/FloorplanOptions.h"

#include <QString>
#include <QVariant>
#include <memory>

namespace Brenlix::MANIPULATION {

class ConstructionMove;

/// Carries out the panel's edits of the selected corner. Each is one undo step; none starts without a
/// selected corner, or while the workspace is locked.
class ConstructPointGuiManipulator {
public:
    ConstructPointGuiManipulator();
    ~ConstructPointGuiManipulator();

    // For `E_FO_WALL_POINT_POSITION`: a start, any number of values, a finish. The drawing follows each
    // value, and the workspace is locked meanwhile.
    void startOption(int option, const QString& id);
    void setOption(const QVariant& value);
    void finishOption();

    /// For `E_FO_CYCLE_WALL_POINT`, which is complete with this call.
    void setOption(int option, const QString& id, const QVariant& value);

private:
    static void editCycleWallPoint(E_CycleDirectionType direction);

    std::unique_ptr<ConstructionMove> m_move; ///< null between edits
};

} // namespace Brenlix::MANIPULATION

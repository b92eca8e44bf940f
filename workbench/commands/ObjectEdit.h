#pragma once

#include "globals/SmartPtr.h"

#include <QString>

namespace Brenlix::COMMANDS {
class BuildObjectBreakthroughCmd;
class DeleteObjectBreakthroughCmd;
} // namespace Brenlix::COMMANDS
namespace Brenlix::MODEL {
class Object;
}
namespace Brenlix::WORKBENCH {

class RedoUndoMacro;
class RedoUndoManager;
struct Placement;

/// Records one change to the place, rotation or size of an object in the pending undo macro: `begin`, change
/// the object, `end`. Changes to one object in a row share their commands, and so become one undo step.
class ObjectEdit {
public:
    /// What becomes of the opening of a door or window meanwhile.
    enum class Opening {
        STAYS,
        IS_CUT_AGAIN,   ///< where the object is then
        IS_FITTED_AGAIN ///< the same, and the object is put into the depth of its wall
    };

    /// The token has to be one that the workspace accepts.
    ObjectEdit(RedoUndoManager& manager, const SmartPtr<MODEL::Object>& object, Opening opening,
               unsigned int token);
    ~ObjectEdit();

    // Both are false when the wall can't be closed or opened. All of the macro has been taken back then.
    bool begin(const QString& undoText);
    bool end(bool keepOpen); ///< brings the scene up to date

    void giveUp(); ///< in place of `end`, when the object hasn't been changed

    /// Where the object stood before it was turned and resized in this undo step: each further value starts
    /// from there.
    const Placement& start() const;
    void startFromHere(); ///< the object has been moved meanwhile

private:
    class Change;

    bool resume();
    bool closeWall();
    bool openWall();

    RedoUndoManager& m_manager;
    SmartPtr<MODEL::Object> m_object;
    Opening m_opening;
    unsigned int m_token;

    SmartPtr<RedoUndoMacro> m_macro; ///< owns the commands
    COMMANDS::DeleteObjectBreakthroughCmd* m_close = nullptr;
    Change* m_change = nullptr;
    COMMANDS::BuildObjectBreakthroughCmd* m_cut = nullptr;
};

} // namespace Brenlix::WORKBENCH

#pragma once

#include "base/math/Rotation.h"
#include "base/math/Translation.h"
#include "globals/SmartPtr.h"

#include <memory>

class QString;
class QUndoCommand;

namespace Brenlix::COMMANDS {
class BuildObjectBreakthroughCmd;
class DeleteObjectBreakthroughCmd;
} // namespace Brenlix::COMMANDS
namespace Brenlix::MODEL {
class BreakthroughObject;
class Object;
class Wall;
} // namespace Brenlix::MODEL

namespace Brenlix::MANIPULATION {

class GestureGuard;

/// A door or window for the time of a gesture: its wall is closed, and it hangs on the inner face like a
/// picture. It ends with `lower`, `cut` and `record`, or at any point before the last with `restore`.
class LiftedOpening {
public:
    /// Null, and nothing has changed, when the object stands in no wall that can be closed. The guard holds
    /// the lock.
    static std::unique_ptr<LiftedOpening> lift(const SmartPtr<MODEL::Object>& object, GestureGuard& guard);
    ~LiftedOpening();

    bool lower(); ///< into the wall on which it hangs now; false when it hangs on none
    bool cut();   ///< false, with a message, when the opening doesn't fit there
    /// Closing, the change that has been made in between and cutting become one undo step.
    void record(const QString& text, std::unique_ptr<QUndoCommand> change);

    void restore(); ///< its old wall, place and opening; its size is the caller's to restore first

    /// From the face that is its parent into the wall behind, in the model only. False when there is none.
    static bool putIntoWall(const SmartPtr<MODEL::Object>& object);

private:
    LiftedOpening(MODEL::BreakthroughObject* object, MODEL::Wall* wall, GestureGuard& guard);

    GestureGuard& m_guard;
    const SmartPtr<MODEL::BreakthroughObject> m_object;
    const SmartPtr<MODEL::Wall> m_wall;
    const BASE::Translation m_translation;
    const BASE::Rotation m_rotation;
    std::unique_ptr<COMMANDS::DeleteObjectBreakthroughCmd> m_closing;
    std::unique_ptr<COMMANDS::BuildObjectBreakthroughCmd> m_cutting;
};

} // namespace Brenlix::MANIPULATION

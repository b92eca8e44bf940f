#pragma once

#include "model/Object.h"

#include <QUndoCommand>

namespace Brenlix::MODELCOMMANDS {

/// Puts an object on a plane, on another object or, if it is a door or a window, into a wall; or takes it
/// away.
///
/// Unlike the other model commands it makes the change itself, when it is pushed. An update command of the
/// same macro has to bring it into the scene. What can't be done is logged, and changes nothing.
class AddRemoveObjectCmd : public QUndoCommand {
public:
    AddRemoveObjectCmd(SmartPtr<MODEL::Object> object, SmartPtr<BASE::BaseObject> parent, bool add);

    /// The object has a geometry and stands on something.
    bool isValid() const;

    void undo() override { toggle(); }
    void redo() override { toggle(); }

private:
    void toggle();

    SmartPtr<MODEL::Object> m_object; ///< null when the arguments were wrong
    SmartPtr<BASE::BaseObject> m_parent;
    bool m_addsNext;
};

} // namespace Brenlix::MODELCOMMANDS

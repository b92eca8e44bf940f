#pragma once

#include "model/Object.h"
#include "workbench/commands/ProjectCmd.h"

namespace Brenlix::COMMANDS {

/// Brings a new object into the building: onto a plane or another object, or a door or window into a wall.
///
/// Callers run `redo` themselves, so that an opening can be cut, and switch it off around the push.
class LoadObjectCmd : public ProjectCmd {
public:
    LoadObjectCmd(const SmartPtr<MODEL::Object>& object, const SmartPtr<BASE::BaseObject>& parent);

    bool isValid() const { return m_valid; }
    void setCanRedo(bool canRedo) { m_canRedo = canRedo; }

    void redo() override;
    void undo() override;

private:
    void setAttributes();

    SmartPtr<MODEL::Object> m_object;
    SmartPtr<BASE::BaseObject> m_parent;
    bool m_valid;
    bool m_canRedo = true;
};

} // namespace Brenlix::COMMANDS

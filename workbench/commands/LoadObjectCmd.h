#pragma once

#include "model/Object.h"
#include "workbench/commands/ProjectCmd.h"

namespace Brenlix::COMMANDS {

/// Brings a new object into the building: onto a plane or another object, or a door or window into a wall.
/// Callers run `redo` themselves, so that an opening can be cut.
class LoadObjectCmd : public ProjectCmd {
public:
    /// `isMade` is for an object that is there already.
    LoadObjectCmd(const SmartPtr<MODEL::Object>& object, const SmartPtr<BASE::BaseObject>& parent,
                  bool isMade = false);

    bool isValid() const { return m_valid; }
    void setCanRedo(bool canRedo) { m_canRedo = canRedo; } ///< while it can't, `redo` does nothing
    bool isChange() override { return true; }

protected:
    bool canApply() override { return m_valid && (m_canRedo || isMade()); }
    void apply(Side side) override;

private:
    void add();
    void remove();
    void setAttributes();

    SmartPtr<MODEL::Object> m_object;
    SmartPtr<BASE::BaseObject> m_parent;
    bool m_valid;
    bool m_canRedo = true;
};

} // namespace Brenlix::COMMANDS

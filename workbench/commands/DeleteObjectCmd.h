#pragma once

#include "model/Object.h"
#include "workbench/commands/ProjectCmd.h"

#include <string>

namespace Brenlix::COMMANDS {

/// Takes an object out of the building, with all that stands on it. The opening of a door or window has to be
/// closed before, by a `DeleteObjectBreakthroughCmd`.
class DeleteObjectCmd : public ProjectCmd {
public:
    explicit DeleteObjectCmd(const std::string& objectId);

    bool isValid() const { return m_scene && m_object && m_object->getParent(); }
    bool isChange() override { return true; }

protected:
    bool canApply() override { return m_parent || isValid(); }
    void apply(Side side) override;

private:
    void remove();
    void putBack(); ///< doesn't select it again
    void logUnknownParent() const;

    SmartPtr<MODEL::Object> m_object;
    SmartPtr<BASE::BaseObject> m_parent; ///< while the object is deleted
};

} // namespace Brenlix::COMMANDS

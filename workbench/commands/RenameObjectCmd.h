#pragma once

#include "base/registry/BaseObject.h"
#include "workbench/commands/ProjectCmd.h"

#include <string>

namespace Brenlix::COMMANDS {

/// Records that an object has got another name.
class RenameObjectCmd : public ProjectCmd {
public:
    RenameObjectCmd(const SmartPtr<BASE::BaseObject>& object, const std::string& oldName);

    bool isChange() override { return m_name.differs(); }

protected:
    void apply(Side side) override;

private:
    SmartPtr<BASE::BaseObject> m_object;
    MODELCOMMANDS::PrePost<std::string> m_name;
};

} // namespace Brenlix::COMMANDS

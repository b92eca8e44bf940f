#pragma once

#include "workbench/commands/ObjectBreakthroughCmd.h"

#include <string>

namespace Brenlix::COMMANDS {

/// Cuts the opening of a door or window into the wall in which it stands.
class BuildObjectBreakthroughCmd : public ObjectBreakthroughCmd {
public:
    explicit BuildObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object);
    explicit BuildObjectBreakthroughCmd(const std::string& objectId);

    void setBreakthrough(const SmartPtr<MODEL::Breakthrough>& breakthrough);
};

} // namespace Brenlix::COMMANDS

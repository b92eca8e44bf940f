#pragma once

#include "workbench/commands/ObjectBreakthroughCmd.h"

#include <string>

namespace Brenlix::COMMANDS {

/// Closes the openings of a door or window. Not valid for one that has no wall above it.
class DeleteObjectBreakthroughCmd : public ObjectBreakthroughCmd {
public:
    explicit DeleteObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object);
    explicit DeleteObjectBreakthroughCmd(const std::string& objectId);

    void setBreakthroughsToDelete(std::vector<SmartPtr<MODEL::Breakthrough>> breakthroughs);
};

} // namespace Brenlix::COMMANDS

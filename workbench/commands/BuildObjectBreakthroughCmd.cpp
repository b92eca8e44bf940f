#include "workbench/commands/BuildObjectBreakthroughCmd.h"

#include "workbench/commands/objectTree.h"

namespace Brenlix::COMMANDS {

BuildObjectBreakthroughCmd::BuildObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object)
    : ObjectBreakthroughCmd(object, Change::CUT) {}

BuildObjectBreakthroughCmd::BuildObjectBreakthroughCmd(const std::string& objectId)
    : BuildObjectBreakthroughCmd(findObject(objectId)) {}

void BuildObjectBreakthroughCmd::setBreakthrough(const SmartPtr<MODEL::Breakthrough>& breakthrough) {
    m_breakthroughs = {breakthrough};
}

} // namespace Brenlix::COMMANDS

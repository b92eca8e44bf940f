#include "workbench/commands/BuildObjectBreakthroughCmd.h"

#include "workbench/scene/objectTree.h"

namespace Brenlix::COMMANDS {

BuildObjectBreakthroughCmd::BuildObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object)
    : ObjectBreakthroughCmd(object, Change::CUT) {}

BuildObjectBreakthroughCmd::BuildObjectBreakthroughCmd(const std::string& objectId)
    : BuildObjectBreakthroughCmd(WORKBENCH::findObject(objectId)) {}

void BuildObjectBreakthroughCmd::setBreakthrough(const SmartPtr<MODEL::Breakthrough>& breakthrough) {
    m_breakthroughs = {breakthrough};
}

} // namespace Brenlix::COMMANDS

#include "workbench/ProgressProcess.h"

#include "globals/progress/StateHandler.h"

namespace Brenlix::WORKBENCH {

ProgressProcess::ProgressProcess(const QString& title, bool showTotalProgress, bool showAbortButton) {
    StateHandler::getInstance()->newProcess(title, showTotalProgress, showAbortButton);
}

ProgressProcess::~ProgressProcess() {
    StateHandler::getInstance()->newProcess({}, false, false);
}

QPointer<ProgressStep> ProgressProcess::addStep(const QString& id, ProgressStep::E_ProgressType type,
                                                const QString& name, const QString& description) {
    StateHandler* handler = StateHandler::getInstance();
    handler->addProgressStep(id, type, name, description, false, ProgressStep::E_PGS_WAITING);
    return handler->getStepData(id);
}

} // namespace Brenlix::WORKBENCH

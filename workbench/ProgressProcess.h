#pragma once

#include "globals/progress/ProgressStep.h"

#include <QPointer>

namespace Brenlix::WORKBENCH {

/// The progress display of one long action, for as long as the object lives. A process that nobody ends
/// would open its dialog again at the next lock.
class ProgressProcess {
public:
    ProgressProcess(const QString& title, bool showTotalProgress, bool showAbortButton);
    ~ProgressProcess();
    ProgressProcess(const ProgressProcess&) = delete;
    ProgressProcess& operator=(const ProgressProcess&) = delete;

    /// Appends a step that waits. It is gone once another process has begun and events have run.
    QPointer<ProgressStep> addStep(const QString& id, ProgressStep::E_ProgressType type, const QString& name,
                                   const QString& description = {});
};

} // namespace Brenlix::WORKBENCH

#pragma once

#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "workbench/ProgressProcess.h"

namespace Brenlix::PROJECTMANAGER {

/// Shows a process for work that can't run under the lock, which otherwise does that.
class Waiting : public WORKBENCH::ProgressProcess {
public:
    explicit Waiting(const QString& title) : ProgressProcess(title, false, false) {
        GUI::BrenlixWaitingWidget::getInstance()->beginWaiting();
    }
    ~Waiting() { GUI::BrenlixWaitingWidget::getInstance()->endWaiting(); }

    QPointer<ProgressStep> beginStep(const QString& name, ProgressStep::E_ProgressType type) {
        if (m_step) m_step->setProgressStepState(ProgressStep::E_PGS_FINISHED);
        m_step = addStep(name, type, name);
        m_step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
        return m_step;
    }

private:
    QPointer<ProgressStep> m_step;
};

} // namespace Brenlix::PROJECTMANAGER

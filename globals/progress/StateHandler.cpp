#include "globals/progress/StateHandler.h"

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QEventLoop>
#include <QTimer>
#include <utility>

namespace Brenlix {

StateHandler* StateHandler::getInstance() {
    static StateHandler instance;
    return &instance;
}

StateHandler::StateHandler() {
    // Messages of other threads are queued under the name that the signal writes.
    qRegisterMetaType<E_StateType>("E_StateType");
    // Timers and deferred deletions need the event loop of the application, whoever comes here first.
    if (const QCoreApplication* application = QCoreApplication::instance())
        moveToThread(application->thread());
}

StateHandler::~StateHandler() {
    qDeleteAll(m_steps);
}

void StateHandler::newProcess(const QString& name, bool showTotalProgress, bool showAbortButton) {
    {
        const std::lock_guard lock(m_mutex);
        m_processName = name;
        m_showTotalProgress = showTotalProgress;
        m_showAbortButton = showAbortButton;
        m_sinceBegin.start();
    }
    // The listeners may still read the previous steps.
    Q_EMIT createNewProcessRequested(name, showTotalProgress, showAbortButton);

    const std::lock_guard lock(m_mutex);
    for (ProgressStep* step : std::as_const(m_steps))
        step->deleteLater();
    m_steps.clear();
    m_stepsById.clear();
    m_activeStep = nullptr;
    m_aborted = false;
}

void StateHandler::setProcessName(const QString& name) {
    {
        const std::lock_guard lock(m_mutex);
        m_processName = name;
    }
    Q_EMIT renameProcessTitleRequested(name);
}

void StateHandler::addProgressStep(const QString& id, ProgressStep::E_ProgressType type, const QString& name,
                                   const QString& description, bool prepend,
                                   ProgressStep::E_ProgressState state) {
    ProgressStep* step = nullptr;
    {
        const std::lock_guard lock(m_mutex);
        step = new ProgressStep(m_steps.size() + 1, id, type, name, description, state);
        step->moveToThread(thread());
        // Direct: a worker that starts a step finds it as the active one at once.
        connect(step, &ProgressStep::changeProgressStateRequested, this,
                &StateHandler::handleChangeProgressStateRequest, Qt::DirectConnection);
        m_steps.append(step);
        m_stepsById.insert(id, step);
    }
    Q_EMIT createNewProgressStepRequested(step, prepend);
}

ProgressStep* StateHandler::getStepData(const QString& id) const {
    const std::lock_guard lock(m_mutex);
    return m_stepsById.value(id);
}

void StateHandler::setProgressStepState(const QString& id, ProgressStep::E_ProgressState state) {
    if (ProgressStep* step = getStepData(id)) step->setProgressStepState(state);
}

void StateHandler::setProgressStepText(const QString& id, const QString& text) {
    if (ProgressStep* step = getStepData(id)) step->setProgressStepText(text);
}

void StateHandler::setProgressStepDescription(const QString& id, const QString& description) {
    if (ProgressStep* step = getStepData(id)) step->setProgressStepDescription(description);
}

void StateHandler::setProgressBarSteps(const QString& id, unsigned int steps) {
    if (ProgressStep* step = getStepData(id)) step->setProgressBarSteps(steps);
}

void StateHandler::setCurrentProgressBarStep(const QString& id, unsigned int step) {
    if (ProgressStep* data = getStepData(id)) data->setCurrentProgressBarStep(step);
}

void StateHandler::handleChangeProgressStateRequest(ProgressStep* step) {
    ProgressStep* previous = nullptr;
    {
        const std::lock_guard lock(m_mutex);
        if (!m_steps.contains(step)) return; // a worker still reports to a process that is over
        if (step->getStepState() == ProgressStep::E_PGS_ACTIVE) {
            if (step != m_activeStep) previous = std::exchange(m_activeStep, step);
        } else if (step == m_activeStep) {
            m_activeStep = nullptr;
        }
    }
    if (previous) previous->setProgressStepState(ProgressStep::E_PGS_FINISHED);
}

void StateHandler::newStatusMessage(const QString& text, E_StateType type, int time) {
    unsigned int number = 0;
    {
        const std::lock_guard lock(m_mutex);
        m_message = text;
        m_messageType = type;
        number = ++m_messageNumber;
    }
    Q_EMIT statusMessage(text, type, time);
    if (time <= 0) return;

    // A timer needs an event loop, which a worker may not have. It is never stopped: once another message
    // has come, it finds that its own is gone.
    QMetaObject::invokeMethod(this, [this, time, number] {
        QTimer::singleShot(time, this, [this, number] { clearMessage(number); });
    });
}

void StateHandler::addStatusMessage(const QString& text) {
    QString message;
    E_StateType type{};
    {
        const std::lock_guard lock(m_mutex);
        m_message += ' ' + text;
        message = m_message;
        type = m_messageType;
    }
    Q_EMIT statusMessage(message, type, 0);
}

void StateHandler::withdrawMessage(const QString& text) {
    if (text.isEmpty()) return;
    if (getCurrentMessage() == text) clear();
    Q_EMIT messageWithdrawn(text);
}

void StateHandler::clear() {
    clearMessage(read(m_messageNumber));
}

void StateHandler::clearMessage(unsigned int number) {
    {
        const std::lock_guard lock(m_mutex);
        if (number != m_messageNumber) return;
        m_message.clear();
        m_messageType = {};
        ++m_messageNumber;
    }
    Q_EMIT statusMessage({}, {}, 1);
}

void StateHandler::run(QEventLoop& loop, bool keepsInput) {
    constexpr int NOTICED = 1000; // milliseconds
    constexpr int GO_ON = 1;
    const bool isProcess = !getProcessName().isEmpty();
    const bool letsIn = !keepsInput && (!isProcess || read(m_showAbortButton));
    const qint64 wait = isProcess ? NOTICED - read(m_sinceBegin).elapsed() : 0;
    if (letsIn && wait > 0)
        QTimer::singleShot(int(wait), &loop, [&loop] {
            if (loop.isRunning()) loop.exit(GO_ON);
        });
    if ((letsIn && wait <= 0) || loop.exec(QEventLoop::ExcludeUserInputEvents) == GO_ON) loop.exec();
    QCoreApplication::eventDispatcher()->wakeUp(); // or what was kept waits for the next input
}

void StateHandler::setAbort() {
    {
        const std::lock_guard lock(m_mutex);
        m_aborted = true;
    }
    Q_EMIT abortProcess();
}

bool StateHandler::wasAborted() {
    if (read(m_showAbortButton)) {
        QEventLoop once;
        QMetaObject::invokeMethod(&once, &QEventLoop::quit, Qt::QueuedConnection);
        run(once);
    }
    return isAborted();
}

} // namespace Brenlix

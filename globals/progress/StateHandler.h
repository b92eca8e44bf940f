#pragma once

#include "globals/progress/ProgressStep.h"

#include <QElapsedTimer>
#include <QMap>
#include <QMetaType>
#include <QObject>
#include <QString>
#include <QVector>
#include <mutex>

class QEventLoop;

namespace Brenlix {

/// The kind of a status message, which decides how the status bar shows it. 0 is the cleared message.
enum E_StateType : int {
    E_ST_NONE = 1,
    E_ST_INFO = 2,
    E_ST_DONE = 3,
    E_ST_ERROR = 4,
    E_ST_ABORT = 5,
    E_ST_UNDO = 6,
    E_ST_REDO = 7,
    E_ST_WAIT = 8
};

/// Carries status messages and the progress of the current long action (the "process") from the code
/// that works to the user interface. Any thread may report.
class StateHandler : public QObject {
    Q_OBJECT

public:
    static StateHandler* getInstance();
    ~StateHandler() override;

    /// Drops the steps of the previous process; they are deleted once the event loop runs again.
    void newProcess(const QString& name, bool showTotalProgress, bool showAbortButton);
    void setProcessName(const QString& name);
    QString getProcessName() const { return read(m_processName); }
    bool showTotalProgress() const { return read(m_showTotalProgress); }

    /// A step whose id is taken already hides the older one from the look-ups below.
    void addProgressStep(const QString& id, ProgressStep::E_ProgressType type, const QString& name,
                         const QString& description, bool prepend, ProgressStep::E_ProgressState state);
    ProgressStep* getStepData(const QString& id) const; ///< null when there is none
    QMap<QString, ProgressStep*> getAllSteps() const { return read(m_stepsById); }
    ProgressStep* getActiveStep() const { return read(m_activeStep); } ///< null when there is none

    void setProgressStepState(const QString& id, ProgressStep::E_ProgressState state);
    void setProgressStepText(const QString& id, const QString& text);
    void setProgressStepDescription(const QString& id, const QString& description);
    void setProgressBarSteps(const QString& id, unsigned int steps);
    void setCurrentProgressBarStep(const QString& id, unsigned int step);

    /// Shows a message for `time` milliseconds; with 0 it stays until the next one. A text may hold a
    /// title and a detail with "::" between them.
    void newStatusMessage(const QString& text, E_StateType type, int time);
    void addStatusMessage(const QString& text); ///< appends to the current message
    QString getCurrentMessage() const { return read(m_message); }
    void withdrawMessage(const QString& text); ///< wherever it still shows, though others may have come since

    /// Runs the loop until it is told to quit. Qt keeps what the user does during a process for afterwards;
    /// only one that can be aborted gets it, once it has gone on for so long that this can be meant.
    void run(QEventLoop& loop, bool keepsInput = false);

    void setAbort();

    bool isAborted() const { return read(m_aborted); }

    /// Lets pending events run first if the process has an abort button, so that a click on it counts. For
    /// the few places of a process where nothing is half done: all others ask `isAborted`.
    bool wasAborted();

public Q_SLOTS:
    void clear(); ///< removes the status message

Q_SIGNALS:
    void statusMessage(QString text, E_StateType type, int time);
    void messageWithdrawn(QString text);
    void createNewProcessRequested(QString name, bool showTotalProgress, bool showAbortButton);
    void createNewProgressStepRequested(ProgressStep* step, bool prepend);
    void abortProcess();
    void renameProcessTitleRequested(QString name);

protected Q_SLOTS:
    void handleChangeProgressStateRequest(ProgressStep* step);

private:
    StateHandler();

    template<typename Value>
    Value read(const Value& field) const {
        const std::lock_guard lock(m_mutex);
        return field;
    }

    /// Does nothing if another message has come since.
    void clearMessage(unsigned int number);

    mutable std::mutex m_mutex; ///< guards what follows; never held while a signal is emitted
    QVector<ProgressStep*> m_steps;
    QMap<QString, ProgressStep*> m_stepsById;
    ProgressStep* m_activeStep = nullptr;
    QString m_processName;
    bool m_showTotalProgress = false;
    bool m_showAbortButton = false;
    bool m_aborted = false;
    QElapsedTimer m_sinceBegin; ///< of the process
    QString m_message;
    E_StateType m_messageType{};
    unsigned int m_messageNumber = 0; ///< counts the messages, so that a timer knows its own
};

} // namespace Brenlix

Q_DECLARE_METATYPE(Brenlix::E_StateType)

#pragma once

#include <QObject>
#include <QString>
#include <mutex>

namespace Brenlix {

/// One step of a long action, as the waiting dialog shows it: a row with a title and a bar or a text.
///
/// Any thread may change it. A finished or blocked step ignores changes, except to its visibility (a
/// finished one), `setShowClearInfo` and unblocking.
class ProgressStep : public QObject {
    Q_OBJECT

public:
    enum E_ProgressType : int {
        E_PGT_PERCENT = 1,  ///< a bar with a percentage
        E_PGT_STEPS = 2,    ///< a bar that counts steps
        E_PGT_TRANSFER = 3, ///< a bar with the amount of data
        E_PGT_TEXT = 4      ///< a text in place of the bar
    };
    enum E_ProgressState : int { E_PGS_WAITING = 1, E_PGS_ACTIVE = 2, E_PGS_FINISHED = 3 };

    ProgressStep(unsigned int stepNumber, const QString& stepId, E_ProgressType type, const QString& stepName,
                 const QString& stepDescription, E_ProgressState state);

    unsigned int getStepNumber() const { return m_stepNumber; } ///< counts from 1
    QString getStepId() const { return m_stepId; }
    QString getStepName() const { return m_stepName; }
    E_ProgressType getStepType() const { return read(m_type); }
    E_ProgressState getStepState() const { return read(m_state); }
    QString getStepDescription() const { return read(m_description); }
    QString getStepText() const { return read(m_text); }
    unsigned int getNumberOfProgressBarSteps() const { return read(m_barSteps); }
    unsigned int getCurrentProgressBarStep() const { return read(m_currentBarStep); }
    unsigned int getStepProgress() const { return read(m_progress); } ///< in percent
    bool isBlocked() const { return read(m_blocked); }
    bool isVisible() const { return read(m_visible); }
    bool showClearInfo() const { return read(m_showClearInfo); }

    void setProgressStepType(E_ProgressType type);

    /// A step that finishes without having been active becomes active first.
    void setProgressStepState(E_ProgressState state);
    void setProgressStepText(const QString& text);
    void setProgressStepDescription(const QString& description);
    void setProgressStepProgress(unsigned int percent);
    void setProgressBarSteps(unsigned int steps);
    void setCurrentProgressBarStep(unsigned int step);
    void incrementCurrentProgressBarStep();

    /// How many bytes of a transfer make one step of the bar.
    void setProgressBarStepDivFactor(double factor);
    void setProgressStepBlocked(bool blocked);
    void setVisible(bool visible);
    void setShowClearInfo(bool show);

public Q_SLOTS:
    /// For the progress signals of transfers. A total of 0 or less is not known (yet).
    void handleProgressState(qint64 received, qint64 total);

Q_SIGNALS:
    void updateProgressStepRequested(ProgressStep* step);
    void changeProgressStateRequested(ProgressStep* step); ///< comes before the update of the same change

private:
    template<typename Value>
    Value read(const Value& field) const {
        const std::lock_guard lock(m_mutex);
        return field;
    }

    /// Runs `apply` under the lock unless the step is closed to changes, then announces the change if
    /// `apply` answers true.
    template<typename Apply>
    void change(Apply apply);

    const unsigned int m_stepNumber;
    const QString m_stepId;
    const QString m_stepName;

    mutable std::mutex m_mutex; ///< guards what follows; never held while a signal is emitted
    E_ProgressType m_type;
    E_ProgressState m_state;
    QString m_description;
    QString m_text;
    QString m_baseText; ///< the text without the size of the transfer
    unsigned int m_barSteps = 100;
    unsigned int m_currentBarStep = 0;
    unsigned int m_progress = 0;
    double m_divideFactor = 1.0;
    bool m_blocked = false;
    bool m_showClearInfo = false;
    bool m_visible = true;
};

} // namespace Brenlix

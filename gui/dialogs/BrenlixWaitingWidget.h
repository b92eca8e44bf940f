#pragma once

#include "gui/BaseWidget.h"

#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>
#include <vector>

class QBoxLayout;
class QLabel;
class QProgressBar;

namespace Brenlix {
class ProgressStep;
}

namespace Brenlix::GUI {

class PushButton;
class StepRow;

/// The one window that shows the steps of a long action, as the `StateHandler` reports them, and blocks the
/// main window meanwhile. It appears between `beginWaiting` and `endWaiting` once the process has a name and
/// a step, and it hears only of processes that begin after its first `getInstance`.
class BrenlixWaitingWidget : public BaseWidget {
    Q_OBJECT

public:
    static BrenlixWaitingWidget* getInstance();

    void beginWaiting();
    void endWaiting();
    void setPreWaitPeriod(unsigned int) {} ///< it never delays its appearance

protected:
    explicit BrenlixWaitingWidget(QWidget* parent);

    void updateLanguage() override;
    void closeEvent(QCloseEvent* event) override;

private:
    void createTotalPanel();
    void showWaitingWidget();
    void hideWaitingWidget();
    void handleCreateNewProcessRequest(const QString& name, bool show_total_progress, bool show_abort_btn);
    void handleCreateNewProgressStepRequest(ProgressStep* step_data, bool prepend);
    void handleUpdateProgressStepRequest(StepRow& row);
    void handleChangeProgressStateRequest(StepRow& row);
    void handleAbort();

    unsigned int visibleCount() const;
    void paintNow();

    static inline QPointer<BrenlixWaitingWidget> s_instance;

    bool m_shown = false, m_waiting = false;
    QPointer<QWidget> m_focused; ///< in the main window, when that was disabled
    unsigned int m_currentStep = 0;
    int m_total = 0; ///< in percent
    QBoxLayout* m_stepListLayout;
    QWidget* m_totalPanel;
    QLabel *m_totalTitleLabel, *m_percentLabel, *m_stepCounterLabel;
    QProgressBar* m_totalBar;
    PushButton* m_abortButton;
    std::vector<StepRow*> m_rows;
    QElapsedTimer m_sincePaint;
    QTimer m_latePaint; ///< for an update that came too soon after the one before
};

} // namespace Brenlix::GUI

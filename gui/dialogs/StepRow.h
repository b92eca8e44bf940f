#pragma once

#include "globals/progress/ProgressStep.h"
#include "gui/BaseWidget.h"

#include <QPointer>

class QLabel;
class QProgressBar;

namespace Brenlix::GUI {

/// One step of a long action in the waiting dialog: name, description, and a bar or a text.
class StepRow : public BaseWidget {
    Q_OBJECT

public:
    StepRow(ProgressStep* shown, QWidget* dialog);

    /// Shows what the step says now.
    void refresh();

    const QPointer<ProgressStep> step; ///< null once its process is over
    bool isCounted = false;            ///< among the steps that have begun

private:
    void refreshBar(const QString& text);

    QLabel *m_nameLabel, *m_descriptionLabel, *m_textLabel;
    QProgressBar* m_progressBar;
    QLabel* m_stateLabel;
};

} // namespace Brenlix::GUI

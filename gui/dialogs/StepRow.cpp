#include "gui/dialogs/StepRow.h"

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/layouts.h"

#include <QProgressBar>

namespace Brenlix::GUI {

StepRow::StepRow(ProgressStep* shown, QWidget* dialog) : BaseWidget(dialog), step(shown) {
    constexpr int HEIGHT = 25, BAR_WIDTH = 230;
    setFixedSize(620, HEIGHT);
    const QString label = dialog->objectName() + "-lbl_step_elem";
    auto* const row = tightLayout<QHBoxLayout>(this);
    row->addWidget(m_nameLabel = makeNamed<ElidedLabel>(this, label, 170, HEIGHT));
    row->addWidget(m_descriptionLabel = makeNamed<ElidedLabel>(this, label, 0, HEIGHT), 1);
    row->addWidget(m_textLabel = makeNamed<ElidedLabel>(this, label, BAR_WIDTH, HEIGHT));
    row->addWidget(m_progressBar = makeNamed<QProgressBar>(this, dialog->objectName() + "-prg_step_elem",
                                                           BAR_WIDTH, HEIGHT));
    row->addWidget(m_stateLabel =
                       makeNamed<QLabel>(this, dialog->objectName() + "-lbl_elem_state", HEIGHT, HEIGHT));
    m_stateLabel->setAlignment(Qt::AlignCenter);
    refresh();
}

void StepRow::refresh() {
    if (!step) return;
    const QString text = step->getStepText();
    m_nameLabel->setText(step->getStepName());
    m_descriptionLabel->setText(step->getStepDescription());
    m_textLabel->setText(text);

    const bool hasBar = step->getStepType() >= ProgressStep::E_PGT_PERCENT &&
                        step->getStepType() <= ProgressStep::E_PGT_TRANSFER;
    m_textLabel->setVisible(!hasBar);
    m_progressBar->setVisible(hasBar);
    if (hasBar) refreshBar(text);

    const auto state = step->getStepState();
    setEnabled(state != ProgressStep::E_PGS_WAITING);
    const QString name = parentWidget()->objectName() +
                         (state == ProgressStep::E_PGS_ACTIVE ? "-wid_step_elem_active" : "-wid_step_elem");
    if (name == objectName()) return;
    restyle(this, name);
    for (QWidget* const part : findChildren<QWidget*>()) { // their look hangs on the row's name
        part->style()->unpolish(part);
        part->style()->polish(part);
    }
}

void StepRow::refreshBar(const QString& text) {
    constexpr qint64 UNKNOWN_TOTAL = 100; // times what there is: the bar stays at its start
    const qint64 value = step->getCurrentProgressBarStep(), steps = step->getNumberOfProgressBarSteps();
    const bool hasBegun = step->getStepState() != ProgressStep::E_PGS_WAITING;
    const qint64 maximum = steps > 0 ? steps : UNKNOWN_TOTAL * (hasBegun ? value : 1);
    m_progressBar->setRange(0, int(std::min<qint64>(maximum, std::numeric_limits<int>::max())));
    m_progressBar->setValue(int(value));
    m_progressBar->setTextVisible(!text.isEmpty());
    m_progressBar->setFormat(
        steps == 0 && step->getStepType() == ProgressStep::E_PGT_TRANSFER ? tr("%v kB / unbekannt") : text);
}

} // namespace Brenlix::GUI

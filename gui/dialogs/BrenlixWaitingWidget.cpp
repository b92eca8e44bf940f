#include "gui/dialogs/BrenlixWaitingWidget.h"

#include "gui/WindowManager.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/dialogs/StepRow.h"
#include "gui/dialogs/showAtOnce.h"
#include "gui/frame/MainFrame.h"

#include <QKeyEvent>
#include <QLabel>
#include <QProgressBar>

namespace Brenlix::GUI {

namespace {

constexpr int PAINT_INTERVAL = 33; ///< milliseconds: painting more often would only slow the work down
constexpr int MARGIN = 16, INDENT = 5;

} // namespace

BrenlixWaitingWidget* BrenlixWaitingWidget::getInstance() {
    if (!__instance) __instance = new BrenlixWaitingWidget(WindowManager::getInstance()->getMainWidget());
    return __instance;
}

BrenlixWaitingWidget::BrenlixWaitingWidget(QWidget* parent)
    : BaseWidget(parent, Qt::Window | Qt::WindowTitleHint | Qt::CustomizeWindowHint) {
    setObjectName("wid_waiting_dialog");
    setAttribute(Qt::WA_ShowWithoutActivating); // Qt heeds only what is set before the first appearance
    auto* const column = tightLayout<QVBoxLayout>(this, Qt::AlignTop);
    column->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    column->setSizeConstraint(QLayout::SetFixedSize);
    column->addLayout(stepListLayout = tightLayout<QVBoxLayout>());
    createTotalPanel();
    column->addWidget(abortButton = makeNamed<PushButton>(this, "btn_progress_abort"), 0, Qt::AlignRight);
    abortButton->setCursor(Qt::ArrowCursor);
    connect(abortButton, &PushButton::pressed, this, &BrenlixWaitingWidget::handleAbort);

    m_latePaint.setSingleShot(true);
    connect(&m_latePaint, &QTimer::timeout, this, &BrenlixWaitingWidget::paintNow);
    const StateHandler* const handler = StateHandler::getInstance();
    connect(handler, &StateHandler::createNewProcessRequested, this,
            &BrenlixWaitingWidget::handleCreateNewProcessRequest);
    connect(handler, &StateHandler::createNewProgressStepRequested, this,
            &BrenlixWaitingWidget::handleCreateNewProgressStepRequest);
    connect(handler, &StateHandler::renameProcessTitleRequested, this, &QWidget::setWindowTitle);
    BrenlixWaitingWidget::updateLanguage();
}

void BrenlixWaitingWidget::createTotalPanel() {
    constexpr int HEIGHT = 25;
    stepListLayout->addWidget(totalPanel = new BaseWidget(this));
    auto* const column = tightLayout<QVBoxLayout>(totalPanel);
    auto* const line = tightLayout<QHBoxLayout>();
    column->addLayout(line);
    line->setContentsMargins(INDENT, 0, INDENT, 0);
    const auto addLabel = [&](const QString& name, Qt::Alignment alignment) {
        auto* const label = makeNamed<QLabel>(totalPanel, name, 0, HEIGHT);
        label->setAlignment(alignment | Qt::AlignVCenter);
        line->addWidget(label, 1);
        return label;
    };
    totalTitleLabel = addLabel("lbl_property_description", Qt::AlignLeft);
    percentLabel = addLabel(objectName() + "-lbl_total_unit", Qt::AlignHCenter);
    stepCounterLabel = addLabel("lbl_property_description", Qt::AlignRight);
    column->addWidget(totalBar = makeNamed<QProgressBar>(totalPanel, "prg_progress", 0, HEIGHT));
    totalBar->setTextVisible(false);
}

void BrenlixWaitingWidget::updateLanguage() {
    totalTitleLabel->setText(tr("Gesamt"));
    abortButton->setText(tr("Abbrechen"));
}

// Coming and going

void BrenlixWaitingWidget::beginWaiting() {
    waiting = true;
    showWaitingWidget();
}

void BrenlixWaitingWidget::endWaiting() {
    waiting = false;
    hideWaitingWidget();
}

void BrenlixWaitingWidget::showWaitingWidget() {
    constexpr int BELOW_TOP = 300;
    if (shown || windowTitle().isEmpty() || rows.empty()) return paintNow();
    shown = true;
    QWidget* const frame = parentWidget();
    m_focused = frame->focusWidget();
    frame->setEnabled(false);
    setEnabled(true); // it was disabled with its parent
    paintNow();
    move(frame->mapToGlobal({frame->width() / 2 - width() / 2, BELOW_TOP}));
    showAtOnce(this);
    if (!abortButton->isHidden()) activateWindow(); // else keys stay with the main window, for afterwards
}

void BrenlixWaitingWidget::hideWaitingWidget() {
    if (!std::exchange(shown, false)) return;
    const bool hadKeyboard = isActiveWindow();
    hide();
    parentWidget()->setEnabled(true);
    if (hadKeyboard) parentWidget()->activateWindow(); // not every window manager gives it back by itself
    if (m_focused && m_focused->isVisible())
        m_focused->setFocus(Qt::OtherFocusReason);
    else
        WindowManager::getInstance()->focusRenderView();
    WindowManager::getInstance()->updateRenderWindow();
}

void BrenlixWaitingWidget::closeEvent(QCloseEvent* event) {
    event->ignore(); // the main window would stay blocked, without a way to abort
}

// What the action reports

void BrenlixWaitingWidget::handleCreateNewProcessRequest(const QString& name, bool show_total_progress,
                                                         bool show_abort_btn) {
    hideWaitingWidget();
    qDeleteAll(std::exchange(rows, {}));
    currentStep = 0;
    m_total = 0;
    setWindowTitle(name);
    totalPanel->setVisible(show_total_progress);
    abortButton->setVisible(show_abort_btn);
    abortButton->setEnabled(show_abort_btn);
    updateLanguage();
}

void BrenlixWaitingWidget::handleCreateNewProgressStepRequest(ProgressStep* step_data, bool prepend) {
    auto* const row = rows.emplace_back(new StepRow(step_data, this));
    stepListLayout->insertWidget(prepend ? 1 : -1, row);
    row->setVisible(step_data->isVisible());
    connect(step_data, &ProgressStep::updateProgressStepRequested, row,
            [this, row] { handleUpdateProgressStepRequest(*row); });
    connect(step_data, &ProgressStep::changeProgressStateRequested, row,
            [this, row] { handleChangeProgressStateRequest(*row); });
    if (waiting) showWaitingWidget();
}

unsigned int BrenlixWaitingWidget::visibleCount() const {
    return unsigned(
        std::count_if(rows.begin(), rows.end(), [](const StepRow* row) { return !row->isHidden(); }));
}

void BrenlixWaitingWidget::handleUpdateProgressStepRequest(StepRow& row) {
    if (!row.step) return;
    if (row.isHidden() == row.step->isVisible()) row.setVisible(row.step->isVisible());
    if (row.isHidden() || !waiting) return;

    // The steps before this one count fully.
    if (currentStep > 0 && row.step->getStepState() == ProgressStep::E_PGS_ACTIVE)
        m_total = int((100 * (currentStep - 1) + row.step->getStepProgress()) / visibleCount());
    if (!m_sincePaint.isValid() || m_sincePaint.hasExpired(PAINT_INTERVAL))
        paintNow();
    else if (!m_latePaint.isActive())
        m_latePaint.start(PAINT_INTERVAL);
}

void BrenlixWaitingWidget::handleChangeProgressStateRequest(StepRow& row) {
    if (!row.step || row.isHidden() || row.step->getStepState() == ProgressStep::E_PGS_WAITING) return;
    // A worker's step may be over before we hear that it has begun.
    if (!std::exchange(row.isCounted, true)) currentStep = std::min(currentStep + 1, visibleCount());
    if (row.step->getStepState() == ProgressStep::E_PGS_FINISHED)
        m_total = int(100 * currentStep / visibleCount());
    paintNow();
}

/// Without the event loop, which the action may be keeping from its work.
void BrenlixWaitingWidget::paintNow() {
    m_latePaint.stop();
    if (!shown) return;
    for (StepRow* const row : rows)
        row->refresh();
    totalBar->setValue(std::min(m_total, 100));
    percentLabel->setText(tr("%1%").arg(totalBar->value()));
    stepCounterLabel->setText(
        tr("Schritt %1 von %2").arg(std::min(currentStep, visibleCount())).arg(visibleCount()));
    layout()->activate();
    repaint();
    m_sincePaint.start();
}

// Aborting

void BrenlixWaitingWidget::handleAbort() {
    abortButton->setText(tr("Vorgang wird abgebrochen"));
    abortButton->setEnabled(false);
    StateHandler::getInstance()->setAbort();
}

void BrenlixWaitingWidget::keyPressEvent(QKeyEvent* event) {
    if (event->key() == Qt::Key_Escape && abortButton->isEnabled()) handleAbort();
    BaseWidget::keyPressEvent(event);
}

} // namespace Brenlix::GUI

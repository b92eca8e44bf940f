#include "gui/dialogs/BrenlixWaitingWidget.h"

#include "gui/WindowManager.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/dialogs/StepRow.h"
#include "gui/dialogs/showAtOnce.h"
#include "gui/frame/MainFrame.h"

#include <QCloseEvent>
#include <QLabel>
#include <QProgressBar>
#include <QShortcut>
#include <QWindow>

namespace Brenlix::GUI {

namespace {

constexpr int PAINT_INTERVAL = 33; ///< milliseconds: painting more often would only slow the work down
constexpr int MARGIN = 16, INDENT = 5;

} // namespace

BrenlixWaitingWidget* BrenlixWaitingWidget::getInstance() {
    if (!s_instance) s_instance = new BrenlixWaitingWidget(WindowManager::getInstance()->getMainWidget());
    return s_instance;
}

BrenlixWaitingWidget::BrenlixWaitingWidget(QWidget* parent)
    : BaseWidget(parent, Qt::Dialog | Qt::WindowTitleHint | Qt::CustomizeWindowHint) {
    setObjectName("wid_waiting_dialog");
    setAttribute(Qt::WA_ShowWithoutActivating); // Qt heeds only what is set before the first appearance
    auto* const column = tightLayout<QVBoxLayout>(this, Qt::AlignTop);
    column->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    column->setSizeConstraint(QLayout::SetFixedSize);
    column->addLayout(m_stepListLayout = tightLayout<QVBoxLayout>());
    createTotalPanel();
    column->addWidget(m_abortButton = makeNamed<PushButton>(this, "btn_progress_abort"), 0, Qt::AlignRight);
    m_abortButton->setCursor(Qt::ArrowCursor);
    connect(m_abortButton, &PushButton::pressed, this, &BrenlixWaitingWidget::handleAbort);
    const auto* const escape = new QShortcut(Qt::Key_Escape, this, nullptr, nullptr,
                                             Qt::ApplicationShortcut); // without the keyboard
    connect(escape, &QShortcut::activated, m_abortButton, &PushButton::click);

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
    m_stepListLayout->addWidget(m_totalPanel = new BaseWidget(this));
    auto* const column = tightLayout<QVBoxLayout>(m_totalPanel);
    auto* const line = tightLayout<QHBoxLayout>();
    column->addLayout(line);
    line->setContentsMargins(INDENT, 0, INDENT, 0);
    const auto addLabel = [&](const QString& name, Qt::Alignment alignment) {
        auto* const label = makeNamed<QLabel>(m_totalPanel, name, 0, HEIGHT);
        label->setAlignment(alignment | Qt::AlignVCenter);
        line->addWidget(label, 1);
        return label;
    };
    m_totalTitleLabel = addLabel("lbl_property_description", Qt::AlignLeft);
    m_percentLabel = addLabel(objectName() + "-lbl_total_unit", Qt::AlignHCenter);
    m_stepCounterLabel = addLabel("lbl_property_description", Qt::AlignRight);
    column->addWidget(m_totalBar = makeNamed<QProgressBar>(m_totalPanel, "prg_progress", 0, HEIGHT));
    m_totalBar->setTextVisible(false);
}

void BrenlixWaitingWidget::updateLanguage() {
    m_totalTitleLabel->setText(tr("Gesamt"));
    m_abortButton->setText(tr("Abbrechen"));
}

// Coming and going

void BrenlixWaitingWidget::beginWaiting() {
    m_waiting = true;
    showWaitingWidget();
}

void BrenlixWaitingWidget::endWaiting() {
    m_waiting = false;
    hideWaitingWidget();
}

void BrenlixWaitingWidget::showWaitingWidget() {
    constexpr int BELOW_TOP = 300;
    if (m_shown || windowTitle().isEmpty() || m_rows.empty()) return paintNow();
    m_shown = true;
    QWidget* const frame = parentWidget();
    m_focused = frame->focusWidget();
    frame->setEnabled(false);
    setEnabled(true); // it was disabled with its parent
    paintNow();
    move(frame->mapToGlobal({frame->width() / 2 - width() / 2, BELOW_TOP}));
    showAtOnce(this);
    // Without a button, clicks are for what lies below, and come there afterwards.
    windowHandle()->setFlag(Qt::WindowTransparentForInput, m_abortButton->isHidden());
}

void BrenlixWaitingWidget::hideWaitingWidget() {
    if (!std::exchange(m_shown, false)) return;
    const bool hadKeyboard = isActiveWindow();
    hide();
    destroy(); // a window that has let clicks through takes the next ones only within its size of that time
    parentWidget()->setEnabled(true);
    if (hadKeyboard) parentWidget()->activateWindow(); // not every window manager gives it back by itself
    WindowManager& window = *WindowManager::getInstance();
    if (m_focused && m_focused->isVisible() && window.getCurrentState() != WindowManager::E_DS_RENDERVIEW)
        m_focused->setFocus(Qt::OtherFocusReason);
    else
        window.focusRenderView();
    window.updateRenderWindow();
}

void BrenlixWaitingWidget::closeEvent(QCloseEvent* event) {
    event->ignore(); // the main window would stay blocked, without a way to abort
}

// What the action reports

void BrenlixWaitingWidget::handleCreateNewProcessRequest(const QString& name, bool show_total_progress,
                                                         bool show_abort_btn) {
    hideWaitingWidget();
    qDeleteAll(std::exchange(m_rows, {}));
    m_currentStep = 0;
    m_total = 0;
    setWindowTitle(name);
    m_totalPanel->setVisible(show_total_progress);
    m_abortButton->setVisible(show_abort_btn);
    m_abortButton->setEnabled(show_abort_btn);
    updateLanguage();
}

void BrenlixWaitingWidget::handleCreateNewProgressStepRequest(ProgressStep* step_data, bool prepend) {
    auto* const row = m_rows.emplace_back(new StepRow(step_data, this));
    m_stepListLayout->insertWidget(prepend ? 1 : -1, row);
    row->setVisible(step_data->isVisible());
    connect(step_data, &ProgressStep::updateProgressStepRequested, row,
            [this, row] { handleUpdateProgressStepRequest(*row); });
    connect(step_data, &ProgressStep::changeProgressStateRequested, row,
            [this, row] { handleChangeProgressStateRequest(*row); });
    if (m_waiting) showWaitingWidget();
}

unsigned int BrenlixWaitingWidget::visibleCount() const {
    return unsigned(
        std::count_if(m_rows.begin(), m_rows.end(), [](const StepRow* row) { return !row->isHidden(); }));
}

void BrenlixWaitingWidget::handleUpdateProgressStepRequest(StepRow& row) {
    if (!row.step) return;
    if (row.isHidden() == row.step->isVisible()) row.setVisible(row.step->isVisible());
    if (row.isHidden() || !m_waiting) return;

    // The steps before this one count fully.
    if (m_currentStep > 0 && row.step->getStepState() == ProgressStep::E_PGS_ACTIVE)
        m_total = int((100 * (m_currentStep - 1) + row.step->getStepProgress()) / visibleCount());
    if (!m_sincePaint.isValid() || m_sincePaint.hasExpired(PAINT_INTERVAL))
        paintNow();
    else if (!m_latePaint.isActive())
        m_latePaint.start(PAINT_INTERVAL);
}

void BrenlixWaitingWidget::handleChangeProgressStateRequest(StepRow& row) {
    if (!row.step || row.isHidden() || row.step->getStepState() == ProgressStep::E_PGS_WAITING) return;
    // A worker's step may be over before we hear that it has begun.
    if (!std::exchange(row.isCounted, true)) m_currentStep = std::min(m_currentStep + 1, visibleCount());
    if (row.step->getStepState() == ProgressStep::E_PGS_FINISHED)
        m_total = int(100 * m_currentStep / visibleCount());
    paintNow();
}

/// Without the event loop, which the action may be keeping from its work.
void BrenlixWaitingWidget::paintNow() {
    m_latePaint.stop();
    if (!m_shown) return;
    for (StepRow* const row : m_rows)
        row->refresh();
    m_totalBar->setValue(std::min(m_total, 100));
    m_percentLabel->setText(tr("%1%").arg(m_totalBar->value()));
    m_stepCounterLabel->setText(
        tr("Schritt %1 von %2").arg(std::min(m_currentStep, visibleCount())).arg(visibleCount()));
    layout()->activate();
    repaint();
    m_sincePaint.start();
}

// Aborting

void BrenlixWaitingWidget::handleAbort() {
    m_abortButton->setText(tr("Vorgang wird abgebrochen"));
    m_abortButton->setEnabled(false);
    StateHandler::getInstance()->setAbort();
}

} // namespace Brenlix::GUI

#include "gui/frame/MainFrame.h"

#include "gui/WindowManager.h"
#include "gui/controls/layouts.h"
#include "gui/frame/KeyRouter.h"
#include "gui/frame/ResizeWidget.h"
#include "gui/frame/StrayInput.h"
#include "gui/frame/desktop.h"

#include <QAbstractButton>
#include <QCloseEvent>
#include <QScopedValueRollback>
#include <QScreen>

namespace Brenlix::GUI {

namespace {

constexpr int GRIP_SIZE = 16;

void focusRenderView() {
    WindowManager::getInstance()->focusRenderView();
}

} // namespace

MainFrame::MainFrame(QWidget* parent)
    : BaseWidget(parent), m_keys(*new KeyRouter(this)),
      m_grip(makeNamed<ResizeWidget>(this, "main-resize", GRIP_SIZE, GRIP_SIZE)) {
    setObjectName("main");
    new StrayInput(this);
    setFocusPolicy(Qt::ClickFocus); // a click on its tools gives the 3D view the keys
    setMinimumSize(QSize(1024, 550).boundedTo(screen()->availableSize()));
    setWindowTitle("brenlix");
    m_grip->setCursor(Qt::SizeFDiagCursor);
    connect(m_grip, &ResizeWidget::resizingStarted, this, &MainFrame::resizingStarted);
    connect(m_grip, &ResizeWidget::resizingFinished, this, &MainFrame::resizingFinished);
}

void MainFrame::closeWindow() {
    const QScopedValueRollback closing(m_isClosing, true);
    close();
}

void MainFrame::setMaximized(bool max) {
    if (max != m_isMaximized) {
        noteMaximized(max, {pos(), size()});
        max ? showMaximized() : showNormal();
        // A window manager would take a geometry of ours for the user's wish.
        if (!DESKTOP::maximizes())
            setGeometry(max ? screen()->availableGeometry() : QRect(m_normalPosition, m_normalSize));
    }
    focusRenderView();
}

void MainFrame::noteMaximized(bool max, const QRect& normal) {
    m_isMaximized = max;
    if (max) {
        m_normalPosition = normal.topLeft();
        m_normalSize = normal.size();
    }
    placeGrip();
}

void MainFrame::showMinimized() {
    Q_EMIT visibilityChanged(false);
    QWidget::showMinimized();
}

void MainFrame::showNormal() {
    Q_EMIT visibilityChanged(true);
    QWidget::showNormal();
    focusRenderView();
}

void MainFrame::placeGrip() {
    m_grip->move(width() - GRIP_SIZE, height() - GRIP_SIZE);
    m_grip->raise();
    m_grip->setVisible(!m_isMaximized);
}

bool MainFrame::event(QEvent* event) {
    // A dialog that opens at the press of a button takes its release.
    if (event->type() == QEvent::WindowBlocked)
        for (QAbstractButton* const button : findChildren<QAbstractButton*>())
            button->setDown(false);
    return BaseWidget::event(event);
}

void MainFrame::changeEvent(QEvent* event) {
    BaseWidget::changeEvent(event);
    if (event->type() == QEvent::ActivationChange && isActiveWindow()) Q_EMIT windowFocused();
    // The desktop can maximise and restore too.
    if (event->type() == QEvent::WindowStateChange && event->spontaneous() && !isMinimized() &&
        isMaximized() != m_isMaximized)
        noteMaximized(isMaximized(), normalGeometry());
}

void MainFrame::closeEvent(QCloseEvent* event) {
    event->setAccepted(m_isClosing);
    if (!m_isClosing) WindowManager::getInstance()->shutdown();
}

void MainFrame::focusInEvent(QFocusEvent* event) {
    BaseWidget::focusInEvent(event);
    focusRenderView();
}

void MainFrame::hideEvent(QHideEvent*) {
    Q_EMIT visibilityChanged(false);
}

void MainFrame::keyPressEvent(QKeyEvent* event) {
    BaseWidget::keyPressEvent(event);
    Q_EMIT shortcutEvent(event);
    m_keys.handleUnused(*event);
}

void MainFrame::moveEvent(QMoveEvent*) {
    Q_EMIT windowMoved();
    focusRenderView();
}

void MainFrame::resizeEvent(QResizeEvent*) {
    placeGrip();
}

void MainFrame::showEvent(QShowEvent* event) {
    if (event->spontaneous()) Q_EMIT showRequest();
    m_grip->setAttribute(Qt::WA_NativeWindow); // nothing else shows over the 3D view
    placeGrip();
    Q_EMIT visibilityChanged(true);
    focusRenderView();
}

} // namespace Brenlix::GUI

#include "gui/frame/MainWindow.h"

#include "gui/WindowManager.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainFrame.h"
#include "gui/frame/MainMenu.h"

#include <QFocusEvent>

namespace Brenlix::GUI {

MainWindow::MainWindow(QWidget* parent, Qt::WindowFlags flags)
    : m_frame(new MainFrame(parent)), m_menu(new MainMenu(m_frame)) {
    setFocusPolicy(Qt::StrongFocus);
    setTabPosition(Qt::AllDockWidgetAreas, QTabWidget::North);
    setDockOptions(ForceTabbedDocks);
    // The panels at the sides need the whole height.
    setCorner(Qt::BottomLeftCorner, Qt::LeftDockWidgetArea);
    setCorner(Qt::BottomRightCorner, Qt::RightDockWidgetArea);

    m_frame->setObjectName("main_frame");
    m_frame->setWindowFlags(Qt::Window | flags);
    m_frame->setContentsMargins(1, 1, 1, 1); // for the skin's border
    m_menu->initialize();
    connect(m_menu, &MainMenu::maximize, m_frame, &MainFrame::setMaximized);

    setParent(m_frame);
    auto* const column = tightLayout<QVBoxLayout>(m_frame);
    column->addWidget(m_menu);
    column->addWidget(this);
}

void MainWindow::update() {
    m_frame->update();
    Q_EMIT updatedMainWnd();
}

void MainWindow::show() {
    m_frame->show();
}

void MainWindow::hide() {
    m_frame->hide();
}

void MainWindow::showFullScreen() {
    m_frame->showFullScreen();
}

void MainWindow::showMaximized() {
    m_frame->showMaximized();
}

void MainWindow::showMinimized() {
    m_frame->showMinimized();
}

void MainWindow::showNormal() {
    m_frame->showNormal();
}

void MainWindow::setWindowTitle(const QString& title) {
    m_menu->setWindowTitle(title);
}

QString MainWindow::windowTitle() const {
    return m_menu->windowTitle();
}

ToolBar* MainWindow::standardToolBar() const {
    return m_menu->standardToolBar();
}

QStatusBar* MainWindow::statusBar() const {
    return m_menu->statusBar();
}

/// A click on a tool leaves the focus here, but the tool's keys are the 3D view's.
void MainWindow::focusInEvent(QFocusEvent* event) {
    QMainWindow::focusInEvent(event);
    if (event->reason() == Qt::MouseFocusReason) WindowManager::getInstance()->focusRenderView();
}

} // namespace Brenlix::GUI

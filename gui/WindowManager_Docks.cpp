#include "gui/WindowManager.h"

#include "globals/settings/ConfigManager.h"
#include "gui/ToolBar.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainFrame.h"
#include "gui/frame/MainWindow.h"

#include <QDockWidget>

namespace Brenlix::GUI {

namespace {

const QString TOOL_BAR_SETTINGS = "Main_Window_Tool_Bar";

/// The four sides of the window, in the order of their areas.
constexpr struct Side {
    Qt::DockWidgetArea docks;
    Qt::ToolBarArea toolBars;
    const char* buttonName;
    QSize buttonSize;
} SIDES[] = {
    {Qt::TopDockWidgetArea, Qt::TopToolBarArea, "top_dock_area_button", {70, 13}},
    {Qt::LeftDockWidgetArea, Qt::LeftToolBarArea, "left_dock_area_button", {14, 50}},
    {Qt::BottomDockWidgetArea, Qt::BottomToolBarArea, "bottom_dock_area_button", {70, 13}},
    {Qt::RightDockWidgetArea, Qt::RightToolBarArea, "right_dock_area_button", {14, 50}},
};

const Side& sideOf(WindowManager::E_DisplayArea area) {
    return SIDES[(area - WindowManager::E_DA_TOP_DOCK) % std::size(SIDES)];
}

/// Changes the area of a dock or tool bar to that of the side where it is now; `top` is the first of the
/// four.
template<typename QtArea>
void follow(WindowManager::E_DisplayArea& area, QtArea Side::*kind, QtArea now,
            WindowManager::E_DisplayArea top) {
    for (const Side& side : SIDES)
        if (side.*kind == now) area = WindowManager::E_DisplayArea(top + (&side - SIDES));
}

QPoint buttonPlace(Qt::DockWidgetArea side, const QSize& button, const QSize& view) {
    constexpr int BELOW_TOP = 29;
    if (side == Qt::LeftDockWidgetArea) return {0, BELOW_TOP};
    if (side == Qt::RightDockWidgetArea) return {view.width() - button.width(), BELOW_TOP};
    return {view.width() / 2 - button.width() / 2,
            side == Qt::TopDockWidgetArea ? 0 : view.height() - button.height()};
}

} // namespace

// Into the main window and out of it

void WindowManager::dockNew(S_ManagedWidget& record) {
    auto* const dock = static_cast<QDockWidget*>(record.widget);
    putBack(record);
    if (record.area == E_DA_RIGHT_DOCK) dock->show();
    for (QWidget* const other : getAllWidgets(record.state, record.area)) {
        if (other == dock || !other->isVisible()) continue;
        m_mainWindow->tabifyDockWidget(static_cast<QDockWidget*>(other), dock);
        break;
    }
    dock->raise();
    updateDockAreaButtons();
}

void WindowManager::addToolBar(const S_ManagedWidget& record) {
    putBack(record);
    if (record.area == E_DA_TOP_TOOLBAR)
        record.widget->restoreGeometry(
            ConfigManager::getInstance()->getSetting(TOOL_BAR_SETTINGS, record.id).toByteArray());
    record.widget->show();
}

void WindowManager::storeToolBarGeometry(const S_ManagedWidget& record) {
    ConfigManager::getInstance()->setSetting(TOOL_BAR_SETTINGS, record.id, record.widget->saveGeometry());
}

void WindowManager::putBack(const S_ManagedWidget& record) {
    if (record.area == E_DA_WINDOW || record.area == E_DA_MENU) record.widget->show();
    if (record.widget->isVisible()) return;
    if (record.isDock())
        m_mainWindow->addDockWidget(sideOf(record.area).docks, static_cast<QDockWidget*>(record.widget));
    if (record.isToolBar())
        m_mainWindow->addToolBar(sideOf(record.area).toolBars, static_cast<ToolBar*>(record.widget));
}

void WindowManager::takeOut(S_ManagedWidget& record) {
    if (record.isDock()) m_mainWindow->removeDockWidget(static_cast<QDockWidget*>(record.widget));
    if (record.isToolBar()) {
        auto* const bar = static_cast<ToolBar*>(record.widget);
        if (m_mainWindow->layout()->indexOf(bar) >= 0)
            follow(record.area, &Side::toolBars, m_mainWindow->toolBarArea(bar), E_DA_TOP_TOOLBAR);
        m_mainWindow->removeToolBar(bar);
    }
    record.widget->hide();
}

void WindowManager::watchDock(QDockWidget* dock) {
    connect(dock, &QDockWidget::dockLocationChanged, this, &WindowManager::dockLocationChanged);
    connect(dock, &QDockWidget::topLevelChanged, this, &WindowManager::dockFloatingChanged);
    connect(dock, &QDockWidget::visibilityChanged, this, &WindowManager::handleDockVisibility);
}

void WindowManager::dockLocationChanged(Qt::DockWidgetArea side) {
    follow(recordOf(static_cast<QWidget*>(sender()))->area, &Side::docks, side, E_DA_TOP_DOCK);
    updateDockAreaButtons();
}

void WindowManager::dockFloatingChanged(bool floating) {
    if (!floating) return;
    recordOf(static_cast<QWidget*>(sender()))->area = E_DA_WINDOW;
    updateDockAreaButtons();
}

std::vector<QDockWidget*> WindowManager::docksAt(Qt::DockWidgetArea side, bool ofCurrentState) const {
    std::vector<QDockWidget*> docks;
    for (const S_ManagedWidget& record : m_records) {
        if (!record.isDock() || (ofCurrentState && record.state != m_state)) continue;
        auto* const dock = static_cast<QDockWidget*>(record.widget);
        if (m_mainWindow->dockWidgetArea(dock) == side) docks.push_back(dock);
    }
    return docks;
}

// The buttons that fold a side away

void WindowManager::createDockAreaButtons() {
    for (const Side& side : SIDES) {
        auto* const button = makeNamed<PushButton>(getMainWidget(), side.buttonName, side.buttonSize.width(),
                                                   side.buttonSize.height());
        button->setAttribute(Qt::WA_NativeWindow); // nothing else shows over the 3D view
        button->setFocusPolicy(Qt::NoFocus);
        button->setCheckable(true);
        button->setChecked(true);
        button->hide();
        connect(button, &PushButton::toggled, this, [this, &side](bool on) {
            toogleDockWidgets(side.docks, on);
            focusRenderView();
        });
        m_dockAreaButtons[side.docks] = button;
    }
    connect(getMainWidget(), &MainFrame::visibilityChanged, this, &WindowManager::handleVisibilityChanged);
    connect(getMainWidget(), &MainFrame::windowMoved, this, &WindowManager::updateDockAreaButtons);
    connect(m_mainWindow, &MainWindow::updatedMainWnd, this, &WindowManager::updateDockAreaButtons);
}

void WindowManager::updateDockAreaButtons() {
    const QWidget* const view = m_mainWindow->centralWidget();
    if (!m_isFrameVisible || !view->isVisible()) return;
    for (const auto& [side, button] : m_dockAreaButtons) {
        button->move(view->mapTo(getMainWidget(), buttonPlace(side, button->size(), view->size())));
        button->raise();
        button->setVisible(hasDockWidgets(side));
    }
}

void WindowManager::handleVisibilityChanged(bool visible) {
    m_isFrameVisible = visible;
    if (visible) return updateDockAreaButtons();
    for (const auto& [side, button] : m_dockAreaButtons)
        button->hide();
}

void WindowManager::handleDockVisibility(bool visible) {
    const Qt::DockWidgetArea shownAt = m_mainWindow->dockWidgetArea(static_cast<QDockWidget*>(sender()));
    for (const auto& [side, button] : m_dockAreaButtons) {
        // Only for a side that has got its first dock or lost its last one. Its docks stay as they are.
        if (button->isVisible() == visible || hasDockWidgets(side) != visible) continue;
        if (visible && side != shownAt) continue; // may be folded
        const QSignalBlocker quiet(button);
        button->setChecked(visible);
    }
}

bool WindowManager::isDockPanelVisible(Qt::DockWidgetArea side) const {
    return m_dockAreaButtons.count(side) && m_dockAreaButtons.at(side)->isChecked();
}

void WindowManager::toggleDockAreaButton(Qt::DockWidgetArea sides) {
    for (const auto side :
         {Qt::TopDockWidgetArea, Qt::LeftDockWidgetArea, Qt::RightDockWidgetArea, Qt::BottomDockWidgetArea})
        if ((sides & side) && hasDockWidgets(side)) m_dockAreaButtons.at(side)->click();
    m_mainWindow->update();
}

void WindowManager::toogleDockWidgets(Qt::DockWidgetArea side, bool visible) {
    updateDockAreaButtons();
    for (QDockWidget* const dock : docksAt(side, false)) {
        dock->setVisible(visible);
        setdockVisibilityChanged(side, visible);
    }
}

void WindowManager::setdockVisibilityChanged(Qt::DockWidgetArea side, bool visible) {
    const QSignalBlocker quiet(m_dockAreaButtons.at(side));
    m_dockAreaButtons.at(side)->setChecked(visible);
    Q_EMIT dockVisibilityChanged(side, visible);
}

} // namespace Brenlix::GUI

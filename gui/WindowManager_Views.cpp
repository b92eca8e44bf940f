#include "gui/WindowManager.h"

#include "gui/BrowserWidget.h"
#include "gui/ToolBar.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainWindow.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/WebWidget.h"

#include <QAction>
#include <QTabWidget>

namespace Brenlix::GUI {

// Switching the view

bool WindowManager::switchState(E_DisplayState state) {
    if (state == m_state) return true;
    if (!maySwitchTo(state)) return false;

    forceClearComplexStateMessage(false);
    Q_EMIT prepareDisplayStateChange(m_state);

    // Docks and tool bars push the centre and each other about while they come and go, with all that is to be
    // seen there. So they come to an empty window, and the centre last.
    QWidget* const center = m_mainWindow->centralWidget();
    center->hide();
    for (const auto& [action, shownIn] : m_modeActions)
        action->setVisible(shownIn == state || shownIn == E_DS_ALL);
    for (S_ManagedWidget& record : m_records)
        if (record.state != E_DS_ALL && record.state != state) takeOut(record);
    m_mainWindow->repaint();
    if (m_mainWindow->isVisible()) m_mainWindow->activateWindow();
    for (const S_ManagedWidget& record : m_records)
        if (record.state == state) putBack(record);
    showViewOf(state);

    m_state = state;
    Q_EMIT displayStateChanged(state);
    center->show();
    focusRenderView();
    if (const auto* const browser = qobject_cast<BrowserWidget*>(getCurrentCentralWidget()))
        browser->getWebWidget()->setFocus(); // or one of the window's buttons would get it
    setStateMessage(E_ST_INFO, {}, CLEAR_NOW);
    m_mainWindow->update();
    return true;
}

bool WindowManager::maySwitchTo(E_DisplayState state) {
    using namespace ROZOZODOZERI;
    if (state != E_DS_RENDERVIEW) return state == E_DS_MANAGEMENTVIEW || state == E_DS_WEBVIEW;
    if (ConnectionManager::getInstance()->getStateHandler()->getCurrentUser().getState() ==
        User::E_US_LOGGED_IN)
        return true;
    showMessageBox(tr("Nicht angemeldet"), tr("Um diese Aktion durchzuführen müssen Sie angemeldet sein."));
    return false;
}

void WindowManager::showViewOf(E_DisplayState state) {
    if (state == E_DS_RENDERVIEW) {
        titleBar()->setRenderColorBar();
        setCentralWidget(m_renderView);
    } else if (state == E_DS_MANAGEMENTVIEW) {
        titleBar()->setMenuColorBar();
        setCentralWidget(m_managementView);
    } else {
        titleBar()->setWebColorBar();
        setCentralWidget(m_webView);
        if (getMainBrowserWidget()->getWebWidget()->url().isEmpty()) getMainBrowserWidget()->loadStartSite();
    }
}

void WindowManager::switchToLastActiveState() {
    if (m_previousCentral) switchState(m_previousCentral->state);
}

bool WindowManager::switchAndShow(const QString& id) {
    const S_ManagedWidget* const wanted = recordOf(id);
    if (!wanted || (wanted->state != E_DS_ALL && !switchState(wanted->state))) return false;
    S_ManagedWidget* const record = recordOf(id); // whoever heard of the switch may have removed it
    if (record) bringToFront(record);
    return record;
}

void WindowManager::bringToFront(S_ManagedWidget* record) {
    if (!record->isCentral()) {
        record->widget->show();
    } else if (m_webTabs->indexOf(record->widget) >= 0) {
        setCentralWidget(m_webView);
        m_webTabs->setCurrentWidget(record->widget);
    } else {
        setCentralWidget(record);
    }
}

void WindowManager::setCentralWidget(S_ManagedWidget* record) {
    if (record == m_central) return;
    if (record->button) record->button->setChecked(true);
    if (m_central) {
        m_central->widget->hide();
        m_centralLayout->removeWidget(m_central->widget);
        if (m_central == m_webView) hideActions(m_currentWebTab);
        hideActions(m_central);
        m_previousCentral = m_central;
    }

    m_central = record;
    m_centralLayout->addWidget(record->widget);
    record->widget->show();
    showActions(record);
    if (record == m_webView) handleTabCurrentChanged(m_webTabs->currentIndex());
    if (record != m_managementView) return;
    for (const S_ManagedWidget* const column : {m_column1, m_column2})
        if (column) column->widget->show();
}

QWidget* WindowManager::getCurrentCentralWidget() const {
    const auto* const tabs = qobject_cast<QTabWidget*>(widgetOf(m_central));
    return tabs ? tabs->currentWidget() : widgetOf(m_central);
}

// The tabs of the title bar

void WindowManager::buttonPressed(E_DisplayState state, PushButton* tab) {
    PushButton* const checked = switchState(state) ? tab : m_central ? m_central->button : nullptr;
    if (checked) checked->setChecked(true);
    focusRenderView();
}

void WindowManager::makeLastTab(E_DisplayState state, MainMenu::E_TabPosition position) {
    if (state != E_DS_MANAGEMENTVIEW && state != E_DS_WEBVIEW) return;
    PushButton* const tab = (state == E_DS_WEBVIEW ? m_webView : m_managementView)->button;
    titleBar()->removeTab(tab);
    titleBar()->addTab(tab, position);
}

void WindowManager::gotoTab(unsigned int index) {
    if (PushButton* const tab = titleBar()->getAllTabs().value(int(index))) tab->click();
}

void WindowManager::gotoNeighbourTab(int step) {
    const QList<PushButton*> tabs = titleBar()->getAllTabs();
    for (int index = 0; index < tabs.size(); ++index)
        if (tabs[index]->isChecked()) return tabs[(index + step + tabs.size()) % tabs.size()]->click();
}

PushButton* WindowManager::addMode(const QString& title) {
    for (PushButton* const known : qAsConst(m_modeButtons))
        if (known->text() == title) return known;

    auto* const button = makeNamed<PushButton>(titleBar(), "main_menu-tab_render");
    button->setText(title);
    connect(button, &PushButton::clicked, this, [this, button] { buttonPressed(E_DS_RENDERVIEW, button); });
    titleBar()->addTab(button, MainMenu::E_TP_LEFT);
    m_modeButtons << button;
    return button;
}

bool WindowManager::removeMode(PushButton* button) {
    if (!m_modeButtons.removeOne(button)) return false;
    if (m_state == E_DS_RENDERVIEW) titleBar()->removeTab(button);
    return true;
}

bool WindowManager::removeMode(const QString& title) {
    const auto found = std::find_if(m_modeButtons.begin(), m_modeButtons.end(),
                                    [&](const PushButton* button) { return button->text() == title; });
    if (found == m_modeButtons.end()) return false;
    delete *found;
    m_modeButtons.erase(found);
    return true;
}

// Actions

void WindowManager::addModeAction(QAction* action, E_DisplayState state) {
    titleBar()->addModeTool(action);
    if (state != m_state) action->setVisible(false);
    m_modeActions.push_back({action, state});
}

void WindowManager::removeModeAction(QAction* action, E_DisplayState state) {
    const size_t before = m_modeActions.size();
    m_modeActions.remove_if([&](const S_ManagedModeAction& each) {
        return each.action == action && (state == E_DS_ALL || each.state == state);
    });
    if (m_modeActions.size() == before) return;
    // The action goes, so no other state can keep it.
    m_modeActions.remove_if([&](const S_ManagedModeAction& each) { return each.action == action; });
    titleBar()->removeModeTool(action);
    action->deleteLater();
}

void WindowManager::addAction(QAction* action) {
    const int width = m_menuToolBar->maximumWidth() - 2 * m_menuToolBar->layout()->contentsMargins().left();
    m_menuToolBar->addAction(action, {width, action->isSeparator() ? 5 : 40});
    if (action->isCheckable()) m_menuActions->addAction(action);
}

void WindowManager::removeAction(QAction* action) {
    m_menuToolBar->removeAction(action);
    m_menuActions->removeAction(action);
}

void WindowManager::addActionForRenderWidget(QAction* action) {
    if (!action) return;
    m_renderView->actions << action;
    if (m_central == m_renderView) showActions(m_renderView);
}

void WindowManager::removeActionFromRenderWidget(QAction* action) {
    if (m_renderView->actions.removeAll(action)) m_mainWindow->standardToolBar()->removeAction(action);
}

void WindowManager::showActions(const S_ManagedWidget* record) {
    for (QAction* const action : record->actions)
        m_mainWindow->standardToolBar()->addAction(action, action->isSeparator() ? QSize(3, 26)
                                                                                 : MainMenu::TOOL_SIZE);
}

void WindowManager::hideActions(const S_ManagedWidget* record) {
    if (!record) return;
    for (QAction* const action : record->actions)
        m_mainWindow->standardToolBar()->removeAction(action);
}

} // namespace Brenlix::GUI

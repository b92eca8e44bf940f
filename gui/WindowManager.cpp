#include "gui/WindowManager.h"

#include "globals/logging/logging.h"
#include "globals/sceneNames.h"
#include "gui/BrowserWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/ToolBar.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/frame/CentralWidget.h"
#include "gui/frame/MainFrame.h"
#include "gui/frame/MainWindow.h"
#include "gui/frame/StatusLine.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QScreen>
#include <QScrollArea>
#include <QStatusBar>
#include <QTabBar>
#include <QTabWidget>

namespace Brenlix::GUI {

using RENDERHOST::OgreWidget;
using namespace ROZOZODOZERI;

WindowManager* WindowManager::getInstance() {
    if (!s_instance) {
        s_instance = new WindowManager; // the parts of the window ask for it while they are made
        s_instance->createBasics();
    }
    return s_instance;
}

WindowManager::~WindowManager() {
    // The parts of the window tell of their end, when others are gone already.
    MainFrame* const frame = getMainWidget();
    frame->disconnect(this);
    for (const QObject* const part : frame->findChildren<QObject*>())
        part->disconnect(this);
    m_state = E_DS_ALL;
    m_statusLine = nullptr;
    delete frame;
    s_instance = nullptr;
}

void WindowManager::createBasics() {
    m_mainWindow = new MainWindow(nullptr, Qt::FramelessWindowHint);
    auto* const central = makeNamed<CentralWidget>(m_mainWindow, "wid_central_main_wnd");
    QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    policy.setRetainSizeWhenHidden(true); // or the docks would take its place
    central->setSizePolicy(policy);
    connect(central, &CentralWidget::widgetUpdated, this, &WindowManager::updateDockAreaButtons);
    m_centralLayout = tightLayout<QVBoxLayout>(central);
    m_mainWindow->setCentralWidget(central);

    m_renderWidget = new OgreWidget(central);
    connect(m_renderWidget, &OgreWidget::showMessage, this,
            qOverload<const QString&, const QString&, E_LogLevel>(&WindowManager::showMessageBox));
    if (!m_renderWidget->initialise(RENDER_WINDOW)) logError("The render window could not be created.");
    connect(&m_renderLoop, &QTimer::timeout, this, &WindowManager::updateRenderWindow);
}

void WindowManager::init() {
    if (m_webTabs) return;
    setMainWindowTitle(tr("brenlix - "));
    connect(ConnectionManager::getInstance()->getStateHandler(), &ApplicationStateHandler::userStateChanged,
            this, &WindowManager::handleUserStateChanged);
    connect(titleBar(), &MainMenu::showUserProfile, this, &WindowManager::showUser);
    connect(titleBar(), &MainMenu::showFeedbackFormRequested, this, &WindowManager::showFeedbackForm);
    connect(titleBar(), &MainMenu::requestLogout, this, &WindowManager::handleLogoutRequest);
    connect(titleBar(), &MainMenu::showHelpRequested, this, &WindowManager::handleShowHelpRequest);
    connect(getMainWidget(), &MainFrame::windowFocused, this, &WindowManager::handleWindowFocused);
    createDockAreaButtons();
    createWebTabs();

    m_managementView =
        addStandardView("management_view", createManagementView(), E_DS_MANAGEMENTVIEW, E_DA_CENTRAL_LEFT_TAB,
                        "Could not add the management widget to managed widgets");
    m_webView = addStandardView("web_tabs_view", m_webTabs, E_DS_WEBVIEW, E_DA_CENTRAL_RIGHT_TAB,
                                "Could not add the widget for the web tabs");
    auto* const portal = new BrowserWidget(false, m_mainWindow, QUrl());
    m_mainBrowser = addStandardView("main_browser_view", portal, E_DS_WEBVIEW, E_DA_CENTRAL,
                                    "A widget could not be added to the main window");
    m_renderView = addStandardView("render_view", m_renderWidget, E_DS_RENDERVIEW, E_DA_CENTRAL,
                                   "Could not add the render widget to managed widgets");
    restyle(m_managementView->button, "main_menu-menu_tab");
    restyle(m_webView->button, "main_menu-portal_tab");
    for (const auto side : {QTabBar::LeftSide, QTabBar::RightSide}) // the portal can't be closed
        m_webTabs->tabBar()->setTabButton(0, side, nullptr);
    createWindowMenu();

    m_statusLine = new StatusLine(m_mainWindow);
    getMainStatusBar()->addWidget(m_statusLine, 1);
    m_statusTimer.setSingleShot(true);
    connect(&m_statusTimer, &QTimer::timeout, this, [this] { forceClearComplexStateMessage(); });
    connect(StateHandler::getInstance(), &StateHandler::statusMessage, this,
            &WindowManager::showStatusMessage);
    connect(StateHandler::getInstance(), &StateHandler::messageWithdrawn, this,
            &WindowManager::withdrawStatusMessage);
    updateLanguage();
}

QWidget* WindowManager::createManagementView() {
    auto* const view = makeNamed<QScrollArea>(m_mainWindow, "main_toba_menu");
    view->setBackgroundRole(QPalette::Dark);
    view->setWidgetResizable(true);
    auto* const content = makeNamed<QWidget>(view, "main_menu-widget_content");
    content->setMinimumWidth(1024);
    view->setWidget(content);
    m_managementLayout = tightLayout<QHBoxLayout>(content, Qt::AlignLeft);
    m_managementLayout->addStrut(470); // it may get higher: then the view scrolls

    m_menuToolBar = makeNamed<ToolBar>(m_mainWindow, "main_menu-menu", 200);
    m_menuToolBar->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    m_menuToolBar->setOrientation(Qt::Vertical);
    m_menuToolBar->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Expanding);
    m_menuToolBar->setRoom(10, 0);
    m_menuToolBar->setToolTipsVisible(false);
    m_managementLayout->addWidget(m_menuToolBar);
    m_menuActions = GuiElementFactory::generateActionGroup(this, true, {});
    return view;
}

void WindowManager::createWebTabs() {
    m_webTabs = makeNamed<QTabWidget>(m_mainWindow, "main_wnd-wid_web_tabs");
    m_webTabs->setDocumentMode(true);
    m_webTabs->setElideMode(Qt::ElideRight);
    m_webTabs->setTabBarAutoHide(true);
    m_webTabs->setTabsClosable(true);
    m_webTabs->setUsesScrollButtons(true);
    connect(m_webTabs, &QTabWidget::tabCloseRequested, this, &WindowManager::handleTabCloseRequest);
    connect(m_webTabs, &QTabWidget::currentChanged, this, &WindowManager::handleTabCurrentChanged);
}

WindowManager::S_ManagedWidget* WindowManager::addStandardView(const QString& id, QWidget* widget,
                                                               E_DisplayState state, E_DisplayArea area,
                                                               const char* error) {
    if (addWidget(id, widget, state, area, false, false)) return recordOf(id);
    logError(error);
    qFatal("assertion failure");
}

void WindowManager::createWindowMenu() {
    m_windowMenu = new QMenu(m_mainWindow);
    createToolMenu();
    titleBar()->addMenu(m_windowMenu);
}

void WindowManager::createToolMenu() {
    m_toolsMenu = m_windowMenu->addMenu(QString());
}

void WindowManager::showMainWindow() {
    constexpr int RENDER_LOOP_INTERVAL = 10;
    if (m_mainWindow->isVisible()) return;
    if (m_state == E_DS_ALL) switchState(E_DS_MANAGEMENTVIEW);
    setAutoUpdate(true, RENDER_LOOP_INTERVAL);
    m_mainWindow->show();
}

void WindowManager::updateLanguage() {
    handleUserStateChanged(ConnectionManager::getInstance()->getStateHandler()->getCurrentUser().getState());
    for (const auto& [view, title] : {std::pair{m_managementView, tr("Menü")}, {m_webView, tr("Portal")}}) {
        view->widget->setWindowTitle(title);
        view->button->setText(title);
    }
    m_webView->button->setToolTip(tr("brenlix im Internet"));
    m_windowMenu->setTitle(tr("&Window"));
    m_toolsMenu->setTitle(tr("&Toolleisten"));
}

void WindowManager::updateMenuLanguage() {
    m_menuToolBar->updateLanguage();
}

void WindowManager::handleUserStateChanged(User::E_UserState state) {
    const User& user = ConnectionManager::getInstance()->getStateHandler()->getCurrentUser();
    if (state == User::E_US_LOGGED_IN)
        titleBar()->setUserInfo(tr("Angemeldet als"), QString::fromStdString(user.getName()));
    else
        titleBar()->setUserInfo(tr("Nicht angemeldet"), {});
}

// The parts of the window

MainMenu* WindowManager::titleBar() const {
    return m_mainWindow->getMainMenu();
}

MainFrame* WindowManager::getMainWidget() const {
    return m_mainWindow->getMainFrame();
}

QStatusBar* WindowManager::getMainStatusBar() const {
    return m_mainWindow->statusBar();
}

QMenu* WindowManager::startMenu() const {
    return titleBar()->startMenu();
}

void WindowManager::toggleMainMenu() {
    titleBar()->setVisible(titleBar()->isHidden());
}

bool WindowManager::isMainMenuVisible() const {
    return titleBar()->isVisible();
}

void WindowManager::updateManagedWindows() {
    m_mainWindow->update();
}

void WindowManager::setMainWindowTitle(const QString& title) {
    m_mainWindow->setWindowTitle(title);
}

void WindowManager::posWidget(QWidget* widget, E_WidgetPosition position, QWidget* reference) {
    if (!widget || widget == reference || position < E_WP_TOP_LEFT || position > E_WP_BOTTOM_RIGHT) return;
    const QRect area =
        reference ? reference->frameGeometry() : QGuiApplication::primaryScreen()->availableGeometry();
    const QSize free = area.size() - widget->frameSize();
    const int cell = position - E_WP_TOP_LEFT;
    const QPoint shift(free.width() * (cell % 3) / 2, free.height() * (cell / 3) / 2);
    const QPoint global = reference ? reference->mapToGlobal(shift) : area.topLeft() + shift;
    widget->move(widget->isWindow() ? global : widget->parentWidget()->mapFromGlobal(global));
}

// The 3D view

void WindowManager::setRenderEventHandler(RENDERHOST::EventHandler* handler) {
    m_renderWidget->setEventHandler(handler);
}

void WindowManager::setLog(Log* log) {
    OgreWidget::setLog(log);
}

void WindowManager::focusRenderView() {
    if (m_state == E_DS_RENDERVIEW) m_renderWidget->setFocus(Qt::OtherFocusReason);
}

void WindowManager::handleWindowFocused() {
    if (m_state != E_DS_RENDERVIEW) return;
    updateDockAreaButtons();
    focusRenderView();
    Q_EMIT renderFrameRequest();
}

void WindowManager::setAutoUpdate(bool on, int interval) {
    m_renderLoop.setInterval(interval);
    on ? startRenderLoop() : stopRenderLoop();
}

void WindowManager::updateRenderWindow() {
    // Not `update`: Qt would take this widget's request for one of the whole window, and leave whatever moves
    // or changes its size in there unpainted until the next input.
    m_renderWidget->repaint();
}

} // namespace Brenlix::GUI

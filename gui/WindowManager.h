#pragma once

#include "globals/logging/Log.h"
#include "globals/progress/StateHandler.h"
#include "gui/frame/MainMenu.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/User.h"

#include <QTimer>
#include <list>
#include <map>
#include <vector>

class QActionGroup;
class QDockWidget;
class QSplashScreen;
class QTabWidget;

namespace Brenlix::RENDERHOST {
class EventHandler;
class OgreWidget;
} // namespace Brenlix::RENDERHOST

namespace Brenlix::GUI {

class BrowserWidget;
class MainWindow;
class StatusLine;

/// Knows the main window and decides where everything else is shown in it.
///
/// The window shows one of three views at a time: the 3D view with its docks and tool bars, the menu, or the
/// web pages. A widget is registered under an id with the view it belongs to and its area there.
/// Make it with `getInstance` once OGRE is started; then `init`, register what there is, `showMainWindow`.
class WindowManager : public QObject {
    Q_OBJECT

public:
    enum E_DisplayState : int {
        E_DS_RENDERVIEW = 1,
        E_DS_MANAGEMENTVIEW = 2,
        E_DS_WEBVIEW = 3,
        E_DS_ALL = 4 ///< of what every view shows; also the state before the first switch
    };

    enum E_DisplayArea : int {
        E_DA_NONE = 0,
        E_DA_MENU = 1,
        E_DA_COLUMN_1 = 2, ///< beside the menu; replaces both columns
        E_DA_COLUMN_2 = 3,
        E_DA_COLUMN_1_HIDDEN = 4,
        E_DA_CENTRAL_LEFT_TAB = 5,
        E_DA_CENTRAL_RIGHT_TAB = 6,
        E_DA_CENTRAL = 7, ///< for a browser: a page of the web view
        E_DA_WINDOW = 8,
        E_DA_TOP_DOCK = 9,
        E_DA_LEFT_DOCK = 10,
        E_DA_BOTTOM_DOCK = 11,
        E_DA_RIGHT_DOCK = 12,
        E_DA_TOP_TOOLBAR = 13,
        E_DA_LEFT_TOOLBAR = 14,
        E_DA_BOTTOM_TOOLBAR = 15,
        E_DA_RIGHT_TOOLBAR = 16
    };

    enum E_ManagementColum : int { E_MC_FIRST = 1, E_MC_SECOND = 2, E_MC_BOTH = 3 };

    enum E_WidgetPosition : int {
        E_WP_TOP_LEFT = 1,
        E_WP_TOP,
        E_WP_TOP_RIGHT,
        E_WP_LEFT,
        E_WP_CENTER,
        E_WP_RIGHT,
        E_WP_BOTTOM_LEFT,
        E_WP_BOTTOM,
        E_WP_BOTTOM_RIGHT
    };

    /// As the time-out of a status message: clear the line, and bring the permanent message back.
    static constexpr int CLEAR_NOW = 1;

    static WindowManager* getInstance();
    static bool hasInstance() { return s_instance; }
    ~WindowManager() override; ///< takes the window along

    // The window and its render loop: WindowManager.cpp

    void init();
    void showMainWindow();
    void updateLanguage();
    void updateMenuLanguage();

    MainFrame* getMainWidget() const;
    QStatusBar* getMainStatusBar() const;
    RENDERHOST::OgreWidget* getRenderWidget() const { return m_renderWidget; }
    QMenu* startMenu() const;
    QMenu* toolsMenu() const { return m_toolsMenu; }
    void toggleMainMenu();
    bool isMainMenuVisible() const;

    void setRenderEventHandler(RENDERHOST::EventHandler* handler);
    void setLog(Log* log);
    void focusRenderView(); ///< gives the 3D view the keys, if it is the current view

    /// The timer that repaints the 3D view; intervals are milliseconds.
    void setAutoUpdate(bool on, int interval);
    void setAutoUpdateInterval(int interval) { m_renderLoop.setInterval(interval); }
    int getAutoUpdateIntervall() const { return m_renderLoop.interval(); }
    bool getAutoUpdateState() const { return m_renderLoop.isActive(); }

    /// Docks and tool bars have fixed places, so these four have nothing to remember.
    void saveMainWindowState(const QString&) {}
    void restoreMainWindowState(const QString&) {}
    void setSplashScreen(QSplashScreen*) {}
    void setLastActiveMode(PushButton*) {}

    /// Moves a widget to that place of the reference, or of the screen when that is null.
    static void posWidget(QWidget* widget, E_WidgetPosition position, QWidget* reference);

    // Managed widgets: WindowManager_Widgets.cpp

    /// Hides the widget first, also when it is refused. `activate` brings a central widget to the front.
    bool addWidget(const QString& id, QWidget* widget, E_DisplayState state, E_DisplayArea area,
                   bool deleteOnRemove, bool activate);
    bool removeWidget(const QString& id);
    bool removeWidget(QWidget* widget, E_DisplayState state); ///< `E_DS_ALL`: from every state
    void clearManagementView(E_ManagementColum column);

    bool hasWidget(const QString& id) const { return recordOf(id); }
    bool hasWidget(QWidget* widget) const { return recordOf(widget); }
    QWidget* getWidget(const QString& id) const { return widgetOf(recordOf(id)); }
    std::vector<QWidget*> getAllWidgets(E_DisplayState state, E_DisplayArea area) const;
    E_DisplayArea getAreaForWidget(QWidget* widget) const;
    PushButton* getWidgetsButton(QWidget* widget) const;
    PushButton* getWidgetsButton(const QString& id) const;
    QWidget* getFirstManagementWidget() const { return widgetOf(m_column1); }
    QWidget* getSecondManagementWidget() const { return widgetOf(m_column2); }

    // The three views, their tabs and their actions: WindowManager_Views.cpp

    E_DisplayState getCurrentState() const { return m_state; }
    QWidget* getCurrentCentralWidget() const; ///< in the web view its current page
    void switchToLastActiveState();
    bool switchAndShow(const QString& id);

    void makeLastTab(E_DisplayState state, MainMenu::E_TabPosition position);
    void gotoTab(unsigned int index);
    void gotoNextTab() { gotoNeighbourTab(1); }
    void gotoPreviousTab() { gotoNeighbourTab(-1); }
    void fixTabs() { titleBar()->fixTabs(); }
    void enableMainMenuTabs() { titleBar()->setTabsEnabled(); }
    void disableMainMenuTabs() { titleBar()->setTabsDisabled(); }

    /// A tab that leads to the 3D view; the same title gives the same button.
    PushButton* addMode(const QString& title);
    bool removeMode(PushButton* button);   ///< leaves the button to the caller
    bool removeMode(const QString& title); ///< deletes it

    void addModeAction(QAction* action, E_DisplayState state);    ///< to the right of the status line
    void removeModeAction(QAction* action, E_DisplayState state); ///< and deletes it
    void addAction(QAction* action);                              ///< to the menu
    void removeAction(QAction* action);
    void addActionForRenderWidget(QAction* action); ///< to the left of the title
    void removeActionFromRenderWidget(QAction* action);
    bool renderWidgetHasAction(QAction* action) const { return m_renderView->actions.contains(action); }

    // Docks: WindowManager_Docks.cpp

    /// Whether the button of that side is on. After a switch of the view docks are hidden all the same.
    bool isDockPanelVisible(Qt::DockWidgetArea side) const;
    void setDockPanelVisible(Qt::DockWidgetArea side, bool visible) { toogleDockWidgets(side, visible); }
    void toggleDockAreaButton(Qt::DockWidgetArea sides);

    // The status line: WindowManager_Status.cpp. A text is "headline::description". A time-out of 0 lets a
    // message stay; information and waiting yield to one that has a time-out.

    void setStateMessage(E_StateType type, const QString& text, int timeout);
    void setStateMessage(E_StateType type, const QString& headline, const QString& description, int timeout);

    /// What the line returns to in the 3D view.
    void setPermanentStateMessage(E_StateType type, const QString& text);
    void setPermanentStateMessage(E_StateType type, const QString& headline, const QString& description);

    // Web pages: WindowManager_Web.cpp

    BrowserWidget* getMainBrowserWidget() const;
    bool setCentralWidget(BrowserWidget* browser);
    void gotoWebTab(unsigned int index);
    void updateCurrentWebViews();

public Q_SLOTS:
    /// The 3D view needs a user who is signed in. Its docks and tool bars come back hidden.
    bool switchState(Brenlix::GUI::WindowManager::E_DisplayState state);

    void shutdown() { Q_EMIT applicationShutdown(); }
    void handleLogoutRequest() { Q_EMIT requestUserLogout(); }
    void updateRenderWindow();
    void updateManagedWindows();
    void setMainWindowTitle(const QString& title);
    void updateDockAreaButtons();

    void showStatusMessage(const QString& msg, Brenlix::E_StateType type = E_ST_INFO, int timeout = 0);
    void withdrawStatusMessage(const QString& msg); ///< does nothing unless it shows
    void clearComplexStateMessage(bool force_clear, bool restore_perm_msg = true);
    void forceClearComplexStateMessage(bool restore_perm_msg = true) {
        clearComplexStateMessage(true, restore_perm_msg);
    }
    static void showMessageBox(const QString& title, const QString& msg,
                               Brenlix::E_LogLevel msgType = E_LL_STATUS);

    void newBrowserTab(Brenlix::GUI::BrowserWidget* browser);
    void newBrowserWindow(Brenlix::GUI::BrowserWidget* browser, bool modal);
    void closeCurrentTab();
    void resetBrowserWidgets();
    void showCompleteHelpTab();
    void handleShowHelpRequest();
    void showFeedbackForm();
    void showUser();

Q_SIGNALS:
    void prepareDisplayStateChange(Brenlix::GUI::WindowManager::E_DisplayState state); ///< the one being left
    void displayStateChanged(Brenlix::GUI::WindowManager::E_DisplayState state);
    void dockVisibilityChanged(Qt::DockWidgetArea side, bool visible);
    void renderFrameRequest();
    void applicationShutdown();
    void requestUserLogout();

private:
    struct S_ManagedWidget {
        QString id;
        QWidget* widget;    ///< the record goes when the widget does
        PushButton* button; ///< its tab, or null
        E_DisplayState state;
        E_DisplayArea area;
        QList<QAction*> actions; ///< in the title bar while it is the central widget
        bool deleteOnRemove;

        bool isCentral() const { return area >= E_DA_CENTRAL_LEFT_TAB && area <= E_DA_CENTRAL; }
        bool isDock() const { return area >= E_DA_TOP_DOCK && area <= E_DA_RIGHT_DOCK; }
        bool isToolBar() const { return area >= E_DA_TOP_TOOLBAR; }
    };

    struct S_ManagedModeAction {
        QAction* action;
        E_DisplayState state;
    };

    WindowManager() = default;
    MainMenu* titleBar() const;
    void createBasics();
    QWidget* createManagementView();
    void createWebTabs();
    S_ManagedWidget* addStandardView(const QString& id, QWidget* widget, E_DisplayState state,
                                     E_DisplayArea area, const char* error);
    void createWindowMenu();
    void createToolMenu();
    void startRenderLoop() { m_renderLoop.start(); }
    void stopRenderLoop() { m_renderLoop.stop(); }
    void handleUserStateChanged(ROZOZODOZERI::User::E_UserState state);
    void handleWindowFocused();

    S_ManagedWidget* recordOf(const QString& id) const;
    S_ManagedWidget* recordOf(const QWidget* widget) const;
    static QWidget* widgetOf(const S_ManagedWidget* record) { return record ? record->widget : nullptr; }
    bool isShownNow(E_DisplayState state) const { return state == m_state || state == E_DS_ALL; }
    bool accepts(QWidget* widget, E_DisplayState state, E_DisplayArea area) const;
    void place(S_ManagedWidget& record);
    void placeInColumn(S_ManagedWidget& record);
    void placeInCenter(S_ManagedWidget& record);
    bool removeWidget(S_ManagedWidget* record);
    template<typename Predicate>
    bool removeWidgetsIf(Predicate matches);
    bool yieldCenter(const S_ManagedWidget& record);
    void forget(const S_ManagedWidget* record);

    bool maySwitchTo(E_DisplayState state);
    void showViewOf(E_DisplayState state);
    void setCentralWidget(S_ManagedWidget* record);
    void bringToFront(S_ManagedWidget* record);
    void showActions(const S_ManagedWidget* record);
    void hideActions(const S_ManagedWidget* record);
    void buttonPressed(E_DisplayState state, PushButton* tab);
    void gotoNeighbourTab(int step);

    void createDockAreaButtons();
    void watchDock(QDockWidget* dock);
    void dockLocationChanged(Qt::DockWidgetArea side); ///< of the dock that tells it, like the next
    void dockFloatingChanged(bool floating);
    void dockNew(S_ManagedWidget& record);
    void addToolBar(const S_ManagedWidget& record);
    void storeToolBarGeometry(const S_ManagedWidget& record);
    void putBack(const S_ManagedWidget& record);
    void takeOut(S_ManagedWidget& record);
    std::vector<QDockWidget*> docksAt(Qt::DockWidgetArea side, bool ofCurrentState) const;
    bool hasDockWidgets(Qt::DockWidgetArea side) const { return !docksAt(side, true).empty(); }
    void toogleDockWidgets(Qt::DockWidgetArea side, bool visible);
    void setdockVisibilityChanged(Qt::DockWidgetArea side, bool visible);
    void handleDockVisibility(bool visible);
    void handleVisibilityChanged(bool visible);

    static void showMessageBox(const QString& title, const QString& text, E_LogLevel level,
                               Qt::TextFormat format);

    void watchBrowser(BrowserWidget* browser);
    void buttonTextChanged(const QString& title); ///< of the page that tells it, like the next
    void handleBrowserWidgetCloseRequest();
    void addWebPage(S_ManagedWidget& record);
    void removeWebPage(const S_ManagedWidget& record);
    void handleTabCloseRequest(int index);
    void handleTabCurrentChanged(int index);
    QString newPageId() const;
    void showServerPage(const QString& id, ROZOZODOZERI::UrlManager::E_UrlType type, const char* error,
                        const QString& message);

    static inline WindowManager* s_instance = nullptr;

    MainWindow* m_mainWindow = nullptr;
    RENDERHOST::OgreWidget* m_renderWidget = nullptr;
    QBoxLayout* m_centralLayout = nullptr;
    QBoxLayout* m_managementLayout = nullptr;
    ToolBar* m_menuToolBar = nullptr;
    QActionGroup* m_menuActions = nullptr;
    QTabWidget* m_webTabs = nullptr;
    QMenu *m_windowMenu = nullptr, *m_toolsMenu = nullptr;
    QTimer m_renderLoop;
    bool m_isFrameVisible = false;

    mutable std::list<S_ManagedWidget> m_records; ///< in the order of registration
    // The records that have a role. These four are there from `init` on:
    S_ManagedWidget *m_renderView = nullptr, *m_managementView = nullptr, *m_webView = nullptr,
                    *m_mainBrowser = nullptr;
    S_ManagedWidget *m_column1 = nullptr, *m_column2 = nullptr;
    S_ManagedWidget *m_central = nullptr, *m_previousCentral = nullptr, *m_currentWebTab = nullptr;
    E_DisplayState m_state = E_DS_ALL;

    std::map<Qt::DockWidgetArea, PushButton*> m_dockAreaButtons;
    QList<PushButton*> m_modeButtons;
    std::list<S_ManagedModeAction> m_modeActions;

    StatusLine* m_statusLine = nullptr;
    QTimer m_statusTimer; ///< runs while a message with a time-out shows
    E_StateType m_permanentType = E_ST_NONE;
    QString m_permanentText;
};

} // namespace Brenlix::GUI

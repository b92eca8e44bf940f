#pragma once

#include "gui/BaseWidget.h"
#include "gui/frame/WindowDrag.h"

class QBoxLayout;
class QButtonGroup;
class QLabel;
class QMenu;
class QStatusBar;

namespace Brenlix::GUI {

class MainFrame;
class PushButton;
class ToolBar;

/// The title bar of the window, in three rows: tools, title, user and window buttons; tabs, status line and
/// the tools of the view; a coloured line for the display state. The window is dragged by the title.
class MainMenu : public BaseWidget {
    Q_OBJECT

public:
    enum E_TabPosition : int { E_TP_LEFT = 1, E_TP_RIGHT = 2 };

    static constexpr int TAB_ROW_HEIGHT = 43;
    static constexpr QSize TOOL_SIZE{24, 24};

    explicit MainMenu(MainFrame* frame);
    void initialize();

    PushButton* addTab(const QString& text, E_TabPosition position);
    bool addTab(PushButton* button, E_TabPosition position);
    bool removeTab(PushButton* button);  ///< leaves the button to the caller
    bool removeTab(const QString& text); ///< deletes it
    bool hasTab(PushButton* button) const { return getAllTabs().contains(button); }
    bool hasTab(const QString& text) const { return tabWithText(text); }
    QList<PushButton*> getAllTabs() const; ///< from left to right
    void fixTabs();
    void setTabsEnabled() { enableTabs(true); }
    void setTabsDisabled() { enableTabs(false); }

    void addModeTool(QAction* action);
    void removeModeTool(QAction* action);

    QMenu* startMenu() const { return m_debugMenu; }
    void addMenu(QMenu* menu);

    void setRenderColorBar() { showColorBar(m_renderColorBar); }
    void setMenuColorBar() { showColorBar(m_menuColorBar); }
    void setWebColorBar() { showColorBar(m_webColorBar); }

    void setUserInfo(const QString& stateText, const QString& userName);
    QString windowTitle() const;

    ToolBar* standardToolBar() const { return m_toolBar; }
    QStatusBar* statusBar() const { return m_statusBar; }

public Q_SLOTS:
    void setWindowTitle(const QString& title);

Q_SIGNALS:
    void showUserProfile();
    void requestLogout();
    void maximize(bool max);
    void showFeedbackFormRequested();
    void showHelpRequested();

protected:
    void updateLanguage() override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

protected Q_SLOTS:
    void maximizeClicked();

private:
    QBoxLayout* makeTitleRow();
    QWidget* makeUserInfo();
    QBoxLayout* makeTabRow();
    PushButton* tabWithText(const QString& text) const;
    void enableTabs(bool enable);
    void showColorBar(QWidget* bar);

    MainFrame* const m_frame;
    QMenu* m_debugMenu = nullptr;
    ToolBar *m_toolBar = nullptr, *m_modeTools = nullptr;
    QLabel *m_title = nullptr, *m_userLabel = nullptr;
    PushButton *m_user = nullptr, *m_logout = nullptr, *m_feedback = nullptr, *m_help = nullptr;
    PushButton *m_minimize = nullptr, *m_maximize = nullptr, *m_close = nullptr;
    QStatusBar* m_statusBar = nullptr;
    QButtonGroup* m_tabs = nullptr;
    QBoxLayout *m_leftTabs = nullptr, *m_rightTabs = nullptr;
    QWidget *m_renderColorBar = nullptr, *m_menuColorBar = nullptr, *m_webColorBar = nullptr;
    WindowDrag m_drag;
};

} // namespace Brenlix::GUI

#pragma once

#include <QMainWindow>

namespace Brenlix::GUI {

class MainFrame;
class MainMenu;
class ToolBar;

/// Holds the central view, the docks and the tool bars. It lies in the frame, below the title bar, and makes
/// both; showing and hiding it means the frame.
class MainWindow : public QMainWindow {
    Q_OBJECT

public:
    QMenu* createPopupMenu() override { return nullptr; }

public Q_SLOTS:
    void update();
    void show();
    void hide();
    void showFullScreen();
    void showMaximized();
    void showMinimized();
    void showNormal();
    void setWindowTitle(const QString& title);

Q_SIGNALS:
    void updatedMainWnd();

protected:
    friend class WindowManager;

    MainWindow(QWidget* parent, Qt::WindowFlags flags);

    MainFrame* getMainFrame() const { return m_frame; }
    MainMenu* getMainMenu() const { return m_menu; }
    ToolBar* standardToolBar() const;
    QStatusBar* statusBar() const;
    QString windowTitle() const;

    void focusInEvent(QFocusEvent* event) override;

private:
    MainFrame* const m_frame; ///< the parent
    MainMenu* const m_menu;
};

} // namespace Brenlix::GUI

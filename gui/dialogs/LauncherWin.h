#pragma once

#include <QMainWindow>

class QBoxLayout;
class QLineEdit;
class QPushButton;
class QStackedWidget;

namespace Brenlix::GUI {

/// The face of a launcher and installer. It only shows and reports: whoever makes it does the work.
class LauncherWin : public QMainWindow {
    Q_OBJECT

public:
    enum E_DisplayMode : int {
        E_DM_START = 1,
        E_DM_PROGRESS = 2,
        E_DM_INSTALL = 3,
        E_DM_UNINSTALL = 4,
        E_DM_MAINTENANCE = 5
    };

    explicit LauncherWin(QWidget* parent = nullptr, Qt::WindowFlags flags = {});

    void setMode(E_DisplayMode mode);

    /// These three reach the page that shows now, if it has such a part.
    void setProgress(unsigned int percent);
    void setStateMessage(const QString& text);
    void showWebPage(const QUrl& url);

    void setStartButtonEnabled(bool enabled);
    bool isStartButtonEnabled() const;
    void appendStartButtonText(const QString& suffix); ///< in place of the last one

    void setInstallPath(const QString& path);
    QString getInstallPath() const;

Q_SIGNALS:
    void startPlanner();
    void startInstallation(QString install_path);
    void startRepair();
    void startUninstall();
    void startUninstall(bool del_pers_data);

private:
    QBoxLayout* addPage();
    template<typename Slot>
    QPushButton* addButton(QBoxLayout* layout, const QString& text, Slot slot);
    void addInstallationPage();
    void addUninstallPage();

    QStackedWidget* const m_pages; ///< in the order of the modes
    QPushButton* m_start;
    QLineEdit* m_installPath;
};

} // namespace Brenlix::GUI

#pragma once

#include "gui/BaseWidget.h"

#include <QPointer>
#include <QTimer>
#include <QUrl>

class QNetworkReply;
class QProgressBar;

namespace Brenlix::ROZOZODOZERI {
class WebWidget;
}

namespace Brenlix::GUI {

/// A page of the server as a tab, a window or the page of a dock: adds a progress bar, a title, the windows
/// and tabs that the page opens, and the dialog for its downloads.
class BrowserWidget : public BaseWidget {
    Q_OBJECT

public:
    /// An `intern` one lies in a panel and leaves the status bar alone. It takes over `webWidget` with the
    /// page that it shows, or else loads `startUrl`; "intern_wait" stands for none yet.
    BrowserWidget(bool intern, QWidget* parent, const QUrl& startUrl, bool = false,
                  ROZOZODOZERI::WebWidget* webWidget = nullptr);
    BrowserWidget(bool dashboard, bool intern, QWidget* parent, const QUrl& startUrl, bool = false,
                  ROZOZODOZERI::WebWidget* webWidget = nullptr);
    ~BrowserWidget() override;

    ROZOZODOZERI::WebWidget* getWebWidget() const { return m_view; }
    void setWebWidget(ROZOZODOZERI::WebWidget* webWidget);
    void setDashboard(bool dashboard);
    bool isIntern() const { return m_isIntern; }
    void setIntern(bool intern);

    void loadCurrentUrl();
    void loadStartSite();

    void addProgressBarToStatusBar();
    void removeProgressBarFromStatusBar();

public Q_SLOTS:
    void titleChanged(const QString& title);
    void displayLink(const QString& link, const QString& title, const QString& textContent);

Q_SIGNALS:
    void newBrowserWidget(Brenlix::GUI::BrowserWidget* browser, bool modal);
    void newBrowserTab(Brenlix::GUI::BrowserWidget* browser);
    void browserWidgetCloseRequested(); ///< it is up to its owner to hide and delete it
    void changedTitle(const QString& title);

protected:
    void updateLanguage() override;
    void closeEvent(QCloseEvent* event) override;

private:
    void adopt(ROZOZODOZERI::WebWidget* view);
    void startLoading();
    void finishedLoading(bool ok);
    void urlChanged(const QUrl& url);
    void handleCloseRequest();
    void handleGeometryChangeRequested(const QRect& geom);
    void newBrowserWindow(ROZOZODOZERI::WebWidget* view, bool tab);
    void createNewBrowserWindow(ROZOZODOZERI::WebWidget* view, bool tab);

    void handleDownloadRequest(QNetworkReply* reply);
    QString askWhereToSave(const QString& fileName);
    void handleDownloadProgress(qint64 received, qint64 total);
    void handleDownloadFinished();

    ROZOZODOZERI::WebWidget* m_view = nullptr;
    const QPointer<QProgressBar> m_progress; ///< a child, until the status bar has adopted it
    bool m_isProgressShown = false;
    QTimer m_resetTimer;
    QUrl m_currentUrl;
    bool m_isIntern;
};

} // namespace Brenlix::GUI

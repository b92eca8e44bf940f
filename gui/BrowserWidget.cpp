#include "gui/BrowserWidget.h"

#include "globals/filenames.h"
#include "globals/settings/ConfigManager.h"
#include "gui/WindowManager.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainFrame.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/Download.h"
#include "rozozodozeri/WebWidget.h"

#include <QFileDialog>
#include <QNetworkReply>
#include <QProgressBar>
#include <QStatusBar>
#include <QWebFrame>

namespace Brenlix::GUI {

using ROZOZODOZERI::ConnectionManager;
using ROZOZODOZERI::Download;
using ROZOZODOZERI::WebWidget;

namespace {

constexpr int AFTERGLOW = 1500; ///< milliseconds for which a finished load is still told of

/// What the server calls a file; never a path.
QString proposedName(const QNetworkReply& reply) {
    QString name = reply.url().fileName();
    for (const QString& part : QString::fromUtf8(reply.rawHeader("Content-Disposition")).split(';')) {
        if (!part.contains("filename", Qt::CaseInsensitive) || !part.contains('=')) continue;
        name = part.section('=', 1, 1).remove('"').trimmed();
        break;
    }
    name = name.replace('\\', '/').section('/', -1);
    return isPlainFileName(name) ? name : QString();
}

} // namespace

BrowserWidget::BrowserWidget(bool intern, QWidget* parent, const QUrl& startUrl, bool, WebWidget* webWidget)
    : BaseWidget(parent), m_progress(makeNamed<QProgressBar>(this, "web-progress", 200, 25)),
      m_currentUrl(startUrl), m_isIntern(intern) {
    tightLayout<QVBoxLayout>(this);
    m_progress->hide();
    m_resetTimer.setSingleShot(true);
    connect(&m_resetTimer, &QTimer::timeout, m_progress, &QProgressBar::reset);
    connect(this, &BrowserWidget::newBrowserWidget, WindowManager::getInstance(),
            &WindowManager::newBrowserWindow);
    connect(this, &BrowserWidget::newBrowserTab, WindowManager::getInstance(), &WindowManager::newBrowserTab);

    adopt(webWidget ? webWidget : new WebWidget(this, false));
    if (!webWidget) loadCurrentUrl();
}

BrowserWidget::BrowserWidget(bool dashboard, bool intern, QWidget* parent, const QUrl& startUrl, bool,
                             WebWidget* webWidget)
    : BrowserWidget(intern, parent, startUrl, false, webWidget) {
    setDashboard(dashboard);
}

BrowserWidget::~BrowserWidget() {
    m_view->disconnect(this); // it ends its load while it goes, and tells of it
    delete m_progress;
}

void BrowserWidget::adopt(WebWidget* view) {
    m_view = view;
    view->setParent(this);
    view->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    view->setHandleNewWindows(true);
    layout()->addWidget(view);
    view->show();

    connect(view, &WebWidget::loadProgress, m_progress, &QProgressBar::setValue);
    connect(view, &WebWidget::loadStarted, this, &BrowserWidget::startLoading);
    connect(view, &WebWidget::loadFinished, this, &BrowserWidget::finishedLoading);
    connect(view, &WebWidget::titleChanged, this, &BrowserWidget::titleChanged);
    connect(view, &WebWidget::urlChanged, this, &BrowserWidget::urlChanged);
    connect(view, &WebWidget::foreignUrlRefused, this, &BrowserWidget::browserWidgetCloseRequested,
            Qt::QueuedConnection);
    connect(view->page(), &QWebPage::windowCloseRequested, this, &BrowserWidget::handleCloseRequest);
    connect(view, &WebWidget::geometryChangeRequested, this, &BrowserWidget::handleGeometryChangeRequested);
    connect(view, &WebWidget::newWindowCreated, this, &BrowserWidget::newBrowserWindow);
    connect(view, &WebWidget::downloadRequested, this, &BrowserWidget::handleDownloadRequest);
}

void BrowserWidget::setWebWidget(WebWidget* webWidget) {
    m_view->disconnect(this);
    m_view->disconnect(m_progress);
    m_view->page()->disconnect(this);
    m_view->hide();
    m_view->deleteLater();

    adopt(webWidget);
    connect(webWidget, &WebWidget::statusBarMessage, this,
            [](const QString& text) { WindowManager::getInstance()->showStatusMessage(text); });
    titleChanged(webWidget->title());
}

void BrowserWidget::setDashboard(bool dashboard) {
    m_view->setDashboard(dashboard);
}

void BrowserWidget::setIntern(bool intern) {
    m_isIntern = intern;
    intern ? removeProgressBarFromStatusBar() : addProgressBarToStatusBar();
}

void BrowserWidget::updateLanguage() {
    m_view->updateLanguage();
}

// Loading

void BrowserWidget::loadCurrentUrl() {
    if (!m_currentUrl.isEmpty() && m_currentUrl.toString() != "intern_wait") m_view->load(m_currentUrl);
}

void BrowserWidget::loadStartSite() {
    m_view->load(m_view->getStartSite());
}

void BrowserWidget::startLoading() {
    m_resetTimer.stop();
    if (m_isIntern) return;
    m_progress->reset();
    addProgressBarToStatusBar();
}

void BrowserWidget::finishedLoading(bool ok) {
    if (ok && !m_isIntern)
        WindowManager::getInstance()->showStatusMessage(tr("Bereit"), E_ST_INFO, AFTERGLOW);
    m_resetTimer.start(AFTERGLOW);
    // It is off while a download has taken over the bar. The whole window is off also for other waits.
    if (isEnabledTo(parentWidget())) removeProgressBarFromStatusBar();
}

void BrowserWidget::urlChanged(const QUrl& url) {
    if (ConnectionManager::checkUrlDisplayIntern(url)) m_currentUrl = url;
}

void BrowserWidget::titleChanged(const QString& title) {
    setWindowTitle(title);
    Q_EMIT changedTitle(title);
}

void BrowserWidget::displayLink(const QString& link, const QString&, const QString&) {
    WindowManager::getInstance()->setStateMessage(E_ST_INFO, tr("Link:"), link, 0);
}

void BrowserWidget::addProgressBarToStatusBar() {
    if (std::exchange(m_isProgressShown, true)) return;
    WindowManager::getInstance()->getMainStatusBar()->addPermanentWidget(m_progress);
    m_progress->show();
}

void BrowserWidget::removeProgressBarFromStatusBar() {
    if (std::exchange(m_isProgressShown, false))
        WindowManager::getInstance()->getMainStatusBar()->removeWidget(m_progress);
}

// Windows

void BrowserWidget::closeEvent(QCloseEvent*) {
    Q_EMIT browserWidgetCloseRequested();
}

void BrowserWidget::handleCloseRequest() {
    const bool hasOwner = !isWindow() || WindowManager::getInstance()->hasWidget(this);
    Q_EMIT browserWidgetCloseRequested();
    if (hasOwner) return;
    hide();
    deleteLater();
}

void BrowserWidget::handleGeometryChangeRequested(const QRect& geom) {
    const auto area = WindowManager::getInstance()->getAreaForWidget(this);
    if (area == WindowManager::E_DA_WINDOW || (area == WindowManager::E_DA_NONE && isWindow()))
        setGeometry(geom);
}

void BrowserWidget::newBrowserWindow(WebWidget* view, bool tab) {
    view->setParent(this); // hidden here until its page is there
    // The one-time connection ends with this object.
    auto* const waiting = new QObject(view);
    connect(view, &WebWidget::loadFinished, waiting, [this, view, tab, waiting] {
        view->disconnect(waiting);
        createNewBrowserWindow(view, tab);
    });
}

void BrowserWidget::createNewBrowserWindow(WebWidget* view, bool tab) {
    WindowManager* const manager = WindowManager::getInstance();
    const QString target = view->page()->currentFrame()->frameName();
    view->setOpenType(WebWidget::E_OT_WINDOW);
    if (view->url().isEmpty()) return view->deleteLater(); // its address led to no page
    if (QWidget* const named = manager->getWidget(target)) {
        auto* const browser = qobject_cast<BrowserWidget*>(named);
        return browser ? browser->setWebWidget(view) : view->deleteLater();
    }

    const QRect place = view->geometry().translated(manager->getMainWidget()->pos());
    auto* const browser = new BrowserWidget(m_isIntern, manager->getMainWidget(), view->url(), false, view);
    browser->setWindowTitle(view->title());
    browser->setGeometry(place);
    browser->setObjectName(target);
    if (tab)
        Q_EMIT newBrowserTab(browser);
    else
        Q_EMIT newBrowserWidget(browser, m_view->showModal());
}

// Downloads

void BrowserWidget::handleDownloadRequest(QNetworkReply* reply) {
    const QPointer<BrowserWidget> self(this);
    const QPointer<QNetworkReply> pending(reply);
    const QString path = askWhereToSave(proposedName(*reply));
    if (!self || !pending) return;
    if (path.isEmpty()) {
        removeProgressBarFromStatusBar();
        return reply->abort();
    }

    ConfigManager::getInstance()->setPath(E_PT_DOWNLOAD, QFileInfo(path).absolutePath());
    if (!m_isIntern) {
        addProgressBarToStatusBar();
        m_progress->reset();
        m_progress->setFormat("%v bytes / %m bytes");
        setEnabled(false);
        connect(reply, &QNetworkReply::downloadProgress, this, &BrowserWidget::handleDownloadProgress);
    }
    const auto* const download = new Download(ROZOZODOZERI::E_DT_FILE, path, {}, reply, nullptr);
    connect(download, &Download::finished, this, &BrowserWidget::handleDownloadFinished);
    if (!download->isRunning()) handleDownloadFinished();
}

QString BrowserWidget::askWhereToSave(const QString& fileName) {
    const QString suffix = QFileInfo(fileName).suffix();
    // Not a child of this browser, which may go while the dialog is open.
    QFileDialog dialog(WindowManager::getInstance()->getMainWidget(), tr("Datei herunterladen"),
                       ConfigManager::getPath(E_PT_DOWNLOAD) + fileName,
                       suffix.isEmpty() ? QString() : "*." + suffix);
    dialog.setAcceptMode(QFileDialog::AcceptSave);
    dialog.setDefaultSuffix(suffix);
    return dialog.exec() ? dialog.selectedFiles().value(0) : QString();
}

void BrowserWidget::handleDownloadProgress(qint64 received, qint64 total) {
    m_progress->setMaximum(int(std::max<qint64>(total, 0))); // unknown as -1, which the bar knows as 0
    m_progress->setValue(int(received));
}

void BrowserWidget::handleDownloadFinished() {
    if (m_isIntern) return;
    m_progress->setFormat("%p%");
    m_progress->setMaximum(100);
    removeProgressBarFromStatusBar();
    setEnabled(true);
}

} // namespace Brenlix::GUI

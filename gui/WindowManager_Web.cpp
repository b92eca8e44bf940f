#include "gui/WindowManager.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "gui/BrowserWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainFrame.h"
#include "gui/frame/MainWindow.h"
#include "rozozodozeri/WebWidget.h"

#include <QAction>
#include <QDateTime>
#include <QDialog>
#include <QTabWidget>

namespace Brenlix::GUI {

using ROZOZODOZERI::UrlManager;
using ROZOZODOZERI::WebWidget;

// The pages of the web view

void WindowManager::watchBrowser(BrowserWidget* browser) {
    connect(browser, &BrowserWidget::browserWidgetCloseRequested, this,
            &WindowManager::handleBrowserWidgetCloseRequest);
    connect(browser, &BrowserWidget::changedTitle, this, &WindowManager::buttonTextChanged);
}

void WindowManager::buttonTextChanged(const QString& title) {
    m_webTabs->setTabText(m_webTabs->indexOf(static_cast<QWidget*>(sender())), asCaption(title));
}

void WindowManager::handleBrowserWidgetCloseRequest() {
    removeWidget(static_cast<QWidget*>(sender()), E_DS_ALL);
}

void WindowManager::addWebPage(S_ManagedWidget& record) {
    const WebWidget* const view = static_cast<BrowserWidget*>(record.widget)->getWebWidget();
    const std::pair<QAction*, const char*> actions[] = {
        {view->pageAction(QWebPage::Back), "web-back"},
        {view->pageAction(QWebPage::Forward), "web-forward"},
        {view->pageAction(QWebPage::Reload), "web-reload"},
        {view->pageAction(QWebPage::Stop), "web-stop"},
        {view->getHomeAction(), "web-home"},
    };
    for (const auto& [action, name] : actions) {
        action->setObjectName(name);
        action->setText({});
        action->setIcon({});
        record.actions << action;
    }
    record.actions << GuiElementFactory::generateSeparatorAction(record.widget, "main_menu-seperator");
    m_webTabs->addTab(record.widget, asCaption(record.widget->windowTitle()));
}

void WindowManager::removeWebPage(const S_ManagedWidget& record) {
    auto* const browser = static_cast<BrowserWidget*>(record.widget);
    browser->getWebWidget()->stop();
    browser->removeProgressBarFromStatusBar();
    m_webTabs->removeTab(m_webTabs->indexOf(browser));
    if (m_currentWebTab != &record) return;
    hideActions(&record);
    m_currentWebTab = m_mainBrowser;
    m_webTabs->setCurrentWidget(m_mainBrowser->widget);
}

void WindowManager::handleTabCurrentChanged(int index) {
    if (!m_central || m_central != m_webView) return;
    hideActions(m_currentWebTab);
    S_ManagedWidget* const page = recordOf(m_webTabs->widget(index));
    if (!page) return;
    showActions(m_currentWebTab = page);
    page->widget->show();
    if (page == m_mainBrowser) getMainBrowserWidget()->getWebWidget()->refresh(); // projects come and go
}

void WindowManager::handleTabCloseRequest(int index) {
    if (m_state == E_DS_WEBVIEW) removeWidget(m_webTabs->widget(index), E_DS_WEBVIEW);
}

void WindowManager::closeCurrentTab() {
    handleTabCloseRequest(m_webTabs->currentIndex());
}

void WindowManager::gotoWebTab(unsigned int index) {
    if (m_state == E_DS_WEBVIEW) m_webTabs->setCurrentIndex(int(index));
}

BrowserWidget* WindowManager::getMainBrowserWidget() const {
    return static_cast<BrowserWidget*>(widgetOf(m_mainBrowser));
}

bool WindowManager::setCentralWidget(BrowserWidget* browser) {
    if (m_state != E_DS_WEBVIEW) return false;
    if (!hasWidget(browser)) return addWidget(newPageId(), browser, m_state, E_DA_CENTRAL, true, true);
    if (!recordOf(browser)->isCentral()) return false;
    bringToFront(recordOf(browser));
    return true;
}

void WindowManager::updateCurrentWebViews() {
    WebWidget::refreshAllVisible();
}

// What pages open

QString WindowManager::newPageId() const {
    const QString time = ConfigManager::getInstance()->getCurrentServerTime().toString("ddMMyyyyhhmmsszzz");
    QString id = time;
    for (int number = 2; hasWidget(id); ++number)
        id = time + '-' + QString::number(number);
    return id;
}

void WindowManager::newBrowserTab(BrowserWidget* browser) {
    addWidget(newPageId(), browser, E_DS_WEBVIEW, E_DA_CENTRAL, true, true);
    browser->titleChanged(browser->getWebWidget()->title());
}

void WindowManager::newBrowserWindow(BrowserWidget* browser, bool modal) {
    if (modal) {
        auto* const dialog = new QDialog(getMainWidget());
        dialog->setAttribute(Qt::WA_DeleteOnClose);
        dialog->setWindowTitle(browser->getWebWidget()->title());
        tightLayout<QVBoxLayout>(dialog)->addWidget(browser);
        connect(browser, &BrowserWidget::browserWidgetCloseRequested, dialog, &QDialog::close);
        dialog->open();
        return;
    }
    const QString id = browser->objectName().isEmpty() ? newPageId() : browser->objectName();
    if (qobject_cast<BrowserWidget*>(getWidget(id))) removeWidget(id);
    addWidget(id, browser, m_state, E_DA_WINDOW, true, false);
    browser->titleChanged(browser->getWebWidget()->title());
}

// Help, feedback, profile

void WindowManager::showServerPage(const QString& id, UrlManager::E_UrlType type, const char* error,
                                   const QString& message) {
    const QString url = UrlManager::getInstance()->getUrl(type);
    if (!hasWidget(id)) {
        addWidget(id, new BrowserWidget(false, m_mainWindow, url), E_DS_WEBVIEW, E_DA_CENTRAL, true, true);
        return;
    }
    if (!switchAndShow(id)) {
        logError(error);
        return showMessageBox({}, message, E_LL_STATUS, Qt::AutoText);
    }
    const auto* const browser = qobject_cast<BrowserWidget*>(getWidget(id));
    if (!browser || browser->getWebWidget()->isModified()) return; // what is being typed there stays
    const QString shown = browser->getWebWidget()->url().toString();
    if (type == UrlManager::E_UT_HELP ? !shown.contains(url) : shown != url)
        browser->getWebWidget()->load(url);
}

void WindowManager::showCompleteHelpTab() {
    showServerPage("brenlix_complete_help_tab_id", UrlManager::E_UT_HELP,
                   "The help page could not be displayed.",
                   tr("Die Hilfe kann derzeit leider nicht angezeigt werden."));
}

void WindowManager::showFeedbackForm() {
    const QString site = UrlManager::getInstance()->getUrl(UrlManager::E_UT_PORTAL).toHtmlEscaped();
    showServerPage("feedback_form", UrlManager::E_UT_FEEDBACK,
                   "The feedback form page could not be displayed.",
                   tr("Es ist ein Fehler beim Anzeigen des Formulares für Ihr Feedback aufgetreten. Bitte "
                      "teilen Sie uns Ihr Feedback über unsere Webseite (%1) mit.")
                       .arg(QString(R"(<a href="%1">%1</a>)").arg(site)));
}

void WindowManager::showUser() {
    showServerPage("user_profil", UrlManager::E_UT_PROFILE, "The profil page could not be displayed.",
                   tr("Das Profil kann leider nicht angezeigt werden."));
}

void WindowManager::handleShowHelpRequest() {
    if (m_state == E_DS_RENDERVIEW)
        toggleDockAreaButton(Qt::LeftDockWidgetArea);
    else
        showCompleteHelpTab();
}

} // namespace Brenlix::GUI

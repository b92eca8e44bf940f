#include "rozozodozeri/WebWidget.h"

#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/WebPage.h"

#include <QAction>
#include <QApplication>
#include <QWebFrame>
#include <cmath>

namespace Brenlix::ROZOZODOZERI {

WebWidget::WebWidget(QWidget* parent, bool standalone)
    : QWebView(parent), m_homeAction(new QAction(this)), m_standalone(standalone) {
    auto* const page = new WebPage(this);
    setPage(page);
    if (std::remainder(devicePixelRatioF(), 1) != 0) {
        // The first row of a page may begin within a pixel of the screen, and needs something beneath it.
        setAttribute(Qt::WA_OpaquePaintEvent, false);
        // So may a part that has changed: the edge of what it showed before would stay.
        connect(page, &QWebPage::repaintRequested, this,
                [this](const QRect& part) { update(part.adjusted(-1, -1, 1, 1)); });
    }
    // WebKit's menu offers windows, downloads and an inspector that the program doesn't have.
    setContextMenuPolicy(Qt::NoContextMenu);
    connect(m_homeAction, &QAction::triggered, this, [this] { load(getStartSite()); });
    connect(page, &QWebPage::geometryChangeRequested, this, &WebWidget::geometryChangeRequested);
    connect(page, &WebPage::wentAbroad, this, &WebWidget::foreignUrlRefused);
    const auto setComing = [this](bool isComing) { return [=] { m_isComing = isComing; }; };
    connect(page, &QWebPage::loadStarted, this, setComing(true));
    connect(page->mainFrame(), &QWebFrame::urlChanged, this, setComing(false));
    connect(page, &QWebPage::loadFinished, this, setComing(false));
    connect(page, &WebPage::fileOffered, this, &WebWidget::downloadRequested);
    // Pages show who is signed in, and that user's projects.
    connect(ConnectionManager::getInstance()->getStateHandler(), &ApplicationStateHandler::userStateChanged,
            this, [this] {
                if (!url().isEmpty()) reload();
            });
}

void WebWidget::refreshAllVisible() {
    for (QWidget* widget : QApplication::allWidgets())
        if (auto* view = qobject_cast<WebWidget*>(widget); view && !view->m_standalone && view->isVisible())
            view->refresh();
}

void WebWidget::refresh() {
    if (!isModified() && !m_isComing) reload();
}

QUrl WebWidget::getStartSite() const {
    return QUrl(UrlManager::getInstance()->getUrl(UrlManager::E_UT_PORTAL));
}

void WebWidget::updateLanguage() {
    if (!isModified()) load(getStartSite());
}

QWebView* WebWidget::createWindow(QWebPage::WebWindowType type) {
    if (!m_handleNewWindows) return nullptr;
    auto* view = new WebWidget;
    connect(view, &WebWidget::foreignUrlRefused, view, [view] {
        if (view->url().isEmpty()) view->deleteLater();
    });
    m_showModal = type == QWebPage::WebModalDialog;
    Q_EMIT newWindowCreated(view, m_openType == E_OT_TAB);
    m_openType = E_OT_WINDOW;
    return view;
}

} // namespace Brenlix::ROZOZODOZERI

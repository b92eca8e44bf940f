#include "rozozodozeri/WebPage.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/tremble.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/transport/Transfer.h"
#include "rozozodozeri/transport/protocol.h"

#include <QMouseEvent>
#include <QNetworkReply>
#include <QPointer>
#include <QTimer>
#include <QWebFrame>

namespace Brenlix::ROZOZODOZERI {

WebPage::WebPage(QObject* parent) : QWebPage(parent) {
    setNetworkAccessManager(ConnectionManager::getInstance()->getNetworkAccessManager());
    settings()->setAttribute(QWebSettings::JavascriptCanOpenWindows, true);
    settings()->setAttribute(QWebSettings::PluginsEnabled, false);
    settings()->setAttribute(QWebSettings::WebGLEnabled, false);
    // It would ask for an OpenGL context of its own, beside the 3D view's.
    settings()->setAttribute(QWebSettings::AcceleratedCompositingEnabled, false);
    setForwardUnsupportedContent(true);
    connect(this, &QWebPage::unsupportedContent, this, &WebPage::handleUnsupportedContent);
}

bool WebPage::event(QEvent* event) {
    if (auto* const mouse = dynamic_cast<QMouseEvent*>(event)) steady(*mouse);
    if (event->type() != QEvent::Leave) return QWebPage::event(event);
    // WebKit would take the pointer's place on the screen for one in the page, and highlight what is there.
    QMouseEvent outside(QEvent::MouseMove, {-1, -1}, Qt::NoButton, Qt::NoButton, Qt::NoModifier);
    return QWebPage::event(&outside);
}

/// WebKit takes no click whose press was on a button and whose release on its text.
void WebPage::steady(QMouseEvent& event) {
    if (event.type() != QEvent::MouseMove && event.type() != QEvent::MouseButtonRelease)
        m_press = event.pos();
    if (m_press && !isTremble(event.pos() - *m_press)) m_press.reset();
    if (m_press) event.setLocalPos(*m_press);
    if (event.buttons() == Qt::NoButton) m_press.reset();
}

bool WebPage::acceptNavigationRequest(QWebFrame* frame, const QNetworkRequest& request, NavigationType type) {
    if (ConnectionManager::checkUrlDisplayIntern(request.url()))
        return QWebPage::acceptNavigationRequest(frame, request, type);

    // Without a frame it is a new window. What a page merely embeds is no wish of the user.
    if (frame && frame != mainFrame() && type != NavigationTypeLinkClicked) return false;
    ConnectionManager::openURLExtern(request.url());
    Q_EMIT wentAbroad();
    return false;
}

void WebPage::javaScriptConsoleMessage(const QString& message, int line, const QString& source) {
    logWarning(QString("Page %1, line %2: ").arg(QUrl(source).fileName()).arg(line) + message.simplified());
}

void WebPage::handleUnsupportedContent(QNetworkReply* reply) {
    const PECScopedPusher step(E_PEC_PROGRAM_CONTENT);
    const QString type = Transfer::getContentType(*reply);
    if (type == RESPONSE_TYPE || type == ACTION_TYPE)
        return ConnectionManager::getInstance()->handleProgramContent(reply);

    const bool isFile = type == "application/octet-stream" || type == "application/pdf";
    if (!isFile) logWarning("A page leads to content of the unsupported type \"" + type + "\".");
    reply->setParent(this);
    // The receiver opens a dialog, which must not happen inside WebKit. The page may go meanwhile.
    QTimer::singleShot(0, reply, [this, isFile, offered = QPointer(reply)] {
        const QPointer<QNetworkReply> file = offered;
        const QObject* page = this;
        if (isFile) Q_EMIT fileOffered(file);
        if (file && file->parent() == page) file->deleteLater();
    });
}

bool WebPage::supportsExtension(Extension extension) const {
    return extension == ErrorPageExtension;
}

bool WebPage::extension(Extension extension, const ExtensionOption* option, ExtensionReturn* output) {
    if (extension != ErrorPageExtension || !option || !output) return false;
    // WebKit's own errors include 102, "interrupted": that is every reply that went to the program. Then, and
    // when the user has stopped the load, the page stays.
    const auto& error = *static_cast<const ErrorPageExtensionOption*>(option);
    if (error.domain == WebKit ||
        (error.domain == QtNetwork && error.error == QNetworkReply::OperationCanceledError))
        return false;

    logWarning("Could not load the page " + error.url.path() + ": " + error.errorString);
    auto& page = *static_cast<ErrorPageExtensionReturn*>(output);
    page.baseUrl = error.url;
    page.content = errorPage(error.url).toUtf8();
    return true;
}

QString WebPage::errorPage(const QUrl& failed) const {
    // The server's style sheet is out of reach.
    return QString(
               "<!DOCTYPE html><title>%1</title>"
               "<body style='margin:0;padding:48px 16px;text-align:center;background:#f6f7f5;color:#22302e;"
               "font:14px \"Open Sans\",sans-serif'><p>%1</p><p><a style='color:#1f7a6d' href=\"%3\">%2</a>")
        .arg(tr("Die Seite konnte nicht geladen werden."), tr("Noch einmal versuchen"),
             QString(failed.toEncoded()).toHtmlEscaped());
}

} // namespace Brenlix::ROZOZODOZERI

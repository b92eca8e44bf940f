#pragma once

#include <QWebPage>
#include <optional>

class QMouseEvent;

namespace Brenlix::ROZOZODOZERI {

/// The page of a `WebWidget`. It stays on the server, and passes on the replies that are meant for the
/// program or the disk.
class WebPage : public QWebPage {
    Q_OBJECT

public:
    explicit WebPage(QObject* parent);

    bool supportsExtension(Extension extension) const override;
    bool extension(Extension extension, const ExtensionOption* option, ExtensionReturn* output) override;
    bool event(QEvent* event) override;

Q_SIGNALS:
    void fileOffered(QNetworkReply* reply); ///< dropped afterwards, unless a `Download` has taken it
    void wentAbroad();                      ///< the system's browser has got the address

protected:
    bool acceptNavigationRequest(QWebFrame* frame, const QNetworkRequest& request,
                                 NavigationType type) override;
    void javaScriptConsoleMessage(const QString& message, int line, const QString& source) override;

private:
    void steady(QMouseEvent& event);
    void handleUnsupportedContent(QNetworkReply* reply);
    QString errorPage(const QUrl& failed) const;

    std::optional<QPoint> m_press; ///< until the mouse has left it
};

} // namespace Brenlix::ROZOZODOZERI

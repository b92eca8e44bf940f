#pragma once

#include <QNetworkReply>
#include <QUrl>
#include <QWebView>

namespace Brenlix::ROZOZODOZERI {

/// The embedded browser: shows the pages of the server and nothing else. It loads nothing until it is told
/// to.
class WebWidget : public QWebView {
    Q_OBJECT

public:
    enum E_OpenType : int { E_OT_WINDOW = 1, E_OT_TAB = 2 };

    /// A `standalone` view is left out of `refreshAllVisible`.
    explicit WebWidget(QWidget* parent = nullptr, bool standalone = false);

    static void refreshAllVisible();
    void refresh(); ///< unless another page is coming or it has a form that is being filled in

    QUrl getStartSite() const; ///< the portal, in the user's language
    QAction* getHomeAction() const { return m_homeAction; }
    void updateLanguage(); ///< loads the start site, unless a form is being filled in

    void setDashboard(bool) {} ///< makes no difference

    // Windows that a page opens

    void setHandleNewWindows(bool handle) { m_handleNewWindows = handle; } ///< off at first
    void setOpenType(E_OpenType type) { m_openType = type; }               ///< for the next one
    bool showModal() const { return m_showModal; } ///< whether the last one asked to be a modal dialog

Q_SIGNALS:
    /// The receiver owns the view, and gives it a parent at once: WebKit shows the window that it is in. One
    /// whose first address is foreign deletes itself.
    void newWindowCreated(Brenlix::ROZOZODOZERI::WebWidget* widget, bool tab);

    /// The page leads to a file. Hand the reply to a `Download` before the slot returns, or it is dropped.
    void downloadRequested(QNetworkReply* reply);

    void foreignUrlRefused(); ///< the page stays, and the system's browser has got the address
    void geometryChangeRequested(const QRect& geometry);

protected:
    QWebView* createWindow(QWebPage::WebWindowType type) override;

private:
    QAction* const m_homeAction;
    const bool m_standalone;
    bool m_handleNewWindows = false;
    E_OpenType m_openType = E_OT_WINDOW;
    bool m_showModal = false;
    bool m_isComing = false; ///< a page, and the old one is still shown
};

} // namespace Brenlix::ROZOZODOZERI

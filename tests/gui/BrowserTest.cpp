#include "globals/settings/ConfigManager.h"
#include "gui/BrowserWidget.h"
#include "rozozodozeri/WebWidget.h"
#include "tests/gui/WindowTest.h"

#include <QDesktopServices>
#include <QFileDialog>
#include <QLineEdit>
#include <QNetworkAccessManager>
#include <QNetworkRequest>
#include <QProgressBar>
#include <QTabWidget>
#include <QWebFrame>
#include <algorithm>

namespace Brenlix::TESTS {

using GUI::BrowserWidget;
using ROZOZODOZERI::UrlManager;

namespace {

/// Stands for the desktop's browser.
class Outside : public QObject {
    Q_OBJECT

public:
    Outside() { QDesktopServices::setUrlHandler("https", this, "open"); }
    ~Outside() override { QDesktopServices::unsetUrlHandler("https"); }
    Q_SLOT void open(const QUrl& url) { opened << url.host(); }

    QStringList opened;
};

class Browser : public WindowTest {
protected:
    Browser() {
        manager.switchState(Manager::E_DS_WEBVIEW);
        EXPECT_TRUE(QTest::qWaitFor([&] { return !portal.getWebWidget()->url().isEmpty(); }));
    }

    static void run(const BrowserWidget& browser, const QString& script) {
        browser.getWebWidget()->page()->mainFrame()->evaluateJavaScript(script);
    }

    BrowserWidget& portal = *manager.getMainBrowserWidget();
    QTabWidget& tabs = *part<QTabWidget>("main_wnd-wid_web_tabs");
    const QString help = UrlManager::getInstance()->getUrl(UrlManager::E_UT_HELP);
};

} // namespace

TEST_F(Browser, OpensHelpOnceAndNeverClosesThePortal) {
    click("main_menu-help_button");
    const QPointer page = manager.getCurrentCentralWidget();
    manager.gotoWebTab(0);
    click("main_menu-help_button");
    EXPECT_EQ(manager.getCurrentCentralWidget(), page);
    manager.newBrowserTab(new BrowserWidget(false, &frame, help));
    manager.newBrowserTab(new BrowserWidget(false, &frame, help));
    EXPECT_EQ(tabs.count(), 4);

    manager.closeCurrentTab();
    EXPECT_EQ(tabs.count(), 3);
    manager.resetBrowserWidgets();
    manager.closeCurrentTab();
    run(portal, "window.close()");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !page; }));
    EXPECT_EQ(tabs.count(), 1);
    EXPECT_TRUE(portal.isVisible());
}

TEST_F(Browser, ItsBarGoesAlsoWhenAPageArrivesWhileTheWindowWaits) {
    const auto showsBar = [this] {
        const auto bars = frame.findChildren<QProgressBar*>("web-progress");
        return std::any_of(bars.begin(), bars.end(), [](const QWidget* bar) { return !bar->isHidden(); });
    };
    ASSERT_TRUE(QTest::qWaitFor([&] { return !showsBar(); }));
    portal.getWebWidget()->reload();
    EXPECT_TRUE(showsBar());
    frame.setEnabled(false);
    EXPECT_TRUE(QTest::qWaitFor([&] { return !showsBar(); }));
}

TEST_F(Browser, LeavesForeignPagesToTheDesktop) {
    Outside outside;
    const QUrl before = portal.getWebWidget()->url();
    run(portal, "window.open('https://one.example/'); location.href = 'https://two.example/'");
    EXPECT_TRUE(QTest::qWaitFor([&] { return outside.opened.size() == 2; }));
    QTest::qWait(50);
    EXPECT_EQ(portal.getWebWidget()->url(), before);
    EXPECT_EQ(frame.findChildren<ROZOZODOZERI::WebWidget*>().size(), 1);
}

TEST_F(Browser, ANamedWindowIsOpenedOnceAndGoesWhenItsPageAsks) {
    run(portal, "window.open('" + help + "', 'aside')");
    ASSERT_TRUE(QTest::qWaitFor([&] { return manager.hasWidget("aside"); }));
    const QPointer window = static_cast<BrowserWidget*>(manager.getWidget("aside"));
    EXPECT_TRUE(window->isWindow() && window->isVisible());

    run(portal, "window.open('" + help + "/2', 'aside')");
    EXPECT_TRUE(QTest::qWaitFor([&] { return window && window->getWebWidget()->url() == help + "/2"; }));
    run(*window, "window.close()");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !window; }));
    EXPECT_FALSE(manager.hasWidget("aside"));
}

TEST_F(Browser, SavesADownloadWhereTheUserSays) {
    const QString target = QDir::current().filePath("plan");
    QString proposed;
    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] {
        auto* const dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
        if (!dialog) return;
        proposed = dialog->selectedFiles().value(0);
        dialog->findChild<QLineEdit*>("fileNameEdit")->setText(target);
        QTest::keyClick(dialog, Qt::Key_Return);
    });
    user.start(10);

    // The package of a catalog model serves as the file.
    QUrl file = UrlManager::getInstance()->getServerUrl();
    file.setPath("/cl/file/1003.zip");
    Q_EMIT portal.getWebWidget()->downloadRequested(
        portal.getWebWidget()->page()->networkAccessManager()->get(QNetworkRequest(file)));
    EXPECT_TRUE(QTest::qWaitFor([&] { return QFile::exists(target + ".zip") && portal.isEnabled(); }));
    EXPECT_EQ(QFileInfo(proposed).fileName(), "1003.zip");
    EXPECT_EQ(QDir(ConfigManager::getPath(E_PT_DOWNLOAD)), QDir::current());
}

} // namespace Brenlix::TESTS

#include "BrowserTest.moc"

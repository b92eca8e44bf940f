#include "rozozodozeri/Download.h"
#include "tests/rozozodozeri/ScriptedServer.h"
#include "tests/support/Browser.h"
#include "tests/support/Hand.h"
#include "tests/support/SmallCatalog.h"

#include <QDesktopServices>
#include <QTest>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using testing::HasSubstr;
using S = ScriptedServer;

/// Notes what the system would be asked to open.
class Desktop : public QObject {
    Q_OBJECT

public:
    Desktop() {
        for (const char* scheme : {"http", "mailto", "ssh"})
            QDesktopServices::setUrlHandler(scheme, this, "open");
    }
    Q_INVOKABLE void open(const QUrl& url) { opened.append(url); }

    QList<QUrl> opened;
};

namespace {

struct WebView : testing::Test {
    WebView() {
        server.becomeTheServer();
        QObject::connect(ConnectionManager::getInstance(), &ConnectionManager::actionsReceived, &errors,
                         [this](const std::vector<Action>& received) { actions = received; });
    }

    void show(const QString& html) {
        server.on("/page", S::ok("text/html", "<p>The page</p>" + html.toUtf8()));
        browser->open(server.url("/page"));
    }

    ScriptedServer server;
    ScriptedServer stranger;
    Desktop desktop;
    ShownErrors errors;
    std::unique_ptr<Browser> browser = std::make_unique<Browser>();
    std::vector<Action> actions;
};

} // namespace

TEST_F(WebView, PassesOnTheActionsThatItKnowsAndKeepsItsPage) {
    server.on("/do", S::ok(ACTION_TYPE,
                           "<Actions><Action type='open' target='dock' path='sun'/>"
                           "<Action type='delete' target='project' path='1'/><Action type='load' "
                           "target='model'/><Action type='load' target='material' path='492'/></Actions>"));
    server.on("/refused", S::head("403 Forbidden", RESPONSE_TYPE, 11) + "<Response/>");
    show("<a id='do' href='/do'>do</a> <a id='refused' href='/refused'>refused</a>");
    browser->click("#do");
    ASSERT_TRUE(eventually([&] { return !actions.empty(); }));
    EXPECT_THAT(actions, ElementsAre(Action{ActionType::OPEN, ActionTarget::DOCK, "sun"},
                                     Action{ActionType::LOAD, ActionTarget::MATERIAL, "492"}));
    browser->click("#refused");
    ASSERT_TRUE(eventually([&] { return !errors.kinds.empty(); }));
    EXPECT_THAT(errors.take(), ElementsAre(ConnectionError::E_CE_DENIED));
    EXPECT_THAT(browser->text(), HasSubstr("The page"));
    EXPECT_EQ(browser->url(), server.url("/page"));
}

TEST_F(WebView, ReachesNoOtherOriginAndLeavesForeignLinksToTheSystem) {
    const QString abroad = stranger.url("/").toString();
    browser->setHandleNewWindows(true);
    QPointer<WebWidget> window;
    QObject::connect(browser.get(), &WebWidget::newWindowCreated,
                     [&](WebWidget* created) { window = created; });
    show(QString(
             "<img src='%1'><iframe src='%1'></iframe><script src='%1'></script><a id='a' href='%1a'>a</a> "
             "<a id='b' target='_blank' href='%1b'>b</a> <a id='c' href='ssh://host'>c</a> "
             "<a id='d' href='mailto:a@b.c'>d</a>")
             .arg(abroad));
    for (const char* link : {"#a", "#b", "#c", "#d"})
        browser->click(link);
    browser->evaluate("window.open('" + abroad + "e'); 0");
    EXPECT_TRUE(eventually([&] { return desktop.opened.size() >= 4 && !window; }));
    EXPECT_THAT(desktop.opened, ElementsAre(QUrl(abroad + 'a'), QUrl(abroad + 'b'), QUrl("mailto:a@b.c"),
                                            QUrl(abroad + 'e')));
    EXPECT_THAT(browser->text(), HasSubstr("The page"));

    server.on("/away", S::head("302 Found", "text/html", 0, "Location: " + abroad.toUtf8() + "f\r\n"));
    browser->open(server.url("/away"));
    EXPECT_THAT(stranger.requests, ElementsAre());
}

TEST_F(WebView, OpensWindowsOnlyForSomebodyWhoPlacesThem) {
    std::vector<WebWidget*> windows;
    std::vector<bool> tabs;
    QRect geometry;
    QObject::connect(browser.get(), &WebWidget::newWindowCreated, [&](WebWidget* window, bool tab) {
        window->setParent(browser.get());
        windows.push_back(window);
        tabs.push_back(tab);
        QObject::connect(window, &WebWidget::geometryChangeRequested,
                         [&](const QRect& wish) { geometry = wish; });
    });
    show("");
    const auto openWindow = [&] { browser->evaluate("window.open('/page', '', 'width=400,height=300'); 0"); };
    openWindow();
    browser->setHandleNewWindows(true);
    browser->setOpenType(WebWidget::E_OT_TAB);
    openWindow();
    openWindow();
    ASSERT_THAT(tabs, ElementsAre(true, false));
    EXPECT_TRUE(eventually([&] { return windows[1]->url() == server.url("/page"); }));
    EXPECT_FALSE(windows[1]->isVisible());
    EXPECT_TRUE(geometry.isValid());
}

TEST_F(WebView, OffersFilesAndMayBeClosedDuringAnyTransfer) {
    server.on("/plan.pdf", [](QTcpSocket* socket) {
        socket->write(S::head("200 OK", "Application/PDF", 8) + "%PDF");
        S::sending("-1.4", 300)(socket);
    });
    show("<a href='/plan.pdf'>plan</a>");
    QObject::connect(browser.get(), &WebWidget::downloadRequested, [&](QNetworkReply* reply) {
        new Download(E_DT_FILE, "plan.pdf", {}, reply, nullptr);
        browser.release()->deleteLater();
    });
    browser->click("a");
    EXPECT_TRUE(eventually([] { return contentOf("plan.pdf") == "%PDF-1.4"; }));

    for (const char* type : {"text/html", "application/pdf", "video/unknown", ACTION_TYPE}) {
        server.on("/endless", S::trickling(type));
        browser = std::make_unique<Browser>();
        browser->load(server.url("/endless"));
        QTest::qWait(150);
        browser.reset();
        QTest::qWait(30);
    }
    ConnectionManager::getInstance()->release();
    QTest::qWait(30);
    EXPECT_THAT(errors.take(), ElementsAre());
}

TEST_F(WebView, HighlightsNothingOnceTheMouseHasLeft) {
    show({});
    const auto isHighlighted = [&] {
        return browser->evaluate("!!document.querySelector('p:hover')").toBool();
    };
    const QPoint onIt(20, 16);
    Hand().moveTo(browser.get(), onIt);
    ASSERT_TRUE(isHighlighted());
    QCursor::setPos(onIt); // of the screen, which is elsewhere
    QEvent leave(QEvent::Leave);
    QCoreApplication::sendEvent(browser.get(), &leave);
    EXPECT_FALSE(isHighlighted());
}

TEST_F(WebView, TakesAClickThatTremblesFromAButtonOntoItsText) {
    show("<button style='padding: 9px' onclick='this.id = \"taken\"'><b>Text</b></button>");
    const QRect text = browser->find("b").geometry();
    Hand hand;
    hand.moveTo(browser.get(), {text.left() - 1, text.center().y()});
    hand.press();
    hand.moveTo(browser.get(), {text.left() + 1, text.center().y()});
    hand.release();
    EXPECT_FALSE(browser->find("#taken").isNull());
}

TEST_F(WebView, SaysWhenAPageCantBeHadAndTriesAgain) {
    server.on("/page", [](QTcpSocket* socket) { socket->abort(); });
    browser->open(server.url("/page"));
    ASSERT_TRUE(eventually([&] { return !browser->find("a").isNull(); }));
    EXPECT_THAT(browser->text(), HasSubstr("nicht geladen"));

    server.on("/page", S::ok("text/html", "Back again"));
    browser->click("a");
    EXPECT_TRUE(eventually([&] { return browser->text() == "Back again"; }));
    server.on("/page", S::ok("text/html", "Changed"));
    WebWidget::refreshAllVisible();
    EXPECT_TRUE(eventually([&] { return browser->text() == "Changed"; }));
}

#include "WebWidgetTest.moc"

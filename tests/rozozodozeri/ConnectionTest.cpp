// Where the password goes and where it doesn't, and what else the client tells and asks a server.

#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/CredentialStore.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/transport/CookieJar.h"
#include "rozozodozeri/transport/NetworkAccessManager.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "tests/rozozodozeri/ScriptedServer.h"
#include "tests/support/Browser.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/SmallCatalog.h"

#include <QDirIterator>
#include <QNetworkCookie>
#include <QSignalSpy>
#include <QTest>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using testing::HasSubstr;
using S = ScriptedServer;

namespace {

const QString ANNA = "<User name='Anna' account='standard' state='1'/>";

struct Connection : testing::Test {
    Connection() { server.becomeTheServer(); }
    ~Connection() override { timeLimits() = {}; }

    ScriptedServer server;
    ScriptedServer stranger;
    ConfigManager& config = *ConfigManager::getInstance();
    ConnectionManager& connection = *ConnectionManager::getInstance();
    ApplicationStateHandler& state = *connection.getStateHandler();
    ShownErrors errors;
};

} // namespace

TEST_F(Connection, OnlyTheServersOwnOriginIsIntern) {
    config.setEnterpriseCustomer("acme");
    connection.setServer(QUrl("https://www.example.org/"));
    config.setEnterpriseCustomer("");
    EXPECT_EQ(UrlManager::getInstance()->getUrl(UrlManager::E_UT_MATERIAL_PAGE),
              "https://acme.example.org/cl/material_show_short");
    for (const char* url : {"", "about:blank", "https://acme.example.org/x", "https://ACME.example.org:443/"})
        EXPECT_TRUE(ConnectionManager::checkUrlDisplayIntern(QUrl(url))) << url;
    for (const char* url :
         {"http://acme.example.org/", "https://acme.example.org:444/", "https://acme.example.org.evil.org/",
          "https://acme.example.org@evil.org/", "file:///etc/passwd", "data:text/html,x"})
        EXPECT_FALSE(ConnectionManager::checkUrlDisplayIntern(QUrl(url))) << url;

    EXPECT_TRUE(NetworkAccessManager::isConfidential(QUrl("https://example.org")));
    EXPECT_FALSE(NetworkAccessManager::isConfidential(QUrl("http://127.0.0.1.example.org")));
}

TEST_F(Connection, TheWarehouseIsAskedOnlyWhenThereIsOneAndGetsNoCredentials) {
    server.on("/cl/login", S::response(ANNA, "Set-Cookie: session=1; Path=/\r\n"));
    ASSERT_TRUE(state.login());
    EXPECT_TRUE(
        server.requests.last().contains("Authorization: Basic " + QByteArray("brenlix:secret").toBase64()));

    const ModelHandler models;
    const QUrl page = stranger.url("/model?mid=abc");
    const QString file = ConfigManager::getPath(E_PT_KMZ) + "abc.kmz";
    EXPECT_EQ(UrlManager::getInstance()->getWarehouseModelId(page), "");
    EXPECT_EQ(models.startDownloadKMZ("abc"), file);
    EXPECT_FALSE(models.isKMZCurrentlyDonwloading("abc"));

    config.setSetting("Server_Config", "warehouse_url", stranger.url("/model").toString());
    EXPECT_EQ(UrlManager::getInstance()->getWarehouseModelId(page), "abc");
    EXPECT_EQ(UrlManager::getInstance()->getWarehouseModelId(stranger.url("/model?mid=..%2Fx")), "");
    EXPECT_EQ(models.startDownloadKMZ("../x"), "");
    for (const QByteArray& content : {QByteArray("<html>Sorry</html>"), zipOf({{"doc.kml", "<kml/>"}})}) {
        stranger.on("/model", S::ok("application/octet-stream", content));
        models.startDownloadKMZ("abc");
        EXPECT_EQ(models.waitForKMZDownload("abc"), content.startsWith("PK"));
        EXPECT_EQ(QFile::exists(file), content.startsWith("PK"));
    }
    EXPECT_FALSE(stranger.requests.last().contains("Authorization") ||
                 stranger.requests.last().contains("Cookie"));
    config.removeSetting("Server_Config", "warehouse_url");
}

TEST_F(Connection, AsksForAPasswordForAsLongAsItTakesAndThenSendsItUnasked) {
    const QByteArray login = "Authorization: Basic " + QByteArray("anna:right").toBase64();
    const QByteArray challenge =
        S::head("401 Unauthorized", "text/plain", 0, "WWW-Authenticate: Basic realm=\"x\"\r\n");
    server.on("/cl/", [&](QTcpSocket* socket) {
        S::sending(server.requests.last().contains(login) ? S::response(ANNA) : challenge)(socket);
    });
    server.on("/cl/model/", challenge);
    QStringList typed = {"wrong", "right"};
    QObject::connect(
        &connection, &ConnectionManager::requireAuthentication, &errors,
        [&](E_AuthenticationType type, const QString&, const QString& key, QAuthenticator* auth) {
            EXPECT_EQ(type, E_AT_PAGE);
            EXPECT_EQ(key, QString("127.0.0.1::%1").arg(server.url().port()));
            ASSERT_FALSE(typed.isEmpty());
            QTest::qWait(timeLimits().silence + 100);
            auth->setUser("anna");
            auth->setPassword(typed.takeFirst());
        });

    // Not for the password of a start, which the user can't know, and not in a drag.
    EXPECT_FALSE(state.handshake());
    EXPECT_THAT(errors.take(), ElementsAre(ConnectionError::E_CE_DENIED));
    server.becomeTheServer("");
    EXPECT_FALSE(ModelHandler().getModelMetaData("1"));
    EXPECT_EQ(typed.size(), 2);

    timeLimits().silence = 600;
    EXPECT_TRUE(state.handshake());
    server.requests.clear();
    EXPECT_TRUE(state.login());
    EXPECT_EQ(server.requests.size(), 1);
}

TEST_F(Connection, TheHandshakeBringsTimeUserAndAnUpdateThatIsChecked) {
    const QString update = packageOf("setup.bin", "new").replace("Package", "Update version='99.0.0.1'");
    server.on("/cl/handshake", S::response("<Time>2040-05-06T07:08:09Z</Time>" + ANNA + update));
    QSignalSpy announced(&state, &ApplicationStateHandler::updateDownloaded);

    server.on("/cl/file/setup.bin", S::ok("application/octet-stream", "bad"));
    EXPECT_TRUE(state.handshake("code-17"));
    EXPECT_TRUE(server.requests.first().contains("code-17"));
    EXPECT_EQ(state.getCurrentUser().getName(), "Anna");
    EXPECT_EQ(state.getCurrentUser().getAccount(), User::E_AC_STANDARD);
    EXPECT_LT(qAbs(config.getCurrentServerTime().secsTo(QDateTime({2040, 5, 6}, {7, 8, 9}, Qt::UTC))), 60);
    ASSERT_TRUE(eventually([&] { return !errors.kinds.empty(); }));
    EXPECT_EQ(announced.count(), 0);

    server.on("/cl/file/setup.bin", S::ok("application/octet-stream", "new"));
    EXPECT_TRUE(state.handshake());
    ASSERT_TRUE(eventually([&] { return announced.count() == 1; }));
    EXPECT_EQ(contentOf(announced[0][1].toString()), "new");
    EXPECT_FALSE(QFileInfo(announced[0][1].toString()).isExecutable());

    server.requests.clear();
    EXPECT_TRUE(state.handshake());
    QTest::qWait(100);
    EXPECT_EQ(server.requests.size(), 1) << "the user has that update";

    server.on("/cl/handshake", S::response(""));
    EXPECT_FALSE(state.handshake());
}

TEST_F(Connection, NeitherTheHardwareListNorTheCloseReportHoldsTheProgramUp) {
    EXPECT_EQ(state.getGraphicsSupport("Old Card 2"), ApplicationStateHandler::E_GS_FULL);
    server.on("/cl/hardware",
              S::response("<Card match='old card 1' support='none'/><Card match='Old' support='limited'/>"));
    EXPECT_EQ(state.getGraphicsSupport("The Old Card 1"), ApplicationStateHandler::E_GS_NONE);
    EXPECT_EQ(state.getGraphicsSupport("The Old Card 2"), ApplicationStateHandler::E_GS_LIMITED);
    EXPECT_EQ(state.getGraphicsSupport("New"), ApplicationStateHandler::E_GS_FULL);

    server.on("/cl/report/close", S::silence);
    const QDeadlineTimer patience(timeLimits().brief - 200);
    state.sendCloseReport();
    EXPECT_FALSE(patience.hasExpired());
    EXPECT_THAT(errors.take(), ElementsAre());
}

TEST_F(Connection, LastingCookiesComeBackToTheirHostFromAPrivateFile) {
    CookieJar jar;
    jar.setCookiesFromUrl(QNetworkCookie::parseCookies("units=m-cm; Max-Age=1000\nsession=1"),
                          QUrl("https://example.org/"));
    jar.save();
    const QList<QNetworkCookie> restored = CookieJar().cookiesForUrl(QUrl("https://example.org/cl/"));
    ASSERT_EQ(restored.size(), 1);
    EXPECT_EQ(restored[0].value(), "m-cm");
    EXPECT_TRUE(CookieJar().cookiesForUrl(QUrl("https://other.example.org/")).isEmpty());
    EXPECT_FALSE(QFile::permissions(ConfigManager::getPath(E_PT_COOKIES) + "cookies.txt") &
                 (QFile::ReadGroup | QFile::ReadOther));
}

TEST_F(Connection, WithoutAKeyStoreCredentialsLastForTheRunAndReachNoFile) {
    qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nonexistent"); // never the developer's own
    RecordedLog log;
    CredentialStore& store = *connection.getCredentialStore();
    store.store("proxy::8080", {"anna", "open sesame", "office"});
    std::vector<std::string> lines;
    ASSERT_TRUE(eventually([&] { return !(lines = log.takeTexts()).empty(); }));
    EXPECT_THAT(lines, ElementsAre(HasSubstr("key store")));
    EXPECT_EQ(store.find("proxy::8080").value().password, "open sesame");
    for (QDirIterator file(QDir::homePath(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
         file.hasNext();)
        EXPECT_FALSE(contentOf(file.next()).contains("open sesame")) << qPrintable(file.filePath());
    store.remove("proxy::8080");
    EXPECT_FALSE(store.find("proxy::8080"));
}

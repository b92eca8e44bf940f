// The server against callers that are foreign, greedy or silent.

#include "server/LocalServer.h"
#include "tests/server/RawClient.h"
#include "tests/support/SmallCatalog.h"

#include <QDeadlineTimer>
#include <gtest/gtest.h>

using namespace Brenlix::SERVER;
using namespace Brenlix::TESTS;

namespace {

struct Guard : testing::Test {
    Guard() {
        EXPECT_TRUE(server.start());
        client = {server.getUrl(), server.getPassword()};
    }

    const SmallCatalog catalog;
    LocalServer server{{{}, catalog.path(), 0, {}}};
    RawClient client;
};

} // namespace

TEST_F(Guard, RefusesWhatItShouldAndSaysSo) {
    const RawClient guesser{client.url, client.password.chopped(1)};
    const QByteArray origin = client.url.toEncoded();
    const QByteArray project = "PUT /cl/project/0123456789abcdef";
    const std::pair<QByteArray, int> cases[] = {
        {client.head("POST /cl/login", "Origin: " + origin + "\r\n"), 200},
        {"GET /cl/themes HTTP/1.1\r\n\r\n", 401},
        {guesser.head("GET /cl/file/style.css"), 401},
        {guesser.form(project, "project", "<Plan/>"), 401},
        {"GET /cl/themes HTTP/1.1\r\nRange: bytes=" + QByteArray("1-2,").repeated(2000) + "1-2\r\n\r\n", 401},
        {client.head("POST /cl/logout", "Origin: " + origin + "0\r\n"), 403},
        {client.head("POST /cl/logout", "Origin: null\r\n"), 403},
        {client.head("POST /cl/logout", "Host: evil.org\r\nOrigin: http://evil.org\r\n"), 403},
        {client.head(project, "Content-Length: 67108865\r\n"), 413},
        {client.head(project, "Content-Length: -1\r\n"), 400},
        {client.head(project, "Content-Length: 0\r\nContent-Length: 99999999999\r\n"), 400},
        {client.head(project, "Transfer-Encoding: chunked\r\n") + "0\r\n\r\n", 400},
        {client.head(project, "Content-Encoding: gzip\r\nContent-Length: 0\r\n"), 400},
        {client.form(project, "project", "<Plan>"), 400},
        {client.form(project, "name", "No project"), 400},
        {client.form("PUT /cl/project/..%2F..%2F0123456789", "project", "<Plan/>"), 404},
        {client.form("PUT /cl/showroom/0123456789abcdef", "map", "of no project"), 404},
        {client.form("POST /cl/units", "construction", "m\r\nSet-Cookie: x"), 400},
        {client.head("POST /cl/report/.."), 404},
        {client.head("GET /cl/schema/..%2Fcatalog%2Findex.xml"), 404},
        {client.head("GET /cl/schema/../catalog/index.xml"), 404},
        {client.head("GET /cl/file/index.xml%00.zip"), 404},
        {client.head("GET /cl/file/index.xml"), 404},
        {client.head("GET /cl/model_show_short/" + QByteArray(8000, 'x')), 414},
        {client.head("GET /cl/themes", "Range: bytes=0-999999,9-1\r\nAccept-Encoding: br\r\n"), 416},
        {"nonsense\r\n\r\n", 400},
    };
    for (const auto& [request, status] : cases) {
        SCOPED_TRACE(request.left(200).toStdString());
        const RawClient::Reply reply = client.send(request);
        EXPECT_EQ(reply.status(), status);
        EXPECT_EQ(reply.body().startsWith("<Response><Error>"), status != 200);
        EXPECT_EQ(reply.bytes.count("Content-Length: " + QByteArray::number(reply.body().size()) + "\r\n"),
                  1);
    }
    EXPECT_FALSE(QFile::exists(server.getDataFolder() + "/projects"));
    EXPECT_FALSE(QFile::permissions(server.getDataFolder()) & (QFile::ExeGroup | QFile::ExeOther));
}

TEST_F(Guard, AnswersOneRequestAConnectionWholeAndUncompressed) {
    const QByteArray whole = client.ask("GET /cl/file/style.css").body();
    EXPECT_EQ(
        client.ask("GET /cl/file/style.css", "Range: bytes=10-99999999\r\nAccept-Encoding: br, gzip\r\n")
            .body(),
        whole);

    // The body of a refused request is no second request.
    const QByteArray hidden = client.head("POST /cl/logout");
    const RawClient::Reply reply =
        client.send("POST /cl/login HTTP/1.1\r\nContent-Length: " + QByteArray::number(hidden.size()) +
                    "\r\n\r\n" + hidden);
    EXPECT_EQ(reply.bytes.count("HTTP/1.1"), 1);
    EXPECT_EQ(client.ask("POST /cl/project").status(), 200);
}

TEST_F(Guard, CutsOffAStrangerWhoTalksWithoutEnd) {
    const QByteArray megabyte(1 << 20, 'x');
    for (const char* beginning :
         {"GET /", "GET / HTTP/1.1\r\nX: ", "PUT / HTTP/1.1\r\nContent-Length: 60000000\r\n\r\n"}) {
        QTcpSocket socket;
        client.connect(socket);
        socket.write(beginning);
        int sent = 0;
        for (; sent < 50 && socket.state() == QAbstractSocket::ConnectedState; ++sent)
            for (socket.write(megabyte); socket.bytesToWrite() > 0 && socket.waitForBytesWritten();) {
            }
        EXPECT_LT(sent, 25) << beginning; // what the system's buffers take
    }
}

TEST_F(Guard, SilentCallersHoldUpNeitherOthersNorItsEnd) {
    QTcpSocket strangers[10];
    for (QTcpSocket& socket : strangers)
        client.connect(socket);
    QTcpSocket uploader;
    client.connect(uploader);
    uploader.write(client.form("PUT /cl/project/0123456789abcdef", "project", "<Plan/>").chopped(4));
    uploader.flush();

    EXPECT_EQ(client.ask("GET /cl/themes").status(), 200);
    EXPECT_FALSE(strangers[0].waitForReadyRead(0) || strangers[0].state() != QAbstractSocket::ConnectedState);
    EXPECT_TRUE(strangers[0].waitForDisconnected(10'000));

    const QDeadlineTimer patience(5000); // the upload alone would be borne with for 15 s
    server.stop();
    EXPECT_FALSE(patience.hasExpired());
    EXPECT_FALSE(QFile::exists(server.getDataFolder() + "/projects"));
}

TEST_F(Guard, AnswersAmongHundredsOfSilentCallers) {
    std::vector<QTcpSocket> strangers(400);
    for (QTcpSocket& socket : strangers)
        client.connect(socket);
    const QDeadlineTimer patience(10'000); // if each had its two seconds, they would take longer together
    EXPECT_EQ(client.ask("GET /cl/themes").status(), 200);
    EXPECT_FALSE(patience.hasExpired());
}

TEST_F(Guard, SharesItsPortWithNobodyAndKeepsItsTroublesToItself) {
    LocalServer second({{}, catalog.path(), static_cast<quint16>(client.url.port()), {}});
    EXPECT_FALSE(second.start());

    QFile::remove(catalog.path() + "/pages");
    EXPECT_EQ(server.getMissingResources(), QStringList(catalog.path() + "/pages"));
    const RawClient::Reply reply = client.ask("GET /de/");
    EXPECT_EQ(reply.status(), 500);
    EXPECT_FALSE(reply.bytes.contains("portal"));
}

// The client against servers that are dead, slow, cut off or lying.

#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/Download.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/ProjectHandler.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "tests/rozozodozeri/ScriptedServer.h"
#include "tests/support/Browser.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/SmallCatalog.h"

#include <QDeadlineTimer>
#include <QDirIterator>
#include <QNetworkAccessManager>
#include <QtEndian>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using Error = ConnectionError;
using S = ScriptedServer;

namespace {

constexpr char ZIP_TYPE[] = "application/octet-stream";

QString modelOf(int id, const QByteArray& archive) {
    return QString("<Model id='%1' version='7' name='Sofa' type='model'><Dimension><Width>22</Width>"
                   "<Height>85</Height><Depth>92</Depth></Dimension>%2</Model>")
        .arg(id)
        .arg(packageOf(QString("%1.zip").arg(id), archive));
}

QStringList filesInCache() {
    QStringList files;
    for (QDirIterator file(ConfigManager::getPath(E_PT_DATA), QDir::Files | QDir::Hidden,
                           QDirIterator::Subdirectories);
         file.hasNext();)
        files.append(QFileInfo(file.next()).fileName());
    return files;
}

struct Faults : testing::Test {
    Faults() {
        server.becomeTheServer();
        QDir(ConfigManager::getPath(E_PT_DATA)).removeRecursively();
    }
    ~Faults() override { timeLimits() = {}; }

    /// A model whose package is `archive`, and is sent as the script says.
    const ModelMetaData* offer(int id, const QByteArray& archive, const S::Script& script) {
        server.on("/cl/model/" + QByteArray::number(id), S::response(modelOf(id, archive)));
        server.on("/cl/file/" + QByteArray::number(id) + ".zip", script);
        return models.getModelMetaData(QString::number(id));
    }

    ScriptedServer server;
    ShownErrors errors;
    ModelHandler models;
    ProjectHandler projects;
};

} // namespace

TEST_F(Faults, ThreeHundredLookUpsCostOneTimeOutAndASaveStillTries) {
    timeLimits().brief = 200;
    server.on("/cl/model/", S::silence);
    for (int id = 1; id <= 300; ++id)
        EXPECT_FALSE(models.getModelMetaData(QString::number(id)));
    EXPECT_EQ(server.requests.size(), 1);
    EXPECT_THAT(errors.take(), ElementsAre());

    timeLimits() = {};
    server.on("/cl/project", S::response("<Project id='abc'/>"));
    EXPECT_EQ(projects.requestProjectId(), "abc");
    EXPECT_TRUE(offer(1, "", S::silence)); // the server is back
}

TEST_F(Faults, AnUnknownIdIsAskedForOnceInAWhile) {
    timeLimits().memory = 500;
    EXPECT_FALSE(models.getModelMetaData("5"));
    EXPECT_FALSE(offer(5, "", S::silence));
    EXPECT_EQ(server.requests.size(), 1);
    EXPECT_TRUE(eventually([&] { return models.getModelMetaData("5"); }));
}

TEST_F(Faults, EveryWaitEnds) {
    server.on("/cl/project/silent", S::silence);
    server.on("/cl/project/trickling", S::trickling(XML_TYPE));
    timeLimits() = {3000, 200, 60'000, 0};
    EXPECT_EQ(projects.downloadProject("silent"), "");
    timeLimits() = {3000, 400, 800, 0};
    const QDeadlineTimer outlastsSilence(700);
    EXPECT_EQ(projects.downloadProject("trickling"), "");
    EXPECT_TRUE(outlastsSilence.hasExpired());
    EXPECT_THAT(errors.take(), ElementsAre(Error::E_CE_TIMEOUT, Error::E_CE_TIMEOUT));

    // The user's abort and the program's end are no errors.
    timeLimits() = {};
    const std::function<void()> endings[] = {[] { StateHandler::getInstance()->setAbort(); },
                                             [] { ConnectionManager::getInstance()->release(); },
                                             [] { QCoreApplication::quit(); }};
    const ModelMetaData* model = offer(1, "", S::trickling(ZIP_TYPE));
    QTimer::singleShot(0, [&] {
        for (const auto& ending : endings) {
            models.startDownloadModel(model);
            QTimer::singleShot(50, [&] {
                QTimer::singleShot(50, ending);
                EXPECT_EQ(projects.downloadProject("silent"), ""); // a second wait inside the first
            });
            EXPECT_FALSE(models.waitForModelDownload("1"));
            EXPECT_FALSE(models.isModelCurrentlyDonwloading("1"));
        }
    });
    QCoreApplication::exec();
    EXPECT_THAT(errors.take(), ElementsAre());
    EXPECT_THAT(filesInCache(), ElementsAre());
}

TEST_F(Faults, ALookUpInsideAnotherGivesTheSameMetadata) {
    server.on("/cl/model/1", S::sending(S::response(modelOf(1, "")), 100));
    const ModelMetaData* inner = nullptr;
    QTimer::singleShot(20, [&] { inner = models.getModelMetaData("1"); });
    const ModelMetaData* outer = models.getModelMetaData("1");
    EXPECT_TRUE(outer);
    EXPECT_EQ(inner, outer);
}

TEST_F(Faults, MetadataThatLiesIsNotBelieved) {
    ScriptedServer stranger;
    const QString good = modelOf(1, "");
    const auto with = [&](const QString& truth, const QString& lie) {
        return S::response(QString(good).replace(truth, lie));
    };
    const std::pair<const char*, QByteArray> lies[] = {
        {"another id", with("id='1'", "id='2'")},
        {"a material", with("Model", "Material")},
        {"an unknown type", with("'model'", "'sofa'")},
        {"version 0", with("'7'", "'0'")},
        {"a size of 0", with(">85<", ">0<")},
        {"no hash", with("sha256", "md5")},
        {"a foreign package", with("/cl/file", stranger.url("/cl/file").toString())},
        {"a local package", with("/cl/file", "file:///etc")},
        {"HTML", S::ok("text/html", "<Response>" + good.toUtf8() + "</Response>")},
        {"no XML", S::ok(RESPONSE_TYPE, "<Response>" + good.toUtf8())},
        {"compressed", S::response(good, "Content-Encoding: gzip\r\n")},
        {"a foreign redirect",
         S::head("302 Found", "text/html", 0, "Location: " + stranger.url("/").toEncoded() + "\r\n")},
    };
    timeLimits().memory = 0;
    for (const auto& [what, reply] : lies) {
        server.on("/cl/model/1", reply);
        EXPECT_FALSE(models.getModelMetaData("1")) << what;
    }
    EXPECT_EQ(server.requests.size(), int(std::size(lies)));
    EXPECT_THAT(stranger.requests, ElementsAre());
    EXPECT_THAT(errors.take(), ElementsAre());

    server.on("/cl/model/1", S::head("302 Found", "text/html", 2, "Location: /moved\r\n") + "..");
    server.on("/moved", S::response(good));
    EXPECT_TRUE(models.getModelMetaData("1"));
}

TEST_F(Faults, APackageThatIsCutOffOrLiesLeavesNoFile) {
    const QByteArray good = zipOf({{"1.vbx", "mesh"}});
    Members many = {{"1.vbx", "mesh"}};
    while (many.size() <= 64)
        many[QString::number(many.size())] = "image";
    QByteArray bomb = good; // says that it holds 300 MB
    qToLittleEndian<quint32>(300 << 20, bomb.data() + bomb.indexOf("PK\x01\x02") + 24);

    const struct {
        const char* what;
        QByteArray archive; ///< that the metadata has the hash of
        QByteArray reply;   ///< empty: the archive, as it should be sent
        Error::E_Kind error;
    } cases[] = {
        {"cut off", good, S::ok(ZIP_TYPE, good).chopped(10), Error::E_CE_BAD_REPLY},
        {"no length", good, S::head("200 OK", ZIP_TYPE, -1) + good, Error::E_CE_BAD_REPLY},
        {"too long", good, S::head("200 OK", ZIP_TYPE, 65 << 20) + good, Error::E_CE_TOO_LARGE},
        {"another archive", good, S::ok(ZIP_TYPE, zipOf({{"1.vbx", "evil"}})), Error::E_CE_BAD_REPLY},
        {"gone", good, S::head("404 Not Found", "text/html", 4) + "gone", Error::E_CE_NOT_FOUND},
        {"no archive", "<html>", {}, Error::E_CE_BAD_REPLY},
        {"no model", zipOf({{"2.vbx", "mesh"}}), {}, Error::E_CE_BAD_REPLY},
        {"an empty model", zipOf({{"1.vbx", ""}}), {}, Error::E_CE_BAD_REPLY},
        {"a way out", zipOf({{"1.vbx", "mesh"}, {"../../evil", "x"}}), {}, Error::E_CE_BAD_REPLY},
        {"one name twice", zipOf({{"1.vbx", "mesh"}, {"a", "x"}, {"A", "x"}}), {}, Error::E_CE_BAD_REPLY},
        {"too many", zipOf(many), {}, Error::E_CE_TOO_LARGE},
        {"a bomb", bomb, {}, Error::E_CE_TOO_LARGE},
    };
    for (const auto& [what, archive, reply, error] : cases) {
        SCOPED_TRACE(what);
        server.becomeTheServer();
        models.startDownloadModel(
            offer(1, archive, S::sending(reply.isEmpty() ? S::ok(ZIP_TYPE, archive) : reply)));
        EXPECT_FALSE(models.waitForModelDownload("1"));
        EXPECT_THAT(errors.take(), ElementsAre(error));
        EXPECT_THAT(filesInCache(), ElementsAre());
    }
    EXPECT_TRUE(server.requests.last().contains("Accept-Encoding: identity\r\n"));
}

TEST_F(Faults, ASaveIsOnlyBelievedWhenTheServerConfirmsIt) {
    for (const QByteArray& reply : {S::ok("text/html", "<html>Welcome to the hotel</html>"), S::response(""),
                                    S::response("<Project id='other'/>")}) {
        server.on("/cl/project/mine", reply);
        EXPECT_FALSE(projects.uploadProject({"mine", "Flat", "<Plan/>", {}, {}}));
        EXPECT_THAT(errors.take(), ElementsAre(Error::E_CE_BAD_REPLY));
    }
}

TEST_F(Faults, FourDownloadsRunAtATimeAndASilentServerEndsTheRest) {
    std::vector<const ModelMetaData*> all;
    for (int id = 1; id <= 20; ++id)
        all.push_back(offer(id, "", S::silence));
    server.requests.clear();
    timeLimits().silence = 1500;
    for (const ModelMetaData* model : all)
        models.startDownloadModel(model);
    EXPECT_TRUE(offer(21, "", S::silence)); // metadata still gets through
    EXPECT_TRUE(models.isModelCurrentlyDonwloading("20"));
    EXPECT_FALSE(models.waitForModelDownload("20"));
    EXPECT_EQ(server.requests.size(), 5);
    EXPECT_TRUE(eventually([&] { return !models.isModelCurrentlyDonwloading("4"); }));
    EXPECT_THAT(errors.take(), ElementsAre(Error::E_CE_TIMEOUT)); // one box
}

TEST_F(Faults, ADownloadAlwaysSaysThatItHasFinished) {
    server.on("/whole", S::ok(ZIP_TYPE, "content"));
    server.on("/endless", S::trickling(ZIP_TYPE));
    const auto get = [&](const char* path) {
        return ConnectionManager::getInstance()->getNetworkAccessManager()->get(
            QNetworkRequest(server.url(path)));
    };

    QNetworkReply* complete = get("/whole");
    ASSERT_TRUE(eventually([&] { return complete->isFinished(); }));
    EXPECT_FALSE((new Download(E_DT_FILE, "file", {}, complete, nullptr))->isRunning());
    EXPECT_EQ(contentOf("file"), "content");

    RecordedLog log;
    for (const auto& [path, file] : {std::pair("/endless", "file"), {"/whole", "no/such/folder"}}) {
        QNetworkReply* reply = get(path);
        auto* download = new Download(E_DT_FILE, file, {}, reply, nullptr);
        int finished = 0;
        QObject::connect(download, &Download::finished,
                         [&] { finished += !download->isRunning() && download->getReply() == reply; });
        if (file == QString("file")) QTimer::singleShot(50, reply, &QNetworkReply::abort);
        EXPECT_TRUE(eventually([&] { return finished == 1; }));
    }
    EXPECT_EQ(contentOf("file"), "content");
    EXPECT_EQ(log.takeTexts().back(), "Error while writing data to file.");
    EXPECT_THAT(errors.take(), ElementsAre(Error::E_CE_DISK));
}

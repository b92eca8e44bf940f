// The client and the local server, beside the bare Qt and cpp-httplib that they stand on.

#include "globals/errorcodes/PECScopedPusher.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/Download.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/ProjectHandler.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/TestServer.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QSaveFile>
#include <QXmlStreamReader>
#include <benchmark/benchmark.h>
#include <httplib.h>
#include <optional>
#include <thread>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;

namespace {

constexpr int MODELS = 200;

/// The server with models 1 to 200, and a manager of Qt's own to ask it.
struct Setting {
    Setting() {
        QString models;
        for (int id = 1; id <= MODELS; ++id)
            models +=
                QString(
                    "<Model id='%1' version='1' name='Sofa' type='model'><Parent>ground</Parent><Dimension>"
                    "<Width>2</Width><Height>1</Height><Depth>1</Depth></Dimension>%2</Model>")
                    .arg(id)
                    .arg(packageOf("any.zip", {}));
        catalog.publish(1, models);
        server.emplace(catalog.path());
    }

    QNetworkRequest request(const QString& path) const {
        QNetworkRequest request(server->getUrl().resolved(QUrl(path)));
        request.setRawHeader("Authorization",
                             "Basic " + QByteArray("any:" + server->getPassword()).toBase64());
        return request;
    }

    SmallCatalog catalog;
    std::optional<TestServer> server;
    QNetworkAccessManager bare;
};

template<typename Work>
void await(Work* work) {
    QEventLoop loop;
    QObject::connect(work, &Work::finished, &loop, &QEventLoop::quit);
    loop.exec();
}

QByteArray answerOf(QNetworkReply* started) {
    const std::unique_ptr<QNetworkReply> reply(started);
    await(started);
    if (reply->error() != QNetworkReply::NoError) qFatal("%s", qPrintable(reply->errorString()));
    return reply->readAll();
}

// Metadata

void cachedMetaData(benchmark::State& state) {
    const Setting setting;
    for (int id = 1; id <= MODELS; ++id)
        ModelHandler().getModelMetaData(QString::number(id));
    const QString id = "100";
    for (auto _ : state)
        benchmark::DoNotOptimize(ModelHandler().getModelMetaData(id));
}

void bareHash(benchmark::State& state) {
    QHash<QString, void*> hash;
    for (int id = 1; id <= MODELS; ++id)
        hash[QString::number(id)] = &hash;
    const QString id = "100";
    for (auto _ : state)
        benchmark::DoNotOptimize(hash.value(id));
}

void fetchMetaData(benchmark::State& state) {
    const Setting setting;
    for (auto _ : state) {
        ConnectionManager::getInstance()->setServer(setting.server->getUrl(), setting.server->getPassword());
        for (int id = 1; id <= MODELS; ++id)
            if (!ModelHandler().getModelMetaData(QString::number(id)))
                return state.SkipWithError("no metadata");
    }
}

void bareRequests(benchmark::State& state) {
    Setting setting;
    for (auto _ : state)
        for (int id = 1; id <= MODELS; ++id) {
            const PECScopedPusher step(E_PEC_MODEL_METADATA);
            answerOf(setting.bare.get(setting.request(QString("/cl/model/%1").arg(id))));
        }
}

// A file of 50 MB. A package would cost its SHA-256 on top, and the unpacking.

constexpr int FILE_SIZE = 50'000'000;

void download(benchmark::State& state) {
    const Setting setting;
    setting.catalog.write("catalog/large.zip", QByteArray(FILE_SIZE, 'd'));
    const QUrl url = setting.request("/cl/file/large.zip").url();
    for (auto _ : state) {
        QFile::remove("large");
        await(new Download({E_DT_FILE, "large", url, "large", {}, {}}));
        if (QFileInfo("large").size() != FILE_SIZE) return state.SkipWithError("no file");
    }
}

void bareDownload(benchmark::State& state) {
    Setting setting;
    setting.catalog.write("catalog/large.zip", QByteArray(FILE_SIZE, 'd'));
    for (auto _ : state) {
        QFile::remove("large");
        QSaveFile file("large");
        file.open(QIODevice::WriteOnly);
        QNetworkReply* reply = setting.bare.get(setting.request("/cl/file/large.zip"));
        QObject::connect(reply, &QNetworkReply::readyRead, [&] { file.write(reply->readAll()); });
        answerOf(reply);
        file.commit();
    }
}

// A project of 10 MB

QByteArray largeProject() {
    const QByteArray line = "<Point x='123.456' y='0' z='-78.9'>WallPoint12</Point>\n";
    return "<Plan>" + line.repeated(10'000'000 / line.size()) + "</Plan>";
}

void store(benchmark::State& state) {
    const Setting setting;
    const ProjectHandler::Upload upload{
        ProjectHandler().requestProjectId(), "Flat", largeProject(), "<Statistics/>", {}};
    for (auto _ : state)
        if (!ProjectHandler().uploadProject(upload)) return state.SkipWithError("not stored");
}

void bareStore(benchmark::State& state) {
    httplib::Server server;
    server.set_tcp_nodelay(true).set_keep_alive_max_count(1);
    server.Put("/", [](const httplib::Request& request, httplib::Response&) {
        const QByteArray xml = QByteArray::fromRawData(request.body.data(), int(request.body.size()));
        for (QXmlStreamReader reader(xml); !reader.atEnd();)
            reader.readNext();
        QSaveFile file("project.xml");
        file.open(QIODevice::WriteOnly);
        file.write(xml);
        file.commit();
    });
    QNetworkRequest request(QUrl(QString("http://127.0.0.1:%1/").arg(server.bind_to_any_port("127.0.0.1"))));
    request.setRawHeader("Content-Type", "application/xml");
    std::thread listener([&] { server.listen_after_bind(); });

    QNetworkAccessManager manager;
    const QByteArray project = largeProject();
    for (auto _ : state)
        answerOf(manager.put(request, project));
    server.stop();
    listener.join();
}

// The rest

void listProjects(benchmark::State& state) {
    Setting setting;
    const QDir projects(setting.server->getDataFolder() + "/projects");
    QDir(projects).removeRecursively();
    const QString first = ProjectHandler().requestProjectId();
    ProjectHandler().uploadProject({first, "Flat", "<Plan/>", {}, {}});
    for (int i = 1; i < state.range(0); ++i) {
        const QString id = QString("%1").arg(i, 16, 16, QChar('0'));
        projects.mkdir(id);
        for (const char* file : {"/info.xml", "/project.xml"})
            QFile::copy(projects.filePath(first + file), projects.filePath(id + file));
    }
    for (auto _ : state)
        if (answerOf(setting.bare.get(setting.request("/cl/projects"))).count("/load/project/") !=
            state.range(0))
            return state.SkipWithError("projects are missing");
}

/// With the real catalog.
void startAndStop(benchmark::State& state) {
    for (auto _ : state)
        const TestServer server;
}

} // namespace

// Wall time: the server and Qt's network have threads of their own.
#define WALL_TIME Unit(benchmark::kMillisecond)->UseRealTime()
BENCHMARK(cachedMetaData);
BENCHMARK(bareHash);
BENCHMARK(fetchMetaData)->WALL_TIME;
BENCHMARK(bareRequests)->WALL_TIME;
BENCHMARK(download)->WALL_TIME;
BENCHMARK(bareDownload)->WALL_TIME;
BENCHMARK(store)->WALL_TIME;
BENCHMARK(bareStore)->WALL_TIME;
BENCHMARK(listProjects)->Arg(500)->Arg(1000)->WALL_TIME;
BENCHMARK(startAndStop)->WALL_TIME;

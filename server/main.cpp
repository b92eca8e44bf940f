// brenlix-server --data DIR --port N: the local server on its own, until it is told to end.

#include "globals/files/WholeFile.h"
#include "server/LocalServer.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QDir>
#include <csignal>
#include <cstdio>

using Brenlix::SERVER::LocalServer;

namespace {

int fail(const QString& message) {
    std::fprintf(stderr, "%s\n", qPrintable(message));
    return EXIT_FAILURE;
}

/// The first line of that file, which is made if it is missing; empty on failure.
QByteArray providePassword(const QString& fileName) {
    QFile file(fileName);
    if (file.exists()) return file.open(QIODevice::ReadOnly) ? file.readLine().trimmed() : QByteArray();

    const QByteArray password = LocalServer::randomPassword();
    const bool stored =
        QFileInfo(fileName).dir().mkpath(".") &&
        Brenlix::WholeFile(fileName).store(password + '\n', QFile::ReadOwner | QFile::WriteOwner);
    return stored ? password : QByteArray();
}

} // namespace

int main(int argc, char** argv) {
    // Before there is a second thread, so that only `sigwait` takes them.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    const QCoreApplication application(argc, argv);
    QCommandLineParser arguments;
    arguments.addOptions({{"data", {}, "DIR"}, {"port", {}, "N"}});
    const bool understood =
        arguments.parse(QCoreApplication::arguments()) && arguments.positionalArguments().isEmpty();
    bool hasPort = false;
    LocalServer::Options options;
    options.dataFolder = arguments.value("data");
    options.port = arguments.value("port").toUShort(&hasPort);
    if (!understood || !hasPort || options.dataFolder.isEmpty())
        return fail("Usage: brenlix-server --data DIR --port N    (port 0: any free one)");

    const QString passwordFile = QDir(options.dataFolder).filePath("password");
    options.password = providePassword(passwordFile);
    if (options.password.isEmpty()) return fail("There is no password in " + passwordFile + '.');

    LocalServer server(options);
    if (!server.start()) return fail(server.getError());
    for (const QString& path : server.getMissingResources())
        std::fprintf(stderr, "Missing: %s\n", qPrintable(path));
    std::printf("%s\n", qPrintable(server.getUrl().toString()));
    std::fflush(stdout);

    int received = 0;
    sigwait(&endings, &received);
    return EXIT_SUCCESS;
}

#include "tests/support/TestHome.h"

#include <QDir>

namespace Brenlix::TESTS {

TestHome::TestHome() {
    // The key to the user's screen stays where it is.
    if (!qEnvironmentVariableIsSet("XAUTHORITY"))
        qputenv("XAUTHORITY", QFile::encodeName(QDir::home().filePath(".Xauthority")));

    const QDir home(m_folder.path());
    const std::pair<const char*, const char*> folders[] = {
        {"HOME", "home"},
        {"XDG_DATA_HOME", "home/.local/share"},
        {"XDG_CONFIG_HOME", "home/.config"},
        {"XDG_CACHE_HOME", "home/.cache"},
        {"XDG_RUNTIME_DIR", "run"},
        {"TMPDIR", "tmp"},
    };
    for (const auto& [variable, folder] : folders) {
        home.mkpath(folder);
        qputenv(variable, QFile::encodeName(home.filePath(folder)));
    }
    QFile::setPermissions(home.filePath("run"), QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    home.mkpath("work");
    QDir::setCurrent(home.filePath("work"));
}

TestHome::~TestHome() {
    QDir::setCurrent("/");
}

TestScreen::TestScreen(QSize size) {
    // Many tests run at once: the software renderer shall not take every core for each of them.
    if (!qEnvironmentVariableIsSet("LP_NUM_THREADS")) qputenv("LP_NUM_THREADS", "1");
    if (!qEnvironmentVariableIsEmpty("DISPLAY")) return;
    // Xvfb picks a free display and writes its number once it takes connections. Without -noreset, it starts
    // anew after its last client, and may refuse the next one meanwhile.
    const QString mode = QString("%1x%2x24").arg(size.width()).arg(size.height());
    m_server.start("Xvfb", {"-displayfd", "1", "-screen", "0", mode, "-nolisten", "tcp", "-noreset"});
    if (!m_server.waitForReadyRead(30000))
        qFatal("Xvfb does not start: %s", qPrintable(m_server.errorString()));
    qputenv("DISPLAY", ":" + m_server.readAllStandardOutput().trimmed());
}

TestScreen::~TestScreen() {
    if (m_server.state() == QProcess::NotRunning) return;
    m_server.terminate();
    m_server.waitForFinished();
}

} // namespace Brenlix::TESTS

#include "app/Application.h"
#include "globals/settings/ConfigManager.h"

#include <X11/Xlib.h>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

/// What keeps the program from showing anything; empty when nothing does. Qt would abort, and advise to
/// install it anew.
QByteArray displayFailure() {
    const QByteArray name = qgetenv("DISPLAY");
    if (name.isEmpty()) return "brenlix needs an X11 display, and DISPLAY names none.";
    Display* const display = XOpenDisplay(name.constData());
    if (!display)
        return "brenlix needs an X11 display, and the one that DISPLAY names (" + name + ") doesn't answer.";
    XCloseDisplay(display);
    return {};
}

} // namespace

int main(int argc, char** argv) {
    constexpr int BAD_ARGUMENTS = 2;

    QStringList words;
    for (int index = 1; index < argc; ++index)
        words << QString::fromLocal8Bit(argv[index]);
    if (words == QStringList("--help") || words == QStringList("--version")) {
        std::puts(words.first() == "--help"
                      ? Brenlix::CommandLine::USAGE
                      : qPrintable("brenlix " + Brenlix::ConfigManager::getCurrentDisplayVersion()));
        return EXIT_SUCCESS;
    }
    auto commandLine = Brenlix::CommandLine::parse(words);
    if (!commandLine) {
        std::fprintf(stderr, "%s\n", Brenlix::CommandLine::USAGE);
        return BAD_ARGUMENTS;
    }
    if (!commandLine->accessCode.isEmpty())
        std::memset(argv[1], 0, std::strlen(argv[1])); // from here on nobody else sees it
    else
        commandLine->accessCode = qEnvironmentVariable(Brenlix::CommandLine::ACCESS_CODE);
    qunsetenv(Brenlix::CommandLine::ACCESS_CODE);

    if (const QByteArray failure = displayFailure(); !failure.isEmpty()) {
        std::fprintf(stderr, "%s\n", failure.constData());
        return EXIT_FAILURE;
    }

    // The renderer draws into X11 windows, and counts in their pixels.
    qputenv("QT_QPA_PLATFORM", "xcb");
    QCoreApplication::setAttribute(Qt::AA_DisableHighDpiScaling);
    qputenv("QT_SCALE_FACTOR", "1"); // holds in spite of the attribute
    return Brenlix::Application(argc, argv, *commandLine).run();
}

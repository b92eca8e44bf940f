#include "app/Application.h"

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    constexpr int BAD_ARGUMENTS = 2;

    QStringList words;
    for (int index = 1; index < argc; ++index)
        words << QString::fromLocal8Bit(argv[index]);
    const auto commandLine = Brenlix::CommandLine::parse(words);
    if (!commandLine) {
        std::fprintf(stderr, "%s\n", Brenlix::CommandLine::USAGE);
        return BAD_ARGUMENTS;
    }
    if (qEnvironmentVariableIsEmpty("DISPLAY")) {
        std::fputs("brenlix needs an X11 display, and DISPLAY names none.\n", stderr);
        return EXIT_FAILURE;
    }

    // The renderer draws into X11 windows, and counts in their pixels.
    qputenv("QT_QPA_PLATFORM", "xcb");
    QCoreApplication::setAttribute(Qt::AA_DisableHighDpiScaling);
    qputenv("QT_SCALE_FACTOR", "1"); // holds in spite of the attribute
    return Brenlix::Application(argc, argv, *commandLine).run();
}

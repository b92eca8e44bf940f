#include "app/Application.h"
#include "globals/settings/ConfigManager.h"

#include <X11/Xlib.h>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>

namespace {

using DisplayOwner = std::unique_ptr<Display, decltype(&XCloseDisplay)>;

/// Null after a complaint: Qt would abort, and advise to install it anew.
DisplayOwner openDisplay() {
    const QByteArray name = qgetenv("DISPLAY");
    DisplayOwner display(name.isEmpty() ? nullptr : XOpenDisplay(name.constData()), &XCloseDisplay);
    if (name.isEmpty())
        std::fputs("brenlix needs an X11 display, and DISPLAY names none.\n", stderr);
    else if (!display)
        std::fprintf(stderr,
                     "brenlix needs an X11 display, and the one that DISPLAY names (%s) doesn't answer.\n",
                     name.constData());
    return display;
}

/// Takes over how large the desktop wants its programs, in steps of a quarter, at which lines stay sharp.
///
/// Without a wish of the desktop, Qt would go by what the screen says of its size, and scale by 1.002.
/// `QT_SCALE_FACTOR` counts in any case.
void followScale(Display& display) {
    constexpr double DPI = 96, STEPS = 4;
    const char* const wanted = XGetDefault(&display, "Xft", "dpi");
    const double scale = wanted ? std::round(std::atof(wanted) / DPI * STEPS) / STEPS : 1;
    if (scale <= 1) {
        QCoreApplication::setAttribute(Qt::AA_DisableHighDpiScaling);
        return;
    }
    // Qt scales by this instead of the desktop's. Whoever scales by hand has often set it already, to the
    // usual value, so that the desktop's doesn't count on top.
    if (!qEnvironmentVariableIsSet("QT_SCALE_FACTOR") || !qEnvironmentVariableIsSet("QT_FONT_DPI"))
        qputenv("QT_FONT_DPI", QByteArray::number(scale * DPI));
    QCoreApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QGuiApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::PassThrough);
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

    {
        const DisplayOwner display = openDisplay();
        if (!display) return EXIT_FAILURE;
        followScale(*display);
    }
    QCoreApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    qputenv("QT_QPA_PLATFORM", "xcb"); // the renderer draws into X11 windows
    // GTK's dialogs know nothing of our windows, which they block, and fall behind them.
    QCoreApplication::setAttribute(Qt::AA_DontUseNativeDialogs);
    return Brenlix::Application(argc, argv, *commandLine).run();
}

#include "tests/journeys/Desktop.h"

#include <QDeadlineTimer>
#include <QThread>
#include <stdexcept>

#include <X11/Xatom.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>

namespace Brenlix::TESTS {

void waitFor(const QString& what, const std::function<bool()>& isThere) {
    constexpr int PATIENCE_MS = 240000;
    constexpr int PAUSE_MS = 30;
    const QDeadlineTimer deadline(PATIENCE_MS);
    while (!isThere()) {
        if (deadline.hasExpired()) throw std::runtime_error("Waited in vain for " + what.toStdString());
        QThread::msleep(PAUSE_MS);
    }
}

Desktop::Desktop(int dpi, const QStringList& windowManager) : m_scale(double(dpi) / USUAL_DPI) {
    for (const char* const ownDesktops : {"DISPLAY", "QT_QPA_PLATFORM", "QT_SCALE_FACTOR"})
        qunsetenv(ownDesktops);
    if (!qEnvironmentVariableIsSet("LP_NUM_THREADS"))
        qputenv("LP_NUM_THREADS", "2"); // each input waits for frames
    m_screen.emplace(QSize(1280, 1024) * m_scale);
    m_display = XOpenDisplay(nullptr);
    if (!m_display) throw std::runtime_error("The screen can't be opened.");
    m_root = DefaultRootWindow(m_display);
    XSetErrorHandler([](Display*, XErrorEvent*) { return 0; }); // a window may go while it is asked
    XSelectInput(m_display, m_root, StructureNotifyMask);       // where pings are answered
    const QByteArray resources = "Xft.dpi:\t" + QByteArray::number(dpi) + '\n';
    XChangeProperty(m_display, m_root, XA_RESOURCE_MANAGER, XA_STRING, 8, PropModeReplace,
                    reinterpret_cast<const uchar*>(resources.constData()), resources.size());

    m_windowManager.start(windowManager.first(), windowManager.mid(1));
    waitFor("the window manager", [this] { return !windowsIn("_NET_SUPPORTING_WM_CHECK").empty(); });
}

Desktop::~Desktop() {
    XCloseDisplay(m_display);
    m_screen.reset(); // takes the window manager along, and what that has started
    m_windowManager.waitForFinished();
}

// Looking

QByteArray Desktop::property(WindowId window, const char* name) const {
    constexpr long LONGEST = 1024;
    Atom type = 0;
    int bits = 0;
    unsigned long count = 0, rest = 0;
    unsigned char* data = nullptr;
    XGetWindowProperty(m_display, window, XInternAtom(m_display, name, False), 0, LONGEST, False,
                       AnyPropertyType, &type, &bits, &count, &rest, &data);
    const std::unique_ptr<unsigned char, decltype(&XFree)> owner(data, XFree);
    return {reinterpret_cast<const char*>(data), int(count * (bits == 32 ? sizeof(long) : 1))};
}

std::vector<Desktop::WindowId> Desktop::windowsIn(const char* rootProperty) const {
    const QByteArray list = property(m_root, rootProperty);
    const auto* const first = reinterpret_cast<const WindowId*>(list.constData());
    return {first, first + list.size() / sizeof(WindowId)};
}

Desktop::WindowId Desktop::mainWindow() const {
    for (const WindowId window : windowsIn("_NET_CLIENT_LIST"))
        if (titleOf(window) == MAIN_TITLE) return window;
    return 0;
}

QRect Desktop::mainArea() const {
    XWindowAttributes window{};
    WindowId id = mainWindow(), child = 0;
    if (!XGetWindowAttributes(m_display, id, &window)) XGetWindowAttributes(m_display, id = m_root, &window);
    QPoint corner;
    XTranslateCoordinates(m_display, id, m_root, 0, 0, &corner.rx(), &corner.ry(), &child);
    return {corner, QSize(window.width, window.height)};
}

QString Desktop::activeTitle() const {
    const std::vector<WindowId> windows = windowsIn("_NET_ACTIVE_WINDOW"); // some add a zero
    return windows.empty() ? QByteArray() : titleOf(windows.front());
}

QString Desktop::frontTitle() const {
    const std::vector<WindowId> windows = windowsIn("_NET_CLIENT_LIST_STACKING");
    return windows.empty() ? QByteArray() : titleOf(windows.back());
}

QImage Desktop::picture() const {
    XImage* const screen = XGetImage(m_display, m_root, 0, 0, DisplayWidth(m_display, 0),
                                     DisplayHeight(m_display, 0), AllPlanes, ZPixmap);
    const QImage picture = QImage(reinterpret_cast<const uchar*>(screen->data), screen->width, screen->height,
                                  screen->bytes_per_line, QImage::Format_RGB32)
                               .copy(mainArea());
    XDestroyImage(screen);
    return m_scale == 1
               ? picture
               : picture.scaled(picture.size() / m_scale, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

// Acting

QStringList Desktop::glide(QPoint from, QPoint to, const char* pause) const {
    constexpr int STEPS = 5;
    QStringList moves;
    for (int step = 1; step <= STEPS; ++step) {
        const QPoint place = onScreen(from + (to - from) * step / STEPS);
        moves << "mousemove" << QString::number(place.x()) << QString::number(place.y()) << "sleep" << pause;
    }
    return moves;
}

void Desktop::moveTo(QPoint point) {
    send(glide(std::exchange(m_pointer, point), point, "0.01"));
}

// Nobody's finger waits for the program, so each of these is sent in one go.

QStringList Desktop::clickOn(QPoint point) {
    const QStringList press{"mousedown", "1", "sleep", "0.05"}, release{"sleep", "0.05", "mouseup", "1"};
    const QStringList tremble{"mousemove_relative", "1", "0", "sleep", "0.02",
                              "mousemove_relative", "0", "1"};
    // Every other click is steady: a move presses a button anew that has forgotten it.
    m_isSteady = !m_isSteady;
    return glide(std::exchange(m_pointer, point), point, "0.01") + press +
           (m_isSteady ? QStringList() : tremble) + release;
}

void Desktop::click(QPoint point) {
    send(clickOn(point));
}

void Desktop::drag(QPoint from, QPoint to) {
    const QStringList press{"mousedown", "1", "sleep", "0.1"}, release{"sleep", "0.1", "mouseup", "1"};
    send(glide(std::exchange(m_pointer, to), from, "0.01") + press + glide(from, to, "0.1") + release);
}

void Desktop::dragWithKey(QPoint from, QPoint over, const QString& key, QPoint to) {
    send(glide(std::exchange(m_pointer, to), from, "0.01") + QStringList{"mousedown", "1", "sleep", "0.1"} +
         glide(from, over, "0.1") + QStringList{"key", key} + glide(over, to, "0.1") +
         QStringList{"mouseup", "1"});
}

void Desktop::releaseAndGoOn(const QStringList& keys, std::optional<QPoint> click) {
    const QStringList pause{"sleep", "0.1"};
    QStringList actions{"mouseup", "1"};
    for (const QString& key : keys)
        actions += pause + QStringList{"key", key};
    if (click) actions += pause + clickOn(*click);
    send(actions);
}

void Desktop::enter(const QString& text) {
    send({"type", text});
    key("Return");
}

void Desktop::send(const QStringList& xdotoolArguments) {
    if (QProcess::execute("xdotool", xdotoolArguments) != 0) throw std::runtime_error("xdotool has failed.");
    // Qt answers a ping while it collects events, and delivers them afterwards: so it takes two.
    waitForProgram();
    waitForProgram();
}

/// Pings the main window as a window manager does that wants to know whether a program hangs.
void Desktop::waitForProgram() {
    const WindowId window = mainWindow();
    if (!window) return;

    XEvent ping{};
    ping.xclient.type = ClientMessage;
    ping.xclient.window = window;
    ping.xclient.message_type = XInternAtom(m_display, "WM_PROTOCOLS", False);
    ping.xclient.format = 32;
    ping.xclient.data.l[0] = long(XInternAtom(m_display, "_NET_WM_PING", False));
    ping.xclient.data.l[1] = ++m_numPings;
    ping.xclient.data.l[2] = long(window);
    XSendEvent(m_display, window, False, NoEventMask, &ping);

    waitFor("the program to take its input", [&] {
        for (XEvent event; XPending(m_display);) {
            XNextEvent(m_display, &event);
            if (event.type == ClientMessage && event.xclient.data.l[0] == ping.xclient.data.l[0] &&
                event.xclient.data.l[1] == m_numPings)
                return true;
        }
        return mainWindow() != window;
    });
}

} // namespace Brenlix::TESTS

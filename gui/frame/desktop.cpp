#include "gui/frame/desktop.h"

#include <QCoreApplication>
#include <QMouseEvent>
#include <QWidget>
#include <QWindow>

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include <X11/Xatom.h>
#include <X11/Xlib.h>

namespace Brenlix::GUI::DESKTOP {

namespace {

constexpr long FROM_PROGRAM = 1; ///< and not from a pager

using Values = std::vector<long>;

/// Beside Qt's own connection. Without a server there is nothing to be had, and no window manager.
class Server {
public:
    Values read(Window window, const char* property) const;
    bool names(Window window, const char* property, const char* value) const;
    bool supports(const char* request) const { return names(root(), "_NET_SUPPORTED", request); }
    std::optional<QPoint> heldPlace() const; ///< in its pixels, while the left button is down
    long now(Window window) const;
    void ask(const char* request, Window window, std::initializer_list<long> words) const;

    Window root() const { return m_display ? DefaultRootWindow(m_display.get()) : 0; }

private:
    Atom atom(const char* name) const { return XInternAtom(m_display.get(), name, False); }

    const std::unique_ptr<Display, decltype(&XCloseDisplay)> m_display{XOpenDisplay(nullptr), &XCloseDisplay};
};

Values Server::read(Window window, const char* property) const {
    constexpr long LONGEST = 4096;
    if (!m_display) return {};
    Atom type = 0;
    int bits = 0;
    unsigned long count = 0, rest = 0;
    unsigned char* data = nullptr;
    XGetWindowProperty(m_display.get(), window, atom(property), 0, LONGEST, False, AnyPropertyType, &type,
                       &bits, &count, &rest, &data);
    const std::unique_ptr<unsigned char, decltype(&XFree)> owner(data, &XFree);
    const auto* const first = reinterpret_cast<const long*>(data);
    return bits == 32 ? Values(first, first + count) : Values();
}

bool Server::names(Window window, const char* property, const char* value) const {
    const Values values = read(window, property);
    return !values.empty() && std::count(values.begin(), values.end(), long(atom(value))) > 0;
}

std::optional<QPoint> Server::heldPlace() const {
    if (!m_display) return {};
    Window root = 0, child = 0;
    QPoint place, placeInWindow;
    unsigned buttons = 0;
    XQueryPointer(m_display.get(), this->root(), &root, &child, &place.rx(), &place.ry(), &placeInWindow.rx(),
                  &placeInWindow.ry(), &buttons);
    return buttons & Button1Mask ? std::optional(place) : std::nullopt;
}

/// By the server's clock, which only events tell: here that of a property to which nothing is added.
long Server::now(Window window) const {
    XSelectInput(m_display.get(), window, PropertyChangeMask);
    XChangeProperty(m_display.get(), window, atom("BRENLIX_CLOCK"), XA_STRING, 8, PropModeAppend, nullptr, 0);
    XEvent change;
    XWindowEvent(m_display.get(), window, PropertyChangeMask, &change);
    return long(change.xproperty.time);
}

void Server::ask(const char* request, Window window, std::initializer_list<long> words) const {
    XEvent message{};
    message.xclient.type = ClientMessage;
    message.xclient.window = window;
    message.xclient.message_type = atom(request);
    message.xclient.format = 32;
    std::copy(words.begin(), words.end(), message.xclient.data.l);
    XSendEvent(m_display.get(), root(), False, SubstructureNotifyMask | SubstructureRedirectMask, &message);
}

} // namespace

bool maximizes() {
    return Server().supports("_NET_WM_STATE_MAXIMIZED_VERT");
}

bool isTiled(const QWidget& window) {
    const Server server;
    const auto is = [&](const char* state) { return server.names(window.winId(), "_NET_WM_STATE", state); };
    return is("_NET_WM_STATE_MAXIMIZED_VERT") && !is("_NET_WM_STATE_MAXIMIZED_HORZ");
}

bool takeDrag(const QWidget& window, Drag drag) {
    const Server server;
    const std::optional<QPoint> held = server.heldPlace();
    // After a release that the program hasn't seen yet, the window would stick to the mouse.
    if (!held || !server.supports("_NET_WM_MOVERESIZE")) return false;

    // Qt's own request would tell a wrong place: it doesn't know of a press in a native child.
    QWindow* const handle = window.windowHandle();
    handle->setMouseGrabEnabled(false);
    server.ask("_NET_WM_MOVERESIZE", window.winId(), {held->x(), held->y(), drag, Button1, FROM_PROGRAM});

    const QPoint place = QCursor::pos();
    QMouseEvent release(QEvent::MouseButtonRelease, handle->mapFromGlobal(place), place, Qt::LeftButton,
                        Qt::NoButton, {});
    QCoreApplication::sendEvent(handle, &release);
    return true;
}

void show(QWidget& window) {
    window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
    window.raise();
    const Server server;
    if (!server.supports("_NET_ACTIVE_WINDOW")) return window.activateWindow();

    // Qt's request would be as old as the last input here. Who has used another window since keeps that one.
    const long now = server.now(window.winId());
    constexpr long ALL = 0xFFFFFFFF;
    for (const long workspace : server.read(window.winId(), "_NET_WM_DESKTOP"))
        if ((workspace & ALL) != ALL) server.ask("_NET_CURRENT_DESKTOP", server.root(), {workspace, now});
    server.ask("_NET_ACTIVE_WINDOW", window.winId(), {FROM_PROGRAM, now});
}

bool isButtonHeld() {
    return Server().heldPlace().has_value();
}

} // namespace Brenlix::GUI::DESKTOP

#include "gui/frame/desktop.h"

#include <algorithm>
#include <memory>
#include <vector>

#include <X11/Xlib.h>

namespace Brenlix::GUI::DESKTOP {

namespace {

using Values = std::vector<long>;

/// Beside Qt's own connection. Without a server there is nothing to be had, and no window manager.
class Server {
public:
    Values read(Window window, const char* property) const;
    bool names(Window window, const char* property, const char* value) const;
    bool supports(const char* request) const { return names(root(), "_NET_SUPPORTED", request); }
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

} // namespace

bool maximizes() {
    return Server().supports("_NET_WM_STATE_MAXIMIZED_VERT");
}

} // namespace Brenlix::GUI::DESKTOP

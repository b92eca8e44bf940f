#include "app/run/EndSignals.h"

#include <X11/ICE/ICElib.h>
#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace Brenlix {

namespace {

constexpr int SIGNALS[] = {SIGTERM, SIGHUP, SIGINT};
int pipeEnds[2] = {-1, -1}; ///< to read from and to write to

/// Neither end may ever block, and no program that is started from here is to have them.
int openPipe() {
    return pipe2(pipeEnds, O_NONBLOCK | O_CLOEXEC) == 0 ? pipeEnds[0] : -1;
}

/// Hardly anything else is allowed while a signal is handled.
void passOn(int) {
    const int error = errno;
    [[maybe_unused]] const ssize_t written = write(pipeEnds[1], "", 1);
    errno = error;
}

void handle(int signal, void (*handler)(int)) {
    struct sigaction present {};
    sigaction(signal, nullptr, &present);
    if (present.sa_handler == SIG_IGN) return; // as `nohup` wants it
    struct sigaction wanted {};
    wanted.sa_handler = handler;
    wanted.sa_flags = SA_RESTART;
    sigaction(signal, &wanted, nullptr);
}

} // namespace

EndSignals::EndSignals() : m_notifier(openPipe(), QSocketNotifier::Read) {
    connect(&m_notifier, &QSocketNotifier::activated, this, [this] {
        for (char byte; read(pipeEnds[0], &byte, 1) > 0;) {
        }
        Q_EMIT received();
    });
    for (const int signal : SIGNALS)
        handle(signal, passOn);
    IceSetIOErrorHandler([](IceConn) { passOn(0); }); // the library would end the program at once
}

EndSignals::~EndSignals() {
    for (const int signal : SIGNALS)
        handle(signal, SIG_DFL);
    IceSetIOErrorHandler(nullptr);
    m_notifier.setEnabled(false);
    for (const int end : pipeEnds)
        close(end);
}

} // namespace Brenlix

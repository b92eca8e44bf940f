#pragma once

#include <csignal>
#include <sys/resource.h>

namespace Brenlix::TESTS {

/// While it lives, this process can't let a file grow beyond that size: the end of what is written is
/// refused, as by a disk that is full. Another process has to inherit `surviveIt`.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes, pid_t process = 0) : m_process(process) {
        surviveIt();
        prlimit(process, RLIMIT_FSIZE, nullptr, &m_usual);
        const rlimit full{bytes, m_usual.rlim_max};
        prlimit(process, RLIMIT_FSIZE, &full, nullptr);
    }
    ~FullDisk() { prlimit(m_process, RLIMIT_FSIZE, &m_usual, nullptr); }
    static void surviveIt() { std::signal(SIGXFSZ, SIG_IGN); }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    const pid_t m_process;
    rlimit m_usual{};
};

} // namespace Brenlix::TESTS

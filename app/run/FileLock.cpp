#include "app/run/FileLock.h"

#include <cerrno>
#include <sys/file.h>

namespace Brenlix {

FileLock::FileLock(const QString& fileName) : m_file(fileName) {
    m_isOurs = !m_file.open(QIODevice::ReadWrite) || claim();
}

FileLock::~FileLock() {
    if (m_isOurs) QFile::remove(m_file.fileName()); // while it is locked
}

void FileLock::share() {
    flock(m_file.handle(), LOCK_SH | LOCK_NB);
    m_isOurs = false;
}

bool FileLock::claim() {
    return m_isOurs = flock(m_file.handle(), LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace Brenlix

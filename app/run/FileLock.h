#pragma once

#include <QFile>

namespace Brenlix {

/// Tells other programs that this one lives, also those on another computer with the same home. The system
/// lets go of it when the program ends, however that happens.
class FileLock {
public:
    explicit FileLock(const QString& fileName); ///< the file has no other use, and is removed at the end
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    /// False while another one has it. Where nothing can be locked, nothing tells of others.
    bool isOurs() const { return m_isOurs; }

    void share(); ///< from now on others can share it, and none has it for itself
    bool claim(); ///< has it for itself again, once all others have ended

private:
    QFile m_file;
    bool m_isOurs = false;
};

} // namespace Brenlix

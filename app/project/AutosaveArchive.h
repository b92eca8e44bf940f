#pragma once

#include <QString>

#include <memory>

namespace Brenlix {
class FileLock;
}

namespace Brenlix::PROJECTMANAGER {

/// An archive of unsaved work that this run has to itself; or none, when it is made without a name.
///
/// A lock beside it tells other runs that its program lives, also those on another computer with the same
/// home. The document tells whose work it is: "anna_1.avpk" may be the second archive of "anna" or the first
/// one of "anna_1".
class AutosaveArchive {
public:
    static AutosaveArchive create(const QString& user); ///< under a free name; the file is yet to be written

    /// The latest that a run has left which is over, or else a guest's.
    static AutosaveArchive findLeftBehind(const QString& user);

    static bool exist(); ///< any, of any user

    AutosaveArchive();
    AutosaveArchive(AutosaveArchive&& other) noexcept;
    AutosaveArchive& operator=(AutosaveArchive&& other) noexcept;
    ~AutosaveArchive(); ///< leaves the file to other runs

    explicit operator bool() const { return bool(m_lock); }
    QString path() const { return m_path; }
    QByteArray readDocument() const; ///< empty when it is damaged
    void remove();

private:
    explicit AutosaveArchive(const QString& path); ///< none when another run has it

    QString m_path;
    std::unique_ptr<FileLock> m_lock;
};

} // namespace Brenlix::PROJECTMANAGER

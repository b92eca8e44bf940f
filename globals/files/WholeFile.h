#pragma once

#include <QSaveFile>

namespace Brenlix {

/// A file that takes the place of an older one once all of it is on the disk, and else leaves that as it was.
///
/// Use it instead of `QSaveFile`, which also puts a file in place whose end has found no room.
class WholeFile : public QSaveFile {
public:
    using QSaveFile::QSaveFile;

    bool commit();

    /// Opens, writes and commits. Without permissions the file has the usual ones, or those of the older one.
    bool store(const QByteArray& content, Permissions permissions = {});
};

} // namespace Brenlix

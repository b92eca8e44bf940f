#pragma once

#include "globals/files/DataFileReader.h"
#include "rozozodozeri/ConnectionError.h"
#include "rozozodozeri/Download.h"

#include <QStringList>

namespace Brenlix::ROZOZODOZERI {

class Package;

/// A package that has been downloaded: a zip archive without folders, which may lie about anything.
class PackageFile {
public:
    using Installer = std::function<ConnectionError(const PackageFile& file)>;

    /// Orders the download. `install` is called if what comes is the package, and is safe to unpack.
    static void download(E_DownloadType type, const QString& id, const Package& package, Installer install);

    QStringList getMembers() const { return m_members; } ///< plain file names
    ConnectionError extract(const QString& member, const QString& fileName) const;

private:
    explicit PackageFile(const QString& fileName);
    ConnectionError check() const;

    DataFileReader m_reader;
    QStringList m_members;
};

} // namespace Brenlix::ROZOZODOZERI

#pragma once

#include <QByteArray>
#include <QMap>
#include <QObject>
#include <QStringList>

namespace Brenlix {

/// Writes the system's own data files: single enciphered blobs, and zip archives of them.
///
/// An archive replaces an older one of the same name once it is complete on the disk; when anything
/// fails, the old one stays as it was.
class DataFileCreator : public QObject {
    Q_OBJECT

public:
    DataFileCreator();

    /// Both answer an enciphered blob, empty on failure. An empty pass phrase is one like any other.
    static QByteArray encryptData(const QByteArray& data, const QString& passPhrase);
    QByteArray encryptFile(const QString& fileName, const QString& passPhrase);

    /// One member for each entry. Without a pass phrase the members are plain and named by the whole
    /// keys, else they are enciphered and named by what follows the key's last slash.
    bool createArchivFromData(const QMap<QString, QByteArray>& data, const QString& archiveName,
                              const QString& passPhrase);

    /// One member for each file, named without its folder; plain when there is no pass phrase.
    bool createArchivFromFiles(const QStringList& fileNames, const QString& archiveName,
                               const QString& passPhrase);

protected:
    /// `archive` is an open `zipFile` of minizip.
    bool packData(void* archive, const QString& name, const QByteArray& data);
    bool packFile(void* archive, const QString& fileName);
};

} // namespace Brenlix

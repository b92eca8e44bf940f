#pragma once

#include <QByteArray>
#include <QObject>
#include <string>
#include <vector>

namespace Brenlix {

/// Reads what `DataFileCreator` writes, and plain files and foreign zip archives with an empty pass phrase.
///
/// Ask `isArchiv` first: an archive is read by its members, anything else by `getFileContent`. A wrong
/// pass phrase is not noticed, it gives other bytes. The file is open only during a call.
class DataFileReader : public QObject {
    Q_OBJECT

public:
    /// In bytes, of all members of an archive together. From one that holds more, no member is read.
    static constexpr quint64 MOST_UNPACKED = 256 << 20;

    DataFileReader(const QString& fileName, const QString& passPhrase);

    /// Empty when the data can't be deciphered.
    static QByteArray decryptData(const QByteArray& blob, const QString& passPhrase);

    /// Null for an archive and when the file can't be read or deciphered; a blob of nothing is only empty.
    QByteArray getFileContent() const;

    bool isArchiv() const;
    std::vector<std::string> getListOfArchivedFiles() const; ///< in the archive's order

    /// The bytes that all members together say they have; no member is ever read beyond what it says.
    quint64 getUnpackedSize() const;

    /// The first member of that name, in upper or lower case; empty when it can't be read whole.
    QByteArray getContentOfArchivedFile(const std::string& memberName) const;

    QString getFilename() const;

protected:
    QByteArray decryptData(const QByteArray& blob) const;

private:
    const QByteArray m_fileName;   ///< in the encoding of file names
    const QByteArray m_passPhrase; ///< UTF-8; empty for plain data
};

} // namespace Brenlix

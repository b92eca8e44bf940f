#include "globals/files/DataFileReader.h"

#include "globals/files/DataFileCipher.h"
#include "globals/logging/logging.h"

#include <QFile>
#include <QFileInfo>
#include <algorithm>
#include <limits>
#include <minizip/unzip.h>

namespace Brenlix {

namespace {

/// An open zip archive that stands at one of its entries.
class Archive {
public:
    explicit Archive(const QByteArray& fileName) : m_archive(unzOpen64(fileName.constData())) {
        if (m_archive) return;
        // minizip refuses an archive without entries: one that begins with its end record.
        QFile file(QFile::decodeName(fileName));
        if (!file.open(QIODevice::ReadOnly)) return;
        const QByteArray record = file.read(22);
        m_empty = record.size() == 22 && record.startsWith("PK\x05\x06");
    }
    ~Archive() {
        if (m_archive) unzClose(m_archive);
    }
    Archive(const Archive&) = delete;
    Archive& operator=(const Archive&) = delete;

    bool isOpen() const { return m_archive || m_empty; }

    /// Both answer `UNZ_OK`, `UNZ_END_OF_LIST_OF_FILE` when there is no such entry, or an error.
    int first() { return m_empty ? UNZ_END_OF_LIST_OF_FILE : read(unzGoToFirstFile(m_archive)); }
    int next() { return read(unzGoToNextFile(m_archive)); }

    const char* name() const { return m_name; } ///< long names are cut
    quint64 size() const { return m_info.uncompressed_size; }

    bool openEntry() { return unzOpenCurrentFile(m_archive) == UNZ_OK; }

    /// Fills `content` with the open entry; false when the entry has another size or check sum.
    bool readEntry(QByteArray& content) {
        const int size = unzReadCurrentFile(m_archive, content.data(), content.size());
        return unzCloseCurrentFile(m_archive) == UNZ_OK && size == content.size();
    }

private:
    int read(int state) {
        if (state != UNZ_OK) return state;
        return unzGetCurrentFileInfo64(m_archive, &m_info, m_name, sizeof m_name - 1, nullptr, 0, nullptr, 0);
    }

    unzFile m_archive;
    bool m_empty = false;
    unz_file_info64 m_info{};
    char m_name[256] = {}; ///< the last byte stays zero
};

QByteArray upToZero(const QByteArray& text) {
    return QByteArray(text.constData());
}

} // namespace

DataFileReader::DataFileReader(const QString& fileName, const QString& passPhrase)
    : m_fileName(upToZero(QFile::encodeName(fileName))), m_passPhrase(upToZero(passPhrase.toUtf8())) {}

QByteArray DataFileReader::decryptData(const QByteArray& blob, const QString& passPhrase) {
    if (blob.isEmpty()) return {};
    try {
        return decipher(blob, passPhrase.toUtf8());
    } catch (...) {
        logDataFileException();
        return {};
    }
}

QByteArray DataFileReader::decryptData(const QByteArray& blob) const {
    return decryptData(blob, QString::fromUtf8(m_passPhrase));
}

QByteArray DataFileReader::getFileContent() const {
    QFile file(getFilename());
    if (isArchiv() || !file.open(QIODevice::ReadOnly)) return {};
    const QByteArray content = file.readAll();
    return m_passPhrase.isEmpty() ? content : decryptData(content);
}

QByteArray DataFileReader::getContentOfArchivedFile(const std::string& memberName) const {
    const std::string archiveName = m_fileName.toStdString();
    const auto failed = [](const std::string& message) {
        logError(message);
        return QByteArray();
    };

    Archive archive(m_fileName);
    if (!archive.isOpen())
        return failed("The archiv " + archiveName +
                      " could not be opened. Please check whether the file exists.");

    constexpr int ANY_CASE = 2; // of ASCII letters
    int state = archive.first();
    while (state == UNZ_OK && unzStringFileNameCompare(archive.name(), memberName.c_str(), ANY_CASE) != 0)
        state = archive.next();
    if (state == UNZ_END_OF_LIST_OF_FILE)
        return failed("Could not locate " + memberName + " in the archiv " + archiveName + ".");

    if (getUnpackedSize() > MOST_UNPACKED) return failed("The archiv " + archiveName + " holds too much.");

    // A damaged record may claim any size, but deflate never packs more than this into a byte.
    constexpr quint64 BEST_RATIO = 1032;
    const quint64 largest = BEST_RATIO * static_cast<quint64>(QFileInfo(getFilename()).size());
    if (state != UNZ_OK || archive.size() > largest)
        return failed("Could not get the info of the current file in the archiv " + archiveName +
                      ". Proberbly the archiv is currupted.");

    QByteArray content;
    try {
        content = QByteArray(static_cast<int>(archive.size()), Qt::Uninitialized);
    } catch (const std::bad_alloc&) {
        return failed("Could not allocate enough memory to read the file " + memberName + " from archiv " +
                      archiveName + ". The file needs to be read piece by piece.");
    }

    if (!archive.openEntry())
        return failed("The file " + memberName + " from archiv " + archiveName +
                      " couldn't be opened. Maybe the password is wrong.");
    if (!archive.readEntry(content))
        return failed("The " + memberName + " from archiv " + archiveName + " couldn't be read correct.");
    return m_passPhrase.isEmpty() ? content : decryptData(content);
}

std::vector<std::string> DataFileReader::getListOfArchivedFiles() const {
    const std::string archiveName = m_fileName.toStdString();
    Archive archive(m_fileName);
    if (!archive.isOpen()) {
        logError("The archiv " + archiveName + " could not be opened. Please check whether the file exists.");
        return {};
    }
    int state = archive.first();
    if (state != UNZ_OK) {
        logError("The archiv " + archiveName + " seems to be empty. Could not go to first file.");
        return {};
    }
    std::vector<std::string> names;
    for (; state == UNZ_OK; state = archive.next())
        names.push_back(archive.name());
    if (state != UNZ_END_OF_LIST_OF_FILE) {
        logError("Could not get the info of the current file in the archiv " + archiveName +
                 ". Proberbly the archiv is currupted.");
        return {};
    }
    return names;
}

quint64 DataFileReader::getUnpackedSize() const {
    Archive archive(m_fileName);
    if (!archive.isOpen()) return 0;
    quint64 sum = 0;
    for (int state = archive.first(); state == UNZ_OK; state = archive.next())
        sum += std::min(archive.size(), std::numeric_limits<quint64>::max() - sum);
    return sum;
}

bool DataFileReader::isArchiv() const {
    return Archive(m_fileName).isOpen();
}

QString DataFileReader::getFilename() const {
    return QFile::decodeName(m_fileName);
}

} // namespace Brenlix

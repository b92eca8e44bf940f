#include "globals/files/DataFileCreator.h"

#include "globals/files/DataFileCipher.h"
#include "globals/files/WholeFile.h"
#include "globals/settings/ConfigManager.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QThread>
#include <memory>
#include <minizip/zip.h>
#include <unistd.h>

namespace Brenlix {

namespace {

/// Lets `pack` fill a new archive and puts that in the place of the old one if all went well.
template<typename Function>
bool replaceArchive(const QString& archiveName, Function pack) {
    WholeFile file(archiveName);
    if (!file.open(QIODevice::WriteOnly)) return false;

    zlib_filefunc64_def functions;
    fill_fopen64_filefunc(&functions);
    functions.opaque = &file;
    functions.zopen64_file = [](voidpf target, const void*, int) -> voidpf {
        return fdopen(dup(static_cast<WholeFile*>(target)->handle()), "wb");
    };
    const auto close = [](void* archive) { return zipClose(archive, nullptr); };
    std::unique_ptr<void, int (*)(void*)> archive(zipOpen2_64("", APPEND_STATUS_CREATE, nullptr, &functions),
                                                  close);
    return archive && pack(archive.get()) && close(archive.release()) == ZIP_OK && file.commit();
}

/// Null in the threads in which the application can't have children.
QObject* findApplication() {
    QObject* const application = QCoreApplication::instance();
    return application && application->thread() == QThread::currentThread() ? application : nullptr;
}

} // namespace

DataFileCreator::DataFileCreator() : QObject(findApplication()) {}

QByteArray DataFileCreator::encryptData(const QByteArray& data, const QString& passPhrase) {
    try {
        return encipher(data, passPhrase.toUtf8());
    } catch (...) {
        logDataFileException();
        return {};
    }
}

QByteArray DataFileCreator::encryptFile(const QString& fileName, const QString& passPhrase) {
    bool isRead;
    const QByteArray content = ConfigManager::readDataFromFile(fileName, isRead);
    return isRead ? encryptData(content, passPhrase) : QByteArray();
}

bool DataFileCreator::createArchivFromData(const QMap<QString, QByteArray>& data, const QString& archiveName,
                                           const QString& passPhrase) {
    if (data.isEmpty() || archiveName.isEmpty()) return false;
    return replaceArchive(archiveName, [&](void* archive) {
        for (auto member = data.begin(); member != data.end(); ++member) {
            if (passPhrase.isEmpty()) {
                if (!packData(archive, member.key(), member.value())) return false;
                continue;
            }
            const QByteArray blob = encryptData(member.value(), passPhrase);
            if (blob.isEmpty() || !packData(archive, QFileInfo(member.key()).fileName(), blob)) return false;
        }
        return true;
    });
}

bool DataFileCreator::createArchivFromFiles(const QStringList& fileNames, const QString& archiveName,
                                            const QString& passPhrase) {
    if (fileNames.isEmpty() || archiveName.isEmpty()) return false;
    return replaceArchive(archiveName, [&](void* archive) {
        for (const QString& fileName : fileNames) {
            if (passPhrase.isEmpty()) {
                if (!packFile(archive, fileName)) return false;
                continue;
            }
            const QByteArray blob = encryptFile(fileName, passPhrase);
            if (blob.isEmpty() || !packData(archive, QFileInfo(fileName).fileName(), blob)) return false;
        }
        return true;
    });
}

bool DataFileCreator::packData(void* archive, const QString& name, const QByteArray& data) {
    if (!archive) return false;
    const zip_fileinfo noAttributes{};
    return zipOpenNewFileInZip(archive, QFile::encodeName(name), &noAttributes, nullptr, 0, nullptr, 0,
                               nullptr, Z_DEFLATED, Z_DEFAULT_COMPRESSION) == ZIP_OK &&
           zipWriteInFileInZip(archive, data.constData(), data.size()) == ZIP_OK &&
           zipCloseFileInZip(archive) == ZIP_OK;
}

bool DataFileCreator::packFile(void* archive, const QString& fileName) {
    if (!archive) return false;
    bool isRead;
    const QByteArray content = ConfigManager::readDataFromFile(fileName, isRead);
    return isRead && packData(archive, QFileInfo(fileName).fileName(), content);
}

} // namespace Brenlix

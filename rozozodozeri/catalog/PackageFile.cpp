#include "rozozodozeri/catalog/PackageFile.h"

#include "globals/filenames.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/Package.h"
#include "rozozodozeri/transport/DownloadQueue.h"

#include <algorithm>

namespace Brenlix::ROZOZODOZERI {

namespace {

constexpr int MAX_MEMBERS = 64;

} // namespace

void PackageFile::download(E_DownloadType type, const QString& id, const Package& package,
                           Installer install) {
    const QString archive = ConfigManager::getPath(E_PT_TMP) + QString("package-%1-%2.zip").arg(type).arg(id);
    ConnectionManager::getInstance()->getDownloads()->order(
        {type, id, package.getUrl(), archive, package.getSha256(), [install](const QString& fileName) {
             const PackageFile file(fileName);
             const ConnectionError error = file.check();
             return error ? error : install(file);
         }});
}

PackageFile::PackageFile(const QString& fileName) : m_reader(fileName, {}) {
    for (const std::string& name : m_reader.getListOfArchivedFiles())
        m_members.append(QString::fromStdString(name));
}

ConnectionError PackageFile::check() const {
    if (m_members.isEmpty()) return {ConnectionError::E_CE_BAD_REPLY, "The package is empty or no archive."};
    if (m_members.size() > MAX_MEMBERS || m_reader.getUnpackedSize() > DataFileReader::MOST_UNPACKED)
        return {ConnectionError::E_CE_TOO_LARGE, "The package holds too much."};
    // Members are found in any letter case: a large one could be unpacked once for each spelling of its name.
    QStringList names = m_members.join('/').toLower().split('/');
    if (!std::all_of(m_members.begin(), m_members.end(), isPlainFileName) || names.removeDuplicates() > 0)
        return {ConnectionError::E_CE_BAD_REPLY,
                "The names in the package are not those of different files."};
    return {};
}

ConnectionError PackageFile::extract(const QString& member, const QString& fileName) const {
    const QByteArray content = m_reader.getContentOfArchivedFile(member.toStdString());
    if (content.isEmpty())
        return {ConnectionError::E_CE_BAD_REPLY, "A file of the package is empty or damaged."};
    if (!ConfigManager::writeDataToFile(fileName, content, false)) return ConnectionError::writeFailure();
    return {};
}

} // namespace Brenlix::ROZOZODOZERI

#include "globals/files/TextureFiles.h"

#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/sceneNames.h"
#include "globals/settings/ConfigManager.h"

#include <QDir>
#include <algorithm>
#include <filesystem>

namespace Brenlix {

namespace {

enum E_Group { G_TEXTURES = 1, G_STATIC_TEXTURES = 2, G_BOTH = G_TEXTURES | G_STATIC_TEXTURES };

/// The folders in the order in which they are searched.
constexpr std::pair<E_Group, E_PathType> FOLDERS[] = {
    {G_TEXTURES, E_PT_DATA},        {G_STATIC_TEXTURES, E_PT_ENVIRONMENTS}, {G_BOTH, E_PT_TEXTURES},
    {G_BOTH, E_PT_STATIC},          {G_TEXTURES, E_PT_USER_PLOT_IMAGES},    {G_TEXTURES, E_PT_USER_ADDS},
    {G_TEXTURES, E_PT_USER_MODELS},
};

E_Group groupOf(const std::string& name) {
    if (name == TEXTURE_GROUP) return G_TEXTURES;
    return name == STATIC_TEXTURE_GROUP ? G_STATIC_TEXTURES : G_BOTH;
}

/// The entry of a folder that has this name but for the letter case, or empty.
QString entryLike(const QString& folder, const QString& name) {
    // Folders of the cache hold thousands of entries, and Qt would ask for the kind of each.
    std::error_code ignored;
    for (const auto& entry :
         std::filesystem::directory_iterator(QFile::encodeName(folder).constData(), ignored)) {
        const QString found = QFile::decodeName(entry.path().filename().c_str());
        if (found.compare(name, Qt::CaseInsensitive) == 0) return found;
    }
    return {};
}

QString findBelow(const QString& folder, const QString& name) {
    QString path = QDir(folder).filePath(name);
    if (QFileInfo(path).isFile()) return path;

    path = QDir::cleanPath(folder);
    for (const QString& part : name.split('/')) {
        const QString entry = QFileInfo::exists(path + '/' + part) ? part : entryLike(path, part);
        if (entry.isEmpty()) return {};
        path += '/' + entry;
    }
    return QFileInfo(path).isFile() ? path : QString();
}

/// Enciphered files begin with a number below 16, and are random from there on. Of all the image formats only
/// TGA begins so too: its header must fit wherever only a few values are possible.
bool isPlainImage(const QByteArray& content) {
    constexpr int TGA_HEADER = 18;
    const auto byte = [&](int index) { return static_cast<unsigned char>(content[index]); };
    if (content.size() < TGA_HEADER || byte(0) >= 16) return true;
    const int colourMap = byte(1), pixels = byte(2) & ~8, bitsPerPixel = byte(16);
    const int alphaBits = byte(17) & ~0x30; // the rest of that byte tells the first corner
    const auto isOneOf = [](int value, std::initializer_list<int> values) {
        return std::find(values.begin(), values.end(), value) != values.end();
    };
    return colourMap <= 1 && isOneOf(pixels, {1, 2, 3}) && isOneOf(bitsPerPixel, {8, 15, 16, 24, 32}) &&
           isOneOf(alphaBits, {0, 1, 8});
}

} // namespace

QString TextureFiles::find(const std::string& group, const std::string& name) {
    const QString path = QFile::decodeName(name.c_str()).replace('\\', '/');
    for (const auto& [groups, type] : FOLDERS) {
        if (!(groups & groupOf(group))) continue;
        const QString folder = ConfigManager::findPath(type);
        const QString below = QDir(folder).relativeFilePath(path);
        if (below.startsWith("..")) continue; // names come from model and project files
        if (const QString file = findBelow(folder, below); !file.isEmpty()) return file;
    }
    return {};
}

QByteArray TextureFiles::read(const QString& path) {
    const QByteArray content = DataFileReader(path, {}).getFileContent();
    if (!content.isEmpty())
        return isPlainImage(content) ? content
                                     : DataFileReader::decryptData(content, passPhrase(PassPhrase::TEXTURES));

    // Normal maps that were made from other images are the only member of an archive.
    const DataFileReader archive(path, passPhrase(PassPhrase::NORMAL_MAPS));
    const std::vector<std::string> members = archive.getListOfArchivedFiles();
    return members.empty() ? QByteArray() : archive.getContentOfArchivedFile(members.front());
}

void TextureFiles::reportDamage(const std::string& group, const std::string& name) {
    const QFileInfo folder(QFileInfo(find(group, name)).path());
    for (const E_PathType images : {E_PT_MODEL_ADDS, E_PT_MATERIAL_ADDS}) {
        if (folder.dir() != QDir(ConfigManager::findPath(images))) continue;
        // A file without its version is taken only when the one with it can't be had.
        QDir cache(folder.dir().filePath(".."));
        for (const QFileInfo& file : cache.entryInfoList({folder.fileName() + ".v*.*"}, QDir::Files)) {
            const QString unversioned = folder.fileName() + '.' + file.suffix();
            cache.remove(unversioned);
            cache.rename(file.fileName(), unversioned);
        }
    }
}

} // namespace Brenlix

#include "renderhost/TextureFiles.h"

#include "globals/ConfigManager.h"

#include <Ogre.h>
#include <QDir>

namespace Brenlix::RENDERHOST {

namespace {

enum E_Group { G_TEXTURES = 1, G_STATIC_TEXTURES = 2, G_BOTH = G_TEXTURES | G_STATIC_TEXTURES };

/// The folders in the order in which they are searched.
constexpr std::pair<E_Group, E_PathType> FOLDERS[] = {
    {G_TEXTURES, E_PT_DATA},
    {G_TEXTURES, E_PT_USER_PLOT_IMAGES},
    {G_STATIC_TEXTURES, E_PT_ENVIRONMENTS},
    {G_BOTH, E_PT_TEXTURES},
    {G_BOTH, E_PT_STATIC},
};

E_Group groupOf(const std::string& name) {
    if (name == "Texture_Resource_Group") return G_TEXTURES;
    return name == "Static_Texture_Resource_Group" ? G_STATIC_TEXTURES : G_BOTH;
}

/// The entry of a folder that has this name but for the letter case, or empty.
QString entryLike(const QString& folder, const QString& name) {
    for (const QString& entry : QDir(folder).entryList(QDir::Files | QDir::Dirs | QDir::NoDotAndDotDot))
        if (entry.compare(name, Qt::CaseInsensitive) == 0) return entry;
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

class Opener : public Ogre::ResourceLoadingListener {
public:
    Ogre::DataStreamPtr resourceLoading(const Ogre::String& name, const Ogre::String& group,
                                        Ogre::Resource* resource) override {
        // Without a resource an image is loaded by itself.
        const bool isImage =
            resource ? dynamic_cast<Ogre::Texture*>(resource) != nullptr : groupOf(group) != G_BOTH;
        const QString path = isImage ? TextureFiles::find(group, name) : QString();
        if (path.isEmpty()) return {};
        const QByteArray content = TextureFiles::read(path);
        const auto stream =
            std::make_shared<Ogre::MemoryDataStream>(name, static_cast<size_t>(content.size()));
        std::copy(content.begin(), content.end(), stream->getPtr());
        return stream;
    }
};

} // namespace

QString TextureFiles::find(const std::string& group, const std::string& name) {
    const QString path = QDir::cleanPath(QFile::decodeName(name.c_str()).replace('\\', '/'));
    // Names come from model and project files: none of them leads out of the folders.
    if (path.isEmpty() || path == ".." || path.startsWith("../") || QDir::isAbsolutePath(path)) return {};
    for (const auto& [groups, folder] : FOLDERS)
        if (groups & groupOf(group))
            if (const QString file = findBelow(ConfigManager::getPath(folder), path); !file.isEmpty())
                return file;
    return {};
}

QByteArray TextureFiles::read(const QString& path) {
    bool success = false;
    return ConfigManager::readDataFromFile(path, success);
}

std::unique_ptr<Ogre::ResourceLoadingListener> TextureFiles::makeOpener() {
    return std::make_unique<Opener>();
}

} // namespace Brenlix::RENDERHOST

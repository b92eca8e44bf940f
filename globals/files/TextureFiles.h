#pragma once

#include <QByteArray>
#include <QString>
#include <string>

namespace Brenlix {

/// The image files behind the names of textures.
///
/// A name is a path below one of the folders of its resource group, in any letter case. Files count from the
/// moment they are there: downloads and converted images arrive while the program runs. Enciphered files are
/// opened like plain ones. The renderer loads every texture through this class, and its own look-ups know
/// nothing of it: ask `exists` instead of `Ogre::ResourceGroupManager::resourceExists`.
class TextureFiles {
public:
    /// The groups are "Texture_Resource_Group" and "Static_Texture_Resource_Group"; any other one, such as
    /// that of a material, sees the textures of both.
    static bool exists(const std::string& group, const std::string& name) {
        return !find(group, name).isEmpty();
    }

    /// The path of the file, or empty.
    static QString find(const std::string& group, const std::string& name);

    /// The image as it was before it was enciphered; empty when it can't be read.
    static QByteArray read(const QString& path);

    /// To be called for a damaged image. If it came with an article of the catalog, that is fetched again at
    /// its next use; its model serves meanwhile where the server can't be reached.
    static void reportDamage(const std::string& group, const std::string& name);
};

} // namespace Brenlix

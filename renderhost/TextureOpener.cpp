#include "renderhost/TextureOpener.h"

#include "globals/files/TextureFiles.h"

#include <Ogre.h>

namespace Brenlix::RENDERHOST {

Ogre::DataStreamPtr TextureOpener::resourceLoading(const Ogre::String& name, const Ogre::String& group,
                                                   Ogre::Resource* resource) {
    // Without a resource an image is loaded by itself.
    const bool isImage = resource
                             ? dynamic_cast<Ogre::Texture*>(resource) != nullptr
                             : group == "Texture_Resource_Group" || group == "Static_Texture_Resource_Group";
    const QString path = isImage ? TextureFiles::find(group, name) : QString();
    if (path.isEmpty()) return {};
    const QByteArray content = TextureFiles::read(path);
    const auto stream = std::make_shared<Ogre::MemoryDataStream>(name, static_cast<size_t>(content.size()));
    std::copy(content.begin(), content.end(), stream->getPtr());
    return stream;
}

} // namespace Brenlix::RENDERHOST

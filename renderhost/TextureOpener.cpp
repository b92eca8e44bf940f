#include "renderhost/TextureOpener.h"

#include "globals/files/TextureFiles.h"
#include "globals/sceneNames.h"
#include "renderhost/TextureCodec.h"

#include <Ogre.h>
#include <QFileInfo>
#include <algorithm>

namespace Brenlix::RENDERHOST {

namespace {

/// OGRE brings decoders of its own for some rarer formats, which believe whatever a file claims.
bool isForOurCodec(const QString& path) {
    const QString suffix = QFileInfo(path).suffix().toLower();
    return std::find(std::begin(TextureCodec::SUFFIXES), std::end(TextureCodec::SUFFIXES), suffix) !=
           std::end(TextureCodec::SUFFIXES);
}

} // namespace

Ogre::DataStreamPtr TextureOpener::resourceLoading(const Ogre::String& name, const Ogre::String& group,
                                                   Ogre::Resource* resource) {
    // Without a resource an image is loaded by itself.
    const bool isImage = resource ? dynamic_cast<Ogre::Texture*>(resource) != nullptr
                                  : group == TEXTURE_GROUP || group == STATIC_TEXTURE_GROUP;
    const QString path = isImage ? TextureFiles::find(group, name) : QString();
    if (path.isEmpty()) return {};
    const QByteArray content = isForOurCodec(path) ? TextureFiles::read(path) : QByteArray();
    const auto stream = std::make_shared<Ogre::MemoryDataStream>(name, static_cast<size_t>(content.size()));
    std::copy(content.begin(), content.end(), stream->getPtr());
    return stream;
}

} // namespace Brenlix::RENDERHOST

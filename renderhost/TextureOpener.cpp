#include "renderhost/TextureOpener.h"

#include "globals/files/TextureFiles.h"
#include "globals/sceneNames.h"

#include <Ogre.h>
#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>
#include <QtEndian>

namespace Brenlix::RENDERHOST {

namespace {

constexpr qint64 MOST_PIXELS = 8192 * 8192;

/// What its header says; invalid when that can't be told.
QSize sizeOf(const QByteArray& image, const QByteArray& format) {
    constexpr int TGA_HEADER = 18, TGA_WIDTH = 12, TGA_HEIGHT = 14;
    if (format == "tga" && image.size() >= TGA_HEADER)
        return {qFromLittleEndian<quint16>(image.constData() + TGA_WIDTH),
                qFromLittleEndian<quint16>(image.constData() + TGA_HEIGHT)};
    QBuffer buffer;
    buffer.setData(image);
    buffer.open(QIODevice::ReadOnly);
    return QImageReader(&buffer, format).size();
}

/// OGRE's decoder makes room for whatever size a file claims, and damaged files of rarer formats crash it.
bool canBeDecoded(const QByteArray& image, const QString& path) {
    static const QByteArrayList MEASURED = {"bmp", "gif", "jpeg", "jpg", "png", "tga"};
    const QByteArray format = QFileInfo(path).suffix().toLower().toLatin1();
    if (!MEASURED.contains(format)) return format == "tif" || format == "tiff"; // it checks these itself
    const QSize size = sizeOf(image, format);
    return size != QSize() && qAbs(qint64(size.width()) * size.height()) <= MOST_PIXELS;
}

} // namespace

Ogre::DataStreamPtr TextureOpener::resourceLoading(const Ogre::String& name, const Ogre::String& group,
                                                   Ogre::Resource* resource) {
    // Without a resource an image is loaded by itself.
    const bool isImage = resource ? dynamic_cast<Ogre::Texture*>(resource) != nullptr
                                  : group == TEXTURE_GROUP || group == STATIC_TEXTURE_GROUP;
    const QString path = isImage ? TextureFiles::find(group, name) : QString();
    if (path.isEmpty()) return {};
    QByteArray content = TextureFiles::read(path);
    if (!canBeDecoded(content, path)) content.clear();
    const auto stream = std::make_shared<Ogre::MemoryDataStream>(name, static_cast<size_t>(content.size()));
    std::copy(content.begin(), content.end(), stream->getPtr());
    return stream;
}

} // namespace Brenlix::RENDERHOST

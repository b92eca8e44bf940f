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

QSize sizeAt(const QByteArray& image, int offset) {
    return {qFromLittleEndian<quint16>(image.constData() + offset),
            qFromLittleEndian<quint16>(image.constData() + offset + 2)};
}

/// The decoder skips name and palette without a look at the end of the file.
QSize sizeOfTga(const QByteArray& image) {
    constexpr int HEADER = 18, NAME_LENGTH = 0, PALETTE_LENGTH = 5, BITS_PER_COLOUR = 7, SIZE = 12;
    if (image.size() <= HEADER) return {};
    const int colourBytes = (quint8(image[BITS_PER_COLOUR]) + 7) / 8;
    const int palette = qFromLittleEndian<quint16>(image.constData() + PALETTE_LENGTH) * colourBytes;
    return HEADER + quint8(image[NAME_LENGTH]) + palette < image.size() ? sizeAt(image, SIZE) : QSize();
}

/// Of the first frame. The screen that it belongs to may be smaller, and is never made.
QSize sizeOfGif(const QByteArray& image) {
    constexpr int HEADER = 13, FLAGS = 10, HAS_PALETTE = 0x80, SIZE = 5;
    constexpr char EXTENSION = '!', FRAME = ',';
    if (image.size() <= HEADER) return {};
    int next = HEADER;
    if (image[FLAGS] & HAS_PALETTE) next += 3 << ((image[FLAGS] & 7) + 1);
    while (next < image.size() && image[next] == EXTENSION) {
        next += 2;
        while (next < image.size() && image[next] != 0) // each block begins with its length
            next += 1 + quint8(image[next]);
        ++next;
    }
    return next + SIZE + 4 <= image.size() && image[next] == FRAME ? sizeAt(image, next + SIZE) : QSize();
}

/// What its header says; invalid when that can't be told.
QSize sizeOf(const QByteArray& image, const QByteArray& format) {
    if (format == "tga") return sizeOfTga(image);
    if (format == "gif") return sizeOfGif(image);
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

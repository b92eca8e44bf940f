#include "renderhost/decodeImage.h"

#include "renderhost/decodeTga.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>
#include <algorithm>

namespace Brenlix::RENDERHOST {

namespace {

constexpr int LONGEST_SIDE = 8192; ///< that any graphics card takes
constexpr const char* PNG = "png";

/// Null for TGA, the only one that has no mark of its own.
const char* formatOf(const QByteArray& file) {
    static const std::pair<QByteArray, const char*> MARKS[] = {
        {"\x89PNG", PNG}, {"\xff\xd8", "jpg"},    {"GIF8", "gif"},
        {"BM", "bmp"},    {{"II*\0", 4}, "tiff"}, {{"MM\0*", 4}, "tiff"},
    };
    for (const auto& [mark, format] : MARKS)
        if (file.startsWith(mark)) return format;
    return nullptr;
}

/// The PNG library makes room for whatever a chunk claims to hold, and clears it.
bool areChunksWhole(const QByteArray& png) {
    constexpr int MARK = 8, AROUND = 12; // each has its length before it, its name, and a check sum behind it
    qint64 next = MARK;
    while (next + AROUND <= png.size())
        next += AROUND + qFromBigEndian<quint32>(png.constData() + next);
    return next <= png.size();
}

QImage decodeByQt(const QByteArray& file, const char* format) {
    QBuffer buffer;
    buffer.setData(file);
    buffer.open(QIODevice::ReadOnly);
    QImageReader reader(&buffer, format);
    reader.setAutoDetectImageFormat(false);
    return mayHaveRoom(reader.size()) ? reader.read() : QImage();
}

} // namespace

bool mayHaveRoom(const QSize& size) {
    constexpr qint64 MOST_PIXELS = 2 * LONGEST_SIDE * LONGEST_SIDE; // take half a gigabyte
    return !size.isEmpty() && qint64(size.width()) * size.height() <= MOST_PIXELS;
}

QImage decodeImage(const QByteArray& file) {
    const char* const format = formatOf(file);
    if (format == PNG && !areChunksWhole(file)) return {};
    const QImage image = format ? decodeByQt(file, format) : decodeTga(file);
    if (std::max(image.width(), image.height()) <= LONGEST_SIDE) return image;
    const QSize size = image.size().scaled(LONGEST_SIDE, LONGEST_SIDE, Qt::KeepAspectRatio);
    return image.scaled(size.expandedTo({1, 1}), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

} // namespace Brenlix::RENDERHOST

#include "renderhost/decodeImage.h"

#include "renderhost/decodeTga.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>
#include <algorithm>
#include <limits>

namespace Brenlix::RENDERHOST {

namespace {

constexpr int LONGEST_SIDE = 8192; ///< that any graphics card takes
constexpr const char *PNG = "png", *BMP = "bmp";

/// Null for TGA, the only one that has no mark of its own.
const char* formatOf(const QByteArray& file) {
    static const std::pair<QByteArray, const char*> MARKS[] = {
        {"\x89PNG", PNG}, {"\xff\xd8", "jpg"},    {"GIF8", "gif"},
        {"BM", BMP},      {{"II*\0", 4}, "tiff"}, {{"MM\0*", 4}, "tiff"},
    };
    for (const auto& [mark, format] : MARKS)
        if (file.startsWith(mark)) return format;
    return nullptr;
}

/// The PNG library makes room for whatever a chunk claims to hold, and clears it. It reads none behind the
/// last one.
bool areChunksWhole(const QByteArray& png) {
    constexpr int MARK = 8, LENGTH = 4, NAME = 4, CHECK_SUM = 4;
    qint64 next = MARK;
    while (next + LENGTH + NAME + CHECK_SUM <= png.size()) {
        const char* const chunk = png.constData() + next;
        if (std::equal(chunk + LENGTH, chunk + LENGTH + NAME, "IEND")) return true;
        next += LENGTH + NAME + qFromBigEndian<quint32>(chunk) + CHECK_SUM;
    }
    return next <= png.size();
}

/// Qt takes a BMP that is cut off for whole, at the price of a whole one.
bool hasHalfItsPixels(const QByteArray& bmp, const QSize& size, QImage::Format format) {
    // Colours take two bytes or more. Only pictures with a palette are packed, in runs of up to 255 pixels.
    const double leastBytes = format == QImage::Format_Mono       ? 1.0 / 8
                              : format == QImage::Format_Indexed8 ? 2.0 / 255
                                                                  : 2.0;
    return leastBytes * size.width() * size.height() / 2 <= bmp.size();
}

QImage decodeByQt(const QByteArray& file, const char* format) {
    QBuffer buffer;
    buffer.setData(file);
    buffer.open(QIODevice::ReadOnly);
    QImageReader reader(&buffer, format);
    reader.setAutoDetectImageFormat(false);
    QSize size = reader.size();
    constexpr int MOST_ROWS = std::numeric_limits<int>::max();
    if (size.height() < 0) size.setHeight(-std::max(size.height(), -MOST_ROWS)); // a BMP from the top down
    if (!mayHaveRoom(size)) return {};
    if (format != BMP) return reader.read();

    if (!hasHalfItsPixels(file, size, reader.imageFormat())) return {};
    QImage image(size, reader.imageFormat());
    image.fill(0); // rows that the file lacks stay like this
    return reader.read(&image) ? image : QImage();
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

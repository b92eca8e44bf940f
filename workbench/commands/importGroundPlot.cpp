#include "workbench/commands/importGroundPlot.h"

#include "globals/files/WholeFile.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

#include <QCryptographicHash>
#include <QDir>
#include <QImageReader>
#include <QPainter>
#include <algorithm>

namespace Brenlix::COMMANDS {

namespace {

constexpr int LONGEST_SIDE = 4096;

QSize fitted(const QSize& size) {
    if (size.width() <= LONGEST_SIDE && size.height() <= LONGEST_SIDE) return size;
    return size.scaled(LONGEST_SIDE, LONGEST_SIDE, Qt::KeepAspectRatio).expandedTo({1, 1});
}

QImage read(QFile& file) {
    QImageReader reader(&file);
    const QByteArray format = reader.format();
    if (!QByteArrayList{"png", "jpeg", "bmp"}.contains(format)) return {};
    reader.setAutoTransform(true);
    // These can be shrunk while they are read. Scans of lines take less as they are.
    const bool hasColours = QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel() > 8;
    const QSize size = fitted(reader.size());
    if (size != reader.size() && (format == "jpeg" || (format == "png" && hasColours)))
        reader.setScaledSize(size);
    return reader.read();
}

/// Also white where there was nothing: plans are often black lines on that.
QImage onPaper(const QImage& image) {
    QImage paper(fitted(image.size()), QImage::Format_RGB32);
    paper.fill(Qt::white);
    QPainter painter(&paper);
    const auto rowAt = [&](int y) { return int(qint64(y) * image.height() / paper.height()); };

    // Qt scales in four bytes a pixel. A scan of lines has 32 pixels in these, and would take gigabytes.
    constexpr int STRIP = 16;
    for (int top = 0; top < paper.height(); top += STRIP) {
        const int bottom = std::min(top + STRIP, paper.height());
        const QImage strip = image.copy(0, rowAt(top), image.width(), rowAt(bottom) - rowAt(top));
        painter.drawImage(
            0, top,
            strip.scaled(paper.width(), bottom - top, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    }
    return paper;
}

} // namespace

QString importGroundPlot(const QString& path) {
    QFile file(path);
    const QImage image = file.open(QIODevice::ReadOnly) ? read(file) : QImage();
    // Named after its content, since the renderer keeps the picture that it has once loaded under a name.
    QCryptographicHash hash(QCryptographicHash::Sha256);
    if (image.isNull() || !file.reset() || !hash.addData(&file)) {
        logError("Could not read the background image " + path + '.');
        return {};
    }

    const QString name = hash.result().toHex() + ".png";
    WholeFile copy(QDir(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES)).filePath(name));
    if (copy.open(QIODevice::WriteOnly) && onPaper(image).save(&copy, "png") && copy.commit()) return name;
    logError("Could not write the background image " + copy.fileName() + '.');
    return {};
}

} // namespace Brenlix::COMMANDS

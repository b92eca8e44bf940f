#include "workbench/commands/importGroundPlot.h"

#include "globals/files/WholeFile.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

#include <QCryptographicHash>
#include <QDir>
#include <QImageReader>
#include <QPainter>

namespace Brenlix::COMMANDS {

namespace {

constexpr int LONGEST_SIDE = 4096;

QImage readFitted(QFile& file) {
    QImageReader reader(&file);
    if (!QByteArrayList{"png", "jpeg", "bmp"}.contains(reader.format())) return {};
    reader.setAutoTransform(true);
    if (const QSize size = reader.size(); size.width() > LONGEST_SIDE || size.height() > LONGEST_SIDE)
        reader.setScaledSize(size.scaled(LONGEST_SIDE, LONGEST_SIDE, Qt::KeepAspectRatio).expandedTo({1, 1}));
    return reader.read();
}

/// Plans are often black lines on nothing.
QImage onPaper(const QImage& image) {
    QImage paper(image.size(), QImage::Format_RGB32);
    paper.fill(Qt::white);
    QPainter(&paper).drawImage(paper.rect(), image);
    return paper;
}

} // namespace

QString importGroundPlot(const QString& path) {
    QFile file(path);
    const QImage image = file.open(QIODevice::ReadOnly) ? readFitted(file) : QImage();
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

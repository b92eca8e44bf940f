// Makes the catalog, and the models and images that the program needs itself, from their descriptions:
//     write-catalog RESOURCES PROGRAM-FOLDER CONTACT-SHEET

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "tools/catalog/Item.h"
#include "tools/catalog/Pattern.h"
#include "tools/catalog/thumbnail.h"

#include <QCoreApplication>
#include <QPainter>
#include <QSvgRenderer>
#include <cstdio>
#include <future>

using namespace Brenlix;
using namespace Brenlix::CATALOG;

namespace {

/// Without what an earlier run left there.
QDir emptyFolder(const QString& path) {
    QDir(path).removeRecursively();
    QDir().mkpath(path);
    return path;
}

Looks readLooks(const QString& path) {
    Looks looks;
    for (const Line& line : Line::readFile(path))
        looks.emplace(line.word(0), Look(line));
    return looks;
}

/// Those of one folder, made side by side, in the order of their ids.
std::vector<Item> makeItems(const QDir& folder, const Looks& looks) {
    std::vector<std::future<Item>> jobs;
    for (const QFileInfo& file : folder.entryInfoList({"*.txt"}))
        jobs.push_back(
            std::async(std::launch::async, [path = file.filePath(), &looks] { return Item(path, looks); }));
    std::vector<Item> items;
    for (std::future<Item>& job : jobs)
        items.push_back(job.get());
    std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) { return a.id() < b.id(); });
    return items;
}

/// Answers the thumbnails.
QList<QImage> writeCatalog(const QDir& source, const QString& target) {
    const QDir folder = emptyFolder(target);
    const Looks looks = readLooks(source.filePath("looks.txt"));

    QByteArray document;
    QXmlStreamWriter index(&document);
    index.setAutoFormatting(true);
    index.writeStartDocument();
    index.writeStartElement("Catalog");
    QStringList folders;
    for (const Line& category : Line::readFile(source.filePath("categories.txt"))) {
        index.writeEmptyElement("Category");
        int word = 0;
        for (const char* attribute : {"key", "kind", "name", "name-en"})
            index.writeAttribute(attribute, category.word(word++));
        folders << category.word(0);
    }
    QList<QImage> thumbnails;
    for (const QString& name : folders << "themes")
        for (const Item& item : makeItems(source.filePath(name), looks)) {
            item.write(folder, index);
            if (!item.thumbnail().isNull()) thumbnails << item.thumbnail();
        }
    index.writeEndDocument();
    writeFile(folder.filePath("index.xml"), document);
    return thumbnails;
}

QImage contactSheet(const QList<QImage>& thumbnails) {
    constexpr int COLUMNS = 8;
    QImage sheet(QSize(COLUMNS, (thumbnails.size() + COLUMNS - 1) / COLUMNS) * THUMBNAIL_PIXELS,
                 QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    for (int index = 0; index < thumbnails.size(); ++index)
        painter.drawImage(QPoint(index % COLUMNS, index / COLUMNS) * THUMBNAIL_PIXELS, thumbnails[index]);
    return sheet;
}

void writeStockModels(const QDir& source, const Looks& looks, const QDir& target) {
    for (const QFileInfo& file : source.entryInfoList({"*.txt"})) {
        const QByteArray model = Model(Line::readFile(file.filePath()), looks).to3ds();
        writeFile(target.filePath(file.baseName() + ".vbx"),
                  DataFileCreator::encryptData(model, installedPassPhrase(PassPhrase::MODEL_FILES)));
    }
}

void writeStockImages(const QDir& source, const QDir& target) {
    const auto write = [&target](const QString& name, const QImage& image) {
        writeFile(target.filePath(name), encoded(image, qPrintable(QFileInfo(name).suffix())));
    };
    for (const Line& line : Line::readFile(source.filePath("textures.txt"))) {
        const Pattern pattern(line);
        write(line.word(0), pattern.colours());
        if (line.wordCount() > 1) write(line.word(1), pattern.normals());
    }
    for (const QFileInfo& file : QDir(source.filePath("gizmos")).entryInfoList({"*.svg"})) {
        QSvgRenderer drawing(file.filePath());
        QImage image(drawing.defaultSize(), QImage::Format_ARGB32);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        drawing.render(&painter);
        write(file.baseName() + ".png", image);
    }
}

void copyFiles(const QDir& source, const QDir& target) {
    for (const QFileInfo& file : source.entryInfoList(QDir::Files))
        if (!QFile::copy(file.filePath(), target.filePath(file.fileName())))
            throw std::runtime_error("Can't copy " + file.filePath().toStdString());
}

} // namespace

int main(int argc, char** argv) try {
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.size() != 4) {
        std::fputs("Usage: write-catalog RESOURCES PROGRAM-FOLDER CONTACT-SHEET\n", stderr);
        return 2;
    }
    const QDir stock(arguments[1] + "/stock");
    writeStockModels(stock.filePath("models"), readLooks(stock.filePath("looks.txt")),
                     emptyFolder(arguments[2] + "/media/objects"));
    const QDir images = emptyFolder(arguments[2] + "/media/static");
    writeStockImages(stock, images);
    copyFiles(arguments[1] + "/static", images);
    writeFile(
        arguments[3],
        encoded(contactSheet(writeCatalog(arguments[1] + "/catalog", arguments[2] + "/catalog")), "png"));
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}

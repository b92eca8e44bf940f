// Makes the skin's data file: write-skin SKIN_FOLDER ICON_SET RCC MEDIA_FOLDER
// resources/skin/README.md describes what it reads.

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"

#include <QDirIterator>
#include <QGuiApplication>
#include <QImage>
#include <QPainter>
#include <QProcess>
#include <QRegularExpression>
#include <QSvgRenderer>
#include <QTemporaryDir>
#include <array>
#include <cstdio>
#include <functional>
#include <stdexcept>

using namespace Brenlix;

namespace {

void require(bool condition, const QString& complaint) {
    if (!condition) throw std::runtime_error(complaint.toStdString());
}

QByteArray read(const QString& path) {
    QFile file(path);
    require(file.open(QIODevice::ReadOnly), "Can't read " + path);
    return file.readAll();
}

void write(const QString& path, const QByteArray& content) {
    QFile file(path);
    require(file.open(QIODevice::WriteOnly) && file.write(content) == content.size() && file.flush(),
            "Can't write " + path);
}

/// The lines of a table as words, without comments.
QList<QStringList> readTable(const QString& path) {
    QList<QStringList> rows;
    for (const QString& line : QString(read(path)).split('\n', Qt::SkipEmptyParts))
        if (!line.startsWith('#')) rows << line.split(' ', Qt::SkipEmptyParts);
    return rows;
}

QString replaced(const QString& text, const QString& pattern,
                 const std::function<QString(const QStringList& captures)>& replacement) {
    QString result;
    int end = 0;
    for (auto matches = QRegularExpression(pattern).globalMatch(text); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        result += text.mid(end, match.capturedStart() - end) + replacement(match.capturedTexts());
        end = match.capturedEnd();
    }
    return result + text.mid(end);
}

/// Gathers the files of the skin in a temporary folder, and packs them.
class SkinWriter {
public:
    SkinWriter(const QString& skinFolder, const QString& iconSet) : m_source(skinFolder), m_iconSet(iconSet) {
        require(m_work.isValid() && QDir(m_work.path()).mkpath("skin/icons"),
                "Can't make a temporary folder");
        for (const QStringList& row : readTable(m_source.filePath("colours.txt")))
            m_colours[row[0]] = row.value(1);
    }

    void addStyleSheet() {
        QString sheet = iconRules();
        for (const QFileInfo& file : QDir(m_source.filePath("style")).entryInfoList({"*.qss"}, QDir::Files))
            sheet += read(file.filePath());
        sheet = replaced(sheet, R"(icon\(([\w-]+) @([\w-]+) ([\d+]+)\))", [this](const QStringList& words) {
            return addIcon(words.mid(1).join("--"), words[1], words[2], words[3]);
        });
        sheet =
            replaced(sheet, R"(@([\w-]+))", [this](const QStringList& words) { return colour(words[1]); });
        write(m_work.filePath("skin/style.qss"), sheet.toUtf8());
    }

    void addPictures(const QDir& media) {
        constexpr int PROGRAM_ICON_SIZE = 128;
        const QImage programIcon = render(read(m_source.filePath("../pages/logo.svg")), PROGRAM_ICON_SIZE);
        save(programIcon, m_work.filePath("skin/brenlix.png"));
        save(programIcon, media.filePath("brenlix.png"));
        save(withLogo(drawing("watermark"), programIcon, {10, 8, 28, 28}),
             m_work.filePath("skin/watermark.png"));

        QSvgRenderer room(m_source.filePath("../pages/room.svg"));
        for (const auto& [scale, suffix] : SCALES) {
            QImage splash = withLogo(drawing("splash"), programIcon, {36, 112, 48, 48}, scale);
            QPainter painter(&splash);
            painter.scale(scale, scale);
            room.render(&painter, QRectF({292, 48}, room.defaultSize()));
            painter.end();
            save(splash.convertToFormat(QImage::Format_RGB32),
                 m_work.filePath(QString("skin/splash") + suffix));
        }
    }

    void pack(const QString& rcc, const QString& target) {
        QString list;
        for (QDirIterator files(m_work.path(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();)
            list += "<file>" + QDir(m_work.path()).relativeFilePath(files.next()) + "</file>";
        write(m_work.filePath("skin.qrc"), ("<RCC><qresource>" + list + "</qresource></RCC>").toUtf8());
        const QString packed = m_work.filePath("skin.rcc");
        require(QProcess::execute(rcc, {"--binary", m_work.filePath("skin.qrc"), "-o", packed}) == 0,
                "Can't run " + rcc);
        require(DataFileCreator().createArchivFromFiles({packed}, target,
                                                        installedPassPhrase(PassPhrase::RESOURCES)),
                "Can't write " + target);
    }

private:
    /// Qt finds the larger pictures for fine screens by these endings, if no other dot is in the name.
    static constexpr std::pair<int, const char*> SCALES[] = {{1, ".png"}, {2, "@2x.png"}};

    /// Draws the icons of the table in their four states. Actions find them by name, widgets by these rules.
    QString iconRules() {
        QString rules;
        for (const QStringList& row : readTable(m_source.filePath("icons.txt"))) {
            require(row.size() >= 4, "Too short a line in icons.txt: " + row.join(' '));
            const QString name = row[0], plain = row[3], checked = row.value(4, plain);
            const std::array<QString, 3> states[] = {{"", plain, row[2]},
                                                     {":checked", checked, "accent"},
                                                     {":disabled", plain, "faint"},
                                                     {":checked:disabled", checked, "faint"}};
            for (const auto& [state, shape, tint] : states)
                rules += QString("QPushButton#%1%2, QLabel#%1%2 { image: %3; }\n")
                             .arg(name, state,
                                  addIcon(name + QString(state).replace(':', "--"), shape, tint, row[1]));
        }
        return rules;
    }

    /// Answers how the style sheet refers to it. A `width` of "16+8" leaves 8 pixels free to its right.
    QString addIcon(const QString& name, const QString& shape, const QString& tint, const QString& width) {
        const QByteArray svg = drawing(shape).replace("currentColor", colour(tint).toUtf8());
        const QString stem = "skin/icons/" + name;
        for (const auto& [scale, suffix] : SCALES) {
            const QImage icon = render(svg, scale * width.section('+', 0, 0).toInt());
            const int free = scale * width.section('+', 1).toInt();
            save(icon.copy(icon.rect().adjusted(0, 0, free, 0)), m_work.filePath(stem + suffix));
        }
        return "url(:/" + stem + ".png)";
    }

    QString colour(const QString& name) const {
        require(m_colours.contains(name), "No colour is named " + name);
        return m_colours[name];
    }

    QByteArray drawing(const QString& name) const {
        const QString own = m_source.filePath("drawings/" + name + ".svg");
        return read(QFile::exists(own) ? own : m_iconSet.filePath(name + ".svg"));
    }

    static QImage render(const QByteArray& svg, int width) {
        QSvgRenderer renderer(svg);
        require(renderer.isValid(), "Can't draw " + svg);
        const QSize size = renderer.defaultSize();
        QImage image(size * width / size.width(), QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        renderer.render(&painter);
        return image;
    }

    static QImage withLogo(const QByteArray& svg, const QImage& logo, const QRect& place, int scale = 1) {
        QImage image = render(svg, scale * QSvgRenderer(svg).defaultSize().width());
        const QSize size = place.size() * scale;
        QPainter(&image).drawImage(QRect(place.topLeft() * scale, size),
                                   logo.scaled(size, Qt::KeepAspectRatio, Qt::SmoothTransformation));
        return image;
    }

    static void save(const QImage& image, const QString& path) {
        require(image.save(path), "Can't write " + path);
    }

    const QDir m_source, m_iconSet;
    const QTemporaryDir m_work;
    QMap<QString, QString> m_colours;
};

} // namespace

int main(int argc, char** argv) {
    // Fonts need an application, and a build has neither a screen nor a session.
    const QTemporaryDir session;
    qputenv("XDG_RUNTIME_DIR", QFile::encodeName(session.path()));
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.size() != 5) {
        std::fputs("Usage: write-skin SKIN_FOLDER ICON_SET RCC MEDIA_FOLDER\n", stderr);
        return 2;
    }
    try {
        const QDir media(arguments[4]);
        SkinWriter skin(arguments[1], arguments[2]);
        skin.addStyleSheet();
        skin.addPictures(media);
        skin.pack(arguments[3], media.filePath("skin.vhw"));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}

#include "gui/Skin.h"

#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "gui/SkinStyle.h"

#include <QApplication>
#include <QDir>
#include <QFontDatabase>
#include <QResource>

namespace Brenlix::GUI {

namespace {

const QString STYLE_SHEET = ":/skin/style.qss";

void addFonts() {
    const QDir folder(ConfigManager::getPath(E_PT_FONTS));
    for (const QString& file : folder.entryList({"*.ttf"})) {
        const int id = QFontDatabase::addApplicationFont(folder.filePath(file));
        for (const QString& family : QFontDatabase::applicationFontFamilies(id))
            ConfigManager::getInstance()->addFontFamily(family, id);
    }
}

} // namespace

QString Skin::fileName() {
    return ConfigManager::getPath(E_PT_APPLICATION) + "media/skin.vhw";
}

bool Skin::load() {
    static QByteArray resources; // Qt reads from it for as long as the program runs
    if (QFile::exists(STYLE_SHEET)) return true;

    // Qt trusts every offset in it, so it lies in an archive, whose checksum tells of damage.
    resources = DataFileReader(fileName(), installedPassPhrase(PassPhrase::RESOURCES))
                    .getContentOfArchivedFile("skin.rcc");
    if (resources.startsWith("qres") &&
        QResource::registerResource(reinterpret_cast<const uchar*>(resources.constData()))) {
        addFonts();
        return true;
    }
    logError("Could not load the skin from " + fileName() + ".");
    return false;
}

void Skin::apply() {
    QFile styleSheet(STYLE_SHEET);
    if (!styleSheet.open(QIODevice::ReadOnly)) return;
    QApplication::setStyle(new SkinStyle);
    QApplication::setWindowIcon(programIcon());
    qApp->setStyleSheet(QString::fromUtf8(styleSheet.readAll()));
}

QPixmap Skin::splash() {
    const QIcon picture(":/skin/splash.png"); // which knows the larger one for fine screens
    return picture.pixmap(picture.availableSizes().value(0));
}

QIcon Skin::programIcon() {
    const QPixmap picture(":/skin/brenlix.png");
    return picture.isNull() ? QIcon() : QIcon(picture);
}

QImage Skin::watermark() {
    return QImage(":/skin/watermark.png");
}

QIcon Skin::icon(const QString& name) {
    const QString stem = ":/skin/icons/" + name;
    if (!QFile::exists(stem + ".png")) return {};
    QIcon icon(stem + ".png");
    icon.addFile(stem + "--checked.png", {}, QIcon::Normal, QIcon::On);
    icon.addFile(stem + "--disabled.png", {}, QIcon::Disabled, QIcon::Off);
    icon.addFile(stem + "--checked--disabled.png", {}, QIcon::Disabled, QIcon::On);
    return icon;
}

} // namespace Brenlix::GUI

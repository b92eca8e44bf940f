#include "gui/dialogs/SplashScreen.h"

#include "globals/ConfigManager.h"

#include <QPainter>

namespace Brenlix::GUI {

SplashScreen::SplashScreen(const QPixmap& pixmap, Qt::WindowFlags flags) : QSplashScreen(pixmap, flags) {
    addVersionToPixmap(pixmap);
}

SplashScreen::SplashScreen(QWidget* parent, const QPixmap& pixmap, Qt::WindowFlags flags)
    : SplashScreen(pixmap, flags) {
    setParent(parent, windowFlags());
}

void SplashScreen::addVersionToPixmap(QPixmap pixmap) {
    constexpr double CHARACTER_WIDTH = 6.8;
    constexpr int BASELINE = 17;
    if (!pixmap.isNull()) {
        const QString version = "v" + ConfigManager::getInstance()->getCurrentDisplayVersion();
        QPainter painter(&pixmap);
        painter.setPen(QColor(204, 204, 204));
        painter.setFont(QFont("Arial", 10, QFont::Bold));
        painter.drawText(int(width() - CHARACTER_WIDTH * version.size()), BASELINE, version);
    }
    QSplashScreen::setPixmap(pixmap);
}

} // namespace Brenlix::GUI

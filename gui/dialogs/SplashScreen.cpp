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
    constexpr int MARGIN = 12;
    if (!pixmap.isNull()) {
        const QString version = "v" + ConfigManager::getInstance()->getCurrentDisplayVersion();
        QPainter painter(&pixmap);
        painter.setPen(QColor(204, 204, 204));
        painter.setFont(QFont("Arial", 10, QFont::Bold));
        painter.drawText(pixmap.rect().adjusted(0, MARGIN, -MARGIN, 0), Qt::AlignRight | Qt::AlignTop,
                         version);
    }
    QSplashScreen::setPixmap(pixmap);
}

} // namespace Brenlix::GUI

#include "gui/dialogs/SplashScreen.h"

#include "globals/settings/ConfigManager.h"

#include <QPainter>

namespace Brenlix::GUI {

namespace {

constexpr QColor LIGHT_GREY(204, 204, 204);

} // namespace

SplashScreen::SplashScreen(const QPixmap& pixmap, Qt::WindowFlags flags) : QSplashScreen(pixmap, flags) {
    addVersionToPixmap(pixmap);
}

SplashScreen::SplashScreen(QWidget* parent, const QPixmap& pixmap, Qt::WindowFlags flags)
    : SplashScreen(pixmap, flags) {
    setParent(parent, windowFlags());
}

void SplashScreen::drawContents(QPainter* painter) {
    constexpr QRect BELOW_NAME(36, 200, 250, 80);
    painter->setPen(LIGHT_GREY);
    painter->setFont(QFont("Open Sans", 10));
    painter->drawText(BELOW_NAME, Qt::TextWordWrap, message());
}

void SplashScreen::addVersionToPixmap(QPixmap pixmap) {
    constexpr int MARGIN = 12;
    if (!pixmap.isNull()) {
        const QString version = "v" + ConfigManager::getInstance()->getCurrentDisplayVersion();
        QPainter painter(&pixmap);
        painter.setPen(LIGHT_GREY);
        painter.setFont(QFont("Arial", 10, QFont::Bold));
        const QRect picture({}, pixmap.size() / pixmap.devicePixelRatio());
        painter.drawText(picture.adjusted(0, MARGIN, -MARGIN, 0), Qt::AlignRight | Qt::AlignTop, version);
    }
    QSplashScreen::setPixmap(pixmap);
}

} // namespace Brenlix::GUI

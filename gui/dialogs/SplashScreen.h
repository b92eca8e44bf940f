#pragma once

#include <QSplashScreen>

namespace Brenlix::GUI {

/// The picture of the program's start, with the version in its top right corner and the message
/// below the name.
class SplashScreen : public QSplashScreen {
    Q_OBJECT

public:
    explicit SplashScreen(const QPixmap& pixmap, Qt::WindowFlags flags = {});
    SplashScreen(QWidget* parent, const QPixmap& pixmap, Qt::WindowFlags flags = {});

    void setPixmap(const QPixmap& pixmap) { addVersionToPixmap(pixmap); }

protected:
    void drawContents(QPainter* painter) override;
    void addVersionToPixmap(QPixmap pixmap);
};

} // namespace Brenlix::GUI

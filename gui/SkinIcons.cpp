#define QT_STATICPLUGIN // it is linked, and not loaded from a file

#include <QGuiApplication>
#include <QIconEngine>
#include <QIconEnginePlugin>
#include <QPainter>

namespace Brenlix::GUI {

namespace {

constexpr char LARGER[] = "@2x"; ///< ends the names of the pictures for fine screens

/// An icon of the skin as large in the eye as on a screen of scale 1. Qt's own engine takes the larger
/// picture for one of twice the size, and fills all the room that it finds.
class SkinIcon : public QIconEngine {
public:
    void addFile(const QString& fileName, const QSize&, QIcon::Mode mode, QIcon::State state) override {
        if (fileName.contains(LARGER)) return; // Qt looks for it too
        const QSize size = QImage(fileName).size();
        QImage larger(QString(fileName).insert(fileName.lastIndexOf('.'), LARGER));
        larger = larger.scaled(size * m_scale, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        larger.setDevicePixelRatio(1);
        m_pictures.addPixmap(QPixmap::fromImage(larger), mode, state);
    }

    QSize actualSize(const QSize& room, QIcon::Mode mode, QIcon::State state) override {
        return m_pictures.actualSize(room * m_scale, mode, state) / m_scale;
    }

    /// As large as its room, with the icon in the middle: Qt enlarges what is smaller.
    QPixmap pixmap(const QSize& room, QIcon::Mode mode, QIcon::State state) override {
        QPixmap icon = m_pictures.pixmap(room / m_scale, mode, state);
        icon.setDevicePixelRatio(1);
        if (icon.isNull() || icon.size() == room) return icon;
        QPixmap picture(room);
        picture.fill(Qt::transparent);
        QPainter(&picture).drawPixmap(QRect({}, room).center() - icon.rect().center(), icon);
        return picture;
    }

    void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State state) override {
        painter->drawPixmap(rect, pixmap(rect.size() * m_scale, mode, state));
    }

    QIconEngine* clone() const override { return new SkinIcon(*this); }

private:
    const double m_scale = qGuiApp->devicePixelRatio();
    QIcon m_pictures; ///< in the screen's pixels
};

} // namespace

/// Has Qt draw the icons of the skin, also those that the style sheet names, by `SkinIcon` on a fine screen.
class SkinIcons : public QIconEnginePlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QIconEngineFactoryInterface_iid FILE "SkinIcons.json")

public:
    QIconEngine* create(const QString& fileName) override {
        const bool isFine = qGuiApp->devicePixelRatio() > 1;
        return isFine && fileName.startsWith(":/skin/icons/") ? new SkinIcon : nullptr;
    }
};

} // namespace Brenlix::GUI

#include "SkinIcons.moc"

Q_IMPORT_PLUGIN(SkinIcons)

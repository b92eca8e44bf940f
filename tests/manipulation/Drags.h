#pragma once

#include "rozozodozeri/UrlManager.h"
#include "tests/manipulation/Gestures.h"

namespace Brenlix::TESTS {

/// A built room, seen from its south side, into which things of the catalog and others are dragged.
class Drags : public Gestures {
public:
    using UrlManager = ROZOZODOZERI::UrlManager;
    using Vector3 = BASE::Vector3;

    Drags() {
        buildRoom();
        lookFrom({0, 140, 149}, {0, 125, -150});
        project().setDirty(false);
    }

    static QUrl modelUrl(int id) {
        return UrlManager::getInstance()->getUrl(UrlManager::E_UT_MODEL, QString::number(id));
    }
    static QUrl materialUrl(int id) {
        return UrlManager::getInstance()->getUrl(UrlManager::E_UT_MATERIAL, QString::number(id));
    }

    /// Brings it into the view and over that point; whether it could be dropped there.
    bool hover(const QUrl& url, const Vector3& point) {
        data.clear();
        data.setUrls({url});
        return dragEnter(data, pixelOf(point)) && dragTo(pixelOf(point));
    }

    /// As in Qt, a drag that is refused where it ends only leaves the view.
    bool drop(const QUrl& url, const Vector3& point) {
        if (hover(url, point) && dragTo(pixelOf(point))) return dropAt(pixelOf(point));
        dragLeave();
        return false;
    }

    /// As Alt is pressed and let go again over that point.
    void markPlace(const Vector3& point) {
        dragTo(pixelOf(point));
        pressKey(Qt::Key_Alt);
        dragTo(pixelOf(point));
        releaseKey(Qt::Key_Alt);
    }

    /// Black when it doesn't glow.
    static BASE::Color glowOf(const BASE::Node& node) {
        SmartPtr<BASE::Geometry> geometry = node.getGeometry();
        while (!geometry->getMaterial(0))
            geometry = geometry->getChildGeometry(0);
        return geometry->getMaterial(0)->getSystemGlowColor();
    }
    static bool glows(const BASE::Node& node) {
        return glowOf(node).redF() + glowOf(node).greenF() + glowOf(node).blueF() > 0;
    }

    bool isDirty() const { return project().isDirty(false); }

    QMimeData data;
};

} // namespace Brenlix::TESTS

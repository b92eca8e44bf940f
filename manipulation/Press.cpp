#include "manipulation/Press.h"

#include "globals/tremble.h"
#include "wrapper/picking/BackwardMapping.h"

namespace Brenlix::MANIPULATION {

namespace {

constexpr int SHORT_MS = 250;

QPoint centreOfPicture() {
    WRAPPER::BackwardMapping& view = *WRAPPER::BackwardMapping::getInstance();
    return {view.getScreenWidth() / 2, view.getScreenHeight() / 2};
}

} // namespace

std::vector<QPoint> pixelsAround(const QPoint& pixel) {
    constexpr int FARTHEST = 4;
    std::vector<QPoint> pixels;
    for (int distance = 1; distance <= FARTHEST; ++distance)
        for (const QPoint& way : {QPoint(0, -1), QPoint(1, 0), QPoint(0, 1), QPoint(-1, 0)})
            pixels.push_back(pixel + way * distance);
    return pixels;
}

Press::Press(const QMouseEvent& event) : m_event(event), m_centre(centreOfPicture()) {}

qint64 Press::heldUntil(const QMouseEvent& event) const {
    return qint64(event.timestamp()) - qint64(m_event.timestamp());
}

bool Press::isShort(const QMouseEvent& end) const {
    return heldUntil(end) < SHORT_MS;
}

bool Press::isClick(const QMouseEvent& event) const {
    return isShort(event) && isTremble(event.pos() - m_event.pos());
}

QPoint Press::shiftOfPicture() const {
    return centreOfPicture() - m_centre;
}

QMouseEvent Press::asSinglePress() const {
    QMouseEvent press(QEvent::MouseButtonPress, position(), m_event.windowPos(), m_event.screenPos(),
                      m_event.button(), m_event.buttons(), m_event.modifiers());
    press.setTimestamp(m_event.timestamp());
    return press;
}

} // namespace Brenlix::MANIPULATION

#include "gui/controls/Slider.h"

#include "globals/tremble.h"

#include <QMouseEvent>
#include <QStyleOptionSlider>

namespace Brenlix::GUI {

void Slider::mousePressEvent(QMouseEvent* event) {
    m_pressX = event->x();
    m_isDragged = false;
    if (event->buttons() != Qt::LeftButton) return QSlider::mousePressEvent(event);
    QStyleOptionSlider option;
    initStyleOption(&option);
    const QRect handle = style()->subControlRect(QStyle::CC_Slider, &option, QStyle::SC_SliderHandle, this);
    const QPoint place(event->x(), handle.center().y()); // above and below the handle is as good as on it
    // Qt fetches the handle for the middle button; for the left one it would page, and ignore the drag.
    const Qt::MouseButton button = handle.contains(place) ? Qt::LeftButton : Qt::MiddleButton;
    QMouseEvent press(event->type(), place, button, button, event->modifiers());
    QSlider::mousePressEvent(&press);
}

void Slider::mouseMoveEvent(QMouseEvent* event) {
    m_isDragged = m_isDragged || !isTremble({event->x() - m_pressX, 0});
    if (m_isDragged) QSlider::mouseMoveEvent(event);
}

} // namespace Brenlix::GUI

#include "gui/controls/Slider.h"

#include <QMouseEvent>
#include <QStyleOptionSlider>

namespace Brenlix::GUI {

void Slider::mousePressEvent(QMouseEvent* event) {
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

} // namespace Brenlix::GUI
